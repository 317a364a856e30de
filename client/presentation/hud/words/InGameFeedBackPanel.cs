using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// One short line under the score that says what went well or wrong. A new line takes the place of the old one. It makes room for a banner
/// and for the face of whoever fills the picture. What was wrong with a stroke stands in the lower left corner, on its
/// readings; praise is for everybody to see.
/// </summary>
public sealed class InGameFeedBackPanel : Panel
{
    /// <summary>On the readings of a stroke, beside the batter.</summary>
    public const float OnReadings = ShotFeedback.Lower + ShotFeedback.High + 8;

    private const float moveTime = 0.2f, Top = 330, High = 76, TwoLines = 96, WidestOfStroke = 560, OverBanner = 150;
    private const float AbovePitch = 144, WidestAbovePitch = 900, SizeAbovePitch = 0.85f;

    /// <summary>The green of the zone on the pitch is too dark for letters on a dark plate.</summary>
    private const string DarkGreen = "#038020", ReadableGreen = "#4CE070";

    /// <summary>How far below its usual place it may go.</summary>
    private static readonly float[] Ways = [0, 190, 250, 330, 410];

    private static readonly Vector2 LineRest = new(92, 0);

    /// <summary>Letters that may be large.</summary>
    private const int LongestCheer = 24;

    private readonly Icon sign;
    private readonly Label line, echo;
    private readonly Vector2 rest;
    private readonly FreeView view;
    private float way;
    private bool isOfStroke, isVerdict;

    /// <summary>Seconds for which the words still stand, and for which they were to.</summary>
    private float left, whole;

    public InGameFeedBackPanel(SceneObject? parent, FreeView view) : base(parent, PanelKind.Float)
    {
        this.view = view;
        Name = "feedback";
        // Below the word on the timing, and the ground's own board.
        Place = Place.Top(Top, 400, High);
        rest = At;
        sign = new Icon(this, "ok", 64) { Place = Place.Left(16) };
        // The echo rings behind the words: their dark rim keeps them readable.
        echo = new Label(this, "", Style.Heading, Colour.White) { Place = Place.Left(92).About(0.5f, 0.5f), TakesInput = false };
        line = new Label(this, "", Style.Label, Colour.White) { Place = Place.Left(92), Outline = 5 };
        echo.SetActive(false);
        Add<MakesRoom>();
        SetActive(false);
    }

    /// <summary>Whether a banner stands at a height, over or below so much of it.</summary>
    public required Func<float, float, bool> HasBanner { get; init; }

    /// <summary>So high stands in the lower left corner what he plays with: a stick, or the bowler's turn. Nobody reads there.</summary>
    public required Func<float> TakenInCorner { get; init; }

    /// <summary>
    /// Somebody aims a ball, or runs up with it: he wants to see mark, pitch and batter whole. What he reads stands above them, below the score.
    /// </summary>
    public required Func<bool> IsPitchInUse { get; init; }

    /// <summary>He plays in the lower left corner with more than he could read above.</summary>
    public required Func<bool> IsCornerInUse { get; init; }

    /// <summary>It stands close below the score.</summary>
    public bool IsUnderBoard => IsActive && IsPitchInUse() && !IsInCorner;

    /// <summary>The match stands still behind a question: what is read of it waits, too.</summary>
    public required Func<bool> IsPaused { get; init; }

    private bool IsInCorner => isOfStroke && !view.HasTaunts;

    /// <summary>It stands in the lower left corner now.</summary>
    public bool TakesCorner => IsActive && IsInCorner;

    private Vector2 Home
    {
        get
        {
            if (IsInCorner)
            {
                var (room, low) = (Game.Service<Canvases>().Units, OnReadings + TakenInCorner());
                // Why he is out is read beside the word that he is.
                if (HasBanner(low + Height / 2 - room.Y / 2, Height)) low += OverBanner;
                return new Vector2((Width - room.X) / 2 + ShotFeedback.Left, Height + low - room.Y);
            }
            if (IsPitchInUse()) return rest + new Vector2(0, Top - AbovePitch);
            // Between a face and a banner there may be no room at all: then it waits behind the banner.
            if (!IsFree(way)) way = Array.FindIndex(Ways, IsFree) is >= 0 and var free ? Ways[free] : Array.Find(Ways, IsUnderBanner);
            return rest + new Vector2(view.Aside(Width, HeightAt(way), At.X - rest.X), -way);
        }
    }

    public string Words { get; private set; } = "";

    /// <param name="pin">For words that neither praise nor warn.</param>
    /// <param name="isOfStroke">They say why a stroke, or a ball, went wrong, while the next one is already prepared: they stay off the pitch.</param>
    /// <param name="isVerdict">They say why somebody stays in: what was wrong with his stroke does not take their place.</param>
    /// <param name="help">Stands below a short line, and says what to do about it.</param>
    public void FeedBackText(bool isPraise, string text, float seconds, string? pin = null, bool isOfStroke = false, bool isVerdict = false,
        string help = "")
    {
        if (isOfStroke && this.isVerdict && IsActive && left > 0) return;
        (Words, this.isOfStroke, this.isVerdict) = (text, isOfStroke && !isPraise && !IsCornerInUse(), isVerdict);
        text = text.Replace(DarkGreen, ReadableGreen, StringComparison.Ordinal);
        line.Style = isPraise && text.Length <= LongestCheer ? Style.Heading : this.isOfStroke ? Style.Tag : Style.Label;
        var isLong = this.isOfStroke && TextBlock.Lay(text, Style.Tag).Width > WidestOfStroke;
        if (isLong) text = InTwoLines(text);
        else if (help.Length > 0) text += $"\n<color=#FFD54A>{help}</color>";
        this.CancelTweens();
        line.CancelTweens();
        // The last praise may still ring.
        echo.CancelTweens();
        echo.SetActive(false);
        SetActive(true);
        (line.Text, sign.Pin) = (text, pin ?? (isPraise ? "ok" : "warning"));
        Size = new Vector2(line.Width + 124, isLong || help.Length > 0 ? TwoLines : High);
        (way, At) = (0, rest);
        At = Home;
        // The plate comes from one side, its words from the other.
        this.Tween(0, 1, moveTime, share => (Pivot, Opacity) = (new Vector2(0.5f + 0.35f * (1 - share), Pivot.Y), share)).With(Eases.SineOut).InRealTime();
        line.At = LineRest + new Vector2(240, 0);
        line.SlideTo(LineRest, moveTime).With(Eases.SineOut).InRealTime().Then(() => { if (isPraise) OnMoveComplete(text.Length <= LongestCheer); });
        whole = left = MathF.Max(seconds, 1);
    }

    /// <summary>Praise rings on: its words grow out of the plate and are gone. A whole sentence would only be read double.</summary>
    private void OnMoveComplete(bool rings)
    {
        const float begins = 1.25f, grown = 1.7f, seconds = 0.45f, faint = 0.35f;
        sign.Punch();
        if (!rings) return;
        echo.CancelTweens();
        echo.SetActive(true);
        (echo.Text, echo.Style, echo.Scale, echo.Opacity) = (line.Text, line.Style, begins, faint);
        // From the middle of the words to all sides.
        echo.At = LineRest + new Vector2(line.Width / 2, 0);
        echo.ScaleTo(grown, seconds).InRealTime();
        echo.FadeTo(0, seconds).InRealTime().Then(() => echo.SetActive(false));
    }

    /// <summary>The picture has cut: whoever was in the way of its usual place is gone, and below it stand the keys for the next ball.</summary>
    /// <param name="isAimedThere">Somebody looks there for the place where his ball is to land: what is still read of
    /// the last one stands in the corner.</param>
    public void GoHome(bool isAimedThere)
    {
        if (IsRead) SetActive(false);
        // He aims past it: a moment more is enough.
        if (isAimedThere && !isVerdict) left = MathF.Min(left, 0.7f);
        (way, At, isOfStroke) = (0, rest, isAimedThere);
        if (isAimedThere && IsActive && !line.Text.Contains('\n', StringComparison.Ordinal))
        {
            // Beside it stands the bowler.
            (line.Style, line.Text) = (Style.Tag, InTwoLines(line.Text));
            Size = new Vector2(line.Width + 124, TwoLines);
        }
        At = Home;
    }

    /// <summary>Broken at the space that is nearest to its middle, and never within a tag.</summary>
    private static string InTwoLines(string text)
    {
        var (at, depth) = (-1, 0);
        for (var i = 0; i < text.Length; i++)
        {
            depth += text[i] switch { '<' => 1, '>' => -1, _ => 0 };
            if (text[i] == ' ' && depth == 0 && Math.Abs(i - text.Length / 2) < Math.Abs(at - text.Length / 2)) at = i;
        }
        return at < 0 ? text : text[..at] + "\n" + text[(at + 1)..];
    }

    /// <summary>By now it can have been read. Why somebody stays in is worth a second look.</summary>
    private bool IsRead => !isVerdict && whole - left > 1.5f;

    /// <summary>Something else matters now, or he does already what it says: it goes as soon as it can have been read.</summary>
    public void LeaveOnceRead()
    {
        const float sentence = 2.5f, word = 1.5f;
        if (!IsActive || isVerdict || left <= 0) return;
        var read = whole - left;
        left = MathF.Min(left, MathF.Max((isOfStroke ? sentence : word) - read, 0.01f));
        whole = read + left;
    }

    public void FeedBackCOmplete() => FadeTo(0, 0.2f).InRealTime().Then(() => SetActive(false));

    private bool IsFree(float way) => !IsUnderBanner(way) && !view.HasFace(new Vector2(Width, High), HeightAt(way));
    private bool IsUnderBanner(float way) => HasBanner(HeightAt(way), High);
    private static float HeightAt(float way) => Game.Service<Canvases>().Units.Y / 2 - Top - High / 2 - way;

    private sealed class MakesRoom : Component
    {
        private bool wasPitchInUse;

        protected override void OnUpdate()
        {
            var panel = (InGameFeedBackPanel)Object;
            if (panel.left > 0 && !panel.IsPaused() && (panel.left -= Time.RealDelta) <= 0) panel.FeedBackCOmplete();
            // With the picture it goes at once: on its way up it would pass over the clock.
            panel.At = Vector2.Lerp(panel.At, panel.Home, panel.IsPitchInUse() == wasPitchInUse ? 0.25f : 1);
            wasPitchInUse = panel.IsPitchInUse();
            // Where there is no room beside a banner it waits until that has gone.
            var size = panel.IsInCorner ? 1
                : panel.IsPitchInUse() ? MathF.Min(SizeAbovePitch, WidestAbovePitch / panel.Width)
                : panel.IsUnderBanner(panel.way) ? 0
                : 1;
            panel.Scale = float.Lerp(panel.Scale, size, 0.35f);
        }
    }
}
