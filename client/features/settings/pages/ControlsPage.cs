using Quorvale.Engine;

namespace Quorvale;

public sealed class ControlsPage(SettingWindowV2 window) : SettingsPage(window)
{
    private readonly KeyList keys = new(window.Root);

    public override void Build()
    {
        OlderWay("BAT WITH", OlderWays.Batting, OlderWays.BattingChoice, static index => OlderWays.BattingChoice = index);
        OlderWay("BOWL WITH", OlderWays.Bowling, OlderWays.BowlingChoice, static index => OlderWays.BowlingChoice = index);
        if (IsInLobby)
        {
            Buttons("PRACTICE", "Two free overs, to get used to your controls.", ("TRY THEM", Window.Practise));
            Buttons("COACH", "Learn batting and bowling from the first ball.", ("RULES", ShowRules), ("MEET COACH", MeetCoach));
        }
        Buttons("KEYS", "All keyboard and gamepad controls.", ("SHOW", keys.Open));
        Slider(SettingTabs.Controls, 4, "MARKER", "Bowling: how fast it moves.");
        // Last, because they come and go with the way one bats: what lies under the hand stays there.
        if (OlderWays.BattingChoice == 0) BuildScope();
        Switch("TIMING BAR", "Shows when to hit. Off: only while you're still learning.", Settings.keepsTimingBar,
            static on => Settings.keepsTimingBar = on);
    }

    /// <summary>Today's controls, or those that somebody is used to from earlier days.</summary>
    private void OlderWay<T>(string title, IReadOnlyList<OlderWay<T>> ways, int chosen, Action<int> choose)
    {
        var row = new SettingItems(Items, title, ways[chosen].Does, ways[chosen].Name).Controls;
        Turn("left", -1);
        // Nobody has to try them all to find the one that most play with.
        _ = new Label(row, ways[chosen].Name + (chosen == 0 ? "\n<size=70%>RECOMMENDED</size>" : ""), Style.Label)
        {
            Size = new(270, 84), Align = Align.Centre,
        };
        Turn("right", 1);

        void Turn(string sign, int by) => _ = new KeyButton(row, sign, () =>
        {
            choose((chosen + by + ways.Count) % ways.Count);
            Window.RefreshContent();
        }, Role.Plain) { Name = $"{title} {sign}", Size = new(84, 84) };
    }

    /// <summary>How one holds the sight on the ball, and hits.</summary>
    private void BuildScope()
    {
        const SettingTabs tab = SettingTabs.Controls;
        var isSwipe = Settings.controlSceme == 0;
        Choice(tab, 0, "STROKE", isSwipe ? "A swipe hits the ball." : "You hit as you let go of the mouse.",
            ["Swipe", "Release"], Settings.controlSceme, index =>
            {
                Settings.SetValue(0, tab, index);
                Window.RefreshContent();
            });
        Slider(tab, 1, "AIM", "Batting: how fast the scope moves.");
        // Whoever releases to hit has only one way to hold it.
        if (isSwipe)
            Choice(tab, 3, "HANDS", "Scope and swipe change sides.", ["Normal", "Swapped"], Settings.invertControl, index => Settings.SetValue(3, tab, index));
        else Slider(tab, 2, "DIRECTION", "Batting: how fast arrow keys turn it.");
    }

    private void ShowRules()
    {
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
