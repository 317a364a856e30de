using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>A newcomer's first balls, played by a finger on the real controls: it holds the stick, covers the ball, and lets go in time.</summary>
public sealed class HandBatting : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        RemoteConfigService.Instance.InitialiseServices();
        PlaceView.Build(nameof(StadiumName.Outdoor_Jamaica));
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam));
        (play.Match.Sounds, play.Match.MatchPlayed) = (SoundManager.Instance, 1);
        Game.Service<Finger>().Match = play.Match;
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file)
            play.Match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBowlerAboutToThrowBall) Game.Service<Film>().Begin(file); };
    }

    private sealed class Finger : GameSystem
    {
        private const int Id = 5;

        private Vector2 at;
        private bool isDown;

        public PhysicsSceneManager? Match { get; set; }

        public override void Poll()
        {
            if (Match?.mBatsmanManager.mStrikerBatsman == null) return;
            var isTime = Match.IsBatting && Match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall;
            if (!isDown && isTime && Hand.Find("dot").IsActive && Hand.Find("scope stick").IsActive) Touch(Hand.Find("scope stick").Middle, TouchPhase.Began);
            else if (isDown && (!isTime || Match.BallPosition.Z <= Match.GetTimingRange(BatsmanHitTiming.ePerfectTiming).X - 0.05f)) Touch(at, TouchPhase.Ended);
            else if (isDown) Touch(at + (Hand.Find("dot").Middle - Hand.Find("scope").Middle) * 0.25f, TouchPhase.Moved);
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
