using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Legends of one side, alive before whatever lies behind this widget. They stand far from every ground, so that nobody else sees them.</summary>
public sealed class HeroStage : Widget
{
    private const float FarBelow = -400, Apart = 1.05f, Away = 5.4f, Top = 2.2f;

    private readonly SceneObject stage;

    /// <param name="metres">How much of them is seen, from above their heads down.</param>
    /// <param name="heroes">From the left; the middle one stands in front.</param>
    public HeroStage(SceneObject? parent, bool isForOpponent, float metres, params ReadOnlySpan<(CharacterId Who, AnimIdForBowlerAndFielder Does)> heroes) : base(parent, "heroes")
    {
        stage = new SceneObject("Hero stage") { Position = new Vector3(isForOpponent ? 60 : 0, FarBelow, 0) };
        for (var i = 0; i < heroes.Length; i++)
        {
            var side = i - (heroes.Length - 1) / 2f;
            var place = new SceneObject("place", stage) { LocalPosition = new Vector3(side * Apart, 0, MathF.Abs(side) * 0.5f), LocalEuler = new Vector3(0, 180 + side * 8, 0) };
            var legend = new SceneObject(heroes[i].Who.ToString(), place).Add<Character>();
            legend.InitCharacter(Legends.Get(heroes[i].Who), CharacterRole.Fielder, isForOpponent);
            legend.PlayDirectAnimation(heroes[i].Does);
        }
        var camera = new SceneObject("camera", stage) { LocalPosition = new Vector3(0, Top - metres / 2, -Away) }.Add<Camera>(camera =>
            (camera.Clear, camera.Background, camera.FieldOfView, camera.Far) = (Clear.Colour, SkiaSharp.SKColor.Empty, float.RadiansToDegrees(2 * MathF.Atan(metres / 2 / Away)), 12));
        new CameraView(this, camera) { Place = Place.Fill() };
    }

    protected override void OnBuried()
    {
        base.OnBuried();
        stage.Destroy();
    }
}
