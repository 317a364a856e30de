using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A legend from his belt up who does what is his while somebody looks at him, such as in the picture of a card.</summary>
public sealed class LegendWindow : LiveStage
{
    private const float Comes = 0.25f;

    /// <summary>So many pictures pass before he is on one for certain.</summary>
    private const int Late = 3;

    private readonly Action? arrived;
    private Character? legend;
    private int pictures;

    /// <param name="arrived">He is seen, and no picture has to stand for him any longer.</param>
    public LegendWindow(SceneObject? parent, CharacterId who, Action? arrived = null, bool isForOpponent = false) : base(parent, "legend")
    {
        this.arrived = arrived;
        SeeFromTop(1.2f, 0.1f);
        Opacity = 0;
        var spot = new SceneObject("spot", Set) { LocalEuler = new Vector3(0, 180, 0) };
        _ = Fetch(Legends.Get(who), () =>
        {
            legend = LetIn(Legends.Get(who), spot, isForOpponent);
            this.FadeTo(1, Comes).InRealTime();
        });
    }

    public void Greet() => legend.OrNull()?.Object.Get<Habits>()!.Greet();

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        if (arrived != null && Opacity >= 1 && ++pictures == Late) this.After(0, arrived).InRealTime();
    }
}
