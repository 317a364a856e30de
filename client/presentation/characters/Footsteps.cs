using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Boots on grass, from where they run, and the bat that taps the pitch while its batter waits.</summary>
public sealed class Footsteps : Component
{
    /// <summary>Metres from one foot to the other, slower than which nobody is heard, and how far one hears him.</summary>
    private const float Stride = 1.7f, Slowest = 2, Fastest = 12, Reach = 34;

    /// <summary>So near the ground the tip of the bat touches it; above the other height it has been lifted.</summary>
    private const float Touches = 0.07f, Lifted = 0.12f;

    private readonly Dictionary<Character, (Vector3 Last, float Run)> runners = [];
    private bool isLifted;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnLateUpdate()
    {
        if (Match.Sounds is not { } sounds || Camera.Main is not { } camera || Time.Delta <= 0
            || Match.mBatsmanManager.mStrikerBatsman is not { } striker) return;
        foreach (var fielder in Match.mFielderManager.mTotalFielders) Follow(fielder.myCharacter);
        Follow(striker.myCharacter);
        if (Match.mBatsmanManager.mNonStrikerBatsman is { } partner) Follow(partner.myCharacter);
        if (Match.mCurrentGamePlayState <= GamePlayState.eBowlerAboutToThrowBall) ListenToBat(striker.myCharacter);

        void Follow(Character who)
        {
            var now = who.RootPosition;
            if (!runners.TryGetValue(who, out var before)) before = (now, 0);
            var way = Vector3.Distance(now, before.Last);
            // Whoever is put elsewhere did not run there.
            var run = way / Time.Delta is > Slowest and < Fastest ? before.Run + way : 0;
            if (run >= Stride)
            {
                run -= Stride;
                if (Vector3.DistanceSquared(now, camera.Position) < Reach * Reach) sounds.PlayAt("Footstep", now);
            }
            runners[who] = (now, run);
        }
    }

    private void ListenToBat(Character striker)
    {
        var height = striker.GetBatEndPoint().Y;
        if (height > Lifted) isLifted = true;
        else if (isLifted && height < Touches)
        {
            isLifted = false;
            Match.Sounds?.PlayAt("BatTapIdle", striker.RootPosition);
        }
    }
}
