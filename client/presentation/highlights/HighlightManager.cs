using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale;

public enum HighlightsInningFor { eMeAsBatter, eMeAsBowler }

public enum HighlightsStateFor { eAllBoundaries, eSixes, eFours, eWickets, eFullInning }

/// <summary>
/// Remembers how each ball of a match was played, and keeps matches that the player wants to see again. Nothing is filmed: the records
/// that the match has anyway are played once more by <see cref="HighlightReplay"/>.
/// </summary>
public sealed class HighlightManager
{
    public const int Slots = 5;

    /// <summary>How balls are written down.</summary>
    public static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    public static HighlightManager Instance => Game.Service<HighlightManager>();

    /// <summary>The last match.</summary>
    public HighlightDataHolder Match { get; private set; } = new();

    public bool mIsDataAlreadySaved { get; private set; }

    /// <summary>The player has kept it once, and may have thrown it away since.</summary>
    public bool WasKept { get; private set; }

    private int keptIn;

    /// <summary>A match begins: from now on its balls are remembered.</summary>
    public void Follow(PhysicsSceneManager match, string opponent, bool isAgainstPlayer = false)
    {
        (Match, mIsDataAlreadySaved, WasKept) = (new HighlightDataHolder(), false, false);
        if (!SettingData.Instance.hasHighlights || match.IsTutorial) return;
        Match.mStadiumName = match.Fixture.mCurrentStadiumName;
        Match.mIsNight = EnvironmentManager.Ground is { IsNight: true };
        var rival = UserSession.Instance.OpponentUser;
        (Match.mOpponentName, Match.mOpponentBadge, Match.mOpponentId, Match.mIsAgainstPlayer) =
            (opponent, rival?.ProfileImage ?? "", rival?.Id ?? "", isAgainstPlayer);
        (Match.mEvent, Match.mOvers, Match.mIsForWinner) = (StadiumArtManager.EventOf(match), match.Fixture.mOverLimit, match.Fixture.IsForWinner);
        Match.mPitch = match.pitchConditionsManager.CurrentPitchType.ToString();
        // By the clock that dates the log of matches: the computer's own may be wrong.
        Match.mDateTime = AppService.ServerTime.LocalDateTime;
        (Match.mMyTeamData, Match.mOpponentTeamData) = (new(match.Fixture.mMyTeamData), new(match.Fixture.mOpponentTeamData));
        Remember(match);
    }

    /// <summary>The same match goes on after somebody's game has begun anew. Whose own it was has not seen all of it, and gets none to see again.</summary>
    public void FollowOn(PhysicsSceneManager match)
    {
        if (Match.IsPlayed) Remember(match);
    }

    private void Remember(PhysicsSceneManager match) =>
        match.BallScored += () =>
        {
            if (!Match.IsPlayed) Match.mBowledFirst = !match.IsBatting;
            (match.IsBatting ? Match.mHighlightDataListMeAsBatter : Match.mHighlightDataListMeAsBowler).Add(Write(match));
        };

    public static List<HighlightData> Of(HighlightsInningFor side, HighlightDataHolder match) =>
        side == HighlightsInningFor.eMeAsBatter ? match.mHighlightDataListMeAsBatter : match.mHighlightDataListMeAsBowler;

    /// <summary>The balls that are asked for, in their order.</summary>
    public static HighlightData[] Choose(HighlightDataHolder match, HighlightsInningFor side, HighlightsStateFor what) =>
    [.. Of(side, match).Where(ball => what switch
    {
        HighlightsStateFor.eAllBoundaries => ball.mCurrentBallResult.IsBoundary(),
        HighlightsStateFor.eSixes => ball.mCurrentBallResult == BallResult.eSix,
        HighlightsStateFor.eFours => ball.mCurrentBallResult == BallResult.eFour,
        HighlightsStateFor.eWickets => ball.mCurrentBallResult.IsOut(),
        _ => true,
    })];

    /// <summary>All matches that can be seen again: the last one, and those that the player has kept.</summary>
    public HighlightDataHolder[] Films => [.. Enumerable.Range(0, Slots).Select(GetHighlightDataHolder).OfType<HighlightDataHolder>().Prepend(Match)
        .Where(static each => each.mHighlightDataListMeAsBatter.Count + each.mHighlightDataListMeAsBowler.Count > 0)];

    /// <summary>What can't be read any more takes no room.</summary>
    public static int? CheckForAvailableSlotsIndex()
    {
        for (var slot = 0; slot < Slots; slot++)
            if (GetHighlightDataHolder(slot) == null) return slot;
        return null;
    }

    public void OnClickSaveBtn(int slot)
    {
        Preferences.Set(GetHighlightkey(slot), JsonSerializer.Serialize(Match, Fields));
        Preferences.Save();
        (mIsDataAlreadySaved, WasKept, keptIn) = (true, true, slot);
    }

    public static HighlightDataHolder? GetHighlightDataHolder(int slot)
    {
        if (!Preferences.Has(GetHighlightkey(slot))) return null;
        try
        {
            var match = JsonSerializer.Deserialize<HighlightDataHolder>(Preferences.GetText(GetHighlightkey(slot)), Fields);
            return match is { IsWhole: true } ? match : null;
        }
        catch (JsonException error)
        {
            Log.Warn($"The match in slot {slot} can't be read: {error.Message}");
            return null;
        }
    }

    public void DeleteHighlightKey(int slot)
    {
        if (slot == keptIn) mIsDataAlreadySaved = false;
        Preferences.Delete(GetHighlightkey(slot));
        Preferences.Save();
    }

    private static string GetHighlightkey(int slot) => $"{Constants.PlayerPrefNames.HighlightDataUserProfile}_{slot}";

    private static HighlightData Write(PhysicsSceneManager match) => new()
    {
        mBowlerId = match.CurrentBowler.GetMyCharacterId,
        mStrikerId = match.Striker.GetMyCharacterId,
        mNonStrikerId = match.mBatsmanManager.mNonStrikerBatsman!.myCharacter.GetMyCharacterId,
        mMyBowlingData = match.Delivery.myBowlingData,
        mMyBattingData = match.ShotRecord.myBattingData,
        mMyFieldingData = match.Ball.FirstFielding,
        mRunningBwWicketDataList = [.. match.Runs.Calls],
        mNewPreset = match.mFielderManager.Placement.currentSelectedPreset,
        mIsCustomFieldSelected = match.mFielderManager.Placement.IsCustomFieldPresetClicked,
        mCustomFieldIndex = [.. match.mFielderManager.Placement.CustomFieldPointIndex],
        // As on the scorecard: a no-ball over the rope is nobody's four or six.
        mCurrentBallResult = match.mScoreManager.currentBallResult,
        mScore = match.Ball.mScoreBroadcastData,
        mIsNonStrikerOut = match.mScoreManager.currentBallResult.IsOut()
            && match.mBatsmanManager.mLoadNewCharInPlaceOf == BatsmanSubState.eNonStiker,
        mBeganAsFreeHit = match.Ball.BeganAsFreeHit,
        mHadBattingAbility = match.Ball.isBattingAbilityTriggered || match.Ball.HasKeptAbility,
        mHadBowlingAbility = match.Ball.isBowlingAbilityTriggered,
    };
}
