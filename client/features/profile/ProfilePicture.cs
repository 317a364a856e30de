/*
 * Draws a captain's card both on screen, as a widget, and into a PNG on disk. Setting User stores
 * the user and asks for a repaint; Paint and Save both end in Draw, so a change there shows in
 * both. Draw places everything relative to its box, in units of a card 1120 wide and not in
 * pixels, and what it paints later lies over what came before.
 */
using Api;
using ONDEX;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A captain's card: badge, name, best five and career.</summary>
public sealed class ProfilePicture(SceneObject? parent) : PaintedWidget(parent, "profile picture")
{
    private const int Width16 = 1600, Height9 = 900;
    private const float Units = 1120;

    private User user = new();

    public User User { set { user = value; Repaint(); } }
    protected override object? Appearance => (user.Username, user.ProfileImage, user.CloudData);
    protected override void Paint(Pen pen, SKRect box) => Draw(pen, box, user);

    /// <returns>The file, in the game's own folder.</returns>
    public static string Save(User user)
    {
        var folder = Directory.CreateDirectory(Files.BesideData("shared"));
        var file = Path.Combine(folder.FullName, "Quorvale ProfilePic.png");
        using var surface = SKSurface.Create(new SKImageInfo(Width16, Height9));
        // 1600 pixels over 1120 units make about 1.43 pixels a unit; the box below, 1120 by 630
        // units, then fills the picture exactly.
        surface.Canvas.Scale(Width16 / Units);
        Draw(new Pen(surface.Canvas), SKRect.Create(Units, Units * Height9 / Width16), user);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        // The name is the same each time, so an earlier picture is overwritten. The stream is
        // closed as the method returns: the caller gets the path of a finished file.
        using var stream = File.Create(file);
        data.SaveTo(stream);
        return file;
    }

    private static void Draw(Pen pen, SKRect box, User user)
    {
        if (user.CloudData is not { } cloud) return;
        var data = DataContainer.Instance;
        pen.Mown(box, pen.Theme.Radius.L, pen.Theme[Role.Own], 0.3f, 40);
        pen.Figure(data.globalInventoryHolder.BadgeOf(user.ProfileImage),
            box.Left + 190, box.Top + 330, 270);
        pen.Text(user.Username.ToUpperInvariant(), box.Left + 360, box.Top + 92, Style.Hero, SKColors.White, max: 720, stroke: 8, drop: 5);
        var standing = $"{data.trophyHolder.GetCurrentTrophyBadgeName(cloud.Trophy).ToUpperInvariant()}   {Numbers.Grouped(cloud.Trophy)} {{cup}}";
        pen.Plate(Pen.Box(box.Left + 354, box.Top + 142, MathF.Min(TextBlock.Lay(standing, Style.Title).Width, 700) + 40, 68), 34,
            TrophyHolder.GetTrohpyColor(data.trophyHolder.GetCurrentBadge(cloud.Trophy)));
        pen.Text(standing, box.Left + 374, box.Top + 176, Style.Title, SKColors.White, max: 700, stroke: 6);
        (string What, string Value)[] facts =
        [
            ("MATCHES WON", UserProfileDetail.ScoreFormatRounded(cloud.GamesWon)),
            ("TOTAL RUNS", UserProfileDetail.ScoreFormatRounded(cloud.TotalRun)),
            ("WICKETS", UserProfileDetail.ScoreFormatRounded(cloud.TotalWicketsTaken)),
        ];
        for (var i = 0; i < facts.Length; i++)
        {
            var cell = Pen.Box(box.Left + 362 + i * 240, box.Top + 222, 222, 108);
            pen.Panel(cell, PanelKind.Well);
            pen.Plate(cell, pen.Theme.Radius.M, pen.Theme[Role.Paper].Base);
            pen.Text(facts[i].Value, cell.MidX, cell.Top + 40, Style.Title, pen.Ink, Align.Centre, 200);
            pen.Text(facts[i].What, cell.MidX, cell.Bottom - 24, Style.Tag, pen.Theme.Quiet.OnLight, Align.Centre, 200);
        }
        // Legends that the lookup doesn't find are dropped before five are taken, so they use up
        // no window: of seven with the second unknown, the first and the third to sixth are shown.
        // The Legend! below relies on this filter.
        var five = (user.Inventory?.TopCharacters ?? []).Select(top => (Legend: data.allCharactersDataHolderObj.GetCharacterById(top.Id), top.Level))
            .Where(static each => each.Legend != null).Take(5).ToArray();
        for (var i = 0; i < five.Length; i++)
        {
            // The fifth window begins at 44 + 4 * 209 = 880 and ends at 1076, which leaves 44
            // units on the right as on the left.
            var window = Pen.Box(box.Left + 44 + i * 209, box.Top + 358, 196, 210);
            pen.Mown(window, pen.Theme.Radius.M, pen.Theme[PlayerCardInfo.RoleOf(five[i].Legend!.characterRarity)], 0.5f, 20);
            pen.Figure($"face_{five[i].Legend!.mCharacterId}", window.MidX, window.Bottom, 196);
            pen.Text($"{five[i].Legend!.mCharacterName.ToUpperInvariant()}  {five[i].Level}", window.MidX, window.Bottom - 20, Style.Tag,
                SKColors.White, Align.Centre, 184, stroke: 5);
        }
        pen.Text("QUORVALE", box.Right - 40, box.Bottom - 26, Style.Label, SKColors.White, Align.Right, stroke: 5);
    }
}
