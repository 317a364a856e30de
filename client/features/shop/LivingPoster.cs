using Quorvale.Engine;

namespace Quorvale;

/// <summary>A poster on which somebody or something lives, but only while one looks at its shelf.</summary>
public abstract class LivingPoster(SceneObject shelf, string name) : Widget(shelf, name)
{
    /// <summary>Whoever stands there reaches down behind the words.</summary>
    private const float Below = 96;

    private BaseCharacterLoader? stage;

    public bool IsSeen { set => stage?.SetActive(value); }

    protected BaseCharacterLoader StageIn(BaseShopPackItem poster, bool isForThing = false) =>
        stage = new BaseCharacterLoader(new Widget(poster.Window) { Place = Place.Fill(0, 0, 0, -Below), Clips = true, TakesInput = false })
        {
            Place = isForThing ? Place.Fill(-140, 30, -140, -30) : Place.Fill(-140, -44, -140, -80), HasPodium = false,
        };
}
