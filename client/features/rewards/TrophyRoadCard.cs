using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A station on a road of rewards.</summary>
/// <param name="At">The points or trophies that it takes.</param>
/// <param name="Looks">All that it brings, the greatest first.</param>
/// <param name="IsGreat">It has more room: a legend, a ground, rooms, a great kit.</param>
/// <param name="Badge">The picture of the badge that is won here.</param>
/// <param name="Poster">The landmark of the tour that opens here, and its colour.</param>
/// <param name="Faces">Of the legends whom its kits bring.</param>
public sealed record RoadStation(int At, IReadOnlyList<RewardLook> Looks, TrophyRoadCard.State State, bool IsGreat = false, string Badge = "",
    (string Landmark, Role Tone)? Poster = null,
    IReadOnlyList<string>? Faces = null);

/// <summary>What a station brings, what one must have for it, and whether it has been taken.</summary>
public sealed class TrophyRoadCard : Widget
{
    public const float High = 372;

    private readonly Face face;
    private readonly Button claim;

    /// <param name="explained">Somebody wants to know what it brings.</param>
    public TrophyRoadCard(SceneObject parent, Action claimed, Action explained) : base(parent, "milestone")
    {
        OwnSize = new System.Numerics.Vector2(258, High);
        face = new Face(this) { Place = Place.Fill(), CatchesPointer = true };
        // What waits wants to be claimed, wherever it is pressed.
        face.Clicked += () =>
        {
            if (claim!.ActiveSelf) claim.Click();
            else explained();
        };
        claim = new Button(this, "CLAIM", claimed, Role.Gain) { Place = Place.AlongBottom(62, 18, 16, 16), Style = Style.Label, Name = "claim milestone" };
        claim.Add<Breathing>();
    }

    public enum State { Locked, Ready, Claimed }

    public static float WideOf(RoadStation station) => station.IsGreat ? 316 : 258;

    /// <param name="pin">What is collected here: star, cup.</param>
    /// <param name="missing">How much of it the player still needs, if this is the next one.</param>
    public void Show(RoadStation station, string pin, int missing = 0)
    {
        face.Show(station, pin, missing);
        claim.SetActive(station.State == State.Ready);
        claim.IsEnabled = true;
    }

    private sealed class Face(SceneObject parent) : TouchedPicture(parent, "card")
    {
        private RoadStation? station;
        private string pin = "";
        private int missing;

        public void Show(RoadStation now, string pin, int missing)
        {
            (station, this.pin, this.missing) = (now, pin, missing);
            Repaint();
        }

        private string Title => $"{Numbers.Grouped(station!.At)} {{{pin}}}";
        public override string Caption => station == null ? "" : TextBlock.Plain(Title);
        protected override Widget Whole => (Widget)Parent!;
        protected override float Margin => 40;
        protected override object? Appearance => (station, pin, missing);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (station is not { } now) return;
            var isNext = missing > 0;
            var isDark = now.State == State.Locked && !isNext;
            if (isNext || now.State == State.Ready) pen.Chosen(box, pen.Theme.Radius.L);
            var face = pen.Slab(box, pen.Theme.Radius.L, pen.Theme[isDark ? Role.Ink : Role.Paper], 10);
            var ink = isDark ? SKColors.White : pen.Ink;
            var window = new SKRect(face.Left + 14, face.Top + 68, face.Right - 14, face.Bottom - 112);
            if (now.Poster is { } poster)
            {
                pen.Poster(window, pen.Theme.Radius.M, poster.Landmark, pen.Theme[poster.Tone], size: 0.8f * window.Height / window.Width);
                for (var i = 0; i < now.Faces?.Count; i++) pen.Figure(now.Faces[i], window.Right - 34 - i * 54, window.Bottom - 4, 66);
            }
            else PaintLooks(pen, now.Looks, window);
            pen.Text(Title, face.MidX, face.Top + 36, Style.Heading, ink, Align.Centre, face.Width - 20);
            if (now.Badge.Length > 0) pen.Figure(now.Badge, window.Left + 36, window.Bottom + 12, 88);
            var words = string.Join("  +  ", now.Looks.Select(static look => look.Text));
            pen.Text(words.Length > 0 ? words : "NEW BADGE", face.MidX, face.Bottom - 92, Style.Label, ink, Align.Centre, face.Width - 20);
            if (now.State == State.Ready) return;
            var (text, tone) = now.State == State.Claimed ? ("{check} YOURS", pen.Theme[Colour.Gain])
                : isNext ? ($"{Numbers.Grouped(missing)} {{{pin}}} TO GO", pen.Ink)
                : ("{lock}", SKColors.White);
            pen.Text(text, face.MidX, face.Bottom - 42, Style.Label, tone, Align.Centre, face.Width - 20);
        }

        private static void PaintLooks(Pen pen, IReadOnlyList<RewardLook> looks, SKRect window)
        {
            var wide = (window.Width - 8 * (looks.Count - 1)) / Math.Max(1, looks.Count);
            for (var i = 0; i < looks.Count; i++) looks[i].Paint(pen, SKRect.Create(window.Left + i * (wide + 8), window.Top, wide, window.Height));
        }
    }
}
