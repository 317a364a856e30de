/*
 * Lets the player put together a practice, with every choice kept in the static
 * PracticePlan.Current and none in the widgets. Each choice button or arrow carries a function
 * that makes a new plan from the present one. Change applies it and calls Show, which sets the
 * roles, texts and poster from the result. A plan changed without Change would leave the display
 * behind until the next Show.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The choices before a practice: bat or ball, sky or roof, which ground, how many runs. Its poster shows where that is.</summary>
public sealed class PracticeCell : Widget
{
    private readonly Button bat, ball, outdoors, indoors;
    private readonly Label ground, target, meaning;
    private readonly TourPoster poster;

    public PracticeCell(SceneObject? parent, Action begin) : base(parent, "practice")
    {
        Place = Place.Fill();
        poster = new TourPoster(this, "PRACTICE", TourSign.Of(-1), Role.Slate) { Place = Place.TopLeft(18, 18) };
        var choices = new Widget(this, "choices") { Place = Place.Fill(444, 30, 32, 34) };
        var what = new Row(choices) { Place = Place.AlongTop(78), Across = Lean.Stretch, Gap = 12 };
        bat = Choice(what, "BATTING", static plan => plan with { IsBowling = false });
        ball = Choice(what, "BOWLING", static plan => plan with { IsBowling = true });
        var where = new Row(choices) { Place = Place.AlongTop(78, 94), Across = Lean.Stretch, Gap = 12 };
        outdoors = Choice(where, "OUTDOORS", static plan => plan with { IsIndoor = false });
        indoors = Choice(where, "INDOORS", static plan => plan with { IsIndoor = true });
        ground = Stepper(choices, 198, "ground", static (plan, by) => plan.Elsewhere(by));
        target = Stepper(choices, 292, "target", static (plan, by) => plan with { Target = plan.Target + by * PracticePlan.Step });
        meaning = new Label(choices, "", Style.Note, Colour.Quiet) { Place = Place.AlongTop(66, 392), Wrap = true };
        new Button(choices, "PRACTISE", begin, Role.Primary)
        {
            Place = new Place(new(0, 0), new(1, 0), new(0, 0), new(0, -8), new(-150, 124)), Style = Style.Title,
        };
        new Button(choices, "{whistle}", TutorialV2Controller.Instance.MeetCoachAgain)
        {
            Note = "LESSONS", Name = "coach again", Place = Place.BottomRight(0, -8, 130, 124),
        };
        // Has to come last: it writes to the buttons, labels and poster assigned above, and looks
        // for the arrows beside the ground label.
        Show();
    }

    /// <summary>
    /// The press runs the function on the plan of that moment, so the other choices are kept. Which
    /// button looks chosen is left to Show.
    /// </summary>
    private Button Choice(Row row, string words, Func<PracticePlan, PracticePlan> change) => new(row, words, () => Change(change), Role.Plain)
    {
        Grow = 1, Style = Style.Label,
    };

    /// <summary>
    /// Both arrows share one function and differ only in the step, -1 or 1. The label returned must
    /// stay a direct child of the same panel as they are, since Show finds them through its parent.
    /// Its inset of 86 clears an arrow that reaches to 6 + 72 = 78.
    /// </summary>
    private Label Stepper(Widget choices, float y, string name, Func<PracticePlan, int, PracticePlan> change)
    {
        var line = new Panel(choices, PanelKind.Well) { Place = Place.AlongTop(80, y) };
        new KeyButton(line, "left", () => Change(plan => change(plan, -1)), Role.Plain) { Name = $"{name} before", Place = Place.Left(6, 72, 62) };
        new KeyButton(line, "right", () => Change(plan => change(plan, 1)), Role.Plain) { Name = $"{name} after", Place = Place.Right(6, 72, 62) };
        return new Label(line, "", Style.Label) { Place = Place.Fill(86, 6, 86, 6), Align = Align.Centre };
    }

    /// <summary>
    /// The plan is replaced, not altered in place, and being static it outlives this widget: a cell
    /// built later starts with the same choices.
    /// </summary>
    private void Change(Func<PracticePlan, PracticePlan> change)
    {
        PracticePlan.Current = change(PracticePlan.Current);
        Show();
    }

    private void Show()
    {
        var plan = PracticePlan.Current;
        (bat.Role, ball.Role) = plan.IsBowling ? (Role.Plain, Role.Secondary) : (Role.Secondary, Role.Plain);
        (outdoors.Role, indoors.Role) = plan.IsIndoor ? (Role.Plain, Role.Secondary) : (Role.Secondary, Role.Plain);
        // Day or night is named only under the open sky; indoors the city stands alone.
        ground.Text = plan.Place.City.ToUpperInvariant() + (plan.IsIndoor ? "" : plan.IsNight ? " BY NIGHT" : " BY DAY");
        // Indoors the arrows go if no more than one such ground is open, as there is nowhere to
        // step to. Outdoors they stay.
        foreach (var arrow in ground.Parent!.Children.OfType<KeyButton>()) arrow.SetActive(!plan.IsIndoor || PracticePlan.Open(isIndoor: true).Count > 1);
        target.Text = $"TARGET {plan.Target} RUNS";
        // Only batting indoors has the targets; bowling indoors and both outdoor choices share the
        // other text.
        meaning.Text = plan is { IsIndoor: true, IsBowling: false } ? "Nothing is won or lost. One perfect hit an over goes to a target."
            : "Two overs, and nothing is won or lost.";
        poster.Ground = plan.Picture;
    }
}
