using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>How much each state of a figure stirs, tenth of a second by tenth: whatever is shown for long must not have a row of noughts.</summary>
internal static class Liveliness
{
    private static readonly string[] Parts = ["Head", "Hold.L", "Hold.R", "Foot.L", "Foot.R"];

    /// <summary>From a hand down the bat in it.</summary>
    private static readonly Vector3 Bat = new(0, -0.6f, 0);

    public static void Measure(Options options)
    {
        const int frames = 6, most = 9;
        using var game = HeadlessHost.Start(1);
        foreach (var name in options.Get("states", "TM_Drone_Six,TM_Drone_Four").Split(','))
        {
            var figure = new SceneObject(name).Add<Animator>(each => (each.Model, each.Set) = (Assets.Get<Model>("arjun"), options.Get("set", "")));
            figure.Play(name);
            var (line, before) = ("", Places(figure));
            for (var tenth = 0; tenth < 45; tenth++)
            {
                for (var frame = 0; frame < frames; frame++) game.Advance();
                var now = Places(figure);
                line += Math.Min(most, (int)(now.Zip(before, Vector3.Distance).Max() / 0.045f));
                before = now;
                if (figure.HasEnded && line[^1] == '0' && tenth > figure.Length * 10) break;
            }
            Console.WriteLine(FormattableString.Invariant($"{name,-55} {figure.Length:0.0} s  {line}"));
            figure.Object.Destroy();
        }
    }

    private static Vector3[] Places(Animator figure) =>
        [.. Parts.Select(part => figure.Bone(part).Position),
            figure.State.Contains("Bat", StringComparison.Ordinal) || figure.NoteOf(figure.State, "Bat") > 0 ? figure.Bone("Hold.R").ToWorld(Bat) : default];
}
