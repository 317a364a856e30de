using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Nobody runs through the stumps, a wall or another man.</summary>
public sealed class Lanes(PhysicsSceneManager match) : FieldPart(match)
{
    public void Keep()
    {
        foreach (var fielder in mTotalFielders) MakeWay(fielder);
        if (mScoreManager.currentBallResult == BallResult.eCatchOut) LeaveRoomForJoy();
    }

    /// <summary>Where keeper and bowler wait for the throw nobody else stands in their way.</summary>
    public Vector3 ClearOfStumps(Vector3 start, Vector3 end)
    {
        const float room = 1.6f;
        foreach (var atStriker in (ReadOnlySpan<bool>)[true, false])
        {
            var place = Throw.GetWKNearToStumpPos(atStriker) with { Y = end.Y };
            if (Vector3.Distance(end, place) < room && Vector3.Distance(start, place) > room)
                end = place + Vector3.Normalize((start - place) with { Y = 0 }) * room;
        }
        return end;
    }

    /// <summary>
    /// Nobody runs through the stumps, or through a batter who stands there: he makes a bow around them, and is back on his way when he arrives. Batters
    /// who run make way themselves.
    /// </summary>
    private void MakeWay(Fielder runner)
    {
        const float besideBatter = 1.1f, besideStumps = 0.65f, sight = 3, metresASecond = 4;
        var (lane, way) = (runner.Position, (runner.Destination - runner.Position) with { Y = 0 });
        var left = way.Length();
        if (!runner.mIsFielderRunning || !runner.MovesHisLegs || left < 0.01f) return;
        var (ahead, beside, body, bow) = (way / left, new Vector3(way.Z, 0, -way.X) / left, runner.myCharacter.Object, 0f);
        var now = Vector3.Dot(body.Position - lane, beside);
        foreach (var batter in (ReadOnlySpan<Batsman?>)[mBatsmanManager.mStrikerBatsman, mBatsmanManager.mNonStrikerBatsman])
            if (batter is { IsRunning: false }) Pass(batter.myCharacter.RootPosition, besideBatter);
        Pass(Chase.GetTargetPos(FollowTarget.eTargetStrikerStump), besideStumps);
        Pass(Chase.GetTargetPos(FollowTarget.eTargetNonStrikerStump), besideStumps);
        var step = metresASecond * Time.Delta;
        body.Position = lane + beside * Math.Clamp(now + Math.Clamp(bow - now, -step, step), -left, left);

        void Pass(Vector3 place, float room)
        {
            var (before, aside) = (Vector3.Dot(place - lane, ahead), Vector3.Dot(place - lane, beside));
            if (before < -room || before > MathF.Min(sight, left) || MathF.Abs(aside) >= room) return;
            // He stays on the side on which he has begun to pass.
            var around = aside + MathF.CopySign(room, now - aside);
            if (MathF.Abs(around) > MathF.Abs(bow)) bow = around;
        }
    }

    /// <summary>Two have run for the same catch. The ball is dead: whoever did not take it steps back, or they would cheer inside each other.</summary>
    private void LeaveRoomForJoy()
    {
        const float room = 1, pace = 2.2f;
        if (GetActiveFielder is not { } catcher) return;
        foreach (var other in mTotalFielders)
        {
            var away = (other.Position - catcher.Position) with { Y = 0 };
            var distance = away.Length();
            if (other == catcher || distance >= room || mTimelineManager.Directs(other.myCharacter)) continue;
            var aside = distance > 0.01f ? away / distance : other.Object.Right;
            other.Object.Position += aside * MathF.Min(pace * Time.Delta, room - distance);
        }
    }

    /// <summary>How much room a head with its cap, a hand and a foot need before a wall, in metres.</summary>
    private static readonly (string Bone, float Room)[] Body = [("Head", 0.55f), ("Hold.L", 0.3f), ("Hold.R", 0.3f), ("Foot.L", 0.3f), ("Foot.R", 0.3f)];

    /// <summary>Whoever bends or throws himself down before the wall of a hall would have his head in it: he is pushed back as far as he must.</summary>
    public void KeepOffWalls()
    {
        const float farthest = 2.5f;
        if (IsOutdoor || GetActiveFielder is not { myCharacter: var man }) return;
        var hall = Tables.Get<ArenaTable>("arena");
        if (Push(man.RootPosition, farthest) == Vector3.Zero) return;
        var (least, most) = (Vector3.Zero, Vector3.Zero);
        foreach (var (bone, room) in Body)
        {
            var push = Push(man.PlaceOf(bone), room);
            (least, most) = (Vector3.Min(least, push), Vector3.Max(most, push));
        }
        man.Object.Position += least + most;

        Vector3 Push(Vector3 at, float room) =>
            Vector3.Clamp(at, new(room - hall.HalfWidth, at.Y, hall.Back + room), new(hall.HalfWidth - room, at.Y, hall.Front - room)) - at;
    }
}
