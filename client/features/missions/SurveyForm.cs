using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks one question after the other; a tap answers it and brings the next.</summary>
public sealed class SurveyForm : Widget
{
    private const float Row = 108;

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
        new Veil(this);
        Ask();
    }

    private void Ask()
    {
        page?.Destroy();
        var question = asked.Questions[chosen.Count];
        var popup = new PopupFrame(this, $"{chosen.Count + 1} OF {asked.Questions.Count}", 920, 230 + Row * question.Answers.Count, Leave);
        page = popup;
        new Label(popup, TextBlock.Escape(question.Text), Style.Heading) { Place = Place.Top(76, 800, 64) };
        for (var i = 0; i < question.Answers.Count; i++)
        {
            var answer = i;
            new Button(popup, TextBlock.Escape(question.Answers[i]), () => Choose(answer)) { Place = Place.Top(166 + Row * i, 680, 92), Style = Style.Label };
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
        var isTold = await UserSession.Instance.AnswerSurvey(chosen);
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
