namespace Quorvale;

public sealed class OndexRegistrationFormResult : BaseResult
{
    /// <summary>He is old enough to decide for himself.</summary>
    public bool hasUserIdentified;
}

/// <summary>Asks how old the player is. His age is kept nowhere.</summary>
public sealed class ONDEXRegistrationForm
{
    internal readonly Waiting<OndexRegistrationFormResult> Answered = new();

    public void OpenForm(Action<OndexRegistrationFormResult> completion)
    {
        Answered.For(completion);
        NativeSide.Current.Call("features.RegistrationFormFeature", "openForm");
    }
}
