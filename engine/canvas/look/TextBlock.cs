using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

public enum Align { Left, Centre, Right }

/// <summary>
/// Text laid out in lines. It knows the tags b, size, color, sprite=N and link, line breaks, and pins as <c>{coin}</c>;
/// tags may stay open at the end. Places are measured from the upper left corner, y down.
/// </summary>
public sealed class TextBlock
{
    /// <summary>Of the letters' size. A pin is a little smaller, so that it touches no word.</summary>
    private const float Leading = 1.28f, PinWidth = 1.34f;

    private readonly List<Piece> pieces = [];
    private readonly List<Line> lines = [];
    private bool breaksWords;

    /// <summary>The pins that &lt;sprite=N&gt; shows where a text names no sheet of its own.</summary>
    public static string[] CommonSprites { get; set; } = [];

    private TextBlock() { }

    /// <summary>Words of one look, or one pin.</summary>
    public readonly record struct Piece(string Text, bool IsPin, float X, float Width, float Size, string Face, SKColor? Colour, int Link, int Line);

    private readonly record struct Line(float Width, float Baseline);
    private readonly record struct Look(string Face, float Size, SKColor? Colour, int Link);

    public float Width { get; private set; }
    public float Height { get; private set; }
    public float Size { get; private set; }
    public IReadOnlyList<Piece> Pieces => pieces;
    public IReadOnlyList<string> Links { get; private set; } = [];

    /// <summary>There was no room for the rest of it.</summary>
    public bool EndsInDots { get; private set; }

    /// <summary>Text of players, so that nothing in it is read as a tag or pin.</summary>
    public static string Escape(string words) => words.Replace("<", "<\u200B").Replace("{", "{\u200B");

    /// <summary>The text without its tags.</summary>
    public static string Plain(string markup) =>
        string.Concat(Parse(markup, new Look("", 1, null, -1), null, []).Select(static run => run.IsPin ? " " : run.Text));

    /// <summary>
    /// Lays a text out. With a width it shrinks to one line, or breaks into lines when it may wrap and shrinks only to keep within the height;
    /// never below the smallest size of the theme: then it ends in dots.
    /// </summary>
    public static TextBlock Lay(string markup, Style style, float size = 0, float width = 0, float height = 0, bool wrap = false, string[]? sprites = null)
    {
        if (sprites != null) return LayAnew(markup, style, size, width, height, wrap, sprites);
        // Numbers and short words come again and again, some of them in every frame.
        if (laid == null || !ReferenceEquals(laidIn, Theme.Current) || laid.Count > MostKept) (laid, laidIn) = ([], Theme.Current);
        var what = (markup, style, size, width, height, wrap);
        if (!laid.TryGetValue(what, out var block)) laid.Add(what, block = LayAnew(markup, style, size, width, height, wrap, null));
        return block;
    }

    private const int MostKept = 600;

    [ThreadStatic] private static Dictionary<(string, Style, float, float, float, bool), TextBlock>? laid;
    [ThreadStatic] private static Theme? laidIn;

    private static TextBlock LayAnew(string markup, Style style, float size, float width, float height, bool wrap, string[]? sprites)
    {
        var theme = Theme.Current;
        if (size <= 0) size = theme[style].Size;
        while (true)
        {
            var block = new TextBlock { Size = size };
            block.Fill(markup, theme[style].Font, size, wrap ? width : 0, sprites);
            var share = width > 0 && block.Width > width + 0.5f ? width / block.Width : 1;
            if (wrap && height > 0 && block.Height > height + 0.5f) share = MathF.Min(share, MathF.Sqrt(height / block.Height));
            if (share >= 1) return wrap && width > 0 ? block.WithoutLonelyWord(markup, theme[style].Font, sprites) : block;
            if (size <= theme.Smallest)
            {
                if (!wrap) block.CutTo(width);
                return block;
            }
            size = MathF.Max(theme.Smallest, MathF.Min(size - 0.5f, MathF.Floor(size * share * 2) / 2));
        }
    }

    /// <summary>A few lines are broken so that the last isn't much shorter than the others, but never for that in the middle of a word.</summary>
    private TextBlock WithoutLonelyWord(string markup, string face, string[]? sprites)
    {
        const int few = 4, tries = 5;
        if (lines.Count is < 2 or > few || lines[^1].Width > 0.45f * Width) return this;
        var (best, low, high) = (this, Width / 2, Width);
        for (var i = 0; i < tries; i++)
        {
            var (tried, width) = (new TextBlock { Size = Size }, (low + high) / 2);
            tried.Fill(markup, face, Size, width, sprites);
            if (tried.lines.Count == lines.Count && tried.Width <= width + 0.5f && tried.breaksWords == breaksWords) (best, high) = (tried, width);
            else low = width;
        }
        return best;
    }

    /// <summary>Where a line begins, for an alignment in a given width.</summary>
    public float Left(int line, Align align, float width) =>
        align switch { Align.Left => 0, Align.Right => width - lines[line].Width, _ => (width - lines[line].Width) / 2 };

    public float Baseline(int line) => lines[line].Baseline;

    /// <summary>The link under a point, or -1.</summary>
    public int LinkAt(Vector2 point, Align align, float width)
    {
        foreach (var piece in pieces)
        {
            if (piece.Link < 0) continue;
            var x = Left(piece.Line, align, width) + piece.X;
            var y = Baseline(piece.Line);
            if (point.X >= x - 4 && point.X <= x + piece.Width + 4 && point.Y >= y - piece.Size && point.Y <= y + piece.Size * 0.4f) return piece.Link;
        }
        return -1;
    }

    private void Fill(string markup, string face, float size, float width, string[]? sprites)
    {
        var links = new List<string>();
        float x = 0, tallest = 0, top = 0;
        var first = 0;
        void EndLine()
        {
            // A blank at the end of a line does not count for its alignment.
            if (width > 0 && pieces.Count > first && !pieces[^1].IsPin && pieces[^1].Text.EndsWith(' '))
            {
                var last = pieces[^1];
                var trimmed = last.Text.TrimEnd();
                var narrower = Measure(trimmed, last.Face, last.Size);
                x -= last.Width - narrower;
                pieces[^1] = last with { Text = trimmed, Width = narrower };
            }
            if (tallest == 0) tallest = size;
            var cap = Engine.Look.Font(face, tallest).Metrics.CapHeight;
            var step = tallest * Leading;
            lines.Add(new Line(x, top + (step + cap) / 2));
            Width = MathF.Max(Width, x);
            top += step;
            (x, tallest, first) = (0, 0, pieces.Count);
        }

        foreach (var run in Parse(markup, new Look(face, size, null, -1), sprites, links))
        {
            if (run.Text == "\n") { EndLine(); continue; }
            if (run.IsPin)
            {
                var wide = run.Look.Size * PinWidth;
                if (width > 0 && x > 0 && x + wide > width) EndLine();
                Add(run, run.Text, wide);
                continue;
            }
            if (width <= 0) { Add(run, run.Text, Measure(run.Text, run.Look.Face, run.Look.Size)); continue; }
            var text = run.Text.AsSpan();
            while (text.Length > 0)
            {
                var taken = Fitting(text, run.Look, width - x, atStart: x == 0);
                if (taken == 0) { EndLine(); text = text.TrimStart(' '); continue; }
                breaksWords |= taken < text.Length && text[taken - 1] != ' ' && text[taken] != ' ';
                var part = text[..taken].ToString();
                Add(run, part, Measure(part, run.Look.Face, run.Look.Size));
                text = text[taken..];
                if (text.Length > 0) { EndLine(); text = text.TrimStart(' '); }
            }
        }
        EndLine();
        Height = top;
        Links = links;

        void Add(Run run, string text, float wide)
        {
            if (text.Length == 0) return;
            pieces.Add(new Piece(text, run.IsPin, x, wide, run.Look.Size, run.Look.Face, run.Look.Colour, run.Look.Link, lines.Count));
            x += wide;
            tallest = MathF.Max(tallest, run.Look.Size);
        }
    }

    /// <summary>How many letters fit, up to the last blank; a word that is longer than a whole line is broken.</summary>
    private static int Fitting(ReadOnlySpan<char> text, Look look, float room, bool atStart)
    {
        if (Measure(text.TrimEnd(' '), look.Face, look.Size) <= room) return text.Length;
        var best = 0;
        for (var at = text.IndexOf(' '); at >= 0 && at < text.Length;)
        {
            if (Measure(text[..at], look.Face, look.Size) > room) break;
            best = at + 1;
            var next = text[(at + 1)..].IndexOf(' ');
            at = next < 0 ? text.Length : at + 1 + next;
        }
        if (best > 0 || !atStart) return best;
        var letters = text.Length;
        while (letters > 1 && Measure(text[..letters], look.Face, look.Size) > room) letters--;
        return letters;
    }

    private void CutTo(float width)
    {
        EndsInDots = true;
        while (pieces.Count > 0)
        {
            var last = pieces[^1];
            var text = last.IsPin ? "" : last.Text;
            while (text.Length > 0 && last.X + Measure(text + "…", last.Face, last.Size) > width) text = text[..^1].TrimEnd();
            pieces.RemoveAt(pieces.Count - 1);
            if (text.Length == 0 && pieces.Count > 0) continue;
            var wide = Measure(text + "…", last.Face, last.Size);
            pieces.Add(last with { Text = text + "…", IsPin = false, Width = wide });
            lines[last.Line] = lines[last.Line] with { Width = last.X + wide };
            Width = last.X + wide;
            return;
        }
    }

    private static float Measure(ReadOnlySpan<char> text, string face, float size) =>
        Engine.Look.Font(face, size).MeasureText(text) + text.Count(' ') * WordGap(face, size);

    /// <summary>What each blank is wider than the face has it.</summary>
    internal static float WordGap(string face, float size) => Theme.Current.WordGap.GetValueOrDefault(face) * size;

    private readonly record struct Run(string Text, bool IsPin, Look Look);

    private static IEnumerable<Run> Parse(string markup, Look look, string[]? sprites, List<string> links)
    {
        var before = new Stack<(string Tag, Look Look)>();
        var at = 0;
        while (at < markup.Length)
        {
            var next = markup.AsSpan(at).IndexOfAny('<', '{', '\n');
            if (next != 0) yield return Words(next < 0 ? markup[at..] : markup.Substring(at, next), look);
            if (next < 0) yield break;
            at += next;
            if (markup[at] == '\n') { yield return new Run("\n", false, look); at++; continue; }
            var end = markup.IndexOf(markup[at] == '<' ? '>' : '}', at);
            var inside = end < 0 ? "" : markup[(at + 1)..end];
            if (markup[at] == '{')
            {
                if (Engine.Look.HasPin(inside)) { yield return new Run(inside, true, look); at = end + 1; }
                else { yield return new Run("{", false, look); at++; }
                continue;
            }
            var (tag, value) = inside.IndexOf('=') is var equals and > 0 ? (inside[..equals], inside[(equals + 1)..].Trim('"')) : (inside, "");
            switch (tag.ToLowerInvariant())
            {
                case "b": before.Push((tag, look)); if (look.Face.StartsWith("Rubik")) look = look with { Face = "Rubik-Bold" }; break;
                case "size" when ReadSize(value, look.Size) is { } size: before.Push((tag, look)); look = look with { Size = size }; break;
                case "color" when ReadColour(value) is { } colour: before.Push((tag, look)); look = look with { Colour = colour }; break;
                case "link": before.Push((tag, look)); links.Add(value); look = look with { Link = links.Count - 1 }; break;
                case "sprite" when int.TryParse(value, out var number):
                    var sheet = sprites ?? CommonSprites;
                    if (number >= 0 && number < sheet.Length) yield return new Run(sheet[number], true, look);
                    break;
                case "br": yield return new Run("\n", false, look); break;
                case "/b" or "/size" or "/color" or "/link":
                    if (before.Count > 0) look = before.Pop().Look;
                    break;
                case "i" or "/i" or "u" or "/u": break;
                default: yield return new Run("<", false, look); at++; continue;
            }
            at = end + 1;
        }
    }

    /// <summary>Plain words, in a face that has all their letters; what only parted a sign from its tag is left out.</summary>
    private static Run Words(string text, Look look)
    {
        text = text.Replace("\u200B", "");
        return new Run(text, false, look.Face.Length == 0 ? look : look with { Face = Engine.Look.FaceFor(text, look.Face) });
    }

    private static float? ReadSize(string value, float now)
    {
        var percent = value.EndsWith('%');
        if (!float.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) || number <= 0) return null;
        return percent ? now * number / 100 : number;
    }

    /// <summary>#RRGGBB, or one of the few names that texts use.</summary>
    private static SKColor? ReadColour(string value) => value switch
    {
        "red" => new SKColor(0xFFFF4B4B),
        "yellow" => new SKColor(0xFFFFE03A),
        "green" => new SKColor(0xFF5BE36A),
        "white" => SKColors.White,
        _ => SKColor.TryParse(value, out var colour) ? colour : null,
    };
}
