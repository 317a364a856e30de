using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks whether the player really wants that. It lies over everything else, and goes with the screen that asks.</summary>
public sealed class Question(SceneObject asker)
{
    private Canvas? sheet;

    /// <param name="loses">The yes takes something away, or leads out: it is red, and the no is what shines and what Enter presses.</param>
    /// <param name="mayStay">There is a third answer: neither, and all stays as it is.</param>
    public void Open(string title, string question, Action whenYes, Action? whenNo = null, bool loses = false, bool mayStay = false)
    {
        Close();
        sheet = new Canvas("question", Overlays.Popup);
        new Veil(sheet);
        PeepOver(sheet);
        var frame = new PopupFrame(sheet, title, 960, 420, mayStay ? Close : null);
        new Label(frame, question, Style.Body) { Place = Place.Top(84, 800, 140), Wrap = true };
        var buttons = new Row(frame) { Place = Place.Bottom(48), Gap = 24 };
        new Button(buttons, "NO", () => Answer(whenNo), loses ? Role.Primary : Role.Secondary) { Name = "no" };
        new Button(buttons, "YES", () => Answer(whenYes), loses ? Role.Danger : Role.Primary);
        sheet.Add<Bond>(bond => bond.Asker = asker);
        UIClips.Pop.Play(sheet);
    }

    /// <summary>The player's captain wants to know it, too: he looks over the edge of the pad.</summary>
    private static void PeepOver(Canvas sheet)
    {
        const float side = 230, hidden = 90, seen = 288;
        if (UserSession.Instance.Captain is not { } captain) return;
        var face = new Image(sheet, $"face_{captain.mCharacterId}") { Place = Place.Centre(-388, hidden, side, side) };
        face.Tween(0.35f, share => face.At = new(-388, hidden + (seen - hidden) * share)).With(Eases.BackOut).After(0.25f).InRealTime();
    }

    public void Close() => sheet.OrNull()?.Destroy();

    private void Answer(Action? action)
    {
        Close();
        action?.Invoke();
    }

    private sealed class Bond : Component
    {
        public SceneObject Asker { get; set; } = null!;

        protected override void OnUpdate()
        {
            if (Asker.OrNull() is not { IsActive: true }) Object.Destroy();
        }
    }
}
