using Quorvale.Engine;

namespace Quorvale;

/// <summary>The coach in his corner beside the bowlers. He can speak of a card, which hops until he has something else to say, and ask something.</summary>
public sealed class SquadCoach
{
    private const float Words = 24, Face = 150, SmallFace = 104, Answer = 84;

    private readonly Panel corner;
    private readonly Image face;
    private readonly Label dialogueText;
    private readonly Button answer;
    private PlayerCard? target;
    private Action? answered;

    public SquadCoach(Panel corner)
    {
        this.corner = corner;
        face = new Image(corner, "face_" + TutorialV2Controller.tutorialData.Coach) { Radius = 24 };
        dialogueText = new Label(corner, "", Style.Note, Colour.White) { Wrap = true, TextSize = Words };
        answer = new Button(corner, "", () => answered?.Invoke(), Role.Gain)
        {
            Place = Place.AlongBottom(Answer, 12, 4, 4), Style = Style.Tag, Name = "answer the coach",
        };
        MakeRoom(forAnswer: false);
    }

    /// <summary>Something new, for which he needs his corner.</summary>
    public bool IsSpeaking { get; private set; }

    public void ShowCoach(string text, PlayerCard? card)
    {
        (dialogueText.Text, target, IsSpeaking) = (text, card, true);
        card?.Add<Beckoning>();
        corner.Punch(1.06f, 0.3f);
    }

    /// <param name="yes">Stands on the button below the question.</param>
    public void Ask(string question, string yes, Action answered)
    {
        ShowCoach(question, null);
        (answer.Text, this.answered) = (yes, answered);
        MakeRoom(forAnswer: true);
        answer.Punch(1.15f, 0.4f);
    }

    /// <summary>He has nothing new to say.</summary>
    /// <param name="usual">What he says in any case.</param>
    public void HideCoach(string usual)
    {
        target.OrNull()?.Get<Beckoning>()?.Destroy();
        (target, IsSpeaking) = (null, false);
        dialogueText.Text = usual;
        MakeRoom(forAnswer: false);
    }

    private void MakeRoom(bool forAnswer)
    {
        answer.SetActive(forAnswer);
        var size = forAnswer ? SmallFace : Face;
        // He speaks from below, as long as no answer lies there.
        face.Place = forAnswer ? Place.Top(10, size, size) : Place.Bottom(0, size, size);
        dialogueText.Place = forAnswer ? Place.Fill(10, size + 12, 10, Answer + 18) : Place.Fill(12, 14, 12, size + 4);
    }

    /// <summary>It shakes itself now and then, and stays in its place.</summary>
    private sealed class Beckoning : Component
    {
        protected override void OnUpdate()
        {
            var time = (float)(Time.RealNow % 1.6);
            ((Widget)Object).Turn = time < 0.6f ? 3 * MathF.Sin(time / 0.6f * MathF.Tau * 2) : 0;
        }

        protected override void OnDisabled() => ((Widget)Object).Turn = 0;
    }
}
