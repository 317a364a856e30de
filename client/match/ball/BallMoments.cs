using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a player does with his hands while a ball is played.</summary>
public enum BallMoment { Held, LetGo, DotShown, DotGone, Lofted, Turned, RunAsked, FieldChosen, OwnFieldChosen, Bowled, EmojiSent, LetGoTooSoon, Aided }

/// <summary>When each thing was done in this ball, the last time if it was done more than once. Only the game's own records ask for it.</summary>
public sealed class BallMoments
{
    private static readonly int Kinds = Enum.GetValues<BallMoment>().Length;

    private readonly DateTimeOffset[] times = new DateTimeOffset[Kinds];
    private readonly int[] counts = new int[Kinds];

    public void Note(BallMoment what)
    {
        times[(int)what] = Time.UtcNow;
        counts[(int)what]++;
    }

    public void Forget(BallMoment what) => times[(int)what] = default;

    public int CountOf(BallMoment what) => counts[(int)what];

    /// <returns>Nothing where it was not done.</returns>
    public DateTimeOffset? Of(BallMoment what) => times[(int)what] is var time && time != default ? time : null;
}
