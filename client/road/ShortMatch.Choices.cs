using Quorvale.Engine;

namespace Quorvale;

// Who bats and who bowls. Each side says it for itself, and the other one hears of it.
public sealed partial class ShortMatch
{
    /// <summary>Seconds in which one sees whom the opponent has chosen.</summary>
    private const float LookAtChoice = 0.8f;

    private readonly HashSet<CharacterId> rested = [];
    private bool letsPlayerChoose, hasWonToss;
    private double computerKnowsAt;

    private TeamDataHolder Opponent => Match.Fixture.mOpponentTeamData;

    /// <summary>In both innings the side that has won the toss chooses first, and the other one answers.</summary>
    private void BeginInnings()
    {
        rested.Clear();
        LetComputerThink(isAwaited: !hasWonToss);
        AnalyticsDetail.BatsmanSelection();
        AnalyticsDetail.BowlerSelection();
        // While one side chooses, the other one comes in. Even whoever has nothing to choose waits for somebody at another device.
        if (letsPlayerChoose || Match.Exchange != null) ShowWalkIn(Opponent, areBatters: Match.IsBowling);
        if (Match.IsTutorial)
            Bowl(Match.IsBowling ? TutorialV2Controller.tutorialData.BowlingTutorialBowler : TutorialV2Controller.tutorialData.BatiingTutorialBowler);
        else if (Match.IsBatting && hasWonToss) SayBatters(0, () => HearBowler(Bowl));
        else if (Match.IsBatting) HearBowler(bowler => SayBatters(0, () => Bowl(bowler)));
        else if (hasWonToss) SayBowler(bowler => HearBatters(0, () => Bowl(bowler)));
        else HearBatters(0, () => SayBowler(Bowl));
    }

    private void BeginOver()
    {
        LetComputerThink(isAwaited: true);
        if (Match.IsBowling) AnalyticsDetail.BowlerSelection();
        if (Match.IsBowling) SayBowler(Bowl);
        else HearBowler(Bowl);
    }

    private void SendInNextBatsman(Action<CharacterId> then)
    {
        LetComputerThink(isAwaited: true);
        var place = Match.scoreboard.Judge.Batting.mTotalWickets + 1;
        if (Match.IsBatting) SayBatters(place, Next);
        else HearBatters(place, Next);

        void Next() => this.After(0, () => then(Match.mBatsmanManager.GetNextBatsmanCharId()));
    }

    private void Bowl(CharacterId bowler)
    {
        Rest(bowler);
        AnalyticsDetail.OverBegins(Match.Fixture, Match.IsBowling ? bowler : null);
        ShowWalkIn(null);
        Match.Innings.OnClickBowlerTypeBtn(bowler, checkNRunGame: true);
    }

    /// <summary>When all have bowled, each of the others comes before he does it again.</summary>
    private void Rest(CharacterId bowler)
    {
        if (Match.Innings.FieldingTeam.BowlersBut(rested).Length == 1) rested.Clear();
        rested.Add(bowler);
    }

    private void SayBatters(int place, Action then)
    {
        if (letsPlayerChoose) Match.mGamePlayUIController.WhoPlays.ChooseBatters(place, Say);
        else Say();

        void Say()
        {
            Match.Exchange?.BroadCastBatsmanInfo(Match.Fixture.mMyTeamData.BattersFrom(place).Select(static each => each.mCharacterId));
            then();
        }
    }

    private void SayBowler(Action<CharacterId> then)
    {
        var bowlers = Match.Fixture.mMyTeamData.BowlersBut(rested);
        if (letsPlayerChoose) Match.mGamePlayUIController.WhoPlays.ChooseBowler(bowlers, Say);
        else Say(bowlers[0].mCharacterId);

        void Say(CharacterId bowler)
        {
            Match.Exchange?.TellBowler(bowler);
            then(bowler);
        }
    }

    private void HearBatters(int place, Action then) =>
        Hear(place == 0 ? "THEIR OPENERS" : "THEIR NEXT BATTER", [.. Opponent.BattersFrom(place)], place == 0 ? 2 : 1, chosen =>
        {
            Opponent.SendIn(place, chosen);
            then();
        });

    private void HearBowler(Action<CharacterId> then) => Hear("THEIR BOWLER", TheirBowlers(), 1, chosen => then(chosen[0]));

    /// <summary>A computer that was hit hard in the first over keeps its last man for the second.</summary>
    private CharacterSharedData[] TheirBowlers()
    {
        var bowlers = Opponent.BowlersBut(rested);
        return Match.Fixture.mCurrentMatchType == MatchType.eLocalBotMatchOutdoor_PlayerBatFirst && Match.ComputersGoal.mIsChosseHardBowlingBotForSecondOver
            ? [.. Enumerable.Reverse(bowlers)] : bowlers;
    }

    /// <param name="count">How many of the candidates are asked for.</param>
    /// <param name="then">Gets at least so many of them.</param>
    private void Hear(string title, CharacterSharedData[] candidates, int count, Action<CharacterId[]> then)
    {
        var usual = candidates.Select(static each => each.mCharacterId).ToArray();
        var isShown = letsPlayerChoose && candidates.Length > count;
        // Before an innings one sees them walk in; later one of ours passes the time in his own way.
        var isOursSeen = isShown && walkIn.OrNull() == null;
        if (isShown) Match.mGamePlayUIController.WhoPlays.ShowOpponentCardInfo(title, candidates, isAside: isOursSeen);
        if (isOursSeen) LookAt(Match.IsBatting ? Match.Striker : Match.CurrentBowler);
        if (Match.Exchange is { } exchange) exchange.AwaitChoice(told => Show([.. told.Intersect(usual).Union(usual)]));
        else if (isShown) this.After((float)Math.Max(0, computerKnowsAt - Time.Now), () => Show(usual));
        else then(usual);

        void Show(CharacterId[] chosen)
        {
            // Whoever has left meanwhile is asked nothing any more.
            if (Match.IsFinished) return;
            if (!isShown)
            {
                then(chosen);
                return;
            }
            Match.mGamePlayUIController.WhoPlays.ShowOpponentsChoice(chosen[..count]);
            this.After(LookAtChoice, () =>
            {
                if (Match.IsFinished) return;
                Match.mGamePlayUIController.statUIManager.HideAllUI();
                if (isOursSeen) Match.mTimelineManager.RemoveCutscene();
                then(chosen);
            });
        }

        void LookAt(Character ours) => Match.mTimelineManager.PlayCutScene($"InfoScreenIdle_{ours.GetMyCharacterId}", default, hero: ours);
    }

    /// <param name="isAwaited">The player can do nothing until it knows: it takes no longer than one needs to see its faces.</param>
    private void LetComputerThink(bool isAwaited = false) =>
        computerKnowsAt = !letsPlayerChoose ? 0 : Time.Now + (isAwaited ? Match.Chance.Float(1, 1.6f) : Match.Chance.Float(3, 5));
}
