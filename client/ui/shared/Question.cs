using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks whether the player really wants that. It hangs in the screen that asks.</summary>
public sealed class Question : Widget
{
    private readonly PopupFrame frame;
    private readonly Label text;
    private Action? yes, no;

    public Question(SceneObject? parent) : base(parent, "question")
    {
        Place = Place.Fill();
        new Veil(this);
        frame = new PopupFrame(this, "", 960, 420);
        text = new Label(frame, "", Style.Body) { Place = Place.Top(104, 800, 110), Wrap = true };
        var buttons = new Row(frame) { Place = Place.Bottom(48), Gap = 24 };
        new Button(buttons, "NO", () =>
        {
            SetActive(false);
            no?.Invoke();
        }) { Name = "no" };
        new Button(buttons, "YES", () =>
        {
            SetActive(false);
            yes?.Invoke();
        }, Role.Primary);
        SetActive(false);
    }

    public void Open(string title, string question, Action whenYes, Action? whenNo = null)
    {
        (frame.Title, text.Text, yes, no) = (title, question, whenYes, whenNo);
        SetActive(true);
    }
}
