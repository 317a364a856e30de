using Quorvale.Engine;

namespace Quorvale;

/// <summary>A part of the showcase of rewards, with widgets and a state of its own. It finds its neighbours by name.</summary>
public abstract class ShowcasePart(GameRewardWindow window)
{
    protected GameRewardWindow Window { get; } = window;

    protected GameRewardWindowProperties Shown => Window.Shown!;
    protected Patience Patience => Window.Patience;
    protected ShowcaseLight Light => Window.Light;
    protected LootCaseContainer Bag => Window.Bag;
    protected ShowcaseStage Stage => Window.Stage;
    protected ShowcaseCards Cards => Window.Cards;
    protected ShowcaseWords Words => Window.Words;

    /// <summary>Whatever flies about and is gone with the thing that is shown.</summary>
    protected Widget Party => Window.Party;
}
