/*
 * Explains one skill per tab and sweeps its level from 10 to 100 beside a moving sketch.
 * OnPropertiesSet builds the tabs and opens the first; ChangeTab fills in the words, prepares the
 * preview and starts the sweep with Begin. The sweep moves the slider, whose ValueChanged calls
 * ShowValue, and that updates the number and the sketch. A hand on the slider takes the same way,
 * and ShowValue tells the two apart by the field swept. The tab's index also picks the skill's
 * description and the legend's own figures, so those lists must keep one order.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <param name="playerId">Whose skills they are: a bowler's kind decides what they do.</param>
public sealed class AttributeWindowProperty(bool isBatsman, string playerId, Action? cb = null) : WindowProperties
{
    public bool isBatsman { get; } = isBatsman;
    public string playerId { get; } = playerId;

    /// <summary>Runs once when the window has closed.</summary>
    public Action? CB { get; } = cb;
}

/// <summary>Explains the four skills of batters or bowlers: while a skill grows from 10 to 100 one sees what becomes of it on the field.</summary>
public sealed class AttributeWindow : AWindowController<AttributeWindowProperty>
{
    private const int Least = 10, Most = 100;
    /// <summary>
    /// The delay serves twice: times Most it gives the length of the sweep, 50 seconds for 90
    /// steps, and alone it is the pause before the next one.
    /// </summary>
    private const float tweeningDelay = 0.5f, WordsFrom = 796;

    /// <param name="classDescription">Who gains most by it.</param>
    public sealed record AttributeDetail(AttributeType Type, string attributeHeader, string attributeDescription, string classDescription);

    /// <summary>
    /// A tab's index reads this list, the tab names and the result of SkillsAt alike. Moving an
    /// entry here alone would put the wrong words beside a skill.
    /// </summary>
    private static readonly AttributeDetail[] batsmanAttribute =
    [
        new(AttributeType.Power, "HOW FAR IT FLIES", "A well-hit ball clears the rope, a weaker one gets caught.", "Power Hitters live by it."),
        new(AttributeType.Precision, "WHERE IT GOES",
            "The ball flies within a cone around your aim. The narrower the cone, the easier it is to find the gap.", "Placement Masters live by it."),
        new(AttributeType.Scope, "HOW PRECISE YOU MUST BE",
            "This much power is left when only the edge of your scope covers the ball.", "It helps every batter."),
        new(AttributeType.Timing, "WHEN TO HIT", "The green moment lasts longer, and more of your shots are perfect.", "Timing Masters live by it."),
    ];

    private static readonly AttributeDetail[] ballerAttribute =
    [
        new(AttributeType.Speed, "HOW FAST IT COMES", "The further you pull back, the faster the ball. This is the top speed.", "Fast Pacers live by it."),
        new(AttributeType.Turn, "HOW MUCH IT TURNS", "The ball turns more off the pitch, and the needle gets more zones to stop on.",
            "Spinners and swing bowlers live by it."),
        new(AttributeType.PitchMarker, "HOW ACCURATE THE BALL IS",
            "The ball lands somewhere inside the ring you place. A small ring makes a sure yorker.", "Quick Spinners live by it."),
        new(AttributeType.Sight, "HOW LONG IT STAYS HIDDEN",
            "The batter sees the landing spot later, and has less time to react.", "Mystery Turners live by it."),
    ];

    private TabStrip tabs = null!;
    private PopupFrame frame = null!;
    private AttributeIconAnimation preview = null!;
    private Label whose = null!, header = null!, text = null!, kinds = null!, value = null!, own = null!;
    private ClassRow classes = null!;
    private Slider bar = null!;
    /// <summary>
    /// Holds either the running sweep or the pause after it, so one Cancel ends the whole cycle.
    /// </summary>
    private Tween? sweep;
    /// <summary>
    /// The last level the sweep itself has set. Any other value in ShowValue came from the player.
    /// </summary>
    private int swept;

    /// <summary>Whoever is looked at, with what he can now and at his next level.</summary>
    private CharacterFixedData? Legend => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(Properties!.playerId);

    private AttributeDetail[] Attributes => DetailsOf(Properties!.isBatsman);

    /// <summary>What the four skills are for, in the order of every list.</summary>
    public static AttributeDetail[] DetailsOf(bool isBatsman) => isBatsman ? batsmanAttribute : ballerAttribute;

    protected override void Build()
    {
        BePopup();
        // Its tabs stand where others have their title.
        frame = new PopupFrame(Root, "", 1400, 740, UI_Close) { Place = Place.Centre(0, -36, 1400, 740) };
        var ground = new MownGround(frame, Role.Own) { Place = Place.TopLeft(48, 48, 700, 644) };
        preview = new AttributeIconAnimation(ground) { Place = Place.Fill(10) };
        var words = new Column(frame) { Place = Place.TopLeft(WordsFrom, 56, 540), Gap = 12, Across = Lean.Start };
        whose = new Label(words, "", Style.Tag, Colour.Quiet) { Align = Align.Left };
        header = new Label(words, "", Style.Heading) { Align = Align.Left };
        text = new Label(words, "", Style.Body) { Size = new(530, 0), Wrap = true, Align = Align.Left };
        classes = new ClassRow(words);
        kinds = new Label(words, "", Style.Body, Colour.Quiet) { Size = new(530, 0), Wrap = true, Align = Align.Left };
        value = new Label(frame, "", Style.Hero) { Place = Place.TopLeft(WordsFrom, 498) };
        bar = new Slider(frame) { Place = Place.TopLeft(WordsFrom, 606, 540, 34), Least = Least, Most = Most, Step = 1, Name = "skill" };
        // The sweep reaches the number and the sketch by way of this event, too.
        bar.ValueChanged += ShowValue;
        own = new Label(frame, "", Style.Strong, Colour.Gain) { Place = Place.TopLeft(WordsFrom, 658, 550), Align = Align.Left };
    }

    protected override void OnPropertiesSet()
    {
        // Opened without properties, it explains batting and takes the first of the squad. An
        // empty squad gives an empty id.
        if (Properties == null) SetProperties(new AttributeWindowProperty(isBatsman: true, UserSession.Instance.Squad.FirstOrDefault("")));
        whose.Text = Properties!.isBatsman ? "BATTER ATTRIBUTES" : "BOWLER ATTRIBUTES";
        // The strip depends on batter or bowler, so it is built here and not in Build. The former
        // one must go first, or two would lie over each other when properties are set again.
        tabs.OrNull()?.Destroy();
        tabs = new TabStrip(frame, ChangeTab, LegendSkills.NamesFor(Properties.isBatsman)) { Place = Place.TopLeft(48, -80), TabWidth = 300 };
        ChangeTab(0);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    /// <summary>
    /// What the next level adds, skill by skill: 46 after 42 gives 4. Callers check IsMaxed first.
    /// </summary>
    private static int[] Gains(CharacterFixedData legend) =>
        [.. legend.SkillsAt(legend.nextLevelData).Zip(legend.SkillsAt(legend.currentLevelData), static (next, now) => next - now)];

    protected override void WhileHiding()
    {
        // The sweep starts itself again after each pause, so it has to be stopped here.
        sweep?.Cancel();
        Properties?.CB?.Invoke();
    }

    private void ChangeTab(int tab)
    {
        var shown = Attributes[tab];
        (header.Text, text.Text, kinds.Text) = (shown.attributeHeader, shown.attributeDescription, shown.classDescription);
        classes.Show(Properties!.isBatsman, shown.Type);
        // Must come before Begin: it clears the preview's last level, so that the first step of
        // the new skill is shown. Without a legend the class is eNone.
        preview.Init(shown.Type, Legend?.mBowlingClass ?? BowlingClass.eNone);
        // Empty for a legend who is unknown or still locked. Otherwise it reads like "HAS 42, AND
        // 4 MORE AT LEVEL 6", and the second half is left out at the highest level or when the
        // next one adds nothing to this skill.
        own.Text = Legend is not { locked: false } legend ? "" : $"{legend.mCharacterName} HAS {legend.SkillsAt(legend.currentLevelData)[tab]}"
            + (!legend.IsMaxed && Gains(legend)[tab] is > 0 and var more ? $", AND {more} MORE AT LEVEL {legend.level + 1}" : "");
        Begin();
    }

    /// <summary>From the least to the most, slowly enough to see each step, and again for as long as somebody looks.</summary>
    private void Begin()
    {
        sweep?.Cancel();
        // The right side is assigned first, so swept already holds the new level when the slider
        // reports it. The other way round ShowValue would take the sweep for a hand and cancel it.
        bar.Value = swept = Least;
        // Called directly because the slider may already stand at 10 and have no change to report.
        // If it did report one, the second call changes nothing.
        ShowValue(Least);
        // The cast cuts off the fraction, so the slider gets whole levels: 10.9 is still 10.
        sweep = this.Tween(Least, Most, tweeningDelay * Most, skill => bar.Value = swept = (int)skill).InRealTime()
            .Then(() => sweep = this.After(tweeningDelay, Begin).InRealTime());
    }

    private void ShowValue(float skill)
    {
        // Whoever moves it himself, by hand or by keys, goes on by himself.
        if (skill != swept) sweep?.Cancel();
        value.Text = $"{skill:0}";
        preview.SetIndex((int)skill);
    }

    /// <summary>All kinds of batters or bowlers. Those who gain most by a skill stand out.</summary>
    private sealed class ClassRow(SceneObject parent) : PaintedWidget(parent, "classes")
    {
        private const float High = 112, Apart = 122;

        private bool bats;
        private AttributeType skill;

        /// <summary>
        /// Passes both values to the inherited Show, which takes the field by reference.
        /// </summary>
        public void Show(bool isBatsman, AttributeType type)
        {
            Show(ref bats, isBatsman);
            Show(ref skill, type);
        }

        /// <summary>
        /// Holds both fields that Paint depends on. Whatever else Paint comes to read from this
        /// class belongs here as well.
        /// </summary>
        protected override object? Appearance => (bats, skill);
        /// <summary>
        /// Room for four figures, 122 apart.
        /// </summary>
        protected override Vector2 Measure(float width) => new(4 * Apart, High + 6);

        protected override void Paint(Pen pen, SKRect box)
        {
            var left = box.Left + High / 2;
            foreach (var kind in CharacterFixedData.KindsOf(bats))
            {
                // Both sizes stand on the same ground line, since the foot is reckoned from High
                // and not from the figure's own height. Those who gain less are 0.8 as tall and
                // tinted.
                pen.Figure(kind.classImage, left, box.MidY + High / 2, IsFor(kind) ? High : High * 0.8f,
                    tint: IsFor(kind) ? null : pen.Theme[Role.Paper].Base.WithAlpha(190));
                left += Apart;
            }
        }

        /// <summary>
        /// Turn counts for all bowlers but the fast pacers. Scope has no case of its own and falls
        /// to the last one, so every batter stands out.
        /// </summary>
        private bool IsFor(CharacterFixedData kind) => skill switch
        {
            AttributeType.Power => kind.mBattingClass == BattingClass.ePowerHitter,
            AttributeType.Precision => kind.mBattingClass == BattingClass.ePlacementMaster,
            AttributeType.Timing => kind.mBattingClass == BattingClass.eTimingMaster, AttributeType.Speed => kind.mBowlingClass == BowlingClass.eFastPacers,
            AttributeType.Turn => kind.mBowlingClass != BowlingClass.eFastPacers,
            AttributeType.PitchMarker => kind.mBowlingClass == BowlingClass.eQuickSpinners,
            AttributeType.Sight => kind.mBowlingClass == BowlingClass.eMysteryTurners, _ => true,
        };
    }
}
