using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks one question after the other; a tap answers it and brings the next.</summary>
public sealed class SurveyForm : Widget
{
    private const float Row = 112, Above = 462;

    /// <summary>Each question is asked by others of the team.</summary>
    private static readonly CharacterId[][] Askers =
    [
        [CharacterId.Revav, CharacterId.Barricade, CharacterId.Dorez], [CharacterId.Trauman, CharacterId.HardyShort, CharacterId.Riru],
        [CharacterId.Sparks, CharacterId.Slingshot, CharacterId.Lionheart],
    ];

    private readonly List<int> chosen = [];
    private readonly SEBody asked;
    private readonly Action answered;
    private readonly Action? left;
    private Widget? page;

    /// <summary>Over the screen that asks.</summary>
    /// <param name="answered">The backend has taken all answers.</param>
    /// <param name="left">He does not want to be asked any more.</param>
    public SurveyForm(SceneObject asker, SEBody asked, Action answered, Action? left = null) : base(asker, "survey")
    {
        (this.asked, this.answered, this.left) = (asked, answered, left);
        Place = Place.Fill();
        // A popup that asks has darkened what lies behind it.
        if (left == null) _ = new Veil(this);
        Ask();
    }

    private void Ask()
    {
        page?.Destroy();
        var question = asked.Questions[chosen.Count];
        var popup = new PopupFrame(this, $"{chosen.Count + 1} OF {asked.Questions.Count}", 1060, Above + Row * ((question.Answers.Count + 1) / 2) + 40, Leave);
        page = popup;
        var head = new PopupHead(popup, Role.Sun, PopupHead.Tall, Askers[chosen.Count % Askers.Length]);
        _ = new Label(new Icon(head, "chat", 230) { Place = PopupHead.Beside }, "?", Style.Hero) { Place = Place.Centre(0, 14) };
        _ = new Label(popup, TextBlock.Escape(question.Text), Style.Heading) { Place = Place.Top(366, 920, 84), Wrap = true };
        var answers = new Grid(popup) { Place = Place.Top(Above), Columns = 2, Cell = new(470, 92), Gap = new(24, Row - 92), LastRow = Lean.Middle };
        for (var i = 0; i < question.Answers.Count; i++)
        {
            var answer = i;
            _ = new Button(answers, TextBlock.Escape(question.Answers[i]), () => Choose(answer)) { Style = Style.Label };
        }
    }

    private void Leave()
    {
        Destroy();
        left?.Invoke();
    }

    private void Choose(int answer)
    {
        chosen.Add(answer);
        if (chosen.Count < asked.Questions.Count) Ask();
        else _ = Tell();
    }

    private async Task Tell()
    {
        var isTold = await UserSession.Instance.Surveys.Answer(chosen);
        if (IsDestroyed) return;
        if (isTold)
        {
            Destroy();
            answered();
            return;
        }
        // The last question again: the others are answered.
        chosen.RemoveAt(chosen.Count - 1);
    }
}
