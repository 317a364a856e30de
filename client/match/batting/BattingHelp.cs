namespace Quorvale;

/// <summary>
/// What the last balls of this innings say about the help that a newcomer needs with his bat. Each help goes as soon as he does without it.
/// </summary>
public sealed class BattingHelp(PhysicsSceneManager match) : MatchPart(match)
{
    private const int MatchesWithArrow = 10, MatchesWithHands = 3, HitsForAim = 1, HitsForLoft = 3, HitsForStick = 4, HitsForAbility = 4,
        HitsForPulse = 5, HitsForBeat = 2, WeakInARow = 2;
    private const float WeakShot = 60;

    private int hits, shots, ballsWithoutStick, weak;
    private bool hasLiftedOrFailed;

    /// <summary>His scope has missed the red ball: an arrow leads it there.</summary>
    public bool NeedsArrow { get; private set; }

    /// <summary>He does not hold the yellow stick, or does not get it to the ball.</summary>
    public bool NeedsHand { get; private set; }

    /// <summary>The last ball was too far away for his bat.</summary>
    public bool NeedsStep { get; private set; }

    /// <summary>In his first match he is told how to hit until he has done it; and again whenever he fails.</summary>
    public bool NeedsWords => IsNewcomer && (hits == 0 && Fixture.FirstMatches <= 1 || NeedsHand);

    /// <summary>Whoever has never hit a ball learns that and nothing else: until he has, the moment for it lasts longer, and no direction costs him power.</summary>
    public bool HasYetToHit => IsNewcomer && Fixture.FirstMatches <= 1 && hits == 0 && Fixture.IsAgainstThisDevice;

    /// <summary>He has yet to find out what the green on the pitch is for.</summary>
    public bool NeedsBeat => hits < HitsForBeat;

    /// <summary>He hits, and always in the same direction.</summary>
    public bool NeedsStick => IsNewcomer && hits >= HitsForStick && ballsWithoutStick > 1;

    /// <summary>He hits well, and never over the fielders.</summary>
    public bool NeedsLoft => IsNewcomer && hits >= HitsForPulse && shots > 1 && !hasLiftedOrFailed;

    // What he can try next, told at the moment for it.
    public bool IsTimeForAim => IsNewcomer && hits == HitsForAim && ballsWithoutStick > 0;
    public bool IsTimeForLoft => IsNewcomer && hits == HitsForLoft && !hasLiftedOrFailed;
    public bool IsTimeForAbility => IsNewcomer && hits == HitsForAbility;

    /// <summary>His bat meets the ball, but with its edge, time and again.</summary>
    public bool IsTimeForPower => IsNewcomer && Fixture.IsAgainstThisDevice && weak >= WeakInARow;

    private bool IsNewcomer => Fixture.FirstMatches <= MatchesWithHands && !IsTutorial;

    /// <summary>The shot has been judged.</summary>
    /// <param name="wasOff">The ball was outside the scope.</param>
    public void Learn(BatsmanOutput output, bool wasScopeUsed, bool wasOff)
    {
        if (Fixture.GetCurrentMatchCount > MatchesWithArrow && Fixture.mCurrentMatchType != MatchType.ePracticeModeMatch) NeedsArrow = false;
        else if (output.IsHit()) NeedsArrow = wasOff;
        else if (output is BatsmanOutput.eOutOfScope or BatsmanOutput.eNoShotPlayed) NeedsArrow = true;
        NeedsStep = Fixture.GetCurrentMatchCount <= MatchesWithArrow && output is (BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos);
        NeedsHand = IsNewcomer && (!wasScopeUsed || wasOff);
    }

    /// <summary>Bat and ball have met.</summary>
    public void Count(bool isLofted, float force, bool wasStickUsed)
    {
        hits++;
        weak = force < WeakShot ? weak + 1 : 0;
        shots++;
        hasLiftedOrFailed |= isLofted || force < WeakShot;
        ballsWithoutStick = wasStickUsed ? 0 : ballsWithoutStick + 1;
    }
}
