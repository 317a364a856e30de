using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Plays the little films of a match with those who stand on the field. Whoever starts one hears of its end exactly once, whatever
/// happens to it, as long as there is a match to go on with. The films are in assets/data/timelines.json.
/// </summary>
public sealed class TimelineManager : Component
{
    private readonly Dictionary<string, Character> cast = [];
    private readonly HashSet<Character> actors = [];
    private GoOnPad? pad;
    private Timeline? film;
    private FreePicture freePicture = null!;
    private TeamOnBench? teamOnBench;
    private bool isOfMatch;
    private int showings, rests;

    /// <summary>When the film is that of their victory.</summary>
    private Side? winners;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    /// <summary>Whose joy and grief count when both have a part in it: those of the player's side, unless somebody only watches.</summary>
    public bool? PraisesBowlers { get; set; }

    /// <summary>Who looked at it had seen enough.</summary>
    public bool WasSkipped { get; private set; }

    /// <summary>A film is on, and has not told its end.</summary>
    public bool IsPlaying => film is { IsPlaying: true, IsHeld: false };

    /// <summary>He has a part in the film that one sees.</summary>
    public bool Directs(Character who) => HasPicture && actors.Contains(who);

    /// <summary>The shots that the last film was cut together of.</summary>
    public IReadOnlyList<string> Shots => Cutter.Shown;

    /// <summary>The batting side's others, for the films.</summary>
    public TeamOnBench TeamOnBench => teamOnBench ??= new SceneObject("Team on its bench", Object).Add<TeamOnBench>(team => team.Match = mSceneManager);

    /// <summary>From edge to edge they fill the picture: whatever else is shown leaves them their faces.</summary>
    public bool ShowsBench => HasPicture && film!.Subject.OrNull() is { } subject && ReferenceEquals(subject, film.Cast(FilmCutter.Bench));

    /// <summary>Over the rope, and the match is lost all the same.</summary>
    public bool IsInVain => Cutter.IsInVain;

    private FilmCutter Cutter => field ??= new(mSceneManager);

    internal bool HasPicture => film is { IsPlaying: true };

    /// <summary>Chooses what is shown after a ball.</summary>
    public CutsceneDeciderScript Decider => field ??= new(mSceneManager.Chance.Beside(11));

    /// <summary>
    /// What runs is seen to its end: nothing that comes meanwhile is shown, and whoever waits for its end goes on at once. Taunts and those
    /// who pose for a choice never hold the field.
    /// </summary>
    private bool IsTaken => IsPlaying && isOfMatch;

    private static bool IsOfMatch(string cutscene) =>
        cutscene.StartsWith("TM_", StringComparison.Ordinal) && !cutscene.StartsWith("TM_Taunt_", StringComparison.Ordinal);

    /// <param name="cutscene">Its name; a name without a script of its own plays that of its family.</param>
    /// <param name="hero">Who it is about; the striker when nobody is named.</param>
    public void PlayCutScene(string cutscene, Vector3 startPos, Action? finish = null, Action? started = null, Character? hero = null)
    {
        if (IsTaken)
        {
            if (finish != null) Game.Current.MainThread.Post(GoOn);
            return;
        }
        film ??= MakeFilm();
        RemoveCutscene();
        isOfMatch = IsOfMatch(cutscene);
        pad.OrNull()?.Object.Destroy();
        // A legend's ability is at work as soon as he has called on it.
        film.Holds = !cutscene.StartsWith("TM_SA_", StringComparison.Ordinal);
        film.Object.Position = startPos;
        var showing = ++showings;
        TakeField(cutscene);
        GiveParts(cutscene, hero);
        film.Lend("camera", mSceneManager.mCameraController.CameraObject)
            .Play(Cutter.Cut(cutscene), cutscene)
            .Then(() =>
            {
                // A later film may have the field by now.
                if (showing == showings) GiveFieldBack();
                GoOn();
            });
        if (film.Visits(FilmCutter.Bench)) TeamOnBench.StandUp(film.Cast(FilmCutter.Bench)!);
        actors.Clear();
        foreach (var (role, actor) in cast)
            if (film.Needs(role)) actors.Add(actor);
        // Where nobody waits for the end there is nothing to shorten. What a legend can do the other player has to see before he meets it.
        WasSkipped = false;
        // When the match is over nobody waits for the other one any more.
        var isShared = mSceneManager.Exchange != null && !cutscene.StartsWith("TM_Match_", StringComparison.Ordinal);
        if (finish != null && (!isShared || film.Holds)) pad = GoOnPad.OverFilm(Object, FinishCutscenImmediately, isShared);
        started?.Invoke();

        // Whoever left the match in the middle of a film is in the lobby when its end is told.
        void GoOn()
        {
            if (!IsDestroyed) finish?.Invoke();
        }
    }

    private void TakeField(string cutscene)
    {
        // What is said about the ball stays over the film; for all else the field belongs to the legend.
        if (cutscene.StartsWith("TM_Match_", StringComparison.Ordinal)) mSceneManager.mGamePlayUIController.SetActiveUICanvas(false);
        else mSceneManager.mGamePlayUIController.LeaveFieldTo(film: HidesInterface(cutscene));
        mSceneManager.mCameraController.IsLent = true;
        mSceneManager.uniCamGroundEvents.UniCamOnOff(false);
        mSceneManager.Sight.ShowBowlersStumps(!cutscene.StartsWith("TM_SA_", StringComparison.Ordinal));
    }

    private void GiveParts(string cutscene, Character? hero)
    {
        cast.Clear();
        var (striker, partner) = (mSceneManager.Striker, mSceneManager.mBatsmanManager.mNonStrikerBatsman?.myCharacter);
        // Whoever is run out has to go, also when the other one had hit the ball.
        var isPartnerOut = mSceneManager.mScoreManager.currentBallResult == BallResult.eRunOut
            && mSceneManager.mBatsmanManager.mLoadNewCharInPlaceOf == BatsmanSubState.eNonStiker;
        Cast("striker", isPartnerOut ? partner : striker);
        Cast("nonStriker", isPartnerOut ? striker : partner);
        Cast("hero", hero ?? striker);
        Cast("bowler", mSceneManager.CurrentBowler);
        Cast("fielder", Fielder);
        Cast("taker", IsOwnCelebration(cutscene) ? mSceneManager.CurrentBowler : Taker);
        Cast("keeper", mSceneManager.mFielderManager.GetCurrentWK.myCharacter);
        Cutter.SetTheScene(film!);
        var others = mSceneManager.mFielderManager.mTotalFielders.Select(static each => each.myCharacter)
            .Where(each => each != mSceneManager.CurrentBowler && each != Fielder && each != mSceneManager.mFielderManager.GetCurrentWK.myCharacter);
        foreach (var (number, other) in others.Index()) Cast($"fielder{number + 1}", other);
        winners = cutscene switch
        {
            nameof(CutScenesInGame.TM_Match_Win_Batsman) => Side.Batters,
            nameof(CutScenesInGame.TM_Match_Win_Fielding) => Side.Fielders,
            _ => null,
        };
        if (winners == Side.Batters)
            foreach (var (number, mate) in TeamOnBench.Mates.Index()) Cast($"mate{number + 1}", mate);
    }

    private Timeline MakeFilm()
    {
        var made = new SceneObject("Film", Object).Add<Timeline>(made => (made.LeavesCamera, made.Rest, made.Gesture) = (true, RestOf, GestureOf));
        made.Marked += mark =>
        {
            if (!HasPicture) return;
            if (mark == StrokeReplay.Mark) new SceneObject("Replay", Object).Add<StrokeReplay>(again => again.Match = mSceneManager);
            else if (mark == BallFromStand.Mark)
                new SceneObject("Thrown back", Object).Add<BallFromStand>(thrown => (thrown.Catcher, thrown.Stand) = (Fielder, Cutter.Stand));
        };
        freePicture = made.Object.Add<FreePicture>(free => (free.Films, free.Match) = (this, mSceneManager));
        return made;
    }

    /// <summary>To its last picture.</summary>
    private void FinishCutscenImmediately()
    {
        WasSkipped = true;
        film!.Seconds = film.Duration;
    }

    private static readonly string[] BattersRest = [nameof(AnimIdForBatsman.IdealStriker_v2_CharSpecific_Avg),
        nameof(AnimIdForBatsman.IdealStriker_v1_CharSpecific_Avg)];

    private static readonly string[] HittersRest = ["BatClap", BattersMoods.Enjoys];

    private static readonly string[] WinnersRest =
        [nameof(AnimIdForBowlerAndFielder.Reaction_Positive_ClapAndCelebrate), nameof(AnimIdForBowlerAndFielder.Reaction_Positive_ClapAndDownHand),
            nameof(AnimIdForBowlerAndFielder.Reaction_Positive_WicketCelebrationBowler)];

    private static readonly string[] FieldersRest = [nameof(AnimIdForBowlerAndFielder.IdleFielder_LookAround),
        nameof(AnimIdForBowlerAndFielder.IdleFielder_ShakeLegs)];

    private enum Side { Batters, Fielders }

    /// <summary>Whoever has done his part doesn't stand about: batters adjust their gloves, and after a boundary or a wicket the joy goes on.</summary>
    private string RestOf(SceneObject who)
    {
        var isFielder = mSceneManager.mFielderManager.mTotalFielders.Exists(fielder => ReferenceEquals(fielder.myCharacter.Object, who));
        var isGlad = winners is { } side ? isFielder == (side == Side.Fielders)
            : isFielder ? mSceneManager.mScoreManager.currentBallResult.IsOut() : mSceneManager.mScoreManager.ResultBehindNoBall.IsBoundary() && !IsInVain;
        var ways = isFielder ? isGlad ? WinnersRest : FieldersRest : isGlad ? HittersRest : BattersRest;
        return ways[rests++ % ways.Length];
    }

    private string? GestureOf(SceneObject who, string feeling) => Cutter.GestureOf(who.GetBelow<Character>(), feeling);

    /// <summary>Between the balls, too, nobody does what somebody has just done.</summary>
    public void ShowFeeling(Character who, string feeling) => who.Gesture(Cutter.GestureOf(who, feeling) ?? feeling);

    private static bool HidesInterface(string cutscene) => cutscene.StartsWith("TM_SA_", StringComparison.Ordinal)
        || cutscene.StartsWith("TM_Taunt_", StringComparison.Ordinal);

    private void Cast(string role, Character? who)
    {
        if (who.OrNull() is not { } actor) return;
        film!.Lend(role, Star(actor));
        cast[role] = actor;
    }

    /// <summary>Ends the film now, also its last picture that goes on after its end. What waits for it goes on.</summary>
    public void RemoveCutscene()
    {
        film.OrNull()?.ClearTheAir();
        if (!HasPicture) return;
        film!.Finish();
        ResetObjectsAfterCutScene();
    }

    private void ResetObjectsAfterCutScene()
    {
        freePicture.ShowAll();
        teamOnBench?.SitDown();
        mSceneManager.mCameraController.IsLent = false;
    }

    /// <summary>Who had the ball last.</summary>
    public Character Fielder => mSceneManager.mScoreManager.currentBallResult == BallResult.eStumpedOut ? mSceneManager.mFielderManager.GetCurrentWK.myCharacter
        : mSceneManager.mFielderManager.GetActiveFielder?.myCharacter ?? mSceneManager.CurrentBowler;

    /// <summary>Then the wicket is the bowler's, whoever had the ball last.</summary>
    private bool IsOwnCelebration(string cutscene) =>
        cutscene == CutsceneDeciderScript.GetBowlerCelebration(mSceneManager.CurrentBowler.GetMyCharacterId).ToString();

    /// <summary>Whose wicket it is.</summary>
    private Character Taker => mSceneManager.mScoreManager.currentBallResult is BallResult.eBoldOut or BallResult.eLBWOut
        ? mSceneManager.CurrentBowler : Fielder;

    /// <summary>Whoever is in the picture no longer looks after the ball.</summary>
    private static SceneObject Star(Character who)
    {
        who.SetLookatTarget(null);
        return who.Object;
    }

    /// <summary>Whom the picture is about. At the crease that is he who stands there to hit.</summary>
    internal SceneObject? Subject => film!.Subject.OrNull() is not { } subject ? null
        : ReferenceEquals(subject, film.Cast("crease")) ? mSceneManager.Striker.Object : subject;

    /// <summary>One may also look at a bench, or at a place.</summary>
    internal bool IsSomebody(SceneObject subject)
    {
        foreach (var actor in cast.Values)
            if (ReferenceEquals(actor.Object, subject)) return true;
        return false;
    }

    /// <summary>The match has the word again, over the last picture of the film.</summary>
    private void GiveFieldBack()
    {
        if (!HasPicture) ResetObjectsAfterCutScene();
        pad.OrNull()?.Object.Destroy();
        mSceneManager.mGamePlayUIController.LeaveFieldTo(film: false);
        mSceneManager.Sight.ShowBowlersStumps(true);
    }
}
