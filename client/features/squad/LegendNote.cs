/*
 * Paints a legend's name, skills and ability on a card-sized panel, and hides itself when there is
 * nobody to tell of. Tell sets the legend and, if he would replace somebody, the one who leaves.
 * With both set, the line under the name says for whom he would come, and each skill gets its
 * difference. All skills are taken at the level that LevelOf gives, so an owner can have legends
 * compared at other levels than their own.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What a legend can, in short, beside the cards. While he looks for a place it says what the squad gains by him, and what it loses.</summary>
public sealed class LegendNote(SceneObject parent) : PaintedWidget(parent, "legend note")
{
    private const float Side = 14, FirstRow = 82, RowHeight = 48, Worth = 62;

    private CharacterFixedData? legend, leaves;

    public CharacterFixedData? Legend => legend;

    /// <summary>At which level a legend plays here.</summary>
    public Func<CharacterFixedData, int> LevelOf { get; init; } = static legend => legend.level;

    /// <param name="who">Nobody: there is nothing to tell.</param>
    /// <param name="insteadOf">Whose place he would take.</param>
    public void Tell(CharacterFixedData? who, CharacterFixedData? insteadOf)
    {
        Show(ref legend, who);
        Show(ref leaves, insteadOf);
        SetActive(who != null);
    }

    public override string Caption => legend == null ? "" : leaves == null ? legend.class_ : $"FOR {leaves.mCharacterName}";
    /// <summary>
    /// The levels belong here too, because LevelOf may answer differently while the legends stay
    /// the same.
    /// </summary>
    protected override object? Appearance => (legend, leaves, legend == null ? 0 : LevelOf(legend), leaves == null ? 0 : LevelOf(leaves));
    protected override Vector2 Measure(float width) => new(SquadManager.CardWidth, SquadManager.CardHeight);

    private int[] SkillsOf(CharacterFixedData each) => each.SkillsAt(each.LevelDataAt(LevelOf(each)));

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Float);
        if (legend is not { } shown) return;
        var (theme, room) = (pen.Theme, box.Width - 2 * Side);
        pen.Text(shown.mCharacterName.ToUpperInvariant(), box.MidX, box.Top + 32, Style.Label, SKColors.White, Align.Centre, room);
        pen.Text(leaves == null ? shown.class_.ToUpperInvariant() : $"FOR {leaves.mCharacterName.ToUpperInvariant()}", box.MidX, box.Top + 64,
            Style.Tag, theme[Role.Sun].Light, Align.Centre, room);
        var (pins, skills) = (LegendSkills.PinsFor(shown.isbatsman), SkillsOf(shown));
        // Null means that nothing is compared. Otherwise the loop reads both arrays with one
        // index, so the one who leaves needs at least as many skills as the newcomer.
        var before = leaves == null ? null : SkillsOf(leaves);
        for (var i = 0; i < skills.Length; i++)
        {
            var middle = box.Top + FirstRow + (i + 0.5f) * RowHeight;
            pen.Pin(pins[i], box.Left + Side + 22, middle, 46);
            // In a comparison the bar gives up 62 of its length to make room for the difference.
            pen.Bar(Pen.Box(box.Left + Side + 52, middle - 19, room - 52 - (before == null ? 0 : Worth), 38), skills[i] / 100f, Role.Own, $"{skills[i]}");
            if (before == null) continue;
            // Seen from the squad: 70 in place of 64 gives +6 in the colour of gain, 58 gives −6,
            // and 64 gives an equals sign.
            var more = skills[i] - before[i];
            pen.Text(more == 0 ? "=" : $"{more:+0;−0}", box.Right - Side, middle, Style.Label,
                more == 0 ? theme.Quiet.OnDark : theme[more > 0 ? Role.Gain : Role.Cherry].Light, Align.Right, Worth - 6);
        }
        var (name, foot) = (shown.abilityName.ToUpperInvariant(), box.Bottom - 29);
        pen.Pin(shown.mAbilityType.ToString(), box.Left + Side + 22, foot, 42);
        // Laid out before it is painted, since a wrapped name may take more lines and its height
        // is needed to centre it on the pin.
        var block = TextBlock.Lay(name, Style.Tag, theme.Smallest, room - 50, 0, wrap: true);
        pen.Text(block, box.Left + Side + 50, foot - block.Height / 2, Align.Left, room - 50, SKColors.White);
    }
}
