namespace Quorvale;

// What the flow hands to the windows that it opens itself.

/// <summary>Chooses the variant of a window that is opened for several reasons.</summary>
public class CustomWindowProperty(int screenId) : WindowProperties
{
    public int screenId { get; } = screenId;
}

public sealed class TourWindowProperties(int _animateTour = -1) : WindowProperties
{
    /// <summary>The tour that was just unlocked; -1: none.</summary>
    public int animateTour { get; set; } = _animateTour;

    /// <summary>The player wants to practise first.</summary>
    public bool LeadsToPractice { get; set; }
}

public sealed class TopScorerMainUiWindowProperties(bool startWithExpendedLeaderboard) : WindowProperties
{
    public bool startWithExpendedLeaderboard { get; } = startWithExpendedLeaderboard;
}

public sealed class CrosshairPowerAssistPopupProperty(Action? closeCallback) : WindowProperties
{
    public Action? CloseCallback { get; } = closeCallback;
}

/// <param name="closed">Leads back to where he has come from.</param>
public sealed class RulesWindowWindowPropeties(bool fromTutorial, Action? closed = null) : WindowProperties
{
    public bool fromTutorial { get; } = fromTutorial;
    public Action? Closed { get; } = closed;
}

/// <summary>A window that shows its newest state when the flow asks for it.</summary>
public interface IUpdatesWithFlow
{
    void UpdateWindow();
}

/// <param name="tab">The shelf on which the shop opens.</param>
public sealed class ShopWindowProperty(int tab) : WindowProperties
{
    public int tab { get; } = tab;
}
