using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// After a ball that went its way a side may mock the other: the batter after a four or a six, the bowler after a wicket. Everybody sees it when
/// the umpire has spoken.
/// </summary>
public sealed class TauntSytem(PhysicsSceneManager match)
{
    /// <summary>In an innings, each of them once.</summary>
    public const int MaximumTauntPerMatch = 2;

    private const int BotTauntMaxChance = 10;

    private readonly HashSet<string> used = [], usedByBot = [];
    private TauntUIController? tauntUICn;
    private GlobalInventoryObject? taunt;
    private bool isDecided;

    /// <summary>Who asked for a taunt after this ball.</summary>
    public enum TauntActivateFrom { None, Local, BroadCast, Bot }

    public TauntActivateFrom tauntActivateFrom { get; private set; }

    /// <summary>The player chooses one, or looks at what he has chosen.</summary>
    public bool IsOffering => tauntUICn != null;

    private static GlobalInventoryHolder Catalogue => DataContainer.Instance.globalInventoryHolder;
    private BallResult Result => match.mScoreManager.currentBallResult;

    public void BeginInnings()
    {
        used.Clear();
        usedByBot.Clear();
    }

    public void TauntReset()
    {
        (tauntActivateFrom, taunt, isDecided) = (TauntActivateFrom.None, null, false);
        DeactivateTauntOption();
    }

    /// <summary>The ball is decided: whoever it favours may taunt, and the computer sometimes does.</summary>
    public void ActivateTauntOption()
    {
        if (isDecided || match.IsTutorial || match.Fixture.mCurrentMatchType == MatchType.eEventModeMatch_TopScorer) return;
        var isForBatter = Result.IsBoundary();
        if (!isForBatter && Result is not (BallResult.eCatchOut or BallResult.eRunOut or BallResult.eBoldOut)) return;
        isDecided = true;
        // Whoever has lost with it mocks nobody.
        if (isForBatter && match.mTimelineManager.IsInVain) return;
        if (isForBatter == match.IsBatting) ActivateUIItems(isForBatter);
        else if ((isForBatter ? match.Fixture.mIsBotMatch : match.Fixture.IsAgainstThisDevice) && match.Fixture.mCurrentMatchType != MatchType.eFirstTraineeMatchOutdoor) LetBotTaunt(isForBatter);
    }

    public void DeactivateTauntOption()
    {
        tauntUICn?.DeactivateUIItems();
        tauntUICn = null;
    }

    /// <summary>
    /// The opponent's taunt has arrived. One that does not fit his side is ignored, and one that nobody knows here becomes the first of all.
    /// </summary>
    public void UpdateTauntRelatedDataForOpponent(TauntRelatedData told)
    {
        if (told.mIsBattingTaunt == match.IsBatting) return;
        var kind = told.mIsBattingTaunt ? ModelMeshType.eBattingTaunt : ModelMeshType.eBowlingTaunt;
        var all = Catalogue.GetTauntDataList.Find(taunts => taunts.MeshType == kind)?.CoustumeIdList ?? [];
        var id = all.Contains(told.mTauntId) ? told.mTauntId : all.FirstOrDefault("");
        (taunt, tauntActivateFrom) = (Catalogue.GetGlobalInventoryObjectFromDictonary(id), TauntActivateFrom.BroadCast);
    }

    /// <summary>Shows the taunt that was asked for; false when there is none.</summary>
    public bool Run(Action then)
    {
        DeactivateTauntOption();
        // Who has muted the other one is not mocked by him either, nor does he wait for it who has clicked the decision away.
        if (tauntActivateFrom != TauntActivateFrom.Local
            && (match.mTimelineManager.WasSkipped || match.mGamePlayUIController.Talk.Emojis.OrNull() is { Muted: true })) return false;
        var isBatters = tauntActivateFrom == TauntActivateFrom.Local ? match.IsBatting : match.IsBowling;
        if (taunt is not { } shown || tauntActivateFrom == TauntActivateFrom.None || isBatters != Result.IsBoundary() || !isBatters && !Result.IsOut())
            return false;
        taunt = null;
        var sound = SoundLibary.OfTaunt(shown.AssetUrl);
        match.mTimelineManager.PlayCutScene(shown.AssetUrl, default, Leave, () => match.Sounds?.PlaySFXSound(sound),
            isBatters ? match.Striker : match.CurrentBowler);
        return true;

        void Leave()
        {
            match.Sounds?.StopAbilitySound(sound);
            then();
        }
    }

    /// <summary>What lies in the player's slots.</summary>
    private static IEnumerable<GlobalInventoryObject> Equipped(bool isForBatter) =>
        ItemSlots.Of(isForBatter ? ModelMeshType.eBattingTaunt : ModelMeshType.eBowlingTaunt).Select(static slot => slot.Item);

    private void ActivateUIItems(bool isForBatter)
    {
        var all = Equipped(isForBatter).ToArray();
        var done = all.Count(item => used.Contains(item.Id));
        // Whoever has none yet sees that there is something to get.
        if (all.Length > 0 && done >= Math.Min(MaximumTauntPerMatch, all.Length)) return;
        tauntUICn = new TauntUIController(match.mGamePlayUIController.Sheet, all, used, done, item => OnClickTaunt(item, isForBatter));
    }

    private void OnClickTaunt(GlobalInventoryObject item, bool isForBatter)
    {
        if (tauntActivateFrom != TauntActivateFrom.None) return;
        used.Add(item.Id);
        (taunt, tauntActivateFrom) = (item, TauntActivateFrom.Local);
        match.scoreboard.myTeamStats.AddTauntID(item.Id, isForBatter);
        AnalyticsDetail.Taunted(isForBatter);
        match.Exchange.OrNull()?.BroadcastTauntRelatedData(new TauntRelatedData { mIsBattingTaunt = isForBatter, mTauntId = item.Id });
    }

    private void LetBotTaunt(bool isForBatter)
    {
        // The last ball has been played: there is nobody left to mock.
        if (isForBatter && match.Fixture.mFirstInningOver && match.Innings.IsLastBall) return;
        if (usedByBot.Count >= MaximumTauntPerMatch || Equipped(isForBatter).Where(item => !usedByBot.Contains(item.Id)).ToArray() is not { Length: > 0 } left)
            return;
        if (match.Chance.Int(100) >= BotTauntMaxChance) return;
        (taunt, tauntActivateFrom) = (match.Chance.Pick(left), TauntActivateFrom.Bot);
        usedByBot.Add(taunt.Id);
    }
}
