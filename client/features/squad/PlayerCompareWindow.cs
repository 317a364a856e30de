/*
 * Sets two legends side by side, skill by skill, and offers to exchange them. The pair lives in
 * the properties: a touch on a face in the row writes Other there and calls Show, which brings
 * both sides, the duels, the title and the buttons into line with it. Build makes the lasting
 * widgets, while OnPropertiesSet refills the row of faces for the current One before it calls
 * Show. WhileHiding unloads both characters again, and Show is what loads them.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="other">Whom he meets; nobody yet, and the player chooses.</param>
public sealed class PlayerCompareProperties(CharacterFixedData one, CharacterFixedData? other = null) : WindowProperties
{
    public CharacterFixedData One { get; } = one;
    /// <summary>
    /// The player's choice is kept here and not in the window, so whatever calls Show finds the
    /// current one.
    /// </summary>
    public CharacterFixedData? Other { get; set; } = other;
    /// <summary>
    /// Taken when the properties are made, not when the window is drawn; both reports to analytics
    /// pass it on.
    /// </summary>
    public DateTimeOffset Since { get; } = Time.UtcNow;
}

/// <summary>
/// Two legends of one kind face each other, with all that they can: who is better at what? From here they may change places, and each has a way to
/// his own page.
/// </summary>
public sealed class PlayerCompareWindow : AWindowController<PlayerCompareProperties>
{
    private const float TableWidth = 700;

    /// <summary>
    /// One for each skill: names, pins and values from LegendSkills share this index, so their
    /// lengths must agree.
    /// </summary>
    private readonly SkillDuel[] duels = new SkillDuel[4];
    private Side left = null!, right = null!;
    private Panel table = null!;
    private TitlePlate title = null!;
    private Row faces = null!;
    private ScrollView list = null!;
    private Label hint = null!;
    private Button swap = null!;
    private ClassInfoPopup classes = null!;

    private CharacterFixedData One => Properties!.One;
    private CharacterFixedData? Other => Properties!.Other;

    protected override void Build()
    {
        _ = new Room(Root) { Light = 0.5f };
        (left, right) = (new Side(Root, isLeft: true, CardSignal.Open, AskClass), new Side(Root, isLeft: false, CardSignal.Open, AskClass));
        table = new Panel(Root) { Place = Place.Bottom(282, TableWidth, 640) };
        title = new TitlePlate(table, "") { Place = Place.Top(-34, 572, 100) };
        for (var i = 0; i < duels.Length; i++) duels[i] = new SkillDuel(table) { Place = Place.AlongTop(94, 82 + i * 95, 36, 36) };
        (left.Ability, right.Ability) =
            (new AbilityNote(table) { Place = Place.BottomLeft(30, 30, 312, 150) }, new AbilityNote(table) { Place = Place.BottomRight(30, 30, 312, 150) });
        // One is read at the touch and not while building, so the same button serves whichever
        // legend is compared later.
        new KeyButton(table, "i",
            () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.AttributeWindow, new AttributeWindowProperty(One.isbatsman, One.id)), Role.Secondary)
        {
            Place = Place.TopLeft(-26, -30), Name = "attributes",
        };
        new KeyButton(table, "x", OnClickBack, Role.Danger) { Place = Place.TopRight(-26, -30), Name = "close" };
        hint = new Label(Root, "CHOOSE WHO TO COMPARE", Style.Label, Colour.White) { Place = Place.Bottom(214, 600), Outline = 5 };
        // Lies where the hint lies. Show turns the hint on only without an Other and this button
        // only with one, so the two don't cover each other.
        swap = new Button(Root, "SWAP THEM", SwapPlayer, Role.Primary) { Place = Place.Bottom(186, 420, 104) };
        list = new ScrollView(Root, isVertical: false) { Place = Place.AlongBottom(184, 0) };
        faces = new Row(list) { Gap = 14, Padding = new Insets(48, 10, 48, 20) };
        classes = new ClassInfoPopup(Root);
    }

    /// <summary>
    /// An upgrade may change level, skills and the sign on the info button, so all is shown anew. A
    /// hidden window stays out of it, because Show would load the characters that WhileHiding has
    /// unloaded.
    /// </summary>
    protected override void AddListeners() => Message.Subscribe<CharacterUpgraded>(_ =>
    {
        if (IsVisible) Show();
    }, this);

    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnUpdate()
    {
        // In a high window the table stands between them, and not at their feet.
        var bottom = 282 + MathF.Max(0, Root.Height - 1080) * 0.45f;
        // Written only when it differs, so the place isn't set anew in each frame. Up to a height
        // of 1080 the table stays at 282, as built; at 1280 it stands at 282 + 200 * 0.45 = 372.
        if (table.At.Y != bottom) table.At = table.At with { Y = bottom };
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (Game.First<UIController>() is { } ui) ui.BackButtonClicked = OnClickBack;
        // Walks over a copy, as destroying a child may change the collection itself.
        foreach (var child in faces.Children.ToArray()) child.Destroy();
        // Locked legends stay in the row, but behind the others, since false sorts before true;
        // within each group the higher rarity comes first, and equals keep the order of the data.
        // They can be compared, though Show offers no swap with them.
        foreach (var each in DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(each => each != One
            && each.enabled && IsCharacterClassMatched(One, each))
            .OrderBy(static each => each.locked).ThenByDescending(static each => each.characterRarity)) new PlayerIconCard(faces, each, OnCompareChange);
        if (!ComesBack) list.Offset = 0;
        Show();
    }

    protected override void WhileHiding()
    {
        // Lets go of the back button only while it still points here, so a handler that somebody
        // else has set meanwhile survives.
        if (Game.First<UIController>() is { } ui && ui.BackButtonClicked == OnClickBack) ui.BackButtonClicked = null;
        left.Clear();
        right.Clear();
    }

    /// <summary>Batters with batters, and bowlers with those who are as fast.</summary>
    private static bool IsCharacterClassMatched(CharacterFixedData legend, CharacterFixedData with) => legend.isbatsman == with.isbatsman
        && (legend.isbatsman || legend.mBowlingClass.IsFastBowlingClass() == with.mBowlingClass.IsFastBowlingClass());

    private void OnCompareChange(CharacterFixedData with)
    {
        Properties!.Other = with;
        // Must be taken before Show, which hides the chosen face: afterwards its index and its
        // neighbours would be lost.
        var row = faces.Children.Cast<PlayerIconCard>().Where(static each => each.IsActive).ToList();
        var gone = row.FindIndex(each => each.Legend == with);
        Show();
        // The lead passes to the next face, or to the one before at the end of the row: of A, B,
        // C, touching B leads to C, and touching C leads to B. Without any neighbour null is
        // handed over.
        if (gone >= 0) Overlays.Get<MenuKeys>(Overlays.Keys).LeadOn(row[gone], row.ElementAtOrDefault(gone + 1) ?? row.ElementAtOrDefault(gone - 1));
    }

    private void AskClass(CharacterFixedData legend) => classes.Open(legend);

    /// <summary>
    /// Relies on Show, which brings the button out only when there is an Other, both are unlocked
    /// and CanSwap agrees.
    /// </summary>
    private void SwapPlayer()
    {
        AnalyticsDetail.Compared(One.id, Other!.id, AnalyticsDetail.Comparison.Swapped, Properties!.Since);
        SquadWindow.Call(One, Other);
    }

    private void OnClickBack()
    {
        AnalyticsDetail.Compared(One.id, Other?.id, Other == null ? AnalyticsDetail.Comparison.Alone : AnalyticsDetail.Comparison.Seen, Properties!.Since);
        UI_Close();
    }

    private void Show()
    {
        // Whoever stands there has left the row.
        foreach (var face in faces.Children.Cast<PlayerIconCard>()) face.SetActive(face.Legend != Other);
        left.Show(One);
        if (Other == null) right.Await(One.isbatsman);
        else right.Show(Other);
        var (names, pins) = (LegendSkills.NamesFor(One.isbatsman), LegendSkills.PinsFor(One.isbatsman));
        // Without an Other the zeros merely keep the array whole: the duels get null instead, and
        // the title asks its question.
        int[] ours = One.SkillsAt(One.currentLevelData), theirs = Other?.SkillsAt(Other.currentLevelData) ?? new int[4];
        for (var i = 0; i < duels.Length; i++) duels[i].Show(names[i], pins[i], ours[i], Other == null ? null : theirs[i]);
        // Equal skills count for neither. With 60, 70, 50, 40 against 55, 70, 65, 30 the first
        // leads 2:1; four equal pairs give a draw, 0:0.
        title.Title = Other == null ? "WHO IS BETTER?" : Verdict(ours.Zip(theirs).Count(static each => each.First > each.Second),
            ours.Zip(theirs).Count(static each => each.First < each.Second));
        swap.SetActive(Other is { locked: false } && !One.locked && SquadWindow.CanSwap(One, Other));
        hint.SetActive(Other == null);
    }

    /// <summary>In how many skills each is ahead.</summary>
    private string Verdict(int one, int other) => one == other ? $"A DRAW, {one}:{other}"
        : $"{(one > other ? One : Other!).mCharacterName.ToUpperInvariant()} LEADS {Math.Max(one, other)}:{Math.Min(one, other)}";

    /// <summary>A legend on his stage: his name above, what kind of player he is below, and the way to his page.</summary>
    private sealed class Side : Widget
    {
        private const float StageHigh = 748, UsualHeight = 830, NameAt = 704;

        private readonly BaseCharacterLoader stage;
        private readonly Label name, kind, nobody;
        private readonly Row foot;
        private readonly ClassSign sign;
        private readonly KeyButton info;
        private CharacterFixedData? shown;

        public Side(SceneObject parent, bool isLeft, Action<CharacterFixedData> infoAsked, Action<CharacterFixedData> classAsked)
            : base(parent, isLeft ? "left" : "right")
        {
            // Each side takes half the window less half the table, pushed outwards by a quarter of
            // it. At a width of 1920 that is 960 - 350 = 610, so the left side ends where the
            // table begins.
            Place = isLeft ? new Place(new(0, 0), new(0.5f, 1), new(0.5f), new(-TableWidth / 4, 40), new(-TableWidth / 2, -250))
                : new Place(new(0.5f, 0), new(1, 1), new(0.5f), new(TableWidth / 4, 40), new(-TableWidth / 2, -250));
            stage = new BaseCharacterLoader(this);
            name = new Label(this, "", Style.Hero, Colour.White) { Outline = 7, Drop = 5, TextSize = 62 };
            kind = new Label(this, "", Style.Label, Colour.White) { Outline = 5 };
            nobody = new Label(this, "?", Style.Cheer, Colour.White) { Outline = 8, TextSize = 92, TakesInput = false };
            // Called by hand once the labels exist, because Resized skips it as long as kind is
            // null.
            FillHeight();
            foot = new Row(this) { Place = Place.Bottom(30), Gap = 12, Across = Lean.Middle };
            sign = new ClassSign(foot, classAsked) { Name = isLeft ? "left class" : "right class" };
            // Reads shown at the touch. Await hides the foot, and Show sets shown before it brings
            // the foot back.
            info = new KeyButton(foot, "i", () => infoAsked(shown!), Role.Secondary) { Name = isLeft ? "left info" : "right info", Size = new(92, 92) };
        }

        /// <summary>
        /// Build has to set this before the first Show or Await, as Tell uses it unchecked; the
        /// note lies in the table, not in this side.
        /// </summary>
        public AbilityNote Ability { get; set; } = null!;

        public void Clear() => stage.UnloadCharacter();

        protected override void Resized()
        {
            base.Resized();
            if (kind != null) FillHeight();
        }

        /// <summary>Whoever has room above his head grows into it.</summary>
        private void FillHeight()
        {
            // Never shrinks below the usual size and stops at 1.3. A height of 996 gives 1.2: the
            // name rises from 704 to 844.8, and the line below keeps its distance of 44.
            var grown = Math.Clamp(Height / UsualHeight, 1, 1.3f);
            stage.Place = Place.Bottom(-15, 860 * grown, StageHigh * grown);
            name.Place = Place.Bottom(NameAt * grown, 560);
            kind.Place = Place.Bottom(NameAt * grown - 44, 560);
            nobody.Place = Place.Bottom(NameAt * grown - 64);
        }

        public void Await(bool isBatter)
        {
            Tell("", "", isKnown: false);
            stage.Await(isBatter);
        }

        /// <summary>
        /// The question mark and the legend's own widgets exclude each other, so both ways in
        /// switch them here together.
        /// </summary>
        private void Tell(string who, string level, bool isKnown)
        {
            (name.Text, kind.Text) = (who, level);
            nobody.SetActive(!isKnown);
            foot.SetActive(isKnown);
            Ability.SetActive(isKnown);
        }

        public void Show(CharacterFixedData legend)
        {
            shown = legend;
            Tell(legend.mCharacterName, $"LEVEL {legend.level}", isKnown: true);
            (info.Sign, info.Role) = legend.IsUpgradable ? ("up", Role.Gain) : ("i", Role.Secondary);
            sign.Legend = legend;
            stage.LoadCharacter(legend);
            Ability.Show(legend);
        }
    }

    /// <summary>What only he can do.</summary>
    private sealed class AbilityNote : Panel
    {
        private readonly Icon pin;
        private readonly Label name, text;

        public AbilityNote(SceneObject parent) : base(parent, PanelKind.Well)
        {
            pin = new Icon(this, "star", 76) { Place = Place.TopLeft(12, 12) };
            name = new Label(this, "", Style.Tag) { Place = Place.TopLeft(98, 14, 202, 66), Wrap = true, Align = Align.Left };
            text = new Label(this, "", Style.Note, Colour.Quiet) { Place = Place.Fill(16, 84, 16, 10), Wrap = true, Align = Align.Left, TextSize = 23 };
        }

        /// <summary>
        /// The pin's name is the text of mAbilityType itself, so renaming such a value changes
        /// which pin is asked for.
        /// </summary>
        public void Show(CharacterFixedData legend) =>
            (pin.Pin, name.Text, text.Text) = (legend.mAbilityType.ToString(), legend.abilityName.ToUpperInvariant(), legend.abilityShortDescription);
    }

    /// <summary>A skill of both: bars that grow outwards from its name, and an arrow at the better one.</summary>
    private sealed class SkillDuel : Widget
    {
        private readonly Label name, ours, theirs;
        private readonly Bar left, right;
        private readonly Icon pin, leftBetter, rightBetter;

        public SkillDuel(SceneObject parent) : base(parent, "duel")
        {
            name = new Label(this, "", Style.Tag, Colour.Quiet) { Place = Place.Top(0) };
            pin = new Icon(this, "star", 52) { Place = Place.Bottom(6) };
            ours = new Label(this, "", Style.Heading) { Place = Place.TopLeft(0, 0) };
            theirs = new Label(this, "", Style.Heading) { Place = Place.TopRight(0, 0) };
            left = new Bar(this) { Place = Place.BottomLeft(0, 10, 268, 34) };
            right = new Bar(this, role: Role.Sky) { Place = Place.BottomRight(0, 10, 268, 34) };
            leftBetter = new Icon(this, "up", 44) { Place = Place.TopLeft(62, 2) };
            rightBetter = new Icon(this, "up", 44) { Place = Place.TopRight(62, 2) };
        }

        /// <summary>
        /// Without a value for him the figure stays empty and his bar runs to 0, which keeps
        /// "nobody" apart from a real 0.
        /// </summary>
        public void Show(string skill, string sign, int mine, int? his)
        {
            (name.Text, pin.Pin, ours.Text, theirs.Text) = (skill, sign, $"{mine}", his is { } value ? $"{value}" : "");
            (left.Most, right.Most) = (100, 100);
            Run(left, mine);
            Run(right, his ?? 0);
            // A comparison with null is false, so neither arrow shows while nobody is there, nor
            // in a draw.
            leftBetter.SetActive(mine > his);
            rightBetter.SetActive(his > mine);
            // One sees from afar who is ahead.
            (left.Role, right.Role) = his is not { } other || other == mine ? (Role.Own, Role.Own) : mine > other ? (Role.Gain, Role.Common) : (Role.Common, Role.Gain);
        }

        private static void Run(Bar bar, int to)
        {
            // Starts from where the bar is now, even in the middle of a run, so a quick change of
            // partner makes no jump. The old tween is cancelled, or both would write the value.
            // From 40 to 70, a share of 0.5 gives 55.
            var from = bar.Value;
            bar.CancelTweens();
            bar.Tween(0.35f, share => bar.Value = from + (to - from) * share).With(Eases.CubicOut);
        }
    }
}
