using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A legend. All of the head is in the frame, and the frame has the colour of the rarity.</summary>
public sealed class LegendCard : Pressable
{
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };

    /// <summary>How dark it is round a legend whom the player doesn't have.</summary>
    internal const byte Shade = 96;

    private const float Foot = 126;

    /// <summary>Above this level the picture has a golden seam.</summary>
    private const int PlainUntil = 14;

    private string name, portrait = "", locked = "", flag = "", kind = "", ability = "";
    private Role rarity = Role.Common;
    private int level = 1, rank, skill, cards, needed = 1;
    private bool bats = true, isChosen, isCapped, isCovered;

    public LegendCard(SceneObject? parent, string name = "", Action? clicked = null) : base(parent, name, Role.Common)
    {
        this.name = name;
        if (clicked is not null) Clicked += clicked;
    }

    public string Title { get => name; set => Show(ref name, value); }

    /// <summary>The name of a cut-out picture.</summary>
    public string Portrait { get => portrait; set => Show(ref portrait, value); }

    /// <summary>Common, Rare or Epic.</summary>
    public Role Rarity { get => rarity; set => Show(ref rarity, value); }

    public int Level { get => level; set => Show(ref level, value); }

    /// <summary>His own level is higher, but the tour allows no more.</summary>
    public bool IsCapped { get => isCapped; set => Show(ref isCapped, value); }

    /// <summary>What his level has brought him: two steps, and the crown of the highest.</summary>
    public int Rank { get => rank; set => Show(ref rank, value); }

    /// <summary>How well he bats or bowls, from 1 to 100; 0: it isn't told.</summary>
    public int Skill { get => skill; set => Show(ref skill, value); }

    /// <summary>The pin of what only he can do.</summary>
    public string Ability { get => ability; set => Show(ref ability, value); }

    public int Cards { get => cards; set => Show(ref cards, value); }

    /// <summary>How many cards the next level takes; 0: it has none.</summary>
    public int Needed { get => needed; set => Show(ref needed, value); }

    public bool Bats { get => bats; set => Show(ref bats, value); }
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    /// <summary>Buttons lie over its foot: nothing looks out between them.</summary>
    public bool IsCovered { get => isCovered; set => Show(ref isCovered, value); }

    /// <summary>What unlocks a legend that is not owned, on one or two lines: UNLOCKS AT, TOUR 2.</summary>
    public string Locked { get => locked; set => Show(ref locked, value); }

    /// <summary>What kind of player this is; it stands in the place of the cards where there is no next level.</summary>
    public string Kind { get => kind; set => Show(ref kind, value); }

    public string Flag { get => flag; set => Show(ref flag, value); }

    private const float FlagRow = 44;

    /// <summary>How far it hangs below the card.</summary>
    public float FlagBelow => flag.Length == 0 ? 0 : FlagRow * (flag.AsSpan().Count('\n') + 0.5f);

    public override string Caption => name;
    protected override float Margin => MathF.Max(70, FlagBelow + 8);
    protected override ButtonStyle Slab => Body;
    protected override object? Appearance =>
        (name, portrait, locked, flag + kind + ability, rarity, (level, rank, cards, needed, (skill, bats, isCapped), (isChosen, isCovered), State));
    protected override Vector2 Measure(float width) => new(232, 356);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (isChosen) pen.Chosen(box, Slab.Radius);
        var tone = pen.Theme[locked.Length > 0 ? Role.Ink : rarity];
        var face = pen.Press(box, locked.Length > 0 ? Role.Ink : rarity, State, Slab);
        PaintFace(pen, face, tone);
        var rows = flag.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < rows.Length; i++) pen.Flag(face.MidX, box.Bottom - 2 + i * FlagRow, rows[i]);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // Whoever can still be won is seen in his colours, in the shade.
        var (isLocked, shade) = (locked.Length > 0, pen.Theme[Role.Ink].Deep.WithAlpha(Shade));
        var window = new SKRect(face.Left + 12, face.Top + 12, face.Right - 12, face.Bottom - Foot);
        pen.Mown(window, pen.Theme.Radius.M, pen.Theme[rarity], 0.45f);
        if (isLocked) pen.Plate(window, pen.Theme.Radius.M, shade);
        pen.Canvas.Save();
        using (var clip = Pen.Shape(b =>
        {
            b.AddRect(new SKRect(window.Left, face.Top - 60, window.Right, window.Bottom - 24));
            b.AddRoundRect(window, pen.Theme.Radius.M, pen.Theme.Radius.M);
        })) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        if (portrait.Length > 0) pen.Figure(portrait, window.MidX, window.Bottom, window.Height + 2, tint: isLocked ? shade : null);
        pen.Canvas.Restore();
        pen.Text(name, face.MidX, face.Bottom - Foot + (isLocked ? 26 : 34), Style.Label, tone.On, Align.Centre, face.Width - 40);
        if (isLocked)
        {
            pen.Pin("lock", face.Left + 38, face.Top + 36, 84);
            var lines = locked.Split('\n');
            if (lines.Length > 1)
                pen.Text(lines[0], face.MidX, face.Bottom - 62, Style.Note, pen.Theme.Quiet.OnDark, Align.Centre, face.Width - 30, pen.Theme.Smallest);
            pen.Text(lines[^1], face.MidX, face.Bottom - (lines.Length > 1 ? 32 : 46), Style.Tag, pen.Theme[Role.Sun].Light, Align.Centre, face.Width - 30);
            return;
        }
        if (level > PlainUntil) pen.Stitch(window, pen.Theme.Radius.M, pen.Theme[Role.Sun].Light, 8);
        if (!isCovered) PaintFoot(pen, face, tone);
        pen.Level(face.Left + 38, face.Top + 40, 86, level, isCapped ? Role.Cherry : rarity);
        if (rank == 3) pen.Pin("crown", face.Left + 38, face.Top - 2, 46);
        else for (var i = 0; i < rank; i++) pen.Pin("star", face.Left + 38 + (i - (rank - 1) / 2f) * 26, face.Top + 82, 30);
        if (ability.Length > 0) pen.Pin(ability, window.Right - 26, window.Bottom - 28, 54);
        PaintTrade(pen, face);
    }

    /// <summary>Whether he bats or bowls, and how well.</summary>
    private void PaintTrade(Pen pen, SKRect face)
    {
        if (skill > 0)
        {
            pen.Plate(Pen.Box(face.Right - 72, face.Top - 6, 78, 42), 21, pen.Ink);
            pen.Text($"{skill}", face.Right - 8, face.Top + 15, Style.Label, SKColors.White, Align.Right);
        }
        pen.Pin(bats ? "bat" : "ball", face.Right - (skill > 0 ? 68 : 28), face.Top + (skill > 0 ? 15 : 30), skill > 0 ? 44 : 52);
    }

    /// <summary>How far he is from his next level; else what kind of player he is.</summary>
    private void PaintFoot(Pen pen, SKRect face, Tone tone)
    {
        if (needed > 0)
        {
            var full = cards >= needed;
            pen.Bar(Pen.Box(face.Left + 20, face.Bottom - 64, face.Width - 40, 44), cards / (float)needed, full ? Role.Gain : Role.Own, $"{cards}/{needed}");
            if (full) pen.Pin("up", face.Right - 32, face.Bottom - 44, 66);
        }
        else if (kind.Length == 0) pen.Bar(Pen.Box(face.Left + 20, face.Bottom - 64, face.Width - 40, 44), 1, Role.Sun, "MAX");
        else if (kind[0] == '{') pen.Text(kind, face.MidX, face.Bottom - 44, Style.Heading, tone.On, Align.Centre, face.Width - 30);
        else pen.Lines(kind.Replace(' ', '\n'), face.MidX, face.Bottom - 46, Style.Note, tone.On, Align.Centre, face.Width - 30, leading: 1.1f);
    }
}
