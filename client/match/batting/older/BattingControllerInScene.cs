using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The way that a shot would take, dot by dot from the bat, over the real field.</summary>
internal sealed class BattingControllerInScene : Widget
{
    /// <summary>From the upper edge and from the right one: there lie the map of the field and, below it, its key.</summary>
    private const float BelowMap = 820, BesideMap = 540, BesideHallsMap = 230;

    /// <summary>In the middle, where only the keys for a step may reach.</summary>
    private const float AboveKeys = 148;

    /// <summary>What he reads of his last stroke reaches there from the left corner.</summary>
    private const float AboveAdvice = 216;

    private const float LargestDot = 11;

    private readonly PhysicsSceneManager match;
    private readonly StrokeSense sense;
    private readonly List<Vector3> foreseen = [];
    private readonly Label length, behind;
    private readonly Vector3[] points = new Vector3[20];
    private (float, float, bool, Vector3) shown;
    private int count;
    private (float Least, float Most) size;
    private SKColor colour;

    /// <summary>
    /// In a hall there is no room for a hand that shows something, and for its words; nor anywhere once it says that now is the moment to hit.
    /// </summary>
    public bool HasHand { get; set; }

    /// <summary>How he calls for the ball, while he reads it: the other words beside him stand above it.</summary>
    public Label? Call { get; set; }

    /// <summary>What stands at the left edge while he may take it.</summary>
    public AbilityOffer? Offer { get; set; }

    public BattingControllerInScene(SceneObject parent, PhysicsSceneManager match) : base(parent, "way of the shot")
    {
        this.match = match;
        sense = new StrokeSense(match);
        length = new Label(this, "", Style.Strong, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0), Outline = 5, Drop = 3, TakesInput = false };
        behind = new Label(this, "BEHIND YOU", Style.Strong, Colour.Sun) { Place = Place.Bottom(AboveKeys, x: 330), Outline = 5, Drop = 3, TakesInput = false };
        Place = Place.Fill();
        TakesInput = false;
        Add<KeepsWordsInPlace>(made => made.Way = this);
    }

    /// <summary>How much of each lower corner belongs to the keys, and to the sticks of whoever has them in his hand.</summary>
    private static Vector2 Keys => Sticks.AreInHand ? new(440, 480) : new(440, 120);

    /// <summary>From the middle of the picture: there words stand clear of the batter, who stands a little to the side.</summary>
    private float BesideBatter(bool isLeft) => (isLeft ? -1 : 1) * (isLeft != match.StrikerIsLefty ? 620 : 330);

    /// <summary>Stands in place of where it goes, and the dots are red; empty while nothing speaks against the shot.</summary>
    public string Warning
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            shown = default;
        }
    } = "";

    private Vector3 Bat => match.mBatsmanManager.GetStrikerBatsmanPosRoot + new Vector3(match.StrikerIsLefty ? -0.49f : 0.49f, 1.08f, 0.22f);

    /// <summary>To where the ball would lie still, or over the rope, if nobody stands in its way: along the grass, or over the fielders.</summary>
    public void Roll(float angle, float force, bool isLofted)
    {
        const int dots = 16;
        var bat = Bat;
        if (shown == (angle, force, isLofted, bat)) return;
        shown = (angle, force, isLofted, bat);
        sense.Foresee(bat, angle, force, isLofted, foreseen);
        var whole = 0f;
        for (var i = 1; i < foreseen.Count; i++) whole += Vector3.Distance(foreseen[i - 1], foreseen[i]);
        var (gone, next) = (0f, 1);
        count = 0;
        for (var i = 1; i < foreseen.Count && count < dots; i++)
        {
            var step = Vector3.Distance(foreseen[i - 1], foreseen[i]);
            for (; count < dots && Along(next) <= gone + step + 0.001f; next++)
                points[count++] = Vector3.Lerp(foreseen[i - 1], foreseen[i], step > 0 ? (Along(next) - gone) / step : 0);
            gone += step;
        }
        (size, colour) = ((0.14f, 0.2f), ColourOf(isLofted));
        length.Text = FormattableString.Invariant($"{force:0}% POWER\n") + (Warning.Length > 0 ? Warning : WordsFor(bat, isLofted));
        match.mGamePlayUIController.mMinimapController.ShowEnd(foreseen[^1]);

        // They lie closer near the bat: of a shot to the side the picture shows no more than its beginning.
        float Along(int dot) => whole * MathF.Pow(dot / (float)dots, 2.2f);
    }

    private string WordsFor(Vector3 bat, bool isLofted)
    {
        const float grass = 0.15f;
        var (end, lands) = (foreseen[^1], foreseen.FindIndex(1, static at => at.Y < grass));
        var isAtRope = match.IsOutdoor && new Vector2(end.X, end.Z).Length() >= match.Fixture.GetCurrentStadiumSizeUnit;
        if (isAtRope) return isLofted && lands < 0 ? "OVER THE ROPE" : "TO THE ROPE, IF NOBODY STOPS IT";
        var to = isLofted && lands > 0 ? foreseen[lands] : end;
        var metres = new Vector2(to.X - bat.X, to.Z - bat.Z).Length();
        return isLofted && lands > 0 ? FormattableString.Invariant($"LANDS AT {metres:0} m") : FormattableString.Invariant($"{metres:0} m");
    }

    /// <summary>As it would fly if nothing but gravity held it back.</summary>
    public void Flight(float angle, float power, bool isLofted)
    {
        const float gap = 0.1f, rise = 0.15f;
        var (from, speed) = (Bat, Zones.GetPosition(angle, power) + Vector3.UnitY * (isLofted ? rise * power : 0));
        count = points.Length;
        for (var i = 0; i < count; i++)
        {
            var t = i * gap;
            var point = from + speed * t + Game.Service<Physics>().Main.Gravity * (t * t / 2);
            // It does not go on below the grass.
            if (point.Y < 0) { count = Math.Max(i, 2); break; }
            points[i] = point;
        }
        (size, colour) = ((0.14f, 0.2f), ColourOf(isLofted));
    }

    private SKColor ColourOf(bool isLofted) =>
        Warning.Length > 0 ? Theme.Current[Role.Cherry].Light : isLofted ? Theme.Current[Role.Sun].Light : SKColors.White;

    public void Forget()
    {
        shown = default;
        match.mGamePlayUIController.mMinimapController.ShowEnd(null);
    }

    /// <summary>They stay in the picture where the ball leaves it, below the map of the field, and below the dots that lead there.</summary>
    private void PlaceWords()
    {
        length.SetActive(false);
        // Nobody sees his dots where he does not look.
        behind.SetActive(count > 0 && Camera.Main?.ToScreen(points[count - 1]).Z < 0.5f);
        if (behind.IsActive)
        {
            var lower = Call is { IsActive: true } call ? call.At.Y + call.Height + 16
                : match.mGamePlayUIController.inGameFeedBackPanel.TakesCorner ? AboveAdvice
                : AboveKeys;
            behind.Place = Place.Bottom(lower, x: BesideBatter(points[count - 1].X < Bat.X));
        }
        if (foreseen.Count == 0 || count == 0 || HasHand && (!match.IsOutdoor || match.Lesson.isTimeHeld) || Camera.Main is not { } camera
            || camera.ToScreen(points[count - 1]).Z < 0.5f)
            return;
        var (end, half) = (camera.ToCanvas(points[count - 1]), length.Width / 2 + 24);
        // On the left one reads first what the rival has brought.
        if (end.X < Width / 2 && match.mGamePlayUIController.IsRivalTold) return;
        length.SetActive(true);
        var (x, low) = (Math.Clamp(end.X, half, Width - half), end.Y - 84);
        // Where only the first dots are in the picture the words stand at the edge to which they lead.
        if (end.X < 0 || end.X > Width) low = Sticks.AreInHand ? Keys.Y + 20 : Keys.Y + 120;
        if (!match.IsOutdoor) x = MathF.Min(x, Width - BesideHallsMap - half);
        else if (end.X > Width - BesideMap) low = MathF.Min(low, Height - BelowMap);
        // In both lower corners lie the keys: the words stay beside them.
        if (low < Keys.Y) x = Math.Clamp(x, Keys.X + half, Width - Keys.X - half);
        // Right of the ability that he may take.
        const float besideOffer = 640;
        if (Offer is { IsActive: true } offer && MathF.Abs(low + length.Height / 2 - offer.Middle.Y) < (length.Height + offer.Height) / 2)
            x = MathF.Max(x, besideOffer + half);
        // Left of the key under the map that tells what the boards are worth.
        if (!match.IsOutdoor && match.mGamePlayUIController.mMinimapController.BoardsKey is { IsActive: true } boards
            && MathF.Abs(low + length.Height / 2 - boards.Middle.Y) < length.Height / 2 + boards.Height)
            x = MathF.Min(x, boards.Middle.X - boards.Width / 2 - half);
        // And right of the commentator.
        var above = low - Height / 2;
        if (above < CommentaryLine.UpperEdge && above + length.Height > CommentaryLine.LowerEdge) x = MathF.Max(x, CommentaryLine.RightEdge + half);
        for (var i = 0; i < count - 1; i++)
        {
            if (camera.ToScreen(points[i]).Z < 0.5f) continue;
            var dot = camera.ToCanvas(points[i]);
            if (MathF.Abs(dot.X - x) < half) low = MathF.Min(low, dot.Y - LargestDot - 8 - length.Height);
        }
        // Below the dots there may be a stick.
        if (Sticks.AreInHand && low < Keys.Y) x = Math.Clamp(x, Keys.X + half, Width - Keys.X - half);
        length.At = new Vector2(x, low);
    }

    private sealed class KeepsWordsInPlace : Component
    {
        public BattingControllerInScene Way { get; set; } = null!;
        protected override void OnLateUpdate() => Way.PlaceWords();
    }

    protected override void Draw(Brush brush)
    {
        const float least = 5, endWide = 0.6f;
        if (Camera.Main is not { } camera) return;
        for (var i = 0; i < count; i++)
        {
            // Behind the eye there is nothing to draw.
            if (camera.ToScreen(points[i]).Z < 0.5f) continue;
            // Things that lie farther away are smaller.
            var at = camera.ToCanvas(points[i]);
            var radius = Math.Clamp((camera.ToCanvas(points[i] + Vector3.UnitY) - at).Length() * float.Lerp(size.Least,
                size.Most, i / (float)count), least, LargestDot);
            if (i == count - 1 && foreseen.Count > 0)
            {
                Ring(brush, camera, points[i], endWide);
                break;
            }
            brush.Circle(at.X, Height - at.Y, radius + 4, Theme.Current[Role.Ink].Base.WithAlpha(150));
            brush.Circle(at.X, Height - at.Y, radius, colour);
        }
    }

    /// <summary>It lies on the grass where the ball comes to its end.</summary>
    private void Ring(Brush brush, Camera camera, Vector3 middle, float wide)
    {
        Span<Vector2> rim = stackalloc Vector2[24];
        foreach (var (grown, tone) in new[] { (1.35f, Theme.Current[Role.Ink].Base.WithAlpha(190)), (1, colour) })
        {
            for (var i = 0; i < rim.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / rim.Length);
                var at = camera.ToCanvas(middle with { Y = 0.05f } + new Vector3(sin, 0, cos) * (wide * grown));
                rim[i] = new Vector2(at.X, Height - at.Y);
            }
            brush.Shape(rim, tone);
        }
    }
}
