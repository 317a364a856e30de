using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A hand that shows on the controls themselves what the player's own hand shall do. It goes on while the game stands still.</summary>
public sealed class HandAnimTutorial : Widget
{
    public enum HandAnimType { Hand_Hold, Hand_Drag, Hand_Tap, Hand_Release, Hand_Rotate }

    public const string HoldHere = "PRESS & HOLD HERE", HoldLonger = "HOLD LONGER", ReleaseToPlay = "RELEASE TO PLAY A SHOT";

    private const float HandSize = 170, RoomForWords = 74, Round = 2.4f, LowKey = 68, Aside = 24;

    private readonly Icon hand;
    private readonly Icon ring;
    private readonly Label words;
    private Widget? control;
    private HandAnimType type;
    private Vector2 start;
    private Func<Vector2> way = static () => default;
    private double began;
    private bool isFromAbove;

    /// <summary>Above the keys at the lower edge there is something to read: the hand comes from the middle of the screen, beside them.</summary>
    public bool KeepsBeside { get; init; }

    private bool isBeside;

    /// <param name="size">Smaller where it would cover what stands beside the control.</param>
    public HandAnimTutorial(SceneObject? parent, float size = HandSize) : base(parent, "hand")
    {
        Place = Place.Fill();
        TakesInput = false;
        ring = new Icon(this, "target", 120) { Place = Place.BottomLeft().About(0.5f, 0.5f), Opacity = 0 };
        // It turns about the tip of its finger.
        hand = new Icon(this, "finger", size) { Place = Place.BottomLeft().About(0.23f, 0.8f) };
        words = new Label(this, "", Style.Label, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, Align = Align.Centre };
        Add<Motion>(motion => motion.Hand = this);
        SetActive(false);
    }

    /// <param name="way">Where a drag leads, in canvas units.</param>
    /// <param name="start">Where it begins, from the middle of the control.</param>
    /// <param name="says">In short what it shows, above the control; beside it where that tells something itself.</param>
    public void Show(Widget? control, HandAnimType type, Vector2 way = default, Vector2 start = default, string says = "")
    {
        Show(control, type, () => way, start);
        words.Text = says;
    }

    /// <param name="way">Asked again all the time: what it leads to may move.</param>
    public void Show(Widget? control, HandAnimType type, Func<Vector2> way, Vector2 start = default)
    {
        // At the lower edge of the screen it comes from above. A low key is pressed and held in the same place: its letter stays to be read.
        var isOnKey = type == HandAnimType.Hand_Tap || type == HandAnimType.Hand_Hold && KeepsBeside && control?.Height < LowKey;
        isFromAbove = isOnKey && control != null && control.Middle.Y + start.Y < HandSize;
        isBeside = isFromAbove && KeepsBeside;
        if (isOnKey && start == default && control != null)
            start = isBeside ? new Vector2(Beside(control), 0) : BesideWord(control, isFromAbove);
        (this.control, this.type, this.way, this.start, began) = (control, type, way, start, Time.RealNow);
        words.Text = "";
        SetActive(control != null);
        if (control != null) Move();
    }

    public void StopAnim() => SetActive(false);

    /// <summary>
    /// Where a tap counts, and the word in the middle can still be read. Round keys have no corners; on a low one words fill all
    /// of it, so that only its edge is touched.
    /// </summary>
    private static Vector2 BesideWord(Widget control, bool isFromAbove)
    {
        if (control.Height < LowKey) return new Vector2(0, control.Height * (isFromAbove ? 0.6f : -0.6f));
        var isWide = control.Width > 1.6f * control.Height;
        return new Vector2(control.Width * (isWide ? 0.46f : 0.24f), control.Height * -0.24f) * (isFromAbove ? -1 : 1);
    }

    /// <summary>How far from the middle of a key its finger stands, on the side where the middle of the screen lies. The next key there is not meant.</summary>
    private float Beside(Widget control)
    {
        var side = SideOf(control);
        var isTaken = control.Parent!.Children.OfType<Widget>().Any(other => other != control && other is { IsActive: true, Width: > 0 }
            && (other.Middle.X - control.Middle.X) * side > 0 && MathF.Abs(other.Middle.X - control.Middle.X) < (control.Width + other.Width) / 2 + 2 * Aside);
        return side * (control.Width / 2 + (isTaken ? -Aside / 2 : Aside));
    }

    /// <summary>On which side of it the middle of the screen lies.</summary>
    private int SideOf(Widget control) => control.Middle.X < Width / 2 ? 1 : -1;

    private void Move()
    {
        if (control.OrNull() is not { IsActive: true } shown)
        {
            hand.Opacity = ring.Opacity = words.Opacity = 0;
            return;
        }
        words.Opacity = 1;
        PutWords(shown);
        var time = (float)(Time.RealNow - began);
        var beat = time % Round;
        var press = type switch
        {
            HandAnimType.Hand_Tap => MathF.Max(0, MathF.Sin(time * 5)),
            // Down from the start: what matters is that it lifts.
            HandAnimType.Hand_Release => 1 - Math.Clamp((beat - 0.9f) * 6, 0, 1),
            _ => Math.Clamp(beat * 4, 0, 1),
        };
        var share = type is HandAnimType.Hand_Drag or HandAnimType.Hand_Rotate ? Eases.SineInOut(Math.Clamp(beat - 0.35f, 0, 1)) : 0;
        var led = type == HandAnimType.Hand_Rotate ? Turned(way(), (1 - share) * MathF.PI / 2) : way() * share;
        // Where a drag leads to the right edge it comes from the left, to be seen to its end.
        var isFromLeft = type == HandAnimType.Hand_Drag && shown.Middle.X + start.X + way().X > Width - HandSize;
        // From above it comes from the side on which it taps, and leaves the other one to be read; else from the middle of the screen, or its edge would cut it.
        var (turn, body) = isBeside ? (SideOf(shown) > 0 ? 45 : 225, new Vector2(SideOf(shown), 0))
            : isFromLeft ? (270, new Vector2(-1, -1))
            : !isFromAbove ? (0, new Vector2(1, -1))
            : start.X > 0 || start.X == 0 && SideOf(shown) > 0 ? (90, new Vector2(1, 1))
            : (180, new Vector2(-1, 1));
        hand.Turn = turn;
        // Whoever lets go lifts his finger where it is: a step aside would look like a drag.
        hand.At = shown.Middle + start + led + (1 - press) * (type == HandAnimType.Hand_Release ? new Vector2(0, 44) : 26 * body);
        hand.Scale = 1 + (type == HandAnimType.Hand_Release ? 0.25f : 0.12f) * (1 - press);
        hand.Opacity = type == HandAnimType.Hand_Tap ? 1 : Math.Clamp((Round - beat) * 4, 0, 1);
        // Where the finger has left, the press spreads and dies.
        var gone = type == HandAnimType.Hand_Release ? Math.Clamp(beat - 0.9f, 0, 1) : 1;
        (ring.At, ring.Scale, ring.Opacity) = (shown.Middle + start, 0.8f + 1.4f * gone, type == HandAnimType.Hand_Release && gone > 0 ? 1 - gone : 0);
    }

    /// <summary>Whoever is to let go reads his power above what he holds.</summary>
    private void PutWords(Widget shown)
    {
        var isAside = type == HandAnimType.Hand_Release;
        words.Pivot = new Vector2(!isAside ? 0.5f : SideOf(shown) > 0 ? 0 : 1, 0.5f);
        words.At = shown.Middle + start
            + (isAside ? new Vector2(SideOf(shown) * (shown.Width / 2 + Aside), RoomForWords) : new Vector2(0, shown.Height / 2 + RoomForWords));
    }

    private static Vector2 Turned(Vector2 way, float by) => Vector2.Transform(way, Matrix3x2.CreateRotation(by));

    private sealed class Motion : Component
    {
        public HandAnimTutorial Hand { get; set; } = null!;
        protected override void OnUpdate() => Hand.Move();
    }
}
