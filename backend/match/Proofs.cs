namespace Quorvale.Backend;

/// <summary>What sessions were proved with lately: whoever has listened cannot come in with what he has heard.</summary>
internal sealed class Proofs
{
    private const int Kept = 20_000;
    private readonly HashSet<string> seen = [];
    private readonly Queue<string> inOrder = [];

    public bool IsNew(string proof)
    {
        var mark = proof[(proof.LastIndexOf('.') + 1)..];
        if (!seen.Add(mark)) return false;
        inOrder.Enqueue(mark);
        if (inOrder.Count > Kept) seen.Remove(inOrder.Dequeue());
        return true;
    }
}
