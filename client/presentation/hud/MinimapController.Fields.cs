/*
 * Turns a press of either key into a preset index and hands it to the fielder manager, which holds
 * the selection; nothing of it is kept here. Afterwards the name, the map and the other device are
 * brought in line with it. MakeFieldKeys has to run before a name is shown, since it creates the
 * label that ShowPreset writes to.
 */
using Quorvale.Engine;

namespace Quorvale;

// How the bowling side sets its field: two keys step through the fields that its ground knows.
public sealed partial class MinimapController
{
    private Row fields = null!;
    private Label fieldPresetName = null!;

    public int GetMaxFieldPresets() => sceneManager.mFielderManager.Presets.Length;
    public void OnLeftFieldPresetBtnClicked() => Step(-1);
    public void OnRightFieldPresetBtnClicked() => Step(1);

    /// <param name="aBroadCastFieldPreset">The side has chosen it here: whoever bats at another device must see it too.</param>
    public void SetNewFieldPreset(int newPreset, bool aForceResetField, bool aBroadCastFieldPreset)
    {
        var fielding = sceneManager.mFielderManager;
        // Without force, choosing the present field again neither makes the map jump nor sends a
        // message.
        if (newPreset == fielding.currentSelectedPreset && !aForceResetField) return;
        fielding.SetFieldPreset(newPreset);
        ShowPreset();
        map.CancelTweens();
        map.Punch(1.18f, 0.2f);
        if (aBroadCastFieldPreset) sceneManager.Exchange.OrNull()?.TellField(newPreset);
    }

    private void MakeFieldKeys()
    {
        fields = new Row(Object, "field keys") { Place = Place.TopRight(34, 578), Gap = 10 };
        new RoundKey(fields, "left", clicked: OnLeftFieldPresetBtnClicked, radius: 32) { Name = "previous field" };
        fieldPresetName = new Label(fields, "", Style.Tag, Colour.White) { Outline = 5, Drop = 3, Size = new(150, 40), Align = Align.Centre };
        new RoundKey(fields, "right", clicked: OnRightFieldPresetBtnClicked, radius: 32) { Name = "next field" };
    }

    private void ShowPreset()
    {
        if (sceneManager.mFielderManager.mCurrentBowler != null) fieldPresetName.Text = sceneManager.mFielderManager.CurrentPreset.Name;
    }

    private void Step(int by)
    {
        var (count, now) = (GetMaxFieldPresets(), sceneManager.mFielderManager.currentSelectedPreset);
        // Adding count keeps the remainder from going negative: with 5 fields, left from 0 gives
        // (0 - 1 + 5) % 5 = 4, and right from 4 gives 0.
        SetNewFieldPreset((now + by + count) % count, false, true);
    }
}
