using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// A piece of the 3D world in a menu. Whoever stands on it lives, before whatever lies behind the widget. It has light of its own, is so far
/// from every ground that nobody else sees it, rests while the widget is hidden, and goes with it.
/// </summary>
public abstract class LiveStage : Widget
{
    private const float FarAway = 2000, Apart = 40, Depth = 14, Away = 5.4f, Top = 2.2f;
    private const int Plots = 64;

    protected LiveStage(SceneObject? parent, string name) : base(parent, name)
    {
        var plot = Game.Service<Counter>().Next++ % Plots;
        Set = new SceneObject(name) { Position = new Vector3(FarAway + plot * Apart, 0, 0) };
        Camera = new SceneObject("camera", Set).Add<Camera>(static camera =>
        {
            (camera.Clear, camera.Background, camera.Far) = (Clear.Colour, SKColor.Empty, Depth);
            camera.Light = Tables.Get<PlaceTable>("places").Lights["stage"].ToSurroundings();
        });
        Picture = new CameraView(this, Camera) { Place = Place.Fill() };
    }

    /// <summary>So far before its right edge the picture fades, where the podium may be larger than it.</summary>
    public float SoftRight { set => Picture.SoftRight = value; }

    /// <summary>Of its corners, where it has an edge of its own.</summary>
    public float Radius { set => Picture.Radius = value; }

    /// <summary>Where everything stands; it looks along +z, and the camera stands at -z.</summary>
    protected SceneObject Set { get; }

    protected Camera Camera { get; }

    protected CameraView Picture { get; }

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        // The first call comes while the base is still being made.
        Set?.SetActive(IsActive);
    }

    protected override void OnBuried()
    {
        base.OnBuried();
        Set.Destroy();
    }

    /// <param name="metres">How much is seen of whoever stands there, from above his head down.</param>
    /// <param name="above">How much more there is above him.</param>
    protected void SeeFromTop(float metres, float above = 0)
    {
        Camera.Object.LocalPosition = new Vector3(0, Top + (above - metres) / 2, -Away);
        Camera.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan((metres + above) / 2 / Away));
    }

    /// <summary>Gets all that a legend is made of while everything else goes on, and says when he can be let in.</summary>
    protected async Task Fetch(CharacterFixedData legend, Action arrived)
    {
        await OnDemandResourceManager.Instance.Need(CharacterLook.ContentOf(legend));
        var model = Assets.Load<Model>(legend.Model);
        if (!model.IsDone) await Delay.Until(() => model.IsDone);
        if (!IsDestroyed) arrived();
        model.Release();
    }

    /// <summary>The player's own legend, as he dressed him, alive; or somebody of the other side in its colours.</summary>
    protected static Character LetIn(CharacterFixedData legend, SceneObject spot, bool isForOpponent = false)
    {
        var character = new SceneObject(legend.mCharacterName, spot).Add<Character>();
        character.InitCharacter(legend, CharacterRole.Himself, isForOpponent);
        character.UpdateMeshForBat(OwnGear.ChosenGearLook(ModelMeshType.eBat));
        character.Object.Add<Habits>();
        return character;
    }

    private sealed class Counter
    {
        public int Next { get; set; }
    }
}
