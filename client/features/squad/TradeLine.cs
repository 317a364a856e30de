using Quorvale.Engine;

namespace Quorvale;

/// <summary>Stands above a row of the squad: what these legends do in a match, and how well they do it together.</summary>
public sealed class TradeLine : Widget
{
    private const float CountTime = 0.5f;

    private readonly Label figure;
    private int shown;

    public TradeLine(SceneObject parent, string trade) : base(parent, trade)
    {
        TakesInput = false;
        new Label(this, trade, Style.Label) { Place = Place.Left(8) };
        figure = new Label(this, "", Style.Label, Colour.Quiet) { Place = Place.Right(8) };
    }

    /// <summary>A better squad counts up before the player's eyes.</summary>
    public void Show(IEnumerable<CharacterFixedData?> legends, Func<CharacterFixedData, int> levelOf)
    {
        CharacterFixedData[] here = [.. legends.OfType<CharacterFixedData>()];
        SetActive(here.Length > 0);
        if (here.Length == 0) return;
        var (before, now) = (shown, (int)MathF.Round((float)here.Average(each => each.SkillAt(levelOf(each)))));
        shown = now;
        figure.CancelTweens();
        figure.Scale = 1;
        if (before == 0 || before == now) Tell(now);
        else
        {
            figure.Tween(CountTime, share => Tell(before + (int)MathF.Round((now - before) * share)));
            figure.Punch(1.3f, CountTime);
        }
    }

    private void Tell(int skill) => figure.Text = $"SKILL {skill}";
}
