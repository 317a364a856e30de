/*
 * Opens and closes a form about the player's age on the native side and reports what happens to
 * one delegate. Set the delegate before OpenForm: events that come while there is none are
 * dropped, and a delegate set later isn't told of them.
 */
using ONDEX.Internal;

namespace ONDEX;

public sealed class OndexGameRequirement
{
    public bool isRequired;
    public int gameMinimumAge, govMinimumAge;
    public bool isSkippable;
}

public sealed class OndexRegistrationFormInfo
{
    public bool hasUserSkipped;

    /// <summary>He is old enough to decide for himself.</summary>
    public bool hasUserIdentified;

    public OndexGameRequirement gameRequirement = new();
}

public sealed class OndexRegistrationFormResult : BaseResult
{
    public OndexRegistrationFormInfo data = new();
}

public interface IONDEXRegistrationFormDelegate
{
    /// <summary>
    /// This and the next have empty bodies, so an implementer has to write only OnResult. The calls
    /// go through the interface, which is what lets these defaults run.
    /// </summary>
    void OnDialogShown() { }
    void OnDialogClosed() { }
    void OnResult(OndexRegistrationFormResult result);
}

public interface IONDEXRegistrationForm
{
    void OpenForm(string region, string locale);
    void CloseForm();
    void SetDelegate(IONDEXRegistrationFormDelegate? delegateObj);
}

/// <summary>Asks how old the player is. His age is kept nowhere.</summary>
public sealed class ONDEXRegistrationForm : IONDEXRegistrationForm
{
    private const string Feature = "features.RegistrationFormFeature";

    private IONDEXRegistrationFormDelegate? _delegate;

    public void OpenForm(string region, string locale) => NativeSide.Current.Call(Feature, "openForm", region, locale);
    public void CloseForm() => NativeSide.Current.Call(Feature, "closeForm");
    public void SetDelegate(IONDEXRegistrationFormDelegate? delegateObj) => _delegate = delegateObj;

    public void OnDialogShown() => _delegate?.OnDialogShown();
    public void OnDialogClosed() => _delegate?.OnDialogClosed();

    public void OnRegistrationFormResult(string msg)
    {
        // Success isn't looked at here, so OnResult also gets failures and must check before it
        // relies on data.
        var result = BridgeText.Read<OndexRegistrationFormResult>(msg);
        _delegate?.OnResult(result);
    }
}
