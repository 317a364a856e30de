/*
 * Paints one of four small scenes, chosen by the Meeting given at the start and kept for good.
 * Paint lays the ground, clips to the rounded box and sets the figures by shares of its width and
 * height, so that the scene fits any shape. Match and Wheel show the player's captain, Players and
 * Faces a fixed row of faces. PaintWheel draws the wheel from Slices alone.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What friends do together, as a picture over a way that leads there.</summary>
public enum Meeting { Match, Wheel, Players, Faces }

/// <summary>The player's captain among others: opposite somebody on a ground, at the wheel that a friend brings, between faces.</summary>
public sealed class MeetingPicture(SceneObject parent, Meeting meeting) : PaintedWidget(parent, $"{meeting}")
{
    /// <summary>
    /// PaintWheel gives each colour 45 degrees, so there must be eight to close the circle.
    /// </summary>
    private static readonly Role[] Slices = [Role.Sun, Role.Cherry, Role.Sky, Role.Leaf, Role.Mango, Role.Violet, Role.Mint, Role.Danger];

    /// <summary>His name among the pictures.</summary>
    public static string Captain => $"{UserSession.Instance.Captain?.mCharacterId ?? CharacterId.Dorez}";

    /// <summary>The same of somebody else; nobody where he has none.</summary>
    public static string CaptainOf(Api.User user) =>
        DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(user.Inventory?.TopCharacters.FirstOrDefault()?.Id ?? "") is { } legend
        ? $"{legend.mCharacterId}" : "";

    /// <summary>
    /// The captain belongs to it because he can change while the picture stands.
    /// </summary>
    protected override object? Appearance => (meeting, Captain);

    protected override void Paint(Pen pen, SKRect box)
    {
        var radius = pen.Theme.Radius.M;
        // A match has a picture as its ground, which the clip below rounds; the others get a
        // coloured one with its own radius.
        if (meeting != Meeting.Match)
            pen.Mown(box, radius, pen.Theme[meeting switch { Meeting.Wheel => Role.Violet, Meeting.Players => Role.Mint, _ => Role.Mango }], 0.55f);
        pen.Canvas.Save();
        using (var edge = Pen.Shape(path => path.AddRoundRect(box, radius, radius))) pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
        var side = Math.Min(box.Width * 0.23f, box.Height * 0.7f);
        switch (meeting)
        {
            case Meeting.Match:
                pen.Cover("ground_Outdoor_Mumbai", box, focusY: 0.42f);
                // In a box of 500 by 300 this is 270. The captain is then 526.5 tall with 270 of
                // it below the edge, so 256.5 show, against 232.2 of his rival, who stands whole
                // and looks farther off.
                var tall = Math.Min(box.Height * 0.9f, box.Width * 0.56f);
                pen.Figure($"legend_{Captain}", box.MidX - side, box.Bottom + tall, tall * 1.95f);
                pen.Figure("rival_Boxy", box.MidX + side, box.Bottom, tall * 0.86f);
                break;
            case Meeting.Wheel:
                PaintWheel(pen, box.MidX, box.MidY, Math.Min(box.Height, box.Width) * 0.42f);
                pen.Figure($"face_{Captain}", box.Left + side * 0.75f, box.Bottom, side * 1.3f);
                pen.Figure("face_Frio", box.Right - side * 0.75f, box.Bottom, side * 1.3f, flip: true);
                break;
            default:
                string[] faces = meeting == Meeting.Players ? ["Revav", "Frio", "Boxy"] : ["Revav", "Frio", "Boxy", "Riru", "Willow"];
                // Each face stands in the middle of an equal share: five in a width of 500 stand
                // at 50, 150 and so on.
                for (var i = 0; i < faces.Length; i++)
                    pen.Figure($"face_{faces[i]}", box.Left + box.Width * (i + 0.5f) / faces.Length, box.Bottom,
                        Math.Min(box.Height * 0.72f, box.Width / faces.Length * 1.2f));
                break;
        }
        pen.Canvas.Restore();
    }

    private static void PaintWheel(Pen pen, float x, float y, float radius)
    {
        var rim = Pen.Box(x - radius, y - radius, 2 * radius, 2 * radius);
        pen.Plate(rim, radius, pen.Ink);
        var face = Pen.Grow(rim, -radius * 0.07f);
        for (var i = 0; i < Slices.Length; i++)
        {
            using var slice = Pen.Shape(path =>
            {
                path.MoveTo(x, y);
                // Angles run clockwise from the right, so the first slice, from -112.5 to -67.5,
                // has its middle straight up. The arc joins on to the centre by a line, and Close
                // leads back there.
                path.ArcTo(face, i * 45 - 112.5f, 45, false);
                path.Close();
            });
            using var paint = Pen.Fill(pen.Theme[Slices[i]].Light);
            pen.Canvas.DrawPath(slice, paint);
        }
        // The pins wait until all slices are painted, so that none is covered by a neighbour.
        for (var i = 0; i < Slices.Length; i++)
        {
            // The same 45 degrees, but from -90: the middle of each slice.
            var (sin, cos) = MathF.SinCos((i * 45 - 90) * MathF.PI / 180);
            pen.Pin(i % 2 == 0 ? "gift" : "star", x + cos * radius * 0.63f, y + sin * radius * 0.63f, radius * 0.34f);
        }
        var hub = radius * 0.2f;
        // The dark hub is wider than the sun on it, which leaves a ring of 0.06 of the radius.
        pen.Plate(Pen.Box(x - hub, y - hub, 2 * hub, 2 * hub), hub, pen.Ink);
        pen.Plate(Pen.Box(x - hub * 0.7f, y - hub * 0.7f, 1.4f * hub, 1.4f * hub), hub * 0.7f, pen.Theme[Role.Sun].Base);
    }
}
