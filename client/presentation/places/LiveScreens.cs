using System.Globalization;
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The ground's own television: the big screens above the stands show close up who bowls, who bats, and who has something to celebrate. In between
/// they tell how it stands, and what has just happened. Where there is no time for a second camera, they show pictures of them.
/// </summary>
public sealed class LiveScreens : Component
{
    private const int Layer = 29, PictureWidth = 384, PictureHeight = 202;

    /// <summary>One of so many pictures is enough for a screen far away.</summary>
    private const int Every = 5;

    private const float SecondsOnOne = 3.2f, SecondsOfShout = 2.6f;

    private readonly List<(Board Card, PictureView Live)> screens = [];
    private RenderPicture? picture;
    private Camera? eye;
    private Character? shown;
    private ScreenCard? card;
    private (Kind, Character, (int, int)) written;
    private ScreenCard shout;
    private float since, shouted = float.MinValue;

    private enum Kind { Unknown, Camera, Shout, Story, Person }

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>What can be read there now; nothing while a camera is on air.</summary>
    public ScreenCard? Card => card;

    protected override void OnCreated() => Match.BillboardWanted += Shout;

    /// <summary>Hangs the picture on the screens of a place.</summary>
    public void Hang(IEnumerable<Board> boards)
    {
        picture = new RenderPicture(PictureWidth, PictureHeight);
        eye = new SceneObject("Ground's camera", Object).Add<Camera>(camera =>
            (camera.Target, camera.FieldOfView, camera.Layers, camera.Order, camera.Every) = (picture, 24, ~(1u << Layer), -50, Every));
        foreach (var board in boards)
        {
            board.Object.Layer = Layer;
            screens.Add((board, board.Object.Add<PictureView>(view => (view.Size, view.Picture) = (board.Size, picture))));
        }
    }

    protected override void OnDestroyed()
    {
        Match.BillboardWanted -= Shout;
        picture?.Dispose();
    }

    protected override void OnLateUpdate()
    {
        if (eye == null || Match.mBatsmanManager.mStrikerBatsman == null || Match.mFielderManager.mCurrentBowler == null) return;
        since += Time.Delta;
        var wanted = Wanted();
        if (shown == null || wanted != shown && since > 0.5f) (shown, since) = (wanted, 0);
        var next = (OnAir(), shown, Figures);
        if (next != written)
        {
            written = next;
            Write(next.Item1 switch { Kind.Camera => null, Kind.Shout => shout, Kind.Story => Story,
                _ => shown == Match.Striker ? Batter(shown) : Bowler(shown) });
        }
        if (card == null) LookAt(shown);
    }

    private bool IsPlayed => Match.mCurrentGamePlayState is >= GamePlayState.eBowlerRunnerUp and < GamePlayState.eDroneUmpireState;

    private Character Wanted()
    {
        var (striker, bowler) = (Match.Striker, Match.CurrentBowler);
        var result = Match.mScoreManager.currentBallResult;
        if (Match.mCurrentGamePlayState >= GamePlayState.eDroneUmpireState && result.IsOut()) return bowler;
        if (Match.mCurrentGamePlayState >= GamePlayState.eBowlerThrowBall) return striker;
        return Match.mCurrentGamePlayState >= GamePlayState.eBowlerRunnerUp || Turn % 2 == 0 ? bowler : striker;
    }

    /// <summary>Between two balls everything has its turn.</summary>
    private static int Turn => (int)(Time.Now / SecondsOnOne);

    private Kind OnAir()
    {
        if (Time.Now - shouted < SecondsOfShout) return Kind.Shout;
        var hasCamera = DeviceIdentification.Instance.currentConfiguration >= QualityType.High;
        // What somebody has made is in the book a little later than on the boards.
        return !IsPlayed && Turn % 4 == 3 || !hasCamera && Match.mScoreManager.Announced != default ? Kind.Story
            : hasCamera && (IsPlayed || Turn % 4 < 2) ? Kind.Camera
            : Kind.Person;
    }

    /// <summary>As long as these stay the same, so does what is written.</summary>
    private (int, int) Figures
    {
        get
        {
            var (runs, wickets, balls, _) = Match.mScoreManager.OnBoards;
            return (runs * 16 + wickets, balls);
        }
    }

    private ScreenCard Story
    {
        get
        {
            var (runs, wickets, balls, needed) = Match.mScoreManager.OnBoards;
            return new ScreenCard("", $"OVER {OverCount.Text(balls)}", $"{runs}/{wickets}", needed > 0 ? $"{needed} TO WIN" : "LET'S HEAR YOU!", Role.Own);
        }
    }

    private ScreenCard Batter(Character who)
    {
        if (IsReplay) return Again(who, "BATTING", RoleOf(Match.IsBatting));
        var stats = Match.scoreboard.GetBatterStats(who.GetMyCharacterId);
        // Nobody reads of 0 runs off 0 balls while a batter's first one races to the rope.
        var (runs, how) = stats is { perBallData.Count: > 0 and var balls }
            ? (stats.totalRuns.ToString(CultureInfo.InvariantCulture), $"OFF {Numbers.Counted(balls, "BALL")}") : ("IN", "FIRST BALL");
        return new ScreenCard(FaceOf(who), NameOf(who), runs, how, RoleOf(Match.IsBatting));
    }

    private ScreenCard Bowler(Character who)
    {
        if (IsReplay) return Again(who, "BOWLING", RoleOf(!Match.IsBatting));
        var stats = Match.scoreboard.GetBowlerStats(who.GetMyCharacterId);
        return new ScreenCard(FaceOf(who), NameOf(who),
            $"{stats?.wicketDeliveries.Count ?? 0}-{stats?.totalRunsGiven ?? 0}", "BOWLING", RoleOf(!Match.IsBatting));
    }

    /// <summary>Of the balls between highlights nobody has kept who played them: only the score is known.</summary>
    private ScreenCard Again(Character who, string what, Role role) => new(FaceOf(who), NameOf(who), Story.Big, what, role);

    private bool IsReplay => Match.mGamePlayUIController.IsOnlyWatched;

    private static string NameOf(Character who) => Legends.Get(who.GetMyCharacterId).mCharacterName.ToUpperInvariant();

    /// <summary>Watched again, the player's own batters are the other side, and wear his colours all the same.</summary>
    private Role RoleOf(bool isMySide) => WearsOurs(isMySide) ? Role.Own : Role.Opponent;

    private bool WearsOurs(bool isMySide) => !(isMySide ? Match.Fixture.mMyTeamData : Match.Fixture.mOpponentTeamData).mIsForOpponent;

    private string FaceOf(Character who) => Portrait.Of(who.GetMyCharacterId, WearsOurs(who == Match.Striker == Match.IsBatting));

    /// <summary>To whom a word belongs; some belong to nobody.</summary>
    private Character? HeroOf(string moment) => moment switch
    {
        "eBoundarySix" or "eBoundaryFour" => Match.Striker,
        "eAbility" => Match.mCurrentGamePlayState == GamePlayState.eTriggerBattingAbility ? Match.Striker : Match.CurrentBowler,
        "eNoBall" or "eWideBall" => Match.CurrentBowler,
        _ => moment.StartsWith("eOut", StringComparison.Ordinal) ? Match.CurrentBowler : null,
    };

    /// <summary>The word of the moment, beside whoever has earned it.</summary>
    private void Shout(string moment)
    {
        if (FlavourRelatedData.GetFlavourTextAndColor(moment) is not { Big: { } words } told || Match.mBatsmanManager.mStrikerBatsman == null
            || Match.mFielderManager.mCurrentBowler == null)
            return;
        var hero = HeroOf(moment);
        shout = new ScreenCard(hero == null ? "" : FaceOf(hero), hero == null ? "" : NameOf(hero),
            string.Format(CultureInfo.InvariantCulture, words, FlavourRelatedData.GapsOf(moment, Match)), "", told.Role);
        shouted = (float)Time.Now;
        written = default;
    }

    private void Write(ScreenCard? next)
    {
        (card, eye!.IsEnabled) = (next, next is null);
        foreach (var (board, live) in screens)
        {
            (live.IsEnabled, board.IsEnabled) = (next is null, next is not null);
            if (next is { } told) board.Paint = told.Paint;
        }
    }

    /// <summary>From the front, a little to the side, slowly closer.</summary>
    private void LookAt(Character who)
    {
        var head = who.RootPosition + Vector3.UnitY * 1.85f;
        var ahead = Vector3.Transform(Vector3.UnitZ, who.Object.Rotation) with { Y = 0 };
        var way = Vector3.Normalize(ahead + Vector3.Cross(Vector3.UnitY, ahead) * 0.35f);
        eye!.Object.Position = head + way * (5.2f - MathF.Min(since, 4) * 0.25f) - Vector3.UnitY * 0.15f;
        eye.Object.LookAt(head - Vector3.UnitY * 0.12f);
    }
}
