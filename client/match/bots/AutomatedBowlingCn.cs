using System.Numerics;

namespace Quorvale;

/// <summary>assets/data/bot-matches.json: the matches of a newcomer against the computer, and how far it may chase.</summary>
/// <param name="Local">For each of the first kinds of match: who bats first, what the computer aims for, and what it bowls.</param>
/// <param name="Practice">What the bowling machine bowls.</param>
/// <param name="Lesson">What a newcomer learns to hit.</param>
/// <param name="MostChased">For each tour: more than this a weak opponent never chases down.</param>
public sealed record AutomatedBowlingCn(BotMatchCondition[] Local, AutomatedBowlingData[][] Practice, AutomatedBowlingData[] Lesson, int[] MostChased)
{
    /// <summary>The record for a kind of match: bat first, indoors, bowl first.</summary>
    public BotMatchCondition GetBotMatchCondition(MatchType kind) => Local[Math.Min(Local.Length - 1, kind switch
    {
        MatchType.eLocalBotMatchOutdoor_BotBatFirst => 2, MatchType.eLocalBotMatchIndoor or MatchType.eThirdLocalBotMatchIndoor => 1, _ => 0,
    })];
}

/// <param name="IstBattingTarget">Runs that the computer goes for when it bats first.</param>
/// <param name="MinSecondBattingTarget">A lower score of the player counts as this one.</param>
/// <param name="Overs">The first over, the second, and a harder second one.</param>
public sealed record BotMatchCondition(int IstBattingTarget, int MinSecondBattingTarget, AutomatedBowlingData[][] Overs);

public enum ScriptedLength { Yorker, FullPitch, GoodLength, ShotBall }

public enum ScriptedLine { OutSideOffWide, OutSideOff, OffStick, MiddleStick, LeftStick, OutSideLeg, OutSideLegWide }

/// <summary>A delivery that was thought out beforehand.</summary>
/// <param name="Speed">Share of the bowler's speed in percent, from and to.</param>
/// <param name="Turn">Share of his turn, from and to; positive away from a right-hander.</param>
public sealed record AutomatedBowlingData(ScriptedLength Length, ScriptedLine Line, Vector2 Speed, Vector2 Turn = default,
    BowlerSide Side = BowlerSide.eOverTheWicket,
    int Field = 0, bool IsNoBall = false);
