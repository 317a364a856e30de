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

    private const int FewestLetters = 3;

    private const string NotAllowed = """[!@#$%^&*()+|\-=\\{}\[\]:";'<>?,./ ]""";

    private static readonly Regex teamNameRegex = new("^(?=.*[A-Za-z0-9])[A-Za-z0-9_]{3,}$");

    private bool isSaving;
    private int tries;

    /// <summary>A whole name that the line can't hold as it is: his own, or one that was proposed.</summary>
    private (string Name, string Typed) meant = ("", "");

    /// <summary>Letters that are no part of a name are kept as _, which others read as a gap.</summary>
    private string Wanted => input.Text == meant.Typed ? meant.Name : string.Join(' ', input.Text.Split('_', StringSplitOptions.RemoveEmptyEntries));

    private static UserSession Me => UserSession.Instance;
    private bool IsNew => Properties!.isCreateSquad;

    protected override void AddListeners()
    {
        input.Changed += _ => CheckInput();
        input.Submitted += typed =>
        {
            if (save.IsEnabled) _ = OnSubmitName();
            // He goes on typing where something is wrong.
            else input.Focus();
        };
    }

    protected override void OnPropertiesSet()
    {
        (isSaving, tries) = (false, 0);
        team.ShowMyTeam();
        popup.Title = IsNew ? "CREATE SQUAD NAME" : "EDIT SQUAD NAME";
        popup.CloseKey!.SetActive(!IsNew);
        OnClickSuggestion(Me.Username);
        CheckInput();
        // What he types takes the place of the name that he was given.
        input.Choose();
        Propose(InventNames());
    }

    private void OnClickSuggestion(string name)
    {
        input.Text = Regex.Replace(name, "[^A-Za-z0-9_]", "_");
        meant = (name, input.Text);
    }

    private void CheckInput()
    {
        // An apostrophe leaves no gap: "Dave's" are "Daves".
        var clean = Regex.Replace(Regex.Replace(input.Text, "['’]", ""), NotAllowed, "_");
        if (clean != input.Text)
        {
            // Another letter stands there than he has typed: the rule says why.
            if (rule.IsActive && clean != input.Text.Replace(' ', '_')) rule.Punch(1.25f, 0.3f);
            input.Text = clean;
            return;
        }
        banner.Text = TextBlock.Escape(Wanted.ToUpperInvariant());
        var isRude = Api.NameLetters.AreRude(Wanted);
        var isValid = teamNameRegex.IsMatch(clean) && Wanted.Length >= FewestLetters && !isRude;
        var free = input.MostLetters - clean.Length;
        left.Text = $"{free} CHARS LEFT";
        (save.IsEnabled, tick.Opacity) = (isValid && !isSaving, isValid ? 1 : 0);
        error.Text = isValid ? ""
            : isRude ? "THIS NAME IS NOT AVAILABLE, TRY ANOTHER."
            : clean.Length == 0 ? "SQUAD NAME CANNOT BE EMPTY"
            : Wanted.Length < FewestLetters && clean.Any(static letter => letter != '_') ? "MINIMUM 3 CHARACTERS"
            : clean.All(static letter => letter == '_') ? "A NAME NEEDS A LETTER OR A NUMBER"
            : "USE ONLY ALPHABETS, NUMBERS and _";
        rule.SetActive(error.Text.Length == 0);
    }

    private async Task OnSubmitName()
    {
        if (isSaving) return;
        var name = Wanted;
        (isSaving, save.IsEnabled) = (true, false);
        // The line of matches needs a while to come back; a name doesn't need it.
        if (!InternetChecker.connected && !await InternetChecker.Answers())
        {
            if (IsDestroyed) return;
            isSaving = false;
            CheckInput();
            Warn("NO INTERNET CONNECTION");
            return;
        }
        ApiResponseException? why = null;
        var reply = name == Me.Username ? new Api.UpdateUserNameReply { Success = true }
            : await NetworkService.ApiService.SetUserName(name, limit: 4, onError: error => why = error);
        if (IsDestroyed) return;
        isSaving = false;
        CheckInput();
        if (reply is { Success: true }) Take(name);
        else Refuse(reply, why);
    }

    private void Take(string name)
    {
        if (name != Me.Username)
        {
            Me.UpdateUserName(name);
            if (!IsNew) AnalyticsDetail.ProfileNameChange();
        }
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
        Warn(!InternetChecker.connected || why is { IsCutOff: true } ? "NO INTERNET CONNECTION"
            : Trouble.Words(why, "THIS NAME IS NOT AVAILABLE, TRY ANOTHER."));
        // Whoever reads that a name is taken looks for a free one: only those that the backend has named are known to be.
        if (reply != null) Propose([.. reply.NamesList]);
        input.Focus();
        if (!IsNew) return;
        // Nobody is kept from his first ball by a name: he gets a free one, and may change it later.
        if (++tries >= MostTries) Take(Me.Username);
        else if (InternetChecker.connected && why is not { IsCutOff: true } && reply?.NamesList.Count != 0)
        {
            OnClickSuggestion(reply == null ? Me.Username : Game.Current.Chance.Pick(reply.NamesList));
            GenericToastMsg.Instance.ShowToast(ToastIcon.NameUpdated, "INVALID NAME, NEW NAME ASSIGNED");
            _ = OnSubmitName();
        }
    }

    /// <summary>It stands where the rule stood.</summary>
    private void Warn(string text)
    {
        error.Text = text;
        tick.Opacity = 0;
        rule.SetActive(false);
    }

    private void OnClose() => UIFrame.Instance?.HidePanel(ScreenId);

    private static string[] InventNames()
    {
        var (chance, words) = (Game.Current.Chance, TutorialV2Controller.tutorialData);
        // No word comes twice: four ideas, not one.
        return [.. Mixed(words.NamesFirst).Zip(Mixed(words.NamesSecond), static (first, second) => $"{first} {second}").Take(4)];

        IEnumerable<string> Mixed(string[] all) => all.OrderBy(_ => chance.Int(1000));
    }
}
