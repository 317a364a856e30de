using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks for one word: a code, as a rule. It hangs in the screen that asks, and stays open until that closes it.</summary>
public sealed class WordForm : Leaflet
{
    private readonly Label text, fault;
    private readonly TextInput word;
    private readonly Button go;
    private readonly Func<string, bool> isWhole;
    private Action<string>? given;
    private Action? left;

    /// <param name="name">Of the field; the button is named after it.</param>
    /// <param name="picture">The pin on its corner.</param>
    /// <param name="isWhole">Whether it can be given already.</param>
    public WordForm(SceneObject? parent, string name, string picture, string action, int mostLetters, Func<string, bool> isWhole)
        : base(parent, $"{name} form", 1080, 520)
    {
        this.isWhole = isWhole;
        Picture = picture;
        text = new Label(Frame, "", Style.Body, Colour.Quiet) { Place = Place.Top(90, 760, 110), Wrap = true };
        var what = name.Split(' ')[^1];
        word = new TextInput(Frame, char.ToUpperInvariant(what[0]) + what[1..], mostLetters) { Place = Place.Top(220, 460, 84), Name = name };
        fault = new Label(Frame, "", Style.Strong, Colour.Loss) { Place = Place.Top(312, 900) };
        go = new Button(Frame, action, Give, Role.Gain) { Place = Place.Bottom(48, 340), Name = $"give {name}" };
        word.Changed += _ => go.IsEnabled = isWhole(word.Text);
        word.Submitted += _ => Give();
    }

    /// <summary>Shows dots in place of letters.</summary>
    public bool IsSecret { init => word.IsSecret = value; }

    /// <param name="whenLeft">He closes it without a word.</param>
    public void Open(string title, string explanation, Action<string> whenGiven, Action? whenLeft = null)
    {
        (Frame.Title, text.Text, given, left) = (title, explanation, whenGiven, whenLeft);
        word.Text = fault.Text = "";
        go.IsEnabled = false;
        Unfold();
        word.Focus();
    }

    /// <summary>It was the wrong one: he may try again, and reads why as long as he does.</summary>
    public void Refuse(string why)
    {
        if (!ActiveSelf) return;
        (word.Text, go.IsEnabled, fault.Text) = ("", false, why);
        word.Focus();
    }

    protected override void Leave()
    {
        base.Leave();
        left?.Invoke();
    }

    private void Give()
    {
        if (!go.IsEnabled || !isWhole(word.Text)) return;
        go.IsEnabled = false;
        given?.Invoke(word.Text.Trim());
    }
}
