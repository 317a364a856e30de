using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// A newcomer's first balls, played by a finger on the real controls: it holds the stick, covers the ball, and lets go in time. PLACE=Indoor_Kolkata
/// plays elsewhere, PLAYED=4 later in his career.
/// </summary>
public class HandBatting : TestScene
{
    protected virtual PlayerState Side => PlayerState.eBattingTeam;
    protected virtual CharacterId[]? Mine => null;
    protected virtual BattingControlType Way => BattingControlType.ReleaseToHit;
    protected virtual MatchType Kind => MatchType.eOnlineBotMatch;
    protected virtual double FilmGap => double.TryParse(Environment.GetEnvironmentVariable("GAP"), out var gap) ? gap : 0.25;
    protected virtual GamePlayState FilmFrom => Enum.TryParse<GamePlayState>(Environment.GetEnvironmentVariable("FROM"), out var from) ? from : GamePlayState.eBowlerAboutToThrowBall;

    public override void Build()
    {
        BackendTables.Tell();
        BackendTables.TellOfTaunts();
        BackendTables.TellOfLegends();
        RemoteConfigService.Instance.InitialiseServices();
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType = Way.ToString();
        var ground = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Outdoor_Jamaica));
        PlaceView.Build(ground.ToString());
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0, Mine), PlayedMatch.Squad(1), Side, Kind: Kind, Stadium: ground));
        (play.Match.Sounds, play.Match.Fixture.MatchPlayed) = (SoundManager.Instance, int.TryParse(Environment.GetEnvironmentVariable("PLAYED"), out var played) ? played : Kind == MatchType.eFirstTraineeMatchOutdoor ? 0 : 1);
        Game.Service<Finger>().Match = play.Match;
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file)
            play.Match.GamePlayStateChanged += (_, state) => { if (state != FilmFrom) return; Game.Service<Film>().Gap = FilmGap; Game.Service<Film>().Begin(file); };
    }

    private sealed class Finger : GameSystem
    {
        private const int Id = 5;

        private Vector2 at;
        private bool isDown;
        private double since;

        public PhysicsSceneManager? Match { get; set; }

        /// <summary>HIT=eEarlyTiming and OFF=300 let him fail: too early, or so far beside the ball.</summary>
        private BatsmanHitTiming When { get; } = Enum.TryParse<BatsmanHitTiming>(Environment.GetEnvironmentVariable("HIT"), out var when) ? when : BatsmanHitTiming.ePerfectTiming;

        private Vector2 OffBy { get; } = new(float.TryParse(Environment.GetEnvironmentVariable("OFF"), out var off) ? off : 0, 0);

        public override void Poll()
        {
            if (Match?.mBatsmanManager.mStrikerBatsman == null) return;
            if (Match.IsBatting) Bat(Match);
            else Bowl(Match);
        }

        private void Bat(PhysicsSceneManager match)
        {
            // He looks on for a while, and then holds his stick until the ball is there.
            if (match.mCurrentGamePlayState < GamePlayState.eBowlingControlSelection) since = Time.Now;
            var isTime = match.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerThrowBall;
            if (!isDown && isTime && Time.Now > since + 1.5 && Hand.Find("scope stick").IsActive) Touch(Hand.Find("scope stick").Middle, TouchPhase.Began);
            else if (isDown && match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall) Touch(at, TouchPhase.Stationary);
            else if (isDown && (!isTime || match.BallPosition.Z <= match.StrokeTiming.GetTimingRange(When).X - 0.05f))
            {
                if (match.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit) Swipe();
                else Touch(at, TouchPhase.Ended);
            }
            else if (isDown) Touch(at + (Hand.Find("dot").Middle - Hand.Find("scope").Middle + OffBy) * 0.25f, TouchPhase.Moved);
        }

        /// <summary>With another finger, through the covers.</summary>
        private void Swipe()
        {
            var touches = Game.Current.Host.Touches;
            touches.RemoveAll(static touch => touch.Id == Id + 1);
            var way = swiped < 6 ? new Vector2(500 + 20 * swiped, 500 + 25 * swiped) : new Vector2(600, 625);
            touches.Add(new Touch(Id + 1, Game.Service<Canvases>().ToWindow(way), swiped == 0 ? TouchPhase.Began : swiped < 6 ? TouchPhase.Moved : TouchPhase.Ended));
            if (++swiped <= 6) return;
            swiped = 0;
            Touch(at, TouchPhase.Ended);
        }

        private int swiped;

        /// <summary>Looks on for a while, then pulls the ball down and lets go on a safe field.</summary>
        private void Bowl(PhysicsSceneManager match)
        {
            var ball = Hand.Find("bowling ball");
            if (match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection || !ball.IsActive) (since, isDown) = (Time.Now, false);
            else if (!isDown && Time.Now > since + 2) Touch(ball.Middle, TouchPhase.Began);
            else if (isDown && Time.Now > since + 3.5 && ((NeedleMeter)Hand.Find("needle")).Field == NeedleField.Safe) Touch(at, TouchPhase.Ended);
            else if (isDown) Touch(at with { Y = MathF.Max(at.Y - 4, 60) }, TouchPhase.Moved);
        }

        private void Touch(Vector2 to, TouchPhase phase)
        {
            (at, isDown) = (to, phase != TouchPhase.Ended);
            var touches = Game.Current.Host.Touches;
            touches.RemoveAll(static touch => touch.Id == Id);
            touches.Add(new Touch(Id, Game.Service<Canvases>().ToWindow(to), phase));
        }
    }
}

/// <summary>The other way of hitting: one finger holds the scope, another one swipes.</summary>
public sealed class HandSwiping : HandBatting
{
    protected override BattingControlType Way => BattingControlType.SwipeToHit;
}

/// <summary>A left-handed master of placement.</summary>
public sealed class HandLefty : HandStroke
{
    protected override CharacterId[] Mine { get; } = [CharacterId.Dorez, CharacterId.Revav, CharacterId.Frio, CharacterId.Zezo, CharacterId.Slingshot, CharacterId.Trishot, CharacterId.Barricade];
}

/// <summary>The very first match, from the moment in which the bowler waits.</summary>
public sealed class HandFriendly : HandBatting
{
    protected override MatchType Kind => MatchType.eFirstTraineeMatchOutdoor;
    protected override double FilmGap => 0.4;
    protected override GamePlayState FilmFrom => GamePlayState.eBowlingControlSelection;
}

/// <summary>The moment in which bat and ball meet, picture by picture.</summary>
public class HandStroke : HandBatting
{
    protected override double FilmGap => Environment.GetEnvironmentVariable("GAP") == null ? 0.016 : base.FilmGap;
    protected override GamePlayState FilmFrom => GamePlayState.eExecuteShot;
}

/// <summary>The same with the ball in hand.</summary>
public sealed class HandBowling : HandBatting
{
    protected override PlayerState Side => PlayerState.eBowlingTeam;
    protected override GamePlayState FilmFrom => GamePlayState.eBowlingControlSelection;
}
