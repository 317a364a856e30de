using System.Text.Json.Serialization;
using Api;

namespace Quorvale;

/// <summary>The balls of a match, with all that is needed to see them again later.</summary>
public sealed class HighlightDataHolder
{
    public StadiumName mStadiumName;
    public bool mIsNight;
    public string mPitch = "";

    /// <summary>Whose colours the ground wore; none in an ordinary match.</summary>
    public string mEvent = "";

    public int mOvers = 2;

    /// <summary>It could be lost by wrong balls.</summary>
    public bool mIsForWinner = true;

    public TeamDataHolderForHighlight mMyTeamData = new(), mOpponentTeamData = new();

    public List<HighlightData> mHighlightDataListMeAsBatter = [], mHighlightDataListMeAsBowler = [];
    public bool mBowledFirst;
    public DateTime mDateTime;
    public string mOpponentName = "", mOpponentBadge = "";

    /// <summary>Not known of a match that was kept long ago.</summary>
    public string mOpponentId = "";
    public bool mIsAgainstPlayer;

    /// <summary>Not known of a match that is not over, nor of one that was kept long ago.</summary>
    public bool? mWon;

    public bool mIsDraw;

    [JsonIgnore]
    public bool IsPlayed => mHighlightDataListMeAsBatter.Count + mHighlightDataListMeAsBowler.Count > 0;

    /// <summary>Whether it is this match of the log, which tells when a match was over.</summary>
    public bool IsOf(MatchHistory match)
    {
        const int earliest = -60, longest = 3600;
        if (match.Opponent is not { } rival || (mOpponentId is { Length: > 0 } ? mOpponentId != rival.UserId : mOpponentName != rival.Name)) return false;
        // The computer is somebody else each time, and waits as long as one likes.
        return mOpponentId is { Length: > 0 } && !mIsAgainstPlayer
            || match.Timestamp - new DateTimeOffset(mDateTime.ToUniversalTime()).ToUnixTimeSeconds() is > earliest and < longest;
    }

    /// <summary>A file that somebody has written by hand may lack anything.</summary>
    [JsonIgnore]
    public bool IsWhole => Enum.IsDefined(mStadiumName) && mOpponentName != null && mPitch != null && mEvent != null
        && mMyTeamData is { IsWhole: true } && mOpponentTeamData is { IsWhole: true }
        && ArePlayable(mHighlightDataListMeAsBatter) && ArePlayable(mHighlightDataListMeAsBowler);

    private static bool ArePlayable(List<HighlightData>? balls) =>
        balls != null && balls.TrueForAll(static ball => ball is { mMyBowlingData: not null, mMyBattingData: not null, mMyFieldingData: not null,
            mRunningBwWicketDataList: not null, mCustomFieldIndex: not null, mScore: not null });

    public TeamDataHolder TeamOf(bool isOurs) => (isOurs ? mMyTeamData : mOpponentTeamData).CopyAndGetTeamDataHolder(!isOurs);
}
