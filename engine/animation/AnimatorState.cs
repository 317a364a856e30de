namespace Quorvale.Engine;

/// <summary>A state as one figure plays it: its part of a clip, and its moments as shares of its length.</summary>
internal sealed class AnimatorState
{
    private static readonly string[] Contacts = ["BatHit", "BallRelease", "BallCatch"];

    public AnimatorState(string name, Clip clip, StateEntry entry, Skeleton figure)
    {
        (Name, Clip, Mirrored) = (name, clip, entry.Mirrored);
        From = Math.Clamp(entry.From, 0, clip.Seconds);
        To = entry.To > From ? MathF.Min(entry.To, clip.Seconds) : clip.Seconds;
        Speed = entry.Speed > 0 ? entry.Speed : 1;
        Loops = entry.Loop ?? clip.Loops;
        Map = figure.MapTo(clip.Skeleton);
        var contact = entry.Contact ?? Contacts.Where(clip.Notes.ContainsKey).Select(note => (float?)clip.Notes[note]).FirstOrDefault();
        Contact = contact is { } seconds ? ShareOf(seconds) : null;
        var events = Contacts.Where(clip.Notes.ContainsKey).Select(note => (note, clip.Notes[note]))
            .Concat(entry.Events?.Select(static moment => (moment.Key, moment.Value)) ?? []);
        Events = [.. events.Where(moment => moment.Item2 >= From && moment.Item2 <= To)
            .Select(moment => (moment.Item1, ShareOf(moment.Item2))).OrderBy(static moment => moment.Item2)];
    }

    public string Name { get; }
    public Clip Clip { get; }
    public bool Mirrored { get; }
    public float From { get; }
    public float To { get; }
    public float Speed { get; }
    public bool Loops { get; }
    public int[] Map { get; }
    public float? Contact { get; }
    public (string Name, float Time)[] Events { get; }

    public float Seconds => MathF.Max((To - From) / Speed, 0.001f);

    /// <summary>The place in the clip for a share of the state; beyond its end it starts anew or stays there.</summary>
    public float ClipSeconds(float time)
    {
        var share = Loops ? time - MathF.Floor(time) : Math.Clamp(time, 0, 1);
        return From + (To - From) * share;
    }

    private float ShareOf(float seconds) => Math.Clamp((seconds - From) / MathF.Max(To - From, 0.001f), 0, 1);
}
