/*
 * Edits one line of text with a caret, a choice of the whole text, and the clipboard. Keys arrive
 * in KeysTyped, which passes letters to Insert and other keys to Do; both change the text through
 * the Text setter, which limits it, refreshes the label and raises Changed. The label shows the
 * letters from first on, while Draw adds the caret and the mark of the choice and keeps the caret
 * in view. Methods that change the text set the caret before they set Text.
 */
using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A line of text that the player writes.</summary>
public sealed class TextInput : PaintedWidget
{
    private const double SecondsOfDoubleClick = 0.4;

    private readonly Label label;
    private readonly string hint;
    private string text = "";
    /// <summary>
    /// Both count letters in text: the caret stands before letter number caret, and first is the
    /// first letter shown.
    /// </summary>
    private int caret, first;
    /// <summary>
    /// isChosen covers the whole text; there is no choice of a part.
    /// </summary>
    private bool hasFocus, isEnabled = true, isChosen, isSecret;
    /// <summary>
    /// The lowest number makes the first click count as a single one.
    /// </summary>
    private double since, nextRepeat, lastClick = double.MinValue;

    public TextInput(SceneObject? parent, string hint = "", int mostLetters = 20, string name = "") : base(parent, name.Length > 0 ? name : hint)
    {
        this.hint = hint;
        MostLetters = mostLetters;
        CatchesPointer = true;
        OwnSize = new Vector2(460, 84);
        label = new Label(this, hint, Style.Label, Colour.Quiet) { Place = Place.Fill(28, 0, 28), Align = Align.Left };
    }

    public int MostLetters { get; set; }

    /// <summary>Shows dots in place of letters, and gives nothing to the clipboard.</summary>
    public bool IsSecret
    {
        get => isSecret;
        set
        {
            isSecret = value;
            Refresh();
        }
    }

    /// <summary>A letter that stands for a gap, and is seen as one.</summary>
    public char? Gap { get; init; }

    /// <summary>
    /// Each form has as many letters as text, so caret and first fit it as well.
    /// </summary>
    private string Seen => IsSecret ? new string('\u2022', text.Length) : Gap is { } gap ? text.Replace(gap, ' ') : text;

    /// <summary>Which letters it takes; all printable ones where nothing is said.</summary>
    public Func<char, bool>? Accepts { get; set; }

    public bool IsEnabled { get => isEnabled; set => Show(ref isEnabled, value); }

    public string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (value.Length > MostLetters) value = value[..MostLetters];
            // An equal text ends here, so Changed is raised only for a real change.
            if (text == value) return;
            text = value;
            // A shorter text pulls the caret back to its end; without focus the caret waits at the
            // end.
            caret = Math.Min(caret, text.Length);
            if (!hasFocus) caret = text.Length;
            Refresh();
            Changed?.Invoke(text);
        }
    }

    public override string Caption => text.Length > 0 ? Seen : hint;

    public event Action<string>? Changed;

    /// <summary>The player pressed Enter.</summary>
    public event Action<string>? Submitted;

    public void Focus() => Game.Service<Canvases>().Pointers.SetFocus(this);

    /// <summary>All of it is chosen: the next letter takes its place.</summary>
    public void Choose()
    {
        Focus();
        // This comes after Focus, because FocusChanged clears the choice.
        isChosen = text.Length > 0;
    }

    protected internal override bool WantsPress => true;
    /// <summary>
    /// The text is missing here because the label paints it, and Draw the caret.
    /// </summary>
    protected override object? Appearance => (hasFocus, isEnabled);
    protected override float Margin => 10;

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, pen.Theme.Radius.M, isEnabled ? SKColors.White : pen.Theme[Role.Disabled].Light);
        var line = hasFocus ? pen.Theme[Role.Sun].Base : pen.Theme[Role.Paper].Deep;
        pen.Ring(Pen.Grow(box, -2.5f), pen.Theme.Radius.M - 2, line, hasFocus ? pen.Theme.Stroke.Line : pen.Theme.Stroke.Hair);
    }

    public override void Click()
    {
        if (!isEnabled) return;
        Focus();
        // A second click within a moment chooses all, as everywhere.
        isChosen = text.Length > 0 && Time.RealNow - lastClick < SecondsOfDoubleClick;
        (caret, lastClick) = (text.Length, Time.RealNow);
        base.Click();
    }

    protected internal override void FocusChanged(bool has)
    {
        Show(ref hasFocus, has);
        isChosen = false;
        since = Time.RealNow;
        // Without focus the line is seen from its start; with it, Draw scrolls to the caret again.
        first = 0;
        Refresh();
    }

    protected internal override void KeysTyped(Host host)
    {
        since = Time.RealNow;
        foreach (var letter in host.Typed)
            if (!char.IsControl(letter) && (Accepts?.Invoke(letter) ?? true)) Insert(letter.ToString());
        // A quick hand has let go of it before the picture is there.
        var isControl = host.KeysHeld.Contains(Key.Control) || host.KeysPressed.Contains(Key.Control);
        // Pasted text passes the same test as typed letters, letter by letter: a line break is
        // dropped and the rest stays.
        if (isControl && host.KeysPressed.Contains(Key.V))
            Insert(string.Concat(host.Clipboard.Where(letter => !char.IsControl(letter) && (Accepts?.Invoke(letter) ?? true))));
        if (isControl)
        {
            if (host.KeysPressed.Contains(Key.A)) isChosen = text.Length > 0;
            // Copy and cut take the whole text, whether it is chosen or not.
            if (!IsSecret && (host.KeysPressed.Contains(Key.C) || host.KeysPressed.Contains(Key.X))) host.Clipboard = text;
            if (!IsSecret && host.KeysPressed.Contains(Key.X)) Text = "";
        }
        foreach (var key in (Key[])[.. host.KeysPressed, .. host.KeysPressedAgain]) Do(key);
        // Backspace held down repeats after 0.4 seconds, then every 0.05 at most, as Draw checks
        // it once a frame.
        nextRepeat = Time.RealNow + 0.4;
    }

    protected internal override void Draw(Brush brush)
    {
        base.Draw(brush);
        if (!hasFocus) return;
        FollowCaret();
        var shown = Seen[first..];
        if (isChosen)
        {
            var wide = MathF.Min(TextBlock.Lay(TextBlock.Escape(shown), Style.Label, 0, label.Actual.X).Width, label.Actual.X);
            brush.Rectangle(new SKRect(24, Actual.Y / 2 - 26, 32 + wide, Actual.Y / 2 + 26), Theme.Current[Role.Sky].Light.WithAlpha(110));
        }
        var host = Game.Current.Host;
        if (Time.RealNow > nextRepeat && host.KeysHeld.Contains(Key.Backspace)) { nextRepeat = Time.RealNow + 0.05; Do(Key.Backspace); }
        // The caret shows for the first half of each second since the last key or focus, so it is
        // visible right after typing.
        if ((Time.RealNow - since) % 1 > 0.5) return;
        var block = TextBlock.Lay(TextBlock.Escape(shown), Style.Label, 0, label.Actual.X);
        // The part before the caret is measured in the size that the whole line was laid in; else
        // the caret would drift from letters that were shrunk to fit.
        var before = caret == first ? 0 : TextBlock.Lay(TextBlock.Escape(shown[..(caret - first)]), Style.Label, block.Size).Width;
        // 28 is the label's inset on the left.
        var x = 28 + MathF.Min(before, label.Actual.X) + 2;
        brush.Rectangle(new SKRect(x, Actual.Y / 2 - 22, x + 4, Actual.Y / 2 + 22), Theme.Current[Role.Sky].Base);
    }

    /// <summary>A line that is too long even in small letters runs past, so that one always sees what one writes.</summary>
    private void FollowCaret()
    {
        var before = first;
        // A caret left of the view pulls it back. Then letters are dropped from the left until the
        // caret fits, and taken back while the whole rest fits. With 12 equal letters, room for 8
        // and the caret at the end, first becomes 4.
        first = Math.Min(first, caret);
        while (first < caret && !Fits(Seen[first..caret])) first++;
        while (first > 0 && Fits(Seen[(first - 1)..])) first--;
        // This runs on every drawn frame with focus, so the label is touched only when the view
        // has moved.
        if (first != before) Refresh();

        // Measured in the smallest size, so the line scrolls only when shrinking no longer helps.
        bool Fits(string part) => TextBlock.Lay(TextBlock.Escape(part), Style.Label, Theme.Current.Smallest).Width <= label.Actual.X;
    }

    private void Do(Key key)
    {
        var wasChosen = isChosen;
        // Copying, choosing all and the modifier keys keep the choice; any other key ends it.
        // wasChosen still tells the cases below what it was.
        if (key is not (Key.A or Key.C or Key.Control or Key.Shift)) isChosen = false;
        switch (key)
        {
            // The cases for a chosen text must stand before those for a single letter.
            case Key.Backspace or Key.Delete when wasChosen: Text = ""; break;
            case Key.Left when wasChosen: caret = 0; break;
            case Key.Backspace when caret > 0:
                // In "abcd" with the caret at 2, it goes to 1 and "b" is removed. Changed is
                // raised inside the setter, so its listeners already find the new caret.
                caret--;
                Text = text.Remove(caret, 1);
                break;
            case Key.Delete when caret < text.Length: Text = text.Remove(caret, 1); break;
            case Key.Left: caret = Math.Max(0, caret - 1); break;
            case Key.Right: caret = Math.Min(text.Length, caret + 1); break;
            case Key.Home: caret = 0; break;
            case Key.End: caret = text.Length; break;
            case Key.Enter:
                // Focus is given up before Submitted is raised, so a listener can set it elsewhere
                // and keep it there.
                Game.Service<Canvases>().Pointers.SetFocus(null);
                Game.Service<Canvases>().Pointers.KeysAreDone = Submitted != null;
                Submitted?.Invoke(text);
                break;
            case Key.Escape: Game.Service<Canvases>().Pointers.SetFocus(null); break;
            case Key.Tab when Parent != null:
                // Only active, enabled inputs under the same parent take part. Past either end
                // ElementAtOrDefault gives null, which clears the focus.
                var form = Parent.Children.OfType<TextInput>().Where(static each => each.IsActive && each.IsEnabled).ToList();
                // From the last line on to whatever else can be pressed.
                Game.Service<Canvases>().Pointers.SetFocus(form.ElementAtOrDefault(form.IndexOf(this)
                    + (Game.Current.Host.KeysHeld.Contains(Key.Shift) ? -1 : 1)));
                break;
        }
    }

    private void Insert(string letters)
    {
        if (letters.Length == 0) return;
        // What is chosen is replaced at once: nobody sees an empty line between.
        var kept = isChosen ? "" : text;
        isChosen = false;
        // With 20 letters allowed and 18 kept, a paste of 5 puts in its first 2 and punches.
        var room = MostLetters - kept.Length;
        // Else the keys would seem dead to whoever doesn't count letters.
        if (letters.Length > room) Punch(1.03f, 0.2f);
        letters = letters[..Math.Min(letters.Length, room)];
        if (letters.Length == 0) return;
        // After a choice is replaced, the old caret could lie beyond the empty text, where
        // string.Insert would throw.
        if (kept.Length == 0) caret = 0;
        var at = caret;
        // "bc" put into "ad" at 1 gives "abcd" with the caret at 3.
        caret += letters.Length;
        Text = kept.Insert(at, letters);
    }

    private void Refresh()
    {
        // The text may have become shorter than the part scrolled away, and the slice below would
        // throw.
        first = Math.Min(first, text.Length);
        // Escaped, so that braces and tags the player types appear as letters; the hint goes in as
        // it is and may use them.
        label.Text = text.Length > 0 ? TextBlock.Escape(Seen[first..]) : hint;
        label.Colour = text.Length > 0 ? Colour.Ink : Colour.Quiet;
    }
}
