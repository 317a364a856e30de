using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// The commentator's own choices.
public sealed partial class SoundManager
{
    /// <summary>After his last word one hears only the stands throw it back.</summary>
    private const float SecondsOfEcho = 1.2f;

    /// <summary>For so long anything can wait until he has said his last word.</summary>
    private const float Patience = 0.4f;

    private const float SecondsToForget = 60;

    private readonly Dictionary<string, int> spoken = [];
    private readonly Dictionary<string, double> lastSaid = [];

    /// <summary>What special commentary this ball already had.</summary>
    public enum CommentaryTriggedType { eNone, eMissFieldTriggered, eScoreZoneHitTriggered }

    private CommentaryTriggedType mTriggeredCommentaryType;

    private SoundSource Speaker => Source(SFXAudioSourceType.eCommentarySounds);

    private float SecondsToLastWord => Speaker.IsPlaying ? Speaker.TakesRoomUntil - Speaker.Position : 0;

    /// <summary>A word is in his mouth, or about to be.</summary>
    private bool IsSpeaking => SecondsToLastWord > 0 || latest.ContainsKey(Speaker) && !Speaker.IsPlaying;

    private bool HasTimeFor(SoundData smallTalk) =>
        !IsSpeaking && (!lastSaid.TryGetValue(smallTalk.Caption!, out var then) || Time.RealNow - then > SecondsToForget);

    /// <summary>The echo of the line before it goes on; words that are still being said break off.</summary>
    private void BeginToSpeak(string words, SoundClip clip)
    {
        Speaker.RingsOut = SecondsToLastWord > 0 ? 0.08f : SecondsOfEcho;
        Speaker.GiveWay();
        Speaker.TakesRoomUntil = clip.Seconds - SecondsOfEcho;
        lastSaid[words] = Time.RealNow;
    }

    public CommentaryTriggedType GetSpecificCommentaryHasTriggeredStatus() => mTriggeredCommentaryType;
    public void SetSpecificCommentaryHasTriggeredStatus(CommentaryTriggedType type) => mTriggeredCommentaryType = type;
    public void ResetSoundManagerAfterEachBall() => mTriggeredCommentaryType = CommentaryTriggedType.eNone;

    /// <param name="outStatus">1: a direct hit and out, 2: a direct hit and in, 3: run out. Anything else says nothing.</param>
    public void PlayRunOutCommentary(int outStatus)
    {
        if (outStatus is >= 1 and <= 3) PlayCommentaryRandom(outStatus switch { 1 => "DirectHitOut", 2 => "DirectHitCloseCalls", _ => "RunOut_" });
    }

    public void PlayMissField()
    {
        mTriggeredCommentaryType = CommentaryTriggedType.eMissFieldTriggered;
        PlayCommentaryRandom("Misfield");
    }

    public void PlayCloseRun() => PlayCommentaryRandom("CloseRuns");
    public void PlayBadThrow() => PlayCommentaryRandom("BadThrow");
    public void PlayDivingCatch() => PlayCommentaryRandom("DivingCatch");
    public void PlayBoundarySave() => PlayCommentaryRandom("Boundary");
    public void PlayStumpOut() => PlayCommentaryRandom("Stumping");

    /// <summary>Welcomes a batter who has lines of his own. False for all others.</summary>
    public bool PlayFirstTimeBatterCommentary(Enum strikerId)
    {
        var lines = LinesOf($"Striker_{strikerId}_");
        if (lines.Count == 0) return false;
        PlaySFXSound(Game.Current.Chance.Pick(lines));
        return true;
    }

    public void PlayCharacterSpecificSixCommentary(Enum characterId) =>
        PlaySFXSound(Enum.TryParse<CommentarySounds>($"Commentary_Six_{characterId}", out var own) ? own : CommentarySounds.Commentary_Six_1);

    /// <param name="requiredRunToWin">Runs still needed, given from ball 11 of the second innings on, else -1.</param>
    /// <param name="isBatting">Whether this device's player bats.</param>
    public void CheckAndPlayBowlerReadyCommentary(bool isFirstInningOver, bool isFirstOfOver, bool isLast, int requiredRunToWin, bool isTutorialActive,
        bool isBatting)
    {
        var chance = Game.Current.Chance;
        if (isTutorialActive) { Say(1, 4, 6); return; }
        if (requiredRunToWin is 2 or 3 or 4 or 6)
            PlaySFXSound(Enum.Parse<CommentarySounds>($"Commentary_RunNeededLastBall_{requiredRunToWin}"));
        else if (isFirstOfOver) Say(3);
        else if (isLast && !isFirstInningOver)
            PlaySFXSound(!isBatting ? CommentarySounds.Commentary_LastBallOfFirstInning_Bowlingv1
                : chance.Int(2) == 0 ? CommentarySounds.Commentary_LastBallOfFirstInning_Battingv1
                : CommentarySounds.Commentary_LastBallOfFirstInning_Battingv2);
        else if (chance.Int(100) < 30) Say(1, 2, 4, 5, 6);

        void Say(params int[] lines) => PlaySFXSound(Enum.Parse<CommentarySounds>($"Commentary_BowlerReady_{chance.Pick(lines)}"));
    }

    /// <summary>All lines of one kind in turn, then from the first again.</summary>
    private void PlayCommentaryRandom(string kind)
    {
        var lines = LinesOf(kind);
        var next = spoken.GetValueOrDefault(kind);
        PlaySFXSound(lines[next]);
        spoken[kind] = (next + 1) % lines.Count;
    }

    /// <summary>The lines whose names consist of this kind and a number.</summary>
    private static List<CommentarySounds> LinesOf(string kind)
    {
        var start = "Commentary_" + kind;
        return [.. Enum.GetValues<CommentarySounds>().Where(line => line.ToString() is var name
            && name.StartsWith(start, StringComparison.Ordinal) && name.AsSpan(start.Length) is { Length: > 0 } number
            && !number.ContainsAnyExceptInRange('0', '9'))];
    }
}
