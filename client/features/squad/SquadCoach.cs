using Quorvale.Engine;

namespace Quorvale;

/// <summary>The coach in his corner beside the bowlers. He can speak of a card, which hops until he has something else to say.</summary>
public sealed class SquadCoach
{
    private static readonly Place WholeWord = Place.Top(138, 210, 124), ShortWord = Place.Top(84, 210, 90);

    private static readonly Place WholeFace = Place.Top(12, 120, 120), ShortFace = Place.Top(8, 76, 76);

    private readonly Panel corner;
    private readonly Label dialogueText;
    private readonly Image face;
    private PlayerCard? target;

    public SquadCoach(Panel corner)
    {
        this.corner = corner;
        face = new Image(corner, "face_" + TutorialV2Controller.tutorialData.Coach) { Place = WholeFace, Radius = 24 };
        dialogueText = new Label(corner, "", Style.Note, Colour.White) { Place = WholeWord, Wrap = true, TextSize = 24 };
    }

    public void ShowCoach(string text, PlayerCard? card)
    {
        dialogueText.Text = text;
        target = card;
        card?.Add<Beckoning>();
        corner.Punch(1.06f, 0.3f);
    }

    /// <summary>He asks, and makes room for the button that answers.</summary>
    public void Ask(string question)
    {
        dialogueText.Text = question;
        (dialogueText.Place, face.Place) = (ShortWord, ShortFace);
    }

    /// <summary>He has nothing new to say.</summary>
    /// <param name="usual">What he says in any case.</param>
    public void HideCoach(string usual)
    {
        target.OrNull()?.Get<Beckoning>()?.Destroy();
        target = null;
        (dialogueText.Place, face.Place) = (WholeWord, WholeFace);
        dialogueText.Text = usual;
    }

    private sealed class Beckoning : Component
    {
        protected override void OnUpdate()
        {
            var time = (float)(Time.RealNow % 1.6);
            ((Widget)Object).At = ((Widget)Object).At with { Y = Rest + (time < 0.5f ? 22 * MathF.Sin(time / 0.5f * MathF.PI) : 0) };
        }

        private float Rest { get; set; }
        protected override void OnCreated() => Rest = ((Widget)Object).At.Y;
        protected override void OnDisabled() => ((Widget)Object).At = ((Widget)Object).At with { Y = Rest };
    }
}
