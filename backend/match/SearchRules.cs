namespace Quorvale.Backend;

/// <summary>
/// Who meets whom. As a rule everybody meets whoever waits; the owner of a crowded backend may let those meet first who have about as many trophies.
/// </summary>
/// <param name="Seconds">After so long a lone player is sent to a computer opponent.</param>
/// <param name="First">By how many percent trophies may differ at first; with both at 0 they don't matter.</param>
/// <param name="More">By how many more after each step of waiting.</param>
internal readonly record struct SearchRules(int Seconds, int First, int More)
{
    /// <summary>Between beginners a few trophies are no difference.</summary>
    private const int FewTrophies = 50;

    public const int SecondsOfStep = 5;

    /// <param name="waited">How long the more patient one of the two has been here, in seconds.</param>
    public bool LetMeet(int one, int other, double waited) => First == 0 && More == 0
        || Math.Abs(one - other) * 100L <= (First + More * (int)(waited / SecondsOfStep)) * (long)Math.Max(Math.Max(one, other), FewTrophies);
}
