/*
 * Adds two fielders with the current bowler's character and a hologram material at bowling control
 * selection, and takes them out of the field again when the ability is destroyed.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Two more fielders, of light, for one ball. They catch and throw like any other.</summary>
public sealed class AbilityTriplicate : Ability
{
    private const int More = 2;

    /// <summary>
    /// Kept apart from Owned, so that RemoveOwned at eBallInField does not reach them through that
    /// list; a filled list also stops a second pair.
    /// </summary>
    private readonly List<Fielder> copies = [];

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state >= GamePlayState.eBallInField) RemoveOwned();
        if (state != GamePlayState.eBowlingControlSelection || copies.Count > 0) return;
        for (var i = 0; i < More; i++)
        {
            var copy = Match.mFielderManager.AddFielder(Match.CurrentBowler.GetMyCharacterId);
            copy.myCharacter.UpdateCharMaterialWithHoloEffect(new Material("hologram", isTransparent: true) { Colour = new SKColor(70, 200, 255) });
            copies.Add(copy);
        }
        Cast<CopyBeams>();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var copy in copies) Match.mFielderManager.RemoveFielder(copy);
    }
}
