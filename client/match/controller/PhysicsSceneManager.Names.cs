using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// What so many ask about a match that it answers itself; for all else one asks the part where it lives.
public sealed partial class PhysicsSceneManager
{
    public Scoreboard scoreboard => Fixture.scoreboard;
    public Chance Chance { get => Fixture.Chance; set => Fixture.Chance = value; }
    public MatchExchange? Exchange { get => Fixture.Exchange; set => Fixture.Exchange = value; }
    public bool IsTutorial => Fixture.IsTutorial;
    public bool IsOutdoor => Fixture.IsOutdoor;
    public bool IsBatting => Innings.IsBatting;
    public bool IsBowling => Innings.IsBowling;
    public Vector3 BallPosition => actualBall.Position;
    public SoundManager? Sounds { get => Commentator.Sounds; set => Commentator.Sounds = value; }
}
