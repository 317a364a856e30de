namespace Quorvale.Engine;

/// <summary>Who waits for a moment of the state that a figure plays. When it is left before, only what must come comes.</summary>
internal sealed class MomentCalls(Animator figure)
{
    private readonly List<Call> calls = [], due = [];

    public void Add(float time, Action action, bool mustCome) => calls.Add(new Call(time, action, mustCome));

    public void CallDue()
    {
        // Whoever is called may play another state: what was due in this frame is called all the same.
        for (var i = 0; i < calls.Count; i++)
            if (figure.NormalisedTime >= calls[i].Time) due.Add(Take(i--));
        for (var left = due.Count; left > 0; left--)
        {
            var next = 0;
            for (var i = 1; i < due.Count; i++)
                if (due[i].Time < due[next].Time) next = i;
            var call = due[next];
            due.RemoveAt(next);
            figure.Guard(call.Action);
        }
    }

    public void Drop()
    {
        LetComeWhatMust();
        calls.Clear();
    }

    public void LetComeWhatMust()
    {
        for (var i = 0; i < calls.Count; i++)
            if (calls[i].MustCome) CallLater(Take(i--));
    }

    public void CallLater(Call call) => Game.Current.MainThread.Post(() => { if (!figure.IsDestroyed) call.Action(); });

    /// <summary>Somebody borrows the figure, and gives it back as it was.</summary>
    public Call[] TakeAll()
    {
        Call[] all = [.. calls];
        calls.Clear();
        return all;
    }

    public void PutBack(Call[] all) => calls.AddRange(all);

    private Call Take(int at)
    {
        var call = calls[at];
        calls.RemoveAt(at);
        return call;
    }

    public sealed record Call(float Time, Action Action, bool MustCome);
}
