using System.Globalization;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks how old the player is. His age is not kept: only whether a grown-up should have a say.</summary>
internal sealed class AgeForm : INativeClass
{
    /// <summary>From this age on one may decide for oneself what to buy.</summary>
    private const int GrownUp = 18, Oldest = 120;

    private Canvas? open;

    public object? Call(string method, object?[] with)
    {
        if (method == "closeForm")
        {
            open.OrNull()?.Destroy();
            return null;
        }
        var canvas = open = new Canvas("Registration", Overlays.Form);
        canvas.Persist();
        var form = new WordForm(canvas, "age", "party", "GO ON", 3, static text => Read(text) != null);
        form.Open("WHO PLAYS?", "How old is the captain of this team? For children a grown-up chooses a number that guards the shop.",
            word => Close(Read(word)), () => Close(null));
        ONDEXHandler.Send("OnRegistrationFormDialogShown", new BaseResult());
        return null;

        void Close(int? age)
        {
            canvas.Destroy();
            ONDEXHandler.Send("OnRegistrationFormResult", new OndexRegistrationFormResult { resultCode = age == null ? ErrorCode.UserCancelled
                : ErrorCode.Success, data = new() { hasUserSkipped = age == null, hasUserIdentified = age >= GrownUp } });
            ONDEXHandler.Send("OnRegistrationFormDialogClosed", new BaseResult());
        }
    }

    private static int? Read(string text) =>
        int.TryParse(text.Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out var age) && age is > 0 and < Oldest ? age : null;
}
