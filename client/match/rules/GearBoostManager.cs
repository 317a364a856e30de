using Quorvale.Engine;

namespace Quorvale;

/// <summary>The boosts of both sides' gear in this innings: of each side those of what it does now, whichever item carries them.</summary>
public sealed class GearBoostManager : Component
{
    private GearBoost[] boosts = [];

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    /// <summary>The batters' before the bowler's, who has the last word.</summary>
    public IReadOnlyList<Influence> InForce => boosts;

    /// <summary>What the other side's gear does to the player in this innings.</summary>
    public IEnumerable<GearBoostInfo> OfRival => boosts.Select(static boost => boost.Info)
        .Where(boost => boost.IsForBatters == mSceneManager.IsBowling && boost is { Name.Length: > 0, IsBooster: false });

    public void BeginInnings()
    {
        foreach (var boost in boosts) boost.Object.Destroy();
        boosts = [.. Of(mSceneManager.Innings.BattingTeam, batting: true), .. Of(mSceneManager.Innings.FieldingTeam, batting: false)];
    }

    /// <summary>Of each type a side has one: the bat's comes before the ball's.</summary>
    private IEnumerable<GearBoost> Of(TeamDataHolder team, bool batting) => team.BattingGearBoostInfos.Concat(team.BowlingGearBoostInfos)
        .Where(boost => boost.IsForBatters == batting)
        .DistinctBy(static boost => (boost.mAttributeBoostType, boost.mFuntionalityBoostType))
        .Select(boost => new SceneObject("Boost", Object).Add<GearBoost>(made => (made.Match, made.Info) = (mSceneManager, boost)));
}
