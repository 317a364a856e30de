using Api;

namespace Quorvale;

/// <summary>
/// How steady the computer's batters are. The nearer a side comes to its goal, the more often it fails; after quick wickets it pulls itself together.
/// </summary>
public sealed class Nerves(PhysicsSceneManager match) : MatchPart(match)
{
    /// <summary>
    /// Nobody feels his nerves before he has made such a share of what he chases, or two good hits are all that he lacks; between walls a few hits are all
    /// that is left of it then.
    /// </summary>
    private const float InSight = 0.5f, InSightOfWalls = 0.4f, TwoHits = 7;

    /// <summary>
    /// So near to the goal anybody pulls himself together, by so much: else most chases would die a single run short, and nobody would believe it.
    /// </summary>
    private const float LastSteps = 4, Composure = 0.25f;

    /// <summary>Runs a ball that make a side that chases as nervous as it can be.</summary>
    private const float HardPace = 1;

    /// <summary>Percent of the balls on which it loses its nerve that cost a wicket, and those with them that bring nothing; the rest bring a single.</summary>
    private const int Wickets = 14, WicketsAndDots = 60;

    /// <summary>Whoever has just come in looks at a ball first: so much is left of the danger that he gets out at once.</summary>
    private const float CareOfNewcomer = 0.35f;

    /// <summary>
    /// A side that loses more than one wicket in so many balls pulls itself together: it keeps the ball down, and gets out that much more seldom.
    /// Against a newcomer it does so sooner: a side that is all out for nothing is no match.
    /// </summary>
    private const int BallsForEachWicket = 4, BallsForNewcomer = 5;
    public const float CareInCollapse = 0.1f;

    /// <summary>
    /// Where each board gives the field a second chance at a catch, fewer risks are taken, and nobody is as nervous: one hit changes everything.
    /// </summary>
    private const float CareBetweenWalls = 0.5f, StrainBetweenWalls = 0.6f;

    private int wicketsSeen;

    /// <summary>It hits the coming ball badly, however loose that is.</summary>
    public bool HaveFailed { get; set; }

    /// <summary>It has lost too many wickets too soon, and takes care.</summary>
    public bool IsCollapsing { get; private set; }

    public void Rest() => (HaveFailed, IsCollapsing) = (false, false);

    /// <summary>Before a ball, after so many balls and runs.</summary>
    /// <param name="weakness">Percent of the balls on which such a side fails when it could not be more nervous.</param>
    /// <param name="holdsOut">A newcomer's opponents do so longest: his last over is to matter.</param>
    public void Feel(int balls, int runs, int goal, int expected, int weakness, bool holdsOut)
    {
        var strain = Innings.HasTarget ? StrainOfChase(balls, runs, goal, expected, holdsOut) : Share(runs, expected, expected * 1.5f);
        if (!IsOutdoor) strain *= StrainBetweenWalls;
        HaveFailed = Chance.Int(100) < strain * weakness;
        IsCollapsing = balls < mScoreManager.totalWickets * (Fixture.FirstMatches == null ? BallsForEachWicket : BallsForNewcomer);
    }

    private float StrainOfChase(int balls, int runs, int goal, int expected, bool holdsOut)
    {
        var strain = Share(runs, MathF.Max(expected, MathF.Min(goal * (IsOutdoor ? InSight : InSightOfWalls), goal - TwoHits)), goal);
        // One that is not up to it breaks down sooner or later: some of these matches are close, others are not.
        if (expected < goal && !holdsOut) strain = MathF.Min(MathF.Sqrt(strain) / ComputersGoal.Grit, 1);
        // Nobody is nervous who has balls enough for it.
        var needed = goal - runs;
        return strain * Math.Clamp((float)needed / (Judge.BallsOfOver * Fixture.mOverLimit - balls) / HardPace, 0, 1) * (needed <= LastSteps ? Composure : 1);
    }

    /// <summary>As far as it was meant to come a side bats freely; from there on its nerves fail it more and more.</summary>
    private static float Share(int runs, float from, float to) => Math.Clamp((runs - from + 2) / Math.Max(to - from, 1), 0, 1);

    /// <summary>What a ball is to bring, by these chances and as steady as the side is.</summary>
    public AIBattingOutComes Draw(BattingAIProbability chances)
    {
        var wickets = mScoreManager.totalWickets;
        var care = IsCollapsing ? CareInCollapse : wickets > wicketsSeen ? CareOfNewcomer : IsOutdoor ? 1 : CareBetweenWalls;
        wicketsSeen = wickets;
        var draw = Chance.Int(100);
        if (HaveFailed) return draw < Wickets * care ? AIBattingOutComes.eOut : draw < WicketsAndDots ? AIBattingOutComes.eZero : AIBattingOutComes.eSingle;
        return chances.Out * care > draw ? AIBattingOutComes.eOut
            : chances.ZeroRun > draw ? AIBattingOutComes.eZero
            : chances.Single > draw ? AIBattingOutComes.eSingle
            : chances.Four > draw || IsCollapsing ? AIBattingOutComes.eFour
            : AIBattingOutComes.eSix;
    }
}
