using Quorvale.Engine;

namespace Quorvale;

/// <summary>How one clip is played. The table "sounds" holds what differs from these defaults, under the clip's name.</summary>
/// <param name="Files">Its recordings, which take turns; nothing means the one that is called "Sound_" and its name.</param>
/// <param name="Voice">What the ground's speaker says; its recordings then are the answer of the stands.</param>
/// <param name="Caption">The same, to be read.</param>
/// <param name="IsSmallTalk">It is said only where nobody speaks, and not twice in a minute.</param>
/// <param name="PitchSpread">How far the pitch wanders from one time to the next, so that no two strokes sound the same.</param>
/// <param name="Volume">Its full volume, before the player's setting: 1 as it was recorded, up to 2 for a roar.</param>
/// <param name="StartTime">Where it begins, in seconds.</param>
/// <param name="EndTime">Where it is cut off; nothing lets it play out.</param>
/// <param name="FadeOutFrequency">How much volume the sound before it loses in a sixtieth of a second.</param>
/// <param name="FadeInFrequency">How much volume it gains in a sixtieth of a second.</param>
public sealed record SoundData(string[]? Files = null, string? Voice = null, string? Caption = null, bool IsSmallTalk = false, float PitchSpread = 0,
    float Volume = 1, float Pitch = 1, float StartTime = 0,
    float? EndTime = null, float FadeOutFrequency = 0.02f, float FadeInFrequency = 0.02f)
{
    private static readonly SoundData Plain = new();

    public static SoundData Of(string clip) => Tables.Get<Dictionary<string, SoundData>>("sounds").GetValueOrDefault(clip, Plain);

    /// <summary>The recording whose turn it is.</summary>
    internal string FileOf(string clip, int turn) => Files is { Length: > 0 } ? Files[turn % Files.Length] : SoundManager.GetClipName(clip);

    /// <summary>Steps of the golden ratio never come near each other, however many follow.</summary>
    internal float PitchOf(int turn) => Pitch * (1 + PitchSpread * (turn * 0.618034f % 1 * 2 - 1));

    /// <summary>How long a sound of this volume takes to fade away before this one.</summary>
    internal float SecondsToFade(float volume) => volume / (Math.Max(FadeOutFrequency, 0.001f) * 60);

    internal float SecondsToRise => Volume / (Math.Max(FadeInFrequency, 0.001f) * 60);
}
