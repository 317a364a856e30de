/*
 * Lets a bowler mislead the batter with holograms, a second marker or false balls, or add two
 * extra fielders. Abilities react to the match in On: copies and markers are built at
 * eBowlingControlSelection, run-ups start at eBowlerRunnerUp, and false bowlers and balls are
 * hidden or removed once the state reaches eBallInField. ForBowler and ForView return the given
 * values with some of them changed. DecoyPath computes the points of a false ball from the real
 * delivery, and the abilities read them both to move that ball and to tell the view where it
 * arrives.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Abilities of bowlers that show things which are not there, and fielders who are.

/// <summary>Two more fielders, of light, for one ball. They catch and throw like any other.</summary>
public sealed class AbilityTriplicate : Ability
{
    private const int More = 2;

    /// <summary>
    /// Kept apart from Owned, so RemoveOwned at eBallInField leaves these fielders in play.
    /// OnDestroyed hands them back to the manager.
    /// </summary>
    private readonly List<Fielder> copies = [];

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state >= GamePlayState.eBallInField) RemoveOwned();
        // The count keeps a second entry into the selection from adding two more.
        if (state != GamePlayState.eBowlingControlSelection || copies.Count > 0) return;
        for (var i = 0; i < More; i++)
        {
            var copy = Match.mFielderManager.AddFielder(Match.CurrentBowler.GetMyCharacterId);
            copy.myCharacter.UpdateCharMaterialWithHoloEffect(new Material("hologram", isTransparent: true) { Colour = new SKColor(70, 200, 255) });
            copies.Add(copy);
        }
        Cast<CopyBeams>();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var copy in copies) Match.mFielderManager.RemoveFielder(copy);
    }
}

/// <summary>Five of him run up, one after the other and side by side, and only one has the ball.</summary>
public sealed class AbilityDelusion : Ability
{
    private const int totalDelusionCharCount = 5;
    private const float mDelusionBowlerGapTime = 0.6f, Lane = 0.55f;

    private readonly List<Character> totalDelusionCharList = [];
    /// <summary>
    /// The first is the real bowler's turn, counted in gaps; the second is the lane of the first
    /// copy, from which SetOff derives the others.
    /// </summary>
    private int mActualCharIndex = 1, firstLane;

    /// <summary>
    /// The real bowler is held back one gap per turn: index 3 waits 3 * 0.6 = 1.8.
    /// </summary>
    public override BowlerStrength ForBowler(BowlerStrength own) => own with { Waits = mDelusionBowlerGapTime * mActualCharIndex };
    public override BallView ForView(BallView own) => own with { Deceives = true };

    public override void On(GamePlayState state)
    {
        base.On(state);
        switch (state)
        {
            case GamePlayState.eTriggerBowlingAbility: (mActualCharIndex, firstLane) = (ChanceOfBall.Int(1, 5), ChanceOfBall.Int(totalDelusionCharCount)); break;
            case GamePlayState.eBowlingControlSelection when totalDelusionCharList.Count == 0: InitCharacters(); break;
            case GamePlayState.eBowlerRunnerUp: Run(SetOff()); break;
            case GamePlayState.eBallInField:
                // Hidden, not removed: the list stays filled, and its count stops InitCharacters
                // from loading them again.
                foreach (var copy in totalDelusionCharList) copy.Object.Parent!.SetActive(false);
                break;
        }
    }

    /// <summary>
    /// Loads the copies before the run-up, so that SetOff only has to place and show them. Each
    /// gets a parent of its own, and it is this parent that is moved, shown, hidden and owned.
    /// </summary>
    private void InitCharacters()
    {
        var bowler = Match.mFielderManager.mCurrentBowler!.mMyFielder;
        for (var i = 0; i < totalDelusionCharCount; i++)
        {
            var place = new SceneObject("Delusion", Match.Object) { Position = bowler.Position, LocalRotation = bowler.Object.Rotation };
            var copy = Match.Sight.LoadCharacter(bowler.myCharacter.GetMyCharacterId, place, CharacterRole.Fielder);
            // Without this tint nothing here marks them as copies, so it depends on
            // Match.IsBowling.
            if (Match.IsBowling) copy.UpdateCharMaterialWithHoloEffect(new Material("hologram", isTransparent: true) { Colour = new SKColor(180, 120, 255) });
            place.SetActive(false);
            totalDelusionCharList.Add(copy);
            Owned.Add(place);
        }
    }

    /// <summary>
    /// Starts a copy every half second. Lanes advance by two modulo five, so each is used once and
    /// copies that follow one another are at least two lanes apart. With firstLane 0 they are -2,
    /// 0, 2, -1, 1, which times 0.55 gives X offsets from -1.1 to 1.1.
    /// </summary>
    private IEnumerable<Wait> SetOff()
    {
        var start = Match.mFielderManager.mCurrentBowler!.GetBowlerInitialPos(Match.Innings.currentBowlerSide);
        foreach (var (i, copy) in totalDelusionCharList.Index())
        {
            var place = copy.Object.Parent!;
            // In single file they would hide each other.
            var lane = (firstLane + i * 2) % totalDelusionCharCount - totalDelusionCharCount / 2;
            (place.Position, place.Rotation) = (start + Vector3.UnitX * (lane * Lane), Match.mFielderManager.mCurrentBowler!.mMyFielder.Object.Rotation);
            place.SetActive(true);
            // Each copy is hidden by its own callback; eBallInField hides whatever is still
            // running.
            copy.PlayDirectAnimation(AnimIdForBowlerAndFielder.Bowling_RunnerUp, 0.7f, () => place.SetActive(false));
            yield return Wait.Seconds(0.5f);
        }
    }
}

/// <summary>A delivery that is never bowled, to a second marker on the pitch.</summary>
public abstract class AbilityDecoyDelivery : Ability
{
    /// <summary>
    /// DrawPath starts its curve here, so this must be set first.
    /// </summary>
    protected Vector3 Release { get; set; }
    protected PitchMarkerLook? clonePitchMarker { get; private set; }
    /// <summary>
    /// Runs from the release towards the bat. predictedHitBallPos takes the first point beyond Z
    /// -9.9: it is null while this list is empty, and the zero vector if no point gets that far.
    /// </summary>
    protected List<Vector3> Path { get; } = [];

    /// <summary>Where such a ball would come to the bat.</summary>
    protected Vector3? predictedHitBallPos => Path.Count == 0 ? null : Path.Find(static point => point.Z < -9.9f);

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection && clonePitchMarker == null) Prepare();
    }

    /// <summary>
    /// Runs once, because On tests clonePitchMarker. An override must call this one, or On would
    /// prepare again at the next selection.
    /// </summary>
    protected virtual void Prepare()
    {
        clonePitchMarker = new SceneObject("Second marker", Match.Object).Add<PitchMarkerLook>(marker => (marker.Match, marker.IsSecond) = (Match, true));
        Owned.Add(clonePitchMarker.Object);
    }

    /// <summary>
    /// Turns a place of the real ball into that of the false one. Marker and path both use it, so
    /// they follow the same rule.
    /// </summary>
    protected abstract Vector3 SecondPlace(Vector3 real);

    protected override void OnUpdate()
    {
        if (clonePitchMarker != null) clonePitchMarker.Place = SecondPlace(Match.Marker.PitchMarkerPosition);
    }

    protected void DrawPath() => DecoyPath.Fill(Path, Match, Release, SecondPlace(Match.Trajectory.P3));
}

/// <summary>The second marker mirrors the first one through the middle of the pitch's good part.</summary>
public sealed class AbilitySplit : AbilityDecoyDelivery
{
    /// <summary>From the middle of the pitch's good part. Nearer to it two markers would look like one.</summary>
    private const float LeastAway = 0.6f;

    /// <summary>
    /// The false dot is given only during eBowlerThrowBall, from the path that On drew at
    /// eBowlerRunnerUp.
    /// </summary>
    public override BallView ForView(BallView own) =>
        own with { Deceives = true, DotGrows = true, FalseDot = Match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall ? predictedHitBallPos : null };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state != GamePlayState.eBowlerRunnerUp) return;
        Release = Match.Trajectory.P0;
        DrawPath();
    }

    /// <summary>
    /// Mirrors about X 0, Z -7.2, pushing X outwards where the result would be nearer than
    /// LeastAway. For X 0.1, Z -7 along is 0.2 and aside is sqrt(0.36 - 0.04) = 0.57, so the second
    /// place is X -0.57, Z -7.4, just 0.6 from the middle. The inner Max keeps the root from going
    /// negative once along exceeds 0.6.
    /// </summary>
    protected override Vector3 SecondPlace(Vector3 real)
    {
        var along = real.Z + 7.2f;
        var aside = MathF.Max(MathF.Abs(real.X), MathF.Sqrt(MathF.Max(LeastAway * LeastAway - along * along, 0)));
        return real with { X = real.X < 0 ? aside : -aside, Z = -7.2f - along };
    }
}

/// <summary>A second bowler with a second ball comes from the other side of the wicket.</summary>
public sealed class AbilityGumraah : AbilityDecoyDelivery
{
    private Character? cloneFielder;
    private SceneObject? cloneBall;
    private FalseBall? look;
    private BowlerSide side;
    /// <summary>
    /// Distance covered along Path; 0 means that the ball is not flying.
    /// </summary>
    private float flown;

    public override BowlerStrength ForBowler(BowlerStrength own) => own with { BothSides = true };

    /// <summary>The power would give away which one is real.</summary>
    public override BallView ForView(BallView own) => own with { Deceives = true, FalseDot = predictedHitBallPos, ReadsPower = false };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlerRunnerUp) RunUp();
        if (state < GamePlayState.eBallInField || cloneFielder == null) return;
        cloneFielder.OrNull()?.Object.Parent!.SetActive(false);
        cloneBall.OrNull()?.SetActive(false);
    }

    protected override void Prepare()
    {
        base.Prepare();
        var place = new SceneObject("Second bowler", Match.Object) { LocalEuler = new Vector3(0, 180, 0) };
        Owned.Add(place);
        cloneFielder = Match.Sight.LoadCharacter(Match.CurrentBowler.GetMyCharacterId, place, CharacterRole.Fielder);
        cloneBall = new SceneObject("Second ball", Match.Object);
        look = cloneBall.Add<FalseBall>(look => look.Match = Match);
        Owned.Add(cloneBall);
        cloneFielder.AttachBallOnPrimaryHand(cloneBall);
        // Has to come after cloneFielder is set, since it moves that character's parent.
        UpdateCloneCharPos();
        cloneFielder.PlayDirectAnimation(AnimIdForBowlerAndFielder.IdleWithBall, mirror: cloneFielder.IsCharacterLefty);
    }

    /// <summary>
    /// Z is mirrored about -7.2, so -6 becomes -8.4, and X shifts by 0.72. The share runs from 0 at
    /// X 2 to 1 at X -2. For a right-hander X above 0.2 shifts down and the rest up; for a
    /// left-hander X from -0.2 upwards shifts down. So X 0 becomes 0.72 or -0.72.
    /// </summary>
    protected override Vector3 SecondPlace(Vector3 real)
    {
        var share = (real.X - 2) / -4;
        var toLeft = Match.StrikerIsLefty ? share <= 0.55f : share < 0.45f;
        return real with { X = real.X + (toLeft ? -0.72f : 0.72f), Z = -14.4f - real.Z };
    }

    /// <summary>The real bowler may change his side until he runs.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (cloneFielder != null && side != Match.Innings.currentBowlerSide && Match.mCurrentGamePlayState < GamePlayState.eBowlerRunnerUp) UpdateCloneCharPos();
    }

    /// <summary>
    /// finalSpeedValue is time per distance, so dividing by it gives the way of one step: 0.02
    /// seconds at 0.04 add 0.5. The position is then found by walking Path from its start and using
    /// up that distance segment by segment.
    /// </summary>
    protected override void OnFixedStep()
    {
        if (flown <= 0 || cloneBall is null) return;
        // The same speed as the real one.
        flown += Time.FixedDelta / MathF.Max(Match.Delivery.myBowlingData.finalSpeedValue, 0.01f);
        var left = flown;
        for (var i = 1; i < Path.Count; i++)
        {
            var step = Vector3.Distance(Path[i - 1], Path[i]);
            if (left <= step)
            {
                // The lower limit avoids dividing by zero where two points coincide.
                cloneBall.Position = Vector3.Lerp(Path[i - 1], Path[i], left / MathF.Max(step, 0.001f));
                return;
            }
            left -= step;
        }
        // The path is used up; zero makes further steps return at once.
        flown = 0;
        cloneBall.SetActive(false);
    }

    private void RunUp()
    {
        // This order is needed: UpdateCloneCharPos sets the Release from which DrawPath starts,
        // and the path must be ready when LetGo sends the ball along it.
        UpdateCloneCharPos();
        DrawPath();
        cloneFielder!.PlayDirectAnimation(AnimIdForBowlerAndFielder.Bowling_RunnerUp, cloneFielder.ContactOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp), LetGo);
    }

    private void UpdateCloneCharPos()
    {
        var bowler = Match.mFielderManager.mCurrentBowler!;
        // Remembered so that OnUpdate moves the clone only after the real bowler has changed
        // sides.
        side = Match.Innings.currentBowlerSide;
        var other = side == BowlerSide.eOverTheWicket ? BowlerSide.eRoundTheWicket : BowlerSide.eOverTheWicket;
        cloneFielder!.Object.Parent!.Position = bowler.GetBowlerInitialPos(other);
        Release = bowler.GetBowlersBallTrowPoint(other);
    }

    private void LetGo()
    {
        cloneFielder!.DetachBallFromHand(cloneBall!);
        look!.IsFlying = true;
        // Any value above zero makes OnFixedStep take over the ball.
        flown = 0.01f;
    }
}

/// <summary>Where the ball pitches, three go on. The batter sees three red balls from the beginning.</summary>
public sealed class AbilityTripleThreat : Ability
{
    private const int False = 2;

    private readonly List<Vector3>[] paths = [[], []];
    /// <summary>
    /// The P3 for which the paths were last drawn, and the point where the false balls appear.
    /// </summary>
    private Vector3 pitch;

    /// <summary>The power would give away which one is real.</summary>
    public override BallView ForView(BallView own) => own with { Deceives = true, FalseDot = Arrives(0), OtherFalseDot = Arrives(1), ReadsPower = false };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state < GamePlayState.eBallInField) return;
        // Stopped first, because Fly moves the very balls that RemoveOwned takes away.
        StopRoutines();
        RemoveOwned();
    }

    protected override void OnCreated() => Match.BallPitched += Split;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Otherwise the event would go on calling this ability after its end.
        Match.BallPitched -= Split;
    }

    /// <summary>The delivery may change as long as the bowler has not run.</summary>
    protected override void OnUpdate()
    {
        // DrawPaths picks random directions, so it runs only when P3 has changed; drawn every
        // frame, the false dots would jump about.
        if (Match.Delivery.myBowlingDataUpdated && Match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && pitch != Match.Trajectory.P3) DrawPaths();
    }

    private Vector3? Arrives(int which) => paths[which].Count == 0 ? null : paths[which].Find(static point => point.Z < -9.9f);

    private void DrawPaths()
    {
        pitch = Match.Trajectory.P3;
        // The spread grows as the ball pitches nearer the bat: 0.9 at Z 0.46, 1.95 at Z -7.17 and
        // 3 at Z -14.8.
        var radius = 0.9f + 2.1f * (0.46f - pitch.Z) / 15.26f;
        for (var i = 0; i < False; i++)
        {
            var (sin, cos) = MathF.SinCos(ChanceOfBall.Float(0, MathF.Tau));
            // The limit on the sine keeps a false ball from ending more than 0.4 of the radius
            // below the real one, which is 1.2 for a radius of 3.
            DecoyPath.FillAfterPitch(paths[i], pitch, Match.Trajectory.E3 + new Vector3(cos, MathF.Max(sin, -0.4f), 0) * radius);
        }
    }

    private void Split()
    {
        foreach (var path in paths)
        {
            if (path.Count == 0) continue;
            var ball = new SceneObject("False ball", Match.Object) { Position = pitch };
            ball.Add<FalseBall>(look => look.Match = Match).IsFlying = true;
            Owned.Add(ball);
            Run(Fly(ball, path));
        }
    }

    /// <summary>
    /// Gives each segment the time that the real ball's speed would need for its length. The list
    /// must not be refilled meanwhile, since changing a List breaks a running foreach.
    /// </summary>
    private IEnumerable<Wait> Fly(SceneObject ball, List<Vector3> path)
    {
        foreach (var point in path)
        {
            var seconds = Vector3.Distance(ball.Position, point) * Match.Delivery.myBowlingData.finalSpeedValue;
            ball.MoveTo(point, seconds);
            yield return Wait.Seconds(seconds);
        }
    }
}

/// <summary>The way of a ball that nobody bowls, drawn like that of a real one.</summary>
internal static class DecoyPath
{
    private const int Points = 16;

    /// <summary>
    /// Replaces the path with 33 points: 17 from release to pitch, both included, and 16 after it.
    /// The release and the pitch must differ in Z, as the slope divides by way.Z.
    /// </summary>
    public static void Fill(List<Vector3> path, PhysicsSceneManager match, Vector3 release, Vector3 pitch)
    {
        var (ball, way) = (match.Delivery.myBowlingData, pitch - release);
        path.Clear();
        var height = release.Y + ball.trajectory;
        var first = new Vector3(release.X + way.X * 0.12f, height, release.Z + way.Z * 0.12f);
        var second = new Vector3(release.X + way.X * 0.5f + ball.finalSwingValue, height, release.Z + way.Z * 0.5f);
        for (var i = 0; i <= Points; i++) path.Add(Trajectory.CalculateCubicBezierPoint(i / (float)Points, release, first, second, pitch));
        var on = match.Trajectory.E3.Z - pitch.Z;
        // Carries the line on beyond the pitch, then takes off swing and spin. With way X 0.5, Z
        // -10 and on -8 the line alone adds 0.4; a spin of 0.1 adds about 0.8 more, because on is
        // negative.
        var x = pitch.X + way.X / way.Z * on - ball.finalSwingValue - MathF.Tan(ball.finalSpinValue) * on;
        var after = new List<Vector3>();
        FillAfterPitch(after, pitch, match.Trajectory.E3 with { X = x });
        path.AddRange(after);
    }

    /// <summary>
    /// Leaves out the pitch itself, which Fill has already added and where a false ball of
    /// AbilityTripleThreat already stands.
    /// </summary>
    public static void FillAfterPitch(List<Vector3> path, Vector3 pitch, Vector3 end)
    {
        path.Clear();
        var middle = ((pitch + end) / 2) with { Y = end.Y };
        for (var i = 1; i <= Points; i++) path.Add(Trajectory.CalculateCubicBezierPoint(i / (float)Points, pitch, middle, end, end));
    }
}
