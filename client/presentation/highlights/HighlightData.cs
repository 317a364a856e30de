using System.Text.Json.Serialization;
using Api;

namespace Quorvale;

/// <summary>One ball, as it can be played again: who played it, and the records that two devices would have exchanged.</summary>
public sealed class HighlightData
{
    public CharacterId mBowlerId, mStrikerId, mNonStrikerId;
    public MyBowlingData mMyBowlingData = new();
    public MyBattingData mMyBattingData = new();
    public MyFieldingData mMyFieldingData = new();
    public List<RunningBwWicketData> mRunningBwWicketDataList = [];

    public int mNewPreset;
    public bool mIsCustomFieldSelected;
    public int[] mCustomFieldIndex = [];

    public BallResult mCurrentBallResult;
    public ScoreBroadcastData mScore = new();
    public bool mIsNonStrikerOut, mBeganAsFreeHit;

    /// <summary>Whose ability was at work.</summary>
    public bool mHadBattingAbility, mHadBowlingAbility;

    /// <summary>It had to be bowled again.</summary>
    [JsonIgnore]
    public bool IsWrong => mCurrentBallResult.IsExtra() || mScore.mIsRunoutAtNoBallStatus;
}
