/*
 * Sets one legend against another of a matching kind, chosen from a scrolling row of faces. Open
 * fixes the first legend, clears the second, fills the row and draws; a click on a face sets the
 * second and draws again. Drawing always starts from these two fields and passes them on to the
 * two sides, the skill rows, the swap button and the hint. The panel doesn't carry out a swap or
 * close itself: it calls the two actions given to the constructor.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Two legends of one kind face each other, with all that they can: who is better at what? From here they may change places, too.</summary>
public sealed class ComparePanel : Widget
{
    private const float TableWidth = 700;

    private readonly Side left, right;
    private readonly Widget table;
    private readonly Row faces;
    private readonly ScrollView list;
    private readonly Label hint;
    private readonly Button swap;
    /// <summary>
    /// One row for each skill. Show uses the same index for the names, the pins and both skill
    /// arrays, so each of them needs at least four entries.
    /// </summary>
    private readonly SkillDuel[] duels = new SkillDuel[4];
    private CharacterFixedData? one, other;
    private CharacterFixedData[] all = [];

    public ComparePanel(SceneObject parent, Action<CharacterFixedData, CharacterFixedData> swapped, Action closed) : base(parent, "compare")
    {
        Place = Place.Fill();
        (left, right) = (new Side(this, isLeft: true), new Side(this, isLeft: false));
        table = new Panel(this) { Place = Place.Bottom(282, TableWidth, 640) };
        new TitlePlate(table, "WHO IS BETTER?") { Place = Place.Top(-34) };
        // The rows stand 97 apart, at 72, 169, 266 and 363.
        for (var i = 0; i < duels.Length; i++) duels[i] = new SkillDuel(table) { Place = Place.AlongTop(94, 72 + i * 97, 36, 36) };
        (left.Ability, right.Ability) = (new AbilityNote(table) { Place = Place.BottomLeft(30, 30, 312, 150) }, new AbilityNote(table) { Place = Place.BottomRight(30, 30, 312, 150) });
        new KeyButton(table, "x", closed, Role.Danger) { Place = Place.TopRight(-26, -30) };
        hint = new Label(this, "CHOOSE WHO SHALL MEET THE CHALLENGE", Style.Label, Colour.White) { Place = Place.Bottom(214), Outline = 5 };
        // Neither legend can be null here while the button is seen: Show activates it only with a
        // second legend chosen, and Open sets the first one before it calls Show.
        swap = new Button(this, "SWAP THEM", () => swapped(one!, other!), Role.Primary) { Place = Place.Bottom(186, 420, 104) };
        list = new ScrollView(this, isVertical: false) { Place = Place.AlongBottom(184, 0) };
        faces = new Row(list) { Gap = 14, Padding = new Insets(48, 10, 48, 20) };
        SetActive(false);
    }

    /// <param name="everybody">Among them are those of his kind: batters, or bowlers who are as fast as he.</param>
    public void Open(CharacterFixedData legend, IEnumerable<CharacterFixedData> everybody)
    {
        SetActive(true);
        (one, other) = (legend, null);
        // The legend himself is left out. The query runs once, here, and the faces below are made
        // from its result.
        all = [.. everybody.Where(each => each != legend && IsCharacterClassMatched(legend, each))];
        foreach (var child in faces.Children.ToArray()) child.Destroy();
        foreach (var each in all) new PlayerIconCard(faces, each, OnCompareChange);
        // A new row starts at its beginning, wherever the last one was scrolled to.
        list.Offset = 0;
        Show();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    /// <summary>
    /// Two batters match at once, whatever their classes. Two bowlers match only if both are fast
    /// or neither is, and a batter never matches a bowler.
    /// </summary>
    private static bool IsCharacterClassMatched(CharacterFixedData legend, CharacterFixedData with) => legend.isbatsman == with.isbatsman
        && (legend.isbatsman || legend.mBowlingClass.IsFastBowlingClass() == with.mBowlingClass.IsFastBowlingClass());

    /// <summary>
    /// Only the second legend changes, so the row of faces and its scroll offset stay as they are.
    /// </summary>
    private void OnCompareChange(CharacterFixedData with)
    {
        other = with;
        Show();
    }

    /// <summary>
    /// Needs the first legend to be set; the second may be null. The swap button appears only if
    /// neither is locked and exactly one of them is in the squad.
    /// </summary>
    private void Show()
    {
        // The cast demands that the row holds nothing but these cards, which is all that Open puts
        // there.
        foreach (var face in faces.Children.Cast<PlayerIconCard>()) face.IsChosen = face.Legend == other;
        left.Show(one);
        right.Show(other);
        var (names, pins) = (LegendSkills.NamesFor(one!.isbatsman), LegendSkills.PinsFor(one.isbatsman));
        // Each is measured at his own current level. Without a second legend four zeros keep the
        // array usable, but the loop hands null to the rows, so that they can tell nobody from a
        // skill of 0.
        int[] ours = one.SkillsAt(one.currentLevelData), theirs = other?.SkillsAt(other.currentLevelData) ?? new int[4];
        for (var i = 0; i < duels.Length; i++) duels[i].Show(names[i], pins[i], ours[i], other == null ? null : theirs[i]);
        // One plays already, the other one waits for it.
        swap.SetActive(other is { locked: false } && !one.locked && one.isInSquad != other.isInSquad);
        hint.SetActive(other == null);
    }

    /// <summary>A legend on his stage, with his name above.</summary>
    private sealed class Side
    {
        private readonly BaseCharacterLoader stage;
        private readonly Label name, kind, nobody;

        public Side(SceneObject parent, bool isLeft)
        {
            var half = new Widget(parent, isLeft ? "left" : "right")
            {
                Place = isLeft ? new Place(new(0, 0), new(0.5f, 1), new(0.5f), new(-TableWidth / 4, 40), new(-TableWidth / 2, -250)) : new Place(new(0.5f, 0), new(1, 1), new(0.5f), new(TableWidth / 4, 40), new(-TableWidth / 2, -250)),
            };
            stage = new BaseCharacterLoader(half) { Place = Place.Bottom(-15, 860, 800) };
            name = new Label(half, "", Style.Hero, Colour.White) { Place = Place.Bottom(728, 560), Outline = 7, Drop = 5, TextSize = 62 };
            kind = new Label(half, "", Style.Label, Colour.White) { Place = Place.Bottom(694, 560), Outline = 5 };
            nobody = new Label(half, "?", Style.Cheer, Colour.White) { Place = Place.Bottom(380), Outline = 8, Opacity = 0.7f };
        }

        /// <summary>
        /// Set by the panel's constructor after this side is made, because the note lies on the
        /// table and not on the side. It has to be there before Show is called.
        /// </summary>
        public AbilityNote Ability { get; set; } = null!;

        public void Show(CharacterFixedData? legend)
        {
            // The question mark and the ability note take turns: exactly one of them is active.
            nobody.SetActive(legend == null);
            Ability.SetActive(legend != null);
            (name.Text, kind.Text) = legend == null ? ("", "") : (legend.mCharacterName, $"LEVEL {legend.level}, {legend.class_.ToUpperInvariant()}");
            if (legend == null) stage.Clear();
            else
            {
                stage.LoadCharacter(legend);
                Ability.Show(legend);
            }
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
            name = new Label(this, "", Style.Strong) { Place = Place.TopLeft(98, 14, 202, 66), Wrap = true, Align = Align.Left, TextSize = 25 };
            text = new Label(this, "", Style.Note, Colour.Quiet) { Place = Place.Fill(16, 84, 16, 10), Wrap = true, Align = Align.Left, TextSize = 23 };
        }

        /// <summary>
        /// The icon is chosen by the text of the ability type, so the two names have to agree.
        /// </summary>
        public void Show(CharacterFixedData legend) => (pin.Pin, name.Text, text.Text) = (legend.mAbilityType.ToString(), legend.abilityName.ToUpperInvariant(), legend.abilityShortDescription);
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
        /// A null for his means nobody is chosen: the number stays blank and the bar runs back to
        /// 0.
        /// </summary>
        public void Show(string skill, string sign, int mine, int? his)
        {
            (name.Text, pin.Pin, ours.Text, theirs.Text) = (skill, sign, $"{mine}", his is { } value ? $"{value}" : "");
            (left.Most, right.Most) = (100, 100);
            Run(left, mine);
            Run(right, his ?? 0);
            // A comparison with null is false, so neither arrow shows without an opponent, nor
            // when both are equal. With 80 against 75 only the left one shows.
            leftBetter.SetActive(mine > his);
            rightBetter.SetActive(his > mine);
        }

        private static void Run(Bar bar, int to)
        {
            // Starts from where the bar stands, even in the middle of a run, and cancels that run
            // so that two tweens don't write the same value. From 40 to 80, a share of 0.5 gives
            // 60.
            var from = bar.Value;
            bar.CancelTweens();
            bar.Tween(0.35f, share => bar.Value = from + (to - from) * share).With(Eases.CubicOut);
        }
    }
}
