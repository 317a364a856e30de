using System.Text.RegularExpressions;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="isCreateSquad">A new player names his squad; else somebody changes its name.</param>
public sealed class EditNameProperties(bool isCreateSquad) : PanelProperties
{
    public bool isCreateSquad { get; } = isCreateSquad;
}

/// <summary>The name of the squad, which is the player's own for everybody else: typed, or one of those that are proposed.</summary>
public sealed partial class EditTeamName : APanelController<EditNameProperties>
{
    /// <summary>A new player isn't held up by a name: after so many refusals he keeps the one that he has.</summary>
    private const int MostTries = 3;

    private const string NotAllowed = "[^A-Za-z0-9_]";

    private static readonly Regex teamNameRegex = new("^(?=.*[A-Za-z0-9])[A-Za-z0-9_]{3,}$");

    private bool isSaving;
    private int tries;

    private static UserSession Me => UserSession.Instance;
    private bool IsNew => Properties!.isCreateSquad;

    protected override void AddListeners() => input.Changed += _ => CheckInput();

    protected override void OnPropertiesSet()
    {
        (isSaving, tries) = (false, 0);
        title.Title = IsNew ? "CREATE SQUAD NAME" : "EDIT SQUAD NAME";
        close.SetActive(!IsNew);
        input.Text = Regex.Replace(Me.Username.ToLowerInvariant(), NotAllowed, "_");
        CheckInput();
        // What he types takes the place of the name that he was given.
        input.Choose();
        Propose(InventNames());
    }

    private void CheckInput()
    {
        var clean = Regex.Replace(input.Text, NotAllowed, "_");
        if (clean != input.Text)
        {
            input.Text = clean;
            // Another letter stands there than he has typed: the rule says why.
            if (rule.IsActive) rule.Punch(1.25f, 0.3f);
            return;
        }
        var isValid = teamNameRegex.IsMatch(clean);
        var free = input.MostLetters - clean.Length;
        left.Text = free == 1 ? "1 CHAR LEFT" : $"{free} CHARS LEFT";
        (save.IsEnabled, tick.Opacity) = (isValid && !isSaving, isValid ? 1 : 0);
        error.Text = isValid ? "" : clean.Length == 0 ? "SQUAD NAME CANNOT BE EMPTY" : clean.Length < 3 ? "MINIMUM 3 CHARACTERS" : "A NAME NEEDS A LETTER OR A NUMBER";
        rule.SetActive(error.Text.Length == 0);
    }

    private async Task OnSubmitName()
    {
        if (isSaving) return;
        if (!InternetChecker.connected)
        {
            Warn("NO INTERNET CONNECTION");
            return;
        }
        var name = input.Text;
        (isSaving, save.IsEnabled) = (true, false);
        ApiResponseException? why = null;
        var reply = name.Equals(Me.Username, StringComparison.OrdinalIgnoreCase) ? new Api.UpdateUserNameReply { Success = true }
            : await NetworkService.ApiService.SetUserName(name, limit: 4, onError: error => why = error);
        if (IsDestroyed) return;
        isSaving = false;
        CheckInput();
        if (reply is { Success: true }) Take(name);
        else Refuse(reply, why);
    }

    private void Take(string name)
    {
        if (!name.Equals(Me.Username, StringComparison.OrdinalIgnoreCase)) Me.UpdateUserName(name);
        Me.Save();
        OnClose();
        if (IsNew) TutorialV2Controller.Instance.tutorialV2_PhyscenemanegerEvents.TriggerOnSquadNameUpdated(name);
        else
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.NameUpdated, "SQUAD NAME UPDATED");
            (UIFrame.Instance?.GetCurrentWindow() as UIProfile)?.OnChanged();
        }
    }

    private void Refuse(Api.UpdateUserNameReply? reply, ApiResponseException? why)
    {
        Warn(!InternetChecker.connected ? "NO INTERNET CONNECTION" : Trouble.Words(why, "THIS NAME IS NOT AVAILABLE, TRY ANOTHER."));
        if (reply?.NamesList is { Count: > 0 } free) Propose([.. free]);
        // Nobody is kept from his first ball by a name.
        if (IsNew && ++tries >= MostTries) Take(Me.Username);
    }

    /// <summary>It stands where the rule stood.</summary>
    private void Warn(string text)
    {
        error.Text = text;
        rule.SetActive(false);
    }

    private void OnClose() => UIFrame.Instance?.HidePanel(ScreenId);

    private static string[] InventNames()
    {
        var (chance, words) = (Game.Current.Chance, TutorialV2Controller.tutorialData);
        return [.. Enumerable.Range(0, 4).Select(_ => $"{chance.Pick(words.NamesFirst)}_{chance.Pick(words.NamesSecond)}").Distinct()];
    }
}
