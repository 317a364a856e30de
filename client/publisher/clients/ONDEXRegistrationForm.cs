namespace Quorvale;

/// <summary>What is asked of the player's age.</summary>
public sealed class OndexGameRequirement
{
    public bool isRequired, isSkippable;
    public int gameMinimumAge, govMinimumAge;
}

public sealed class OndexRegistrationFormInfo
{
    public bool hasUserSkipped, hasUserIdentified;
    public OndexGameRequirement gameRequirement = new();
}

public sealed class OndexRegistrationFormResult : BaseResult
{
    public OndexRegistrationFormInfo data = new();
}

public interface IONDEXRegistrationFormDelegate
{
    void OnDialogShown() { }
    void OnDialogClosed() { }
    void OnResult(OndexRegistrationFormResult result);
}

/// <summary>Asks how old the player is. Only whether he is old enough is kept.</summary>
public sealed class ONDEXRegistrationForm
{
    private const string Feature = "features.RegistrationFormFeature";

    internal IONDEXRegistrationFormDelegate? Delegate { get; private set; }

    public void OpenForm(string region, string locale) => NativeSide.Current.Call(Feature, "openForm", region, locale);
    public void CloseForm() => NativeSide.Current.Call(Feature, "closeForm");
    public void SetDelegate(IONDEXRegistrationFormDelegate? delegateObj) => Delegate = delegateObj;
}
