using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>
/// The whole game, led by the hand: STEPS="SQUAD;ARJUN;film:sheet.png;COMPARE;wait:2;end" presses what bears these words or names, one after the other.
/// The way into the lobby is found without being told. "rich" gives cards, coins and trophies, "stars" a match to remember, "film:FILE" keeps pictures from
/// then on (GAP seconds apart), "shot:FILE" one, "open:WINDOW" opens a screen, "end" closes the game.
/// </summary>
public sealed class Guided : RichLobby
{
    private static readonly string[] IntoTheLobby = ["CONTINUE", "PLAY AS GUEST", "CRICKET FAN", "CONFIRM", "await:PLAY", "wait:1.5"];

    public override void Build()
    {
        base.Build();
        var guide = new SceneObject("Guide");
        guide.Persist();
        guide.Add<Guide>();
    }

    private sealed class Guide : Component
    {
        protected override void OnStarted() => Run(Lead());

        private IEnumerable<Wait> Lead()
        {
            foreach (var step in IntoTheLobby.Concat((Environment.GetEnvironmentVariable("STEPS") ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries)))
            {
                var (what, value) = step.Split(':', 2) is [var verb, var rest] ? (verb, rest) : ("press", step);
                switch (what)
                {
                    case "wait": yield return Wait.RealSeconds(float.Parse(value)); break;
                    case "await": yield return Wait.Until(() => Find(value) != null); break;
                    case "film":
                        Game.Service<Film>().Gap = double.Parse(Environment.GetEnvironmentVariable("GAP") ?? "0.12");
                        Game.Service<Film>().Begin(value);
                        break;
                    case "open": Doors.Open(Enum.Parse<UIController.UIWindowName>(value)); break;
                    case "shot": Game.Service<Film>().Keep(value); break;
                    default:
                        if (step == "end") Game.Service<Film>().End();
                        else if (step == "rich") yield return Wait.For(Helper.Enrich());
                        else if (step == "stars") yield return Wait.For(Tests.UnseenMatch.WinWithFigures());
                        else
                        {
                            yield return Wait.Until(() => Find(step) != null);
                            yield return Wait.RealSeconds(0.25f);
                            Find(step)?.Click();
                        }
                        yield return Wait.RealSeconds(0.35f);
                        break;
                }
            }
        }

        private static Widget? Find(string words) => Game.All<Widget>().LastOrDefault(each => each.CatchesPointer && each.IsActive && (each.Name == words || each.Caption == words));
    }
}
