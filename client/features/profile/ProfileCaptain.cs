using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The first of somebody's best five, down to the belt: he stands behind the name of his side.</summary>
public sealed class ProfileCaptain : LiveStage
{
    private const float Away = 5.4f, Chest = 1.52f, Metres = 1.5f;

    private SceneObject? spot;
    private string shown = "";

    public ProfileCaptain(SceneObject parent) : base(parent, "captain")
    {
        Camera.Object.LocalPosition = new Vector3(0, Chest, -Away);
        Camera.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(Metres / 2 / Away));
    }

    /// <param name="id">Nobody, if it is not known.</param>
    public void Show(string id)
    {
        if (id == shown) return;
        Clear();
        shown = id;
        if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(id) is not { } legend) return;
        _ = Fetch(legend, () =>
        {
            if (shown != id) return;
            spot = new SceneObject("spot", Set) { LocalEuler = new Vector3(0, 180, 0) };
            LetIn(legend, spot);
        });
    }

    public void Clear()
    {
        shown = "";
        spot.OrNull()?.Destroy();
        spot = null;
    }
}
