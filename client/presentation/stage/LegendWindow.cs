using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A legend from his belt up who does what is his while somebody looks at him, such as in the picture of a card.</summary>
public sealed class LegendWindow : LiveStage
{
    private Character? legend;

    /// <param name="arrived">He is there, and no picture has to stand for him any longer.</param>
    public LegendWindow(SceneObject? parent, CharacterId who, Action arrived, bool isForOpponent = false) : base(parent, "legend")
    {
        SeeFromTop(1.2f, 0.1f);
        var spot = new SceneObject("spot", Set) { LocalEuler = new Vector3(0, 180, 0) };
        _ = Fetch(Legends.Get(who), () =>
        {
            legend = LetIn(Legends.Get(who), spot, isForOpponent);
            arrived();
        });
    }

    public void Greet() => legend.OrNull()?.Object.Get<Habits>()!.Greet();
}
