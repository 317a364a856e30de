using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The same ground with one legend, or with a bat or a ball, that the player looks at while he chooses.
public sealed partial class LobbyCharacterManager
{
    private const float PanelShift = 0.23f, DegreesASecond = 24;

    private Character? model;
    private SceneObject? thing;

    /// <summary>The squad and the drone leave, or come back.</summary>
    public void EnableStuffForHomeLobby(bool on)
    {
        foreach (var legend in staged.Values) legend.OrNull()?.Object.SetActive(on);
        place.Spot("drone").SetActive(on);
        if (!on) return;
        ClearFitting();
        mCamController.Shift = 0;
    }

    /// <summary>Calls a legend before the mirror.</summary>
    public Character ShowModel(CharacterFixedData legend)
    {
        EnableStuffForHomeLobby(false);
        if (model != null && model.GetMyCharacterId == legend.mCharacterId && thing == null) return model;
        ClearFitting();
        model = new SceneObject(legend.mCharacterName, place.Spot("character")).Add<Character>();
        model.InitCharacter(legend, CharacterRole.Fielder, isForOpponent: false);
        model.PlayDirectAnimation(AnimIdForBowlerAndFielder.HomeLobby_HandsOnHip);
        return model;
    }

    /// <summary>A bat or a ball alone, as large as it deserves.</summary>
    public void ShowThing(ModelMeshType part, string look)
    {
        EnableStuffForHomeLobby(false);
        ClearFitting();
        var isBat = part == ModelMeshType.eBat;
        thing = new SceneObject("Shown gear", place.Spot("thing")) { LocalEuler = new Vector3(0, 0, isBat ? 24 : 0) };
        var turning = new SceneObject("turning", thing);
        turning.Add<Turning>();
        new SceneObject("gear", turning) { LocalPosition = isBat ? new Vector3(0, 0.42f, 0) : Vector3.Zero, LocalScale = new Vector3(isBat ? 1.8f : 9) }
            .Add<ModelView>(view => view.Model = Assets.Get<Model>(isBat ? "bat" : "ball"));
        GearLooks.Of(look).Paint(thing.GetBelow<ModelView>()!);
    }

    public void Look(CameraFocousType at)
    {
        mCamController.Shift = PanelShift;
        if (mCamController.Current != at) mCamController.ActivateCameraBehaviour(at);
    }

    /// <summary>Lets the legend turn under the player's hand.</summary>
    public void TurnModel(float degrees)
    {
        if (model != null) model.Object.LocalEuler += new Vector3(0, degrees, 0);
    }

    private void ClearFitting()
    {
        model.OrNull()?.Object.Destroy();
        thing.OrNull()?.Destroy();
        (model, thing) = (null, null);
    }

    private sealed class Turning : Component
    {
        protected override void OnUpdate() => Object.LocalEuler = new Vector3(0, (float)(Time.RealNow * DegreesASecond % 360), 0);
    }
}
