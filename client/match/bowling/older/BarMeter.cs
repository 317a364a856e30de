using Quorvale.Engine;

namespace Quorvale;

/// <summary>Ten bars that light up and go out again while they are held. The lowest and the highest make a no-ball.</summary>
internal sealed class BarMeter
{
    private const int Count = 10;
    private const float FillTime = 1.2f;

    private readonly SpeedColumn column;
    private readonly Label specialWord;
    private readonly Func<float, int, bool> decided;
    private float passed;
    private int last;
    private int? special;
    private bool isHeld, isOver;

    public BarMeter(SceneObject parent, Place place, Func<float, int, bool> decided)
    {
        this.decided = decided;
        column = new SpeedColumn(parent, Count, new(0.1f, Role.Cherry, "NO BALL"), new(0.3f, Role.Leaf, "SLOW"), new(0.2f, Role.Leaf),
            new(0.3f, Role.Leaf, "FAST"), new(0.1f, Role.Cherry, "NO BALL")) { Place = place };
        specialWord = new Label(column, "SPECIAL", Style.Tag, Colour.White) { TextSize = 22, Outline = 4, TakesInput = false };
        column.Pressed += _ => Hold();
        column.Released += _ => LetGo();
    }

    public Widget Column => column;

    /// <summary>A speed that the swipe gives is only shown here.</summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>He has let go on the bar of the special ball.</summary>
    public bool IsSpecial => last == special;

    /// <param name="special">The bar that gives a special ball.</param>
    public void Begin(int? special = null)
    {
        (passed, last, isHeld, isOver, column.Level) = (0, 0, false, false, 1f / Count);
        column.Marked = this.special = special;
        specialWord.SetActive(special != null);
        specialWord.Place = Place.Bottom(((special ?? 0) + 0.5f) * SpeedColumn.Tall / Count).About(0.5f, 0.5f);
    }

    public void Hold()
    {
        if (isOver || !IsEnabled) return;
        (isHeld, passed) = (true, 0);
    }

    public void Advance(float seconds)
    {
        if (!isHeld) return;
        passed += seconds / (FillTime / Count);
        // Up to the top and down again; the lowest one stays lit.
        const int way = 2 * (Count - 1);
        var step = (int)passed % way + 1;
        last = step < Count ? step : way - step + 1;
        Show(last);
    }

    public void LetGo()
    {
        if (!isHeld) return;
        isHeld = false;
        isOver = decided(Speed, Fault);
    }

    /// <summary>Of the last bar that was lit.</summary>
    public float Speed => last * 100f / (Count - 1);

    /// <summary>1: too slow, 2: too fast to be fair.</summary>
    public int Fault => last == 0 ? 1 : last == Count - 1 ? 2 : 0;

    /// <summary>Lights what a speed of so many percent is worth.</summary>
    public void ShowSpeed(float speed) => Show((int)(speed * (Count - 1) / 100));

    private void Show(int bar) => column.Level = (bar + 1f) / Count;
}
