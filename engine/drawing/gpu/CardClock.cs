using System.Diagnostics;

namespace Quorvale.Engine;

/// <summary>Tells how long the graphics card takes for each picture. Nobody waits for it: the answer comes a few pictures later.</summary>
internal sealed class CardClock(Gl gl)
{
    /// <summary>A game that was paused has not been slow.</summary>
    private const double Pause = 200;

    private readonly uint[] asked = gl.CanTime ? gl.MakeTimers(4) : [];
    private int next, waiting;
    private long last;
    private bool isTiming;

    public void Begin()
    {
        isTiming = waiting < asked.Length;
        if (isTiming) gl.BeginTimer(asked[next]);
    }

    /// <summary>Passes on what is known by now.</summary>
    public void End(PictureBudget budget)
    {
        if (isTiming)
        {
            gl.EndTimer();
            next = (next + 1) % asked.Length;
            waiting++;
        }
        var since = last == 0 ? Pause : Stopwatch.GetElapsedTime(last).TotalMilliseconds;
        last = Stopwatch.GetTimestamp();
        if (waiting == 0 || gl.ReadTimer(asked[(next - waiting + asked.Length) % asked.Length]) is not { } milliseconds) return;
        waiting--;
        if (since < Pause) budget.Add(milliseconds, since);
    }
}
