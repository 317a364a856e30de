using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks for a name and a password. It hangs in the screen that asks, and forgets the password as soon as it was given.</summary>
public sealed class PasswordForm : Leaflet
{
    private const int LeastName = 3, LeastWord = 8;
    private static readonly string Rule = $"{LeastWord} letters or more.";

    private readonly Label text, note;
    private readonly TextInput name, word;
    private readonly Button look, go, lost;
    private Action<string, string>? given;

    public PasswordForm(SceneObject? parent) : base(parent, "password form", 900, 620)
    {
        Picture = "lock";
        text = new Label(Frame, "", Style.Body, Colour.Quiet) { Place = Place.Top(84, 780) };
        name = new TextInput(Frame, "Name or e-mail", mostLetters: 60) { Place = Place.Top(150, 700, 84) };
        word = new TextInput(Frame, "Password", mostLetters: 60) { Place = Place.Top(254, 540, 84, -80), IsSecret = true };
        look = new Button(Frame, "SHOW", () => Hide(!word.IsSecret), Role.Plain)
        {
            Place = Place.Top(254, 140, 84, 280), Name = "look at password", Style = Style.Tag,
        };
        note = new Label(Frame, Rule, Style.Note, Colour.Quiet) { Place = Place.Top(350, 780, 64), Wrap = true };
        go = new Button(Frame, "", Give, Role.Primary) { Place = Place.Bottom(48, 340), Name = "give password" };
        lost = new Button(Frame, "FORGOT IT?", AskForNumber, Role.Plain)
        {
            Place = Place.Bottom(48, 260, x: -220), Style = Style.Label, Name = "lost password",
        };
        name.Changed += _ => Check();
        word.Changed += _ => Check();
        name.Submitted += _ => word.Focus();
        word.Submitted += _ => Give();
    }

    /// <param name="isKnown">He has chosen it before, and may have lost it.</param>
    public void Open(string title, string explanation, string action, Action<string, string> whenGiven, bool isKnown = false)
    {
        lost.SetActive(isKnown);
        (Frame.Title, text.Text, go.Text, given) = (title, explanation, action, whenGiven);
        word.Text = "";
        // Only who chooses one has to know what it must be like.
        Explain(isKnown ? "" : Rule, Colour.Quiet);
        go.Place = isKnown ? Place.Bottom(48, 420, x: 140) : Place.Bottom(48, 340);
        Hide(true);
        Check();
        Unfold();
        (name.Text == "" ? name : word).Focus();
    }

    /// <summary>What was given is not right: he may try again.</summary>
    public void Refuse(string why)
    {
        Explain(why, Colour.Loss);
        word.Focus();
    }

    /// <summary>Whoever runs the server knows his friends.</summary>
    private void AskForNumber()
    {
        if (name.Text.Trim().Length < LeastName)
        {
            Refuse("Enter your name or your squad's name first.");
            name.Focus();
            return;
        }
        lost.IsEnabled = false;
        ONDEXHandler.SecurityVerifierClient.SwapSendOtp(OtpRecipientType.Email, name.Text.Trim(), "", "", result =>
        {
            if (IsDestroyed) return;
            lost.IsEnabled = true;
            if (!result.IsSuccess) Refuse(result.message);
            else
            {
                Explain($"{(AppConfig.Servers.IsHere ? "Your recovery number pops up here." : "Whoever runs the server can give you a recovery number.")} Type it as your password.",
                    Colour.Gain);
                word.Focus();
            }
        });
    }

    private void Explain(string words, Colour colour) => (note.Text, note.Colour) = (words, colour);

    /// <summary>Whoever is alone may look whether he has typed it right.</summary>
    private void Hide(bool isHidden)
    {
        word.IsSecret = isHidden;
        look.Text = isHidden ? "SHOW" : "HIDE";
    }

    private void Check() => go.IsEnabled = name.Text.Trim().Length >= LeastName && word.Text != "";

    private void Give()
    {
        if (!go.IsEnabled)
        {
            // Something is missing yet: he goes on writing.
            (name.Text.Trim().Length < LeastName ? name : word).Focus();
            return;
        }
        if (word.Text.Length < LeastWord)
        {
            Refuse($"Passwords have {Rule}");
            return;
        }
        var secret = word.Text;
        word.Text = "";
        SetActive(false);
        given?.Invoke(name.Text.Trim(), secret);
    }
}
