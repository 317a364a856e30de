/*
 * Shows what the next level would bring a legend. OnPropertiesSet fills the texts and the four
 * rows, then ChangeTab picks a skill and starts Blink, which keeps swapping row, picture and flag
 * between the present level and the next. Both work on shared state: currentTab says which row
 * blinks, showsNext which level is on show. The upgrade button closes the window and then runs the
 * action that came with the properties; the window itself raises nobody.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="upgrade">Raises him; nothing where he is only looked at.</param>
public sealed class UpgradeInfoPopUpWindowProperty(CharacterFixedData character, Action? upgrade) : WindowProperties
{
    public CharacterFixedData character { get; } = character;
    public Action? Upgrade { get; } = upgrade;
}

/// <summary>
/// What a legend's next level brings: all his skills as they are and as they will be, and the one that gains shown on the field, now and then. A touch
/// shows another one.
/// </summary>
public sealed class UpgradeInfoPopUpWindow : AWindowController<UpgradeInfoPopUpWindowProperty>
{
    /// <summary>
    /// How long either level stays on show; a round from now to next and back takes two of these.
    /// </summary>
    private const float Phase = 1;

    /// <summary>
    /// Names, pins, skill values and attribute details are all read by the row's index, so each
    /// needs at least four entries in the same order.
    /// </summary>
    private readonly StatRow[] rows = new StatRow[4];
    private PopupFrame frame = null!;
    private LegendCard card = null!;
    private AttributeIconAnimation preview = null!;
    private FlagMark when = null!;
    private Label text = null!, academy = null!, lacks = null!, way = null!;
    private Button upgrade = null!;
    private int currentTab;
    private bool showsNext;
    private Tween? blink;

    private CharacterFixedData Legend => Properties!.character;

    protected override void Build()
    {
        BePopup();
        frame = new PopupFrame(Root, "", 1400, 800, UI_Close) { Place = Place.Centre(0, -30, 1400, 800) };
        card = new LegendCard(frame) { Place = Place.TopLeft(56, 96), TakesInput = false };
        academy = new Label(frame, "", Style.Strong, Colour.Quiet) { Place = Place.TopLeft(44, 486, 256, 120), Wrap = true };
        var list = new Column(frame) { Place = Place.TopLeft(326, 84), Gap = 14 };
        for (var i = 0; i < rows.Length; i++)
        {
            // A copy for each round of the loop: the click comes later, when i itself would be 4
            // for every row, past the end of the array.
            var tab = i;
            rows[i] = new StatRow(list, () => ChangeTab(tab));
        }
        var field = new Panel(frame, PanelKind.Float) { Place = Place.TopRight(48, 84, 560, 440), Radius = Theme.Current.Radius.L };
        preview = new AttributeIconAnimation(field) { Place = Place.Fill(10) };
        when = new FlagMark(field, "") { Place = Place.TopLeft(24, -18) };
        text = new Label(frame, "", Style.Body) { Place = Place.TopRight(48, 540, 560, 84), Wrap = true, TextSize = 26 };
        upgrade = new Button(frame, "", OnUpgrade, Role.Gain) { Place = Place.Bottom(38, 480, 116), Name = "upgrade now" };
        lacks = new Label(frame, "", Style.Heading) { Place = Place.Bottom(92, 900) };
        way = new Label(frame, "Each kit brings cards. Win matches to get kits.", Style.Body, Colour.Quiet) { Place = Place.Bottom(48, 900) };
    }

    protected override void OnPropertiesSet()
    {
        // At the highest level there is nothing to compare: nothing is filled in and no blinking
        // starts.
        if (Legend.nextLevelData is not { } next) return;
        frame.Title = $"{Legend.mCharacterName}, LEVEL {next.Lvl}";
        card.SetData(Legend, showNew: false);
        academy.Text = $"The academy gains {{academy}} {next.Xp}: better fielding for the whole team.";
        int[] now = Legend.SkillsAt(Legend.currentLevelData), then = Legend.SkillsAt(next), top = Legend.SkillsAt(Legend.maxLevelData);
        var (names, pins) = (LegendSkills.NamesFor(Legend.isbatsman), LegendSkills.PinsFor(Legend.isbatsman));
        for (var i = 0; i < rows.Length; i++) rows[i].Show(names[i], pins[i], now[i], then[i], top[i]);
        // Either the button or the line of missing cards is active. A legend who could be raised
        // but came without an action gets that line empty. With 14 of 20 cards it counts 6.
        upgrade.SetActive(Properties!.Upgrade != null && Legend.IsUpgradable);
        upgrade.Text = $"UPGRADE  {{coin}} {Numbers.Grouped(next.Coins)}";
        lacks.SetActive(!upgrade.ActiveSelf);
        way.SetActive(!Legend.IsUpgradable);
        lacks.Text = Legend.IsUpgradable ? "" : $"{Numbers.Counted(Legend.maxUnits - Legend.units, "MORE CARD")} TO GO";
        // The first that gains is shown first.
        ChangeTab(Enumerable.Range(0, rows.Length).FirstOrDefault(i => then[i] > now[i]));
    }

    /// <summary>
    /// Blink calls itself again after each phase, so it has to be stopped here.
    /// </summary>
    protected override void WhileHiding() => blink?.Cancel();

    /// <summary>
    /// Runs on a row's click and once on opening. If the values go from 60, 55, 40 to 60, 58, 40,
    /// it opens with tab 1; where nothing gains, with tab 0.
    /// </summary>
    private void ChangeTab(int tab)
    {
        currentTab = tab;
        for (var i = 0; i < rows.Length; i++) rows[i].IsChosen = i == tab;
        var shown = AttributeWindow.DetailsOf(Legend.isbatsman)[tab];
        text.Text = shown.attributeDescription;
        preview.Init(shown.Type, Legend.mBowlingClass);
        // Blink flips this before it shows anything, so true makes a new skill start with its
        // present value.
        showsNext = true;
        Blink();
    }

    /// <summary>Now as he is, now as he will be.</summary>
    private void Blink()
    {
        // A click may come in the middle of a phase. Without this, the old call would go on beside
        // the new one and both would flip the level.
        blink?.Cancel();
        showsNext = !showsNext;
        var row = rows[currentTab];
        row.ShowsNext = showsNext;
        preview.SetIndex(showsNext ? row.Next : row.Now);
        (when.Text, when.Role) = showsNext ? ($"LEVEL {Legend.level + 1}", Role.Gain) : ($"LEVEL {Legend.level}", Role.Own);
        blink = this.After(Phase, Blink).InRealTime();
    }

    private void OnUpgrade()
    {
        var raise = Properties!.Upgrade;
        UI_Close();
        raise?.Invoke();
    }

    /// <summary>A skill as it is and as it will be.</summary>
    private sealed class StatRow : Widget
    {
        private readonly Panel pad;
        private readonly Icon pin;
        private readonly Label name, value;
        private readonly Bar bar;

        public StatRow(SceneObject parent, Action clicked) : base(parent, "skill")
        {
            OwnSize = new System.Numerics.Vector2(430, 118);
            (CatchesPointer, pad) = (true, new Panel(this, PanelKind.Well) { Place = Place.Fill() });
            Clicked += clicked;
            pin = new Icon(this, "star", 72) { Place = Place.Left(16) };
            name = new Label(this, "", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(104, 20) };
            value = new Label(this, "", Style.Heading) { Place = Place.TopRight(20, 10) };
            bar = new Bar(this) { Place = Place.AlongBottom(34, 20, 104, 20) };
        }

        public int Now { get; private set; }
        public int Next { get; private set; }

        /// <summary>
        /// Blink touches only the chosen row, so one that loses the choice puts its own bar back to
        /// the present value.
        /// </summary>
        public bool IsChosen
        {
            set
            {
                pad.Opacity = value ? 1 : 0;
                Opacity = value ? 1 : 0.72f;
                if (!value) ShowsNext = false;
            }
        }

        public bool ShowsNext { set => (bar.Value, bar.Role) = value ? (Next, Role.Gain) : (Now, Role.Own); }

        /// <summary>
        /// ShowsNext reads Now and Next, so it comes after they are set. A full bar is worth at
        /// least 1, even where the top value is 0.
        /// </summary>
        public void Show(string skill, string sign, int now, int next, int most)
        {
            (Now, Next, Name, name.Text, pin.Pin, bar.Most) = (now, next, skill, skill, sign, Math.Max(1, most));
            // The colour's text begins with a hash and two digits of alpha; cutting three
            // characters leaves the six that the tag needs. From 62 to 65 reads 62 +3.
            value.Text = next > now ? $"{now} <color=#{Theme.Current[Role.Gain].Deep.ToString()[3..]}>+{next - now}</color>" : $"{now}";
            ShowsNext = false;
        }
    }
}
