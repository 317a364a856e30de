/*
 * Builds the window's fixed parts: at the left the map with the two batters and the two men who
 * keep their places, at the right a column with the slot count, the offer to unlock and the button
 * to close. Build runs from the constructor once match is set. The texts left empty here are
 * filled by the first Update, which also shows or hides the offer.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class CustomFieldWindow
{
    /// <summary>
    /// OnMap multiplies by it too, so markers and map keep one scale: 0.5 on the map from -1 to 1
    /// becomes an offset of 200.
    /// </summary>
    private const float Radius = 400;

    private MinimapView map = null!;
    private Label slotText = null!, purse = null!;
    private Widget offer = null!;
    private Button UnlockByGemButton = null!;

    private void Build()
    {
        Place = Place.Fill();
        new Veil(this);
        var ground = new FieldMap(match);
        map = new MinimapView(this, Radius) { Place = Place.Centre(-420, -60), Walls = ground.Walls(), Pitch = ground.Pitch };
        // Whoever places his men sees at which end the ball is hit, and who is there anyway.
        var (batters, stumps) = (match.mBatsmanManager, new[] { match.mFielderManager.GetCurrentWK, match.mFielderManager.BowlersFielder });
        map.Batters.Clear();
        map.Batters.AddRange([ground.OnMap(batters.GetStrikerBatsmanPos), ground.OnMap(batters.mNonStrikerBatsman!.Position)]);
        // These two are only drawn on the map. The men who can be dragged are widgets of their
        // own, which the constructor adds later.
        map.Fielders.AddRange(stumps.Select(man => ground.OnMap(man.Position)));
        var side = new Widget(this, "side") { Place = Place.Centre(420, -60, 620, 800) };
        new Cheer(side, "YOUR FIELD", 92) { Place = Place.Top(20) };
        new Label(side, "Drag your fielders where you want them.", Style.Body, Colour.White)
        {
            Place = Place.Top(170, 560, 80), Wrap = true, Outline = 5, Align = Align.Centre,
        };
        slotText = new Label(side, "", Style.Heading, Colour.White) { Place = Place.Top(270), Outline = 5, Name = "slots" };
        offer = new Panel(side) { Place = Place.Top(350, 520, 236), Name = "offer" };
        new Label(offer, "All positions, for this innings", Style.Label) { Place = Place.Top(24) };
        purse = new Label(offer, "", Style.Note) { Place = Place.Top(68) };
        // The price is read into the text once, while the window is built.
        UnlockByGemButton = new Button(offer, $"{{gem}} {FieldUnlock.Price}  UNLOCK", UnlockAllFieldingSlotByGems, Role.Gain)
        {
            Place = Place.Bottom(26, 380, 96), Name = "unlock field",
        };
        new Button(side, "DONE", OnClickCloseBtn, Role.Primary) { Place = Place.Bottom(30, 360, 120), Style = Style.Title, Name = "back" };
    }
}
