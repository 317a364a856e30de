/*
 * Builds the common body of a poster for a free gift: ground, captain and floating picture on the
 * left, words and button on the right. The base constructor makes everything, so a derived class
 * can fill Inside and adjust Take in its own constructor. The captain is loaded with a callback
 * that picks his gesture by isHere.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Something that costs nothing: the captain shows it and is glad, beside him stands what is in it, and one key takes it.</summary>
public abstract class GiftPoster : Widget
{
    /// <summary>
    /// Share of the width where the captain's side ends and the words begin: about 590 of 1340. The
    /// anchors below are all built on it, so both sides move together.
    /// </summary>
    private const float Half = 0.44f;

    private readonly BaseCharacterLoader stage;

    protected readonly record struct TakeKey(string Text, string Name, Action Taken);

    /// <param name="isHere">Otherwise it is gone, and he only greets.</param>
    protected GiftPoster(SceneObject parent, string name, string about, string picture, Role tone, TakeKey key, bool isHere = true) : base(parent, name)
    {
        new Ground(this, tone) { Place = Place.Fill() };
        // Raised hands reach over the words' half.
        var shown = new Widget(this, "who shows it") { Place = Place.Fill(), Clips = true, TakesInput = false };
        stage = new BaseCharacterLoader(shown) { Place = new(new(0, 0), new(Half, 1), new(0.5f), new(0, -95), new(440, 270)), HasPodium = false };
        // Without a captain the stage stays empty, while picture, words and button are still
        // built.
        if (UserSession.Instance.Captain is { } captain)
            stage.LoadCharacter(captain, null, () =>
            {
                var habits = stage.GetCharacter!.Object.Get<Habits>()!;
                if (isHere) habits.Do("Celebrate");
                else habits.Greet();
            });
        // Half / 2 anchors the picture to the middle of the captain's side before the offset
        // shifts it.
        new ThingOnShow(shown, picture) { Place = new(new(Half / 2, 0), new(Half / 2, 0), new(0.5f, 0), new(-60, 20), new(350, 270)) }.Add<Afloat>();

        Words = new Widget(this, "words") { Place = new(new(Half, 0), new(1, 1), new(0.5f), new(0, 0), new(-72, -72)) };
        var heading = new Column(Words) { Place = Place.AlongTop(0), Gap = 10, Across = Lean.Stretch };
        new Label(heading, name, Style.Hero, Colour.White) { Outline = 6, Drop = 5, TextSize = 72 };
        new Label(heading, about, Style.Strong) { Wrap = true };
        Inside = new Row(Words) { Place = Place.Centre(0, 10), Gap = 20 };
        Take = new Button(Words, key.Text, key.Taken, Role.Gain) { Place = Place.AlongBottom(116), Name = key.Name, Style = Style.Title };
    }

    /// <summary>Whoever holds it lives only while somebody looks.</summary>
    public bool IsSeen { set => stage.SetActive(value); }

    protected Widget Words { get; }
    protected Row Inside { get; }
    /// <summary>
    /// isHere does not disable this button; a derived class has to do that itself.
    /// </summary>
    protected Button Take { get; }

    private sealed class Ground(SceneObject parent, Role tone) : PaintedWidget(parent, "ground")
    {
        protected override object? Appearance => tone;
        protected override void Paint(Pen pen, SKRect box) => pen.Mown(box, pen.Theme.Radius.L, pen.Theme[tone], 0.4f, 60);
    }
}
