using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// After a match: the player sees himself climb in his division, or fall, and goes on to the lobby, by a click or after a moment by itself. Who
/// stands where he stood reads what the next place takes, and is held up for less long.
/// </summary>
public sealed partial class LeagueLastMatchRanking : AWindowController, IAnswersEscape
{
    private const float UntilKey = 1.2f, UntilItGoes = 5, UntilKeyOfWhoStays = 0.3f, UntilWhoStaysGoes = 3, LongestWait = 4;

    private bool isLeaving;

    private static LeagueApiFetch League => LeagueApiFetch.Instance!;

    protected override void OnPropertiesSet()
    {
        isLeaving = false;
        tapToContinue.SetActive(false);
        rankingPanelObj.SetActive(false);
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        UIFrame.Instance.HideLoadScreen(true);
        _ = AnimateFlyInUserItem();
    }

    private async Task AnimateFlyInUserItem()
    {
        GenericLoadingPanel.Instance.ShowLoading();
        var answer = League.GetCurrentLeagueInfo();
        // Over a bad line he would rather be home than see it.
        await Task.WhenAny(answer, Delay.RealSeconds(LongestWait));
        GenericLoadingPanel.Instance.HideLoading();
        if (HasTurnedAway) return;
        if ((answer.IsCompleted ? await answer : null) is not { Records.Count: > 0, UserRecords: [var own, ..] } reply)
        {
            OnTapToContinueButtonClicked();
            return;
        }
        // Whoever has not stood in this table yet comes from its foot.
        var startRank = League.MyLastRankInLeague == 0 ? reply.Records.Count : League.MyLastRankInLeague;
        var stays = startRank == own.Rank;
        var (league, division) = ((Leagues)own.LeagueTier, (Division)own.LeagueDivision);
        logo.SetLeagueLogo(league, division);
        leagueName.Text = LeagueNames.Title(league, division);
        room.Tone = LeagueNames.GetLeaguePanelColor(league);
        rankingPanelObj.SetActive(true);
        rule.Text = stays && League.GetRankItemDataOfUserAtRank((int)own.Rank - 1, reply) is { } next
            ? $"{next.totalPrize - own.Score + 1:0} more {{medal}} and you pass {TextBlock.Escape(next.playerName)}."
            : "Every match earns medals, wins the most. " + (League.Zones(own).Promotion is > 0 and var up
                ? $"When the league ends, the top {up} move up." : LeagueRankingControllerWindow.HighestOfAll);
        table.PopulateLeagueRankingData(reply);
        table.ShowMove(startRank);
        League.MyLastRankInLeague = (int)own.Rank;
        if (!stays)
            SoundManager.Instance.PlaySFXSound(own.Rank < startRank ? SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack
                : SoundLibary.UIInteractionSounds.Selection, delay: 0.6f);
        this.After(stays ? UntilKeyOfWhoStays : UntilKey, () => tapToContinue.ComeFrom(0, -300));
        this.After(stays ? UntilWhoStaysGoes : UntilItGoes, OnTapToContinueButtonClicked);
    }

    public void OnEscape() => OnTapToContinueButtonClicked();

    private void OnTapToContinueButtonClicked()
    {
        if (isLeaving) return;
        isLeaving = true;
        var frame = UIFrame.Instance!;
        if (ReferenceEquals(frame.GetCurrentWindow(), this)) frame.CloseCurrentWindow();
        if (frame.GetCurrentWindow() is not LobbyWindow) frame.OpenWindow(UIController.UIWindowName.LobbyWindow);
    }
}
