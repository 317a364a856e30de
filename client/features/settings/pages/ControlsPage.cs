/*
 * Fills the page on controls: two cards turn through the ways to bat and to bowl, and rows below
 * them hold the rest. Choices that decide which rows there are end with RefreshContent, while the
 * others just write their setting. The rows for the scope depend on the first way to bat, and
 * within them the stroke decides what the last row is.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed class ControlsPage(SettingWindowV2 window) : SettingsPage(window)
{
    private readonly KeyList keys = new(window.Root);

    public override void Build()
    {
        var ways = new Row(Items) { Size = new(0, WayCard.High), Gap = SettingItems.Gap, Across = Lean.Stretch };
        OlderWay(ways, "BAT WITH", OlderWays.Batting, OlderWays.BattingChoice, static index => OlderWays.BattingChoice = index);
        OlderWay(ways, "BOWL WITH", OlderWays.Bowling, OlderWays.BowlingChoice, static index => OlderWays.BowlingChoice = index);
        if (IsInLobby)
        {
            Buttons("PRACTICE", "Two free overs.", ("TRY THEM", Window.Practise));
            Buttons("COACH", "Lessons.", ("RULES", ShowRules), ("MEET COACH", MeetCoach));
        }
        Buttons("KEYS", "For keyboard and gamepad.", ("SHOW", keys.Open));
        Switch("TIMING BAR", "Always shows when to hit.", Settings.keepsTimingBar, static on => Settings.keepsTimingBar = on);
        Slider(SettingTabs.Controls, 4, "MARKER", "when you bowl");
        // Last, because they come and go with the way one bats: what lies under the hand stays there.
        if (OlderWays.BattingChoice == 0) BuildScope();
    }

    /// <summary>Today's controls, or those that somebody is used to from earlier days.</summary>
    private void OlderWay<T>(Row cards, string title, IReadOnlyList<OlderWay<T>> ways, int chosen, Action<int> choose) =>
        _ = new WayCard(cards, title, ways[chosen].Name, ways[chosen].Does, isUsual: chosen == 0, by =>
        {
            // The count is added because % keeps the sign in C#: with 3 ways, going left from 0
            // gives (0 - 1 + 3) % 3 = 2. The index chosen is the one the card was built with, so
            // the refresh is needed before the next turn can count from the new one.
            choose((chosen + by + ways.Count) % ways.Count);
            Window.RefreshContent();
        });

    /// <summary>How one holds the sight on the ball, and hits.</summary>
    private void BuildScope()
    {
        const SettingTabs tab = SettingTabs.Controls;
        // Read once while building, which is why a change of stroke must refresh the window: HANDS
        // and DIRECTION take each other's place.
        var isSwipe = Settings.controlSceme == 0;
        Slider(tab, 1, "AIM", "when you bat");
        Choose(Line("STROKE", "What hits it.").Controls, tab, 0, ["Swipe", "Release"], Settings.controlSceme, index =>
        {
            // The number is the item within the tab, and must be the same one that Choose gets for
            // its buttons' names.
            Settings.SetValue(0, tab, index);
            Window.RefreshContent();
        });
        // Whoever releases to hit has only one way to hold it.
        if (isSwipe)
            Choose(Line("HANDS", "Which does what.").Controls, tab, 3, ["Normal", "Swapped"], Settings.invertControl, index => Settings.SetValue(3, tab, index));
        else Slider(tab, 2, "DIRECTION", "arrow keys");
    }

    private void ShowRules()
    {
        // The settings give way for now, and the callback handed to the rules shows them again.
        // MeetCoach closes them instead and brings nothing back.
        Window.LeaveForAWhile();
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.RulesWindow,
            new RulesWindowWindowPropeties(fromTutorial: false, static () => UIFrame.Instance!.ShowPanel(nameof(SettingWindowV2))));
    }

    private void MeetCoach()
    {
        Window.ClosePanel();
        TutorialV2Controller.Instance.MeetCoachAgain();
    }
}
