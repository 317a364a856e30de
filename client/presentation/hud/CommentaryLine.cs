/*
 * Shows each line that SoundManager reports as said on a plate that fades in, stays and fades out.
 * The component listens from its creation to its destruction, and one plate serves all lines, so a
 * new line replaces the one before.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What the commentator says, to be read below the score: <c>canvas.Add&lt;CommentaryLine&gt;()</c>. It comes and goes by itself.</summary>
public sealed class CommentaryLine : Component
{
    private const float Least = 1.8f, Come = 0.15f, Go = 0.25f;

    private SpokenPlate plate = null!;

    protected override void OnCreated()
    {
        plate = new SpokenPlate(Object) { Place = Place.Left(32, y: 152), Opacity = 0 };
        SoundManager.Instance.Said += Show;
    }

    /// <summary>
    /// SoundManager would otherwise go on calling Show on a component whose plate is gone.
    /// </summary>
    protected override void OnDestroyed() => SoundManager.Instance.Said -= Show;

    private void Show(string line, float seconds)
    {
        // A fade-out still waiting from the line before would hide the new one too early.
        plate.CancelTweens();
        plate.Text = line;
        plate.Punch(1.06f, Come);
        // A line of 1 second stays for 1.8, one of 3 seconds for 3; the fades of 0.15 and 0.25
        // come on top.
        plate.FadeTo(1, Come).Then(() => plate.FadeTo(0, Go).After(MathF.Max(Least, seconds)));
    }

    private sealed class SpokenPlate(SceneObject parent) : PaintedWidget(parent, "commentary")
    {
        private string text = "";

        public string Text { get => text; set => Show(ref text, value); }
        public override string Caption => text;

        protected override object? Appearance => text;
        /// <summary>
        /// The 96 covers the icon and margins: a text of 400 gives a plate of 496, and Paint allows
        /// it 404. At the limit of 1100 the text gets 1008.
        /// </summary>
        protected override System.Numerics.Vector2 Measure(float width) => new(MathF.Min(1100, TextBlock.Lay(text, Style.Strong).Width + 96), 56);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(box, box.Height / 2, pen.Ink.WithAlpha(205));
            pen.Pin("shout", box.Left + 34, box.MidY, 40);
            pen.Text(text, box.Left + 64, box.MidY, Style.Strong, SKColors.White, max: box.Width - 92);
        }
    }
}
