using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public enum PenaltyType { eNoPenalty, eMinPenalty, eMaxPenalty }

/// <summary>How hard and where the ball leaves the bat.</summary>
public sealed class ShotForce(Ball ball) : BallPart(ball)
{
    /// <summary>The player's last stroke went into the air.</summary>
    private bool LoftedShot;

    public Vector3 mFinalVelocity { get; set; }
    public float mPenaltyPercentage { get; private set; }
    public PenaltyType mCurrentPenaltyType { get; private set; }

    /// <summary>What the ball's line has left of a stroke's power: the one figure that everybody reads.</summary>
    public float CheckForAnyPenalty(float force) => force * (1 - mPenaltyPercentage / 100);

    public BattingShotDataHolder mBattingShotDataHolder => Tables.Get<BattingShotDataHolder>("shots");

    public bool IsloftedShot => IsBatting || Exchange != null ? LoftedShot : mBattingAIController.LoftedShot;

    /// <summary>A stroke that is seen once more. Its record tells only how the ball has flown: from one that was to stay down none rises so fast.</summary>
    public void FlyAgain(MyBattingData stroke)
    {
        const float fastest = 5, fastestEdge = 10;
        mFinalVelocity = stroke.finalVelocity;
        LoftedShot = mFinalVelocity.Y > (((BatsmanOutput)stroke.finalBatsmanOutput).IsEdge() ? fastestEdge : fastest);
    }

    /// <summary>Percent of the power that a stroke against the ball's line costs: a little, and a lot. Each tour has its own.</summary>
    private (float Some, float Most) Penalties => DataContainer.Instance.toursData.TunedBy is { PenaltyMax: > 0 } tour
        ? (tour.PenaltyMin, tour.PenaltyMax) : (Rules.Shot.PenaltyMin, Rules.Shot.PenaltyMax);

    /// <summary>The zones that cost nothing against the coming ball. Whoever asks often gives the list back to its pool.</summary>
    public List<ZoneId> GetNonPenaltyZoneList()
    {
        var (hit, side) = PenaltyPoint();
        var free = ListPool<ZoneId>.Get();
        if (mBattingShotDataHolder.Penalties.FirstOrDefault(each => hit.Y < each.Below) is not { } height) return free;
        foreach (var entry in height.Sides.Where(each => side < each.Within))
        {
            free.AddRange(Enum.GetValues<ZoneId>().Where(zone => zone != ZoneId.eZone5 &&
                !entry.Some.Concat(entry.Most).Any(cost => Zones.InvertAndGetZoneInCaseOfLefty(cost, StrikerIsLefty) == zone)));
            if (free.Count > 0) return free;
        }
        return free;
    }

    public void SetPenaltyPercentage(float percentage)
    {
        mPenaltyPercentage = percentage;
        mCurrentPenaltyType = percentage <= 0 ? PenaltyType.eNoPenalty
            : percentage == Penalties.Most ? PenaltyType.eMaxPenalty
            : PenaltyType.eMinPenalty;
    }

    /// <summary>Speed along the ground and speed up, for a force in percent.</summary>
    /// <param name="suits">The ball suits the stroke, wherever it goes.</param>
    private (float Along, float Up) GetForceValueBasedOnControl(float force, bool loft, ZoneId zone, bool suits = false)
    {
        var shot = ShotSearch.mCurrentBattingShotData;
        if (EdgeOf(shot) is { } edge)
        {
            Shot.mBatsmanOutpAfterHit = edge;
            var inside = edge == BatsmanOutput.eInsideEdge;
            var ground = inside ? shot.mForceRangeForInsideEdgeGround : shot.mForceRangeForOutsideEdgeGround;
            var air = inside ? shot.mForceRangeForInsideEdgeLoft : shot.mForceRangeForOutsideEdgeLoft;
            return loft ? (air.X, air.Y) : (ground.X, ground.Y);
        }

        // He has leaned to the ball by now: what counts is from where he set out.
        SetPenaltyPercentage(suits || ShotSearch.MeetsOwnBall ? 0 : PenaltyOfLine(zone));
        force -= mPenaltyPercentage * force / 100;
        // A pupil learns when to let go by what it is worth.
        if ((IsBatting || Exchange != null) && !(IsTutorial && Shot.CurrentBatsmanOutput == BatsmanOutput.eAverageShot))
            force = IncreaseCrosshairPercentageForTour1(force);
        force = MathF.Max(force * (1 - TimingLoss() / 100), 20);
        Shot.mBatsmanOutpAfterHit = Shot.CurrentBatsmanOutput switch
        {
            BatsmanOutput.ePerfectShot => force > FullForce ? BatsmanOutput.ePerfectShot : BatsmanOutput.ePerfectShotWithLowPower,
            BatsmanOutput.eGoodShot or BatsmanOutput.eAverageShot => Shot.CurrentBatsmanOutput,
            _ => Shot.mBatsmanOutpAfterHit,
        };

        return CleanSpeeds(shot, force, loft, zone);
    }

    /// <summary>In the first tour a weak stroke goes farther than it should, but none farther than the batter's best.</summary>
    private float IncreaseCrosshairPercentageForTour1(float force) =>
        IsTutorial ? force * 1.3f : MathF.Max(force, MathF.Min(force * (1 + 0.2f * HelpOfFirstTour), AtWork.Striker.Middle));

    /// <summary>
    /// 1, or 0: whoever has won so often that he meets better opponents needs it no more, nor does a side that has made its runs in this innings.
    /// </summary>
    private float HelpOfFirstTour =>
        !IsTutorial && Fixture.CurrentTourIndex == 0 && Fixture.BotDifficulty <= 1 && Fixture.scoreboard.Judge.Batting.mTotalScore < EnoughRuns ? 1 : 0;

    private const int EnoughRuns = 15;

    /// <summary>More force than that comes off the middle of the bat.</summary>
    private const float FullForce = 90;

    /// <summary>How the ball leaves the player's bat if he meets it in time, and it suits his stroke.</summary>
    public Vector3 CleanVelocity(BattingShotData shot, float angle, float force, bool loft, ZoneId zone)
    {
        var (along, up) = CleanSpeeds(shot, IncreaseCrosshairPercentageForTour1(force), loft, zone);
        var way = OverGround(angle, along);
        return new Vector3(way.X, up, way.Y);
    }

    /// <summary>Speed along the ground and speed up that a clean stroke gives the ball, for what is left of its force in percent.</summary>
    public (float Along, float Up) CleanSpeeds(BattingShotData shot, float force, bool loft, ZoneId zone)
    {
        var (power, share) = ((IsTutorial ? 100 : mBatsmanManager.GetStrikerForceLimit) / 100 * SignaturePower, force / 100);
        var kept = IsOutdoor ? 1 : Fixture.shotCollectionSytem.GetIndoorForceReducePercentage(zone, loft) / 100;
        if (!loft)
        {
            var speeds = shot.mForceRangeForPerfactGround * (kept * power * share);
            return (speeds.X, speeds.Y);
        }
        var lofted = shot.mForceRangeForPerfactLoft * kept;
        var along = lofted.X * power * share;
        // On a ground a weak lob climbs high and comes down to whoever runs there; in a hall it must not save itself among the people above the boards.
        var atNone = IsOutdoor ? lofted.Z : mBattingShotDataHolder.LobIndoors * kept;
        return (along - (100 - force) * Rules.Shot.ReduceXAsPerIncreaseY * along / 100, power * (atNone + (lofted.Y - atNone) * share));
    }

    /// <summary>Whoever has risen hits his own shot harder.</summary>
    private float SignaturePower => !Shot.IsSignatureShot ? 1
        : mBattingShotDataHolder.SignaturePower[DataContainer.Instance.balancingValueHolder.StepOf(isBatsman: true,
            mBatsmanManager.mStrikerBatsman!.Attribute.mCurrentCharUpgradeLevel)];

    /// <summary>The part of the control at which the player let go decides which edge of the bat the ball finds.</summary>
    private BatsmanOutput? EdgeOf(BattingShotData shot) => (shot.mShotAlignmentType, Shot.mEdgeConnectZone) switch
    {
        (ShotAlignmentType.eVertical, 1 or 2) or (ShotAlignmentType.eHorizontal, 1 or 4) => BatsmanOutput.eOutsideEdge,
        (ShotAlignmentType.eVertical, 3 or 4) or (ShotAlignmentType.eHorizontal, 2 or 3) => BatsmanOutput.eInsideEdge,
        _ => IsBatting || Exchange != null ? EdgeByBall() : null,
    };

    /// <summary>Nobody is safe because he keeps it down: the best balls find the edge of a bat that is far out in its timing.</summary>
    private BatsmanOutput? EdgeByBall() => Shot.CurrentBatsmanOutput != BatsmanOutput.eAverageShot || !Trajectory.IsTooGoodToGuess ? null
        : Trajectory.Movement > 0 != StrikerIsLefty ? BatsmanOutput.eOutsideEdge
        : BatsmanOutput.eInsideEdge;

    private float TimingLoss()
    {
        if (Shot.CurrentBatsmanOutput is not (BatsmanOutput.eAverageShot or BatsmanOutput.eGoodShot) || mCurrentPenaltyType == PenaltyType.eMaxPenalty)
            return 0;
        // How far a ball flies to whoever catches it is settled already.
        if (IsBowling && Exchange == null && mBattingAIController.mAIBallResult == AIBattingOutComes.eOut) return 0;
        var loss = mBatsmanManager.mStrikerBatsman!.Attribute.mTimingForceReducedByPercentage;
        loss *= 1 - 0.5f * HelpOfFirstTour;
        if (Shot.CurrentBatsmanOutput == BatsmanOutput.eAverageShot) loss *= 2;
        return mCurrentPenaltyType == PenaltyType.eMinPenalty ? loss * 0.5f : loss;
    }

    /// <summary>One sees where the ball will pitch, and that it will be hard to hit in this direction.</summary>
    /// <param name="angle">Degrees clockwise from down the pitch.</param>
    /// <param name="least">Percent of its power that this must cost; usually as much as any ball can.</param>
    public bool IsAgainstBall(float angle, float? least = null) => mCurrentGamePlayState is >= GamePlayState.eBowlerRunnerUp
        and <= GamePlayState.eBowlerThrowBall && Marker.IsPitchMarkerShown
        && PenaltyTowards(angle) >= (least ?? Penalties.Most);

    /// <param name="angle">Degrees clockwise from down the pitch.</param>
    public float PenaltyTowards(float angle) => GetPenaltyPercentage(Zones.GetZoneIdBasedOnAngle(Angles.Wrap(StrikerIsLefty ? 360 - angle : angle)));

    /// <summary>Percent of its power that the coming ball takes from a stroke into this zone, as the striker sees it.</summary>
    public float GetPenaltyPercentage(ZoneId zone) => PenaltyOfLine(zone) is > 0 and var cost && !ShotSearch.SuitsOwnShot(zone) ? cost : 0;

    private float PenaltyOfLine(ZoneId zone)
    {
        // A pupil aims and times: what his scope says is what he gets.
        if (IsTutorial || IsBatting && Innings.BattingHelp.HasYetToHit) return 0;
        var (hit, side) = PenaltyPoint();
        foreach (var height in mBattingShotDataHolder.Penalties)
        {
            if (hit.Y >= height.Below) continue;
            foreach (var entry in height.Sides)
                if (side < entry.Within) return entry.Most.Contains(zone) ? Penalties.Most : entry.Some.Contains(zone) ? Penalties.Some : 0;
            break;
        }
        return 0;
    }

    private (Vector3 Hit, float Side) PenaltyPoint()
    {
        var hit = Trajectory.GetPredictedBallHitPos();
        var side = hit.X - mBatsmanManager.GetStrikerBatsmanPosRoot.X;
        return (hit, StrikerIsLefty ? -side : side);
    }

    /// <summary>A direction on the ground whose two parts add up to one. Degrees count from down the pitch towards positive x.</summary>
    private static Vector2 GetDirection(float angle)
    {
        angle = Angles.Wrap(angle);
        var t = angle % 90 / 90;
        return (int)(angle / 90) switch
        {
            0 => new Vector2(t, 1 - t),
            1 => new Vector2(1 - t, -t),
            2 => new Vector2(-t, -(1 - t)),
            _ => new Vector2(-(1 - t), t),
        };
    }

    public Vector3 GetFinalVelocityBasedOnShot()
    {
        var controls = BattingController!;
        LoftedShot = controls.GetFinalVerticalForce() == 1;
        return Carry.OverRope(Shot.IkGoalPose, VelocityOf(controls.GetFinalHorizontalForce(), LoftedShot, controls.GetFinalDirectionAngle(false)));
    }

    /// <summary>Two machines may round differently, not more.</summary>
    private const float SameStroke = 0.01f;

    /// <summary>
    /// What a stroke at the other device comes to, reckoned from its force and direction by the rules that hold for one's own. Its own word
    /// counts where it says the same.
    /// </summary>
    public Vector3 Reckon(MyBattingData told)
    {
        var (force, angle) = (MathF.Min(told.crossHairForce, AtWork.Striker.MostPower),
            StrikerIsLefty ? Angles.Wrap(360 - told.finalShotAngle) : told.finalShotAngle);
        var (flat, high) = (VelocityOf(force, false, angle), VelocityOf(force, true, angle));
        LoftedShot = Vector3.DistanceSquared(told.finalVelocity, high) < Vector3.DistanceSquared(told.finalVelocity, flat);
        var own = LoftedShot ? high : flat;
        if (IsSame(own) || IsSame(Carry.OverRope(Shot.IkGoalPose, own, isTold: true))) return told.finalVelocity;
        own = Carry.OverRope(Shot.IkGoalPose, own);
        Shot.IsImpossible = true;
        Log.Warn($"The other device tells of a stroke of {(Vector3)told.finalVelocity}, but it comes to {own}.");
        return own;

        bool IsSame(Vector3 stroke) => Vector3.Distance(told.finalVelocity, stroke) <= SameStroke * stroke.Length();
    }

    private Vector3 VelocityOf(float force, bool loft, float angle)
    {
        var (along, up) = GetForceValueBasedOnControl(force, loft, ShotSearch.mCurrentZoneId);
        var way = OverGround(AngleOffBat(angle), along);
        return new Vector3(way.X, up, way.Y);
    }

    private static Vector2 OverGround(float angle, float along)
    {
        var way = GetDirection(angle) * along;
        // Across the corner both parts grow, but not all the way up to full length.
        var longer = MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y));
        var growth = longer <= 0 ? 0 : (along - longer) / longer * 100;
        if (growth > 40) growth = 40 + (growth - 40) / 6;
        return way * (1 + growth / 100);
    }

    public Vector3 GetFinalVelocityForAI(float force, bool loft, float angle, ZoneId zone)
    {
        // Its eye has weighed the ball before it chose what to do with it.
        var (along, up) = GetForceValueBasedOnControl(force, loft, zone, suits: true);
        if (mBattingAIController.Nicks) (along, up) = (mBattingShotDataHolder.Nick.X, mBattingShotDataHolder.Nick.Y);
        var way = WayOf(AngleOffBat(angle)) * along;
        return new Vector3(way.X, up, way.Y);
    }

    /// <summary>The way of a ball of the computer over the ground, for a speed of one: across the corner it is faster.</summary>
    public static Vector2 WayOf(float angle)
    {
        var way = GetDirection(angle);
        return way / MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y));
    }

    /// <summary>A clean hit goes where it was aimed; an edge flies into the stroke's own zone for it.</summary>
    private float AngleOffBat(float aimed)
    {
        if (Shot.mBatsmanOutpAfterHit is not (BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge)) return aimed;
        ShotSearch.mCurrentZoneId = Shot.mBatsmanOutpAfterHit == BatsmanOutput.eInsideEdge
            ? ShotSearch.mCurrentBattingShotData.mZoonIdForInsideEdge : ShotSearch.mCurrentBattingShotData.mZoonIdForOutsideEdge;
        return GetAngleBasedOnZoneId(ShotSearch.mCurrentZoneId, aWithLeftyCheck: true);
    }

    public float GetAngleBasedOnZoneId(ZoneId aZoneId, bool aWithLeftyCheck)
    {
        var angle = (int)aZoneId is >= 0 and < 8 ? Zones.ZoneMiddles[(int)aZoneId] : 0;
        return aWithLeftyCheck && StrikerIsLefty ? Angles.Wrap(360 - angle) : angle;
    }
}
