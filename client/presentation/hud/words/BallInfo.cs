using Quorvale.Engine;

namespace Quorvale;

/// <summary>How far the player's sixes fly. Each legend's longest is kept on the device.</summary>
public sealed class BallInfo(PhysicsSceneManager match)
{
    private const string Longest = "RecordSix_";

    public void checkForRecord(float distance)
    {
        if (match.IsTutorial || match.mScoreManager.ResultBehindNoBall != BallResult.eSix) return;
        var (key, metres) = (Longest + match.Striker.GetMyCharacterId, MathF.Round(distance));
        var before = Preferences.GetFloat(key);
        if (metres > before) Preferences.Set(key, metres);
        // How far it flew is what counts; the cheer on both sides only frames it. The first one is a record of nothing.
        var (word, gap) = before > 0 && metres > before ? ("NEW RECORD!", "  ") : ("QUORVALE!", "   ");
        match.mGamePlayUIController.inGameFeedBackPanel.FeedBackText(true,
            FormattableString.Invariant($"<size=66%>{word}</size>   <color=#FFD54A><size=135%>{metres:0}m</size></color>{gap}<size=66%>{word}</size>"),
            1.6f, "distance");
    }
}
