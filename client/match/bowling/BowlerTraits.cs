using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/bowlers.json: what belongs to one bowler alone.</summary>
/// <param name="OverTheWicket">The camera that shows him before he runs.</param>
/// <param name="RoundTheWicket">The same for his other side.</param>
/// <param name="Release">How his arm sounds; nothing where it sounds like everybody's.</param>
/// <param name="CanStump">So slow that the keeper gets a striker out who has left his crease.</param>
/// <param name="Usual">What he bowls when nobody tells him anything else; without one his last ball again.</param>
public sealed record BowlerTraits(CameraType OverTheWicket, CameraType RoundTheWicket, SoundLibary.GamePlayPhysicsSounds? Release = null,
    bool CanStump = false, UsualBall? Usual = null)
{
    public static BowlerTraits Of(Character bowler) => Tables.Get<Dictionary<CharacterId, BowlerTraits>>("bowlers")[bowler.GetMyCharacterId];
}

/// <summary>Metres between which it pitches, and its pace.</summary>
public sealed record UsualBall(Vector2 X, Vector2 Z, BowlingSpeedSelectedZone Speed);
