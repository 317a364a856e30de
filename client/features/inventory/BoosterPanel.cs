/*
 * Shows the play button in the lobby and, beside it, the bat and ball that are in use. Build makes
 * the tiles and their marks, OnPropertiesSet places them and lets them come in, and OnEnabled
 * starts Count, which goes round once a second. Each round first puts away what has run out, then
 * counts the new items, then shows both tiles; the tiles depend on both earlier steps.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The play button, and the bat and ball that go into the next match, as long as they are new or their time runs. What of it has run out is
/// replaced before the player sees it.
/// </summary>
public sealed class BoosterPanel : APanelController
{
    private Button playButton = null!;
    private NewsMark batNews = null!, ballNews = null!;
    private FlagMark newBat = null!, newBall = null!;
    /// <summary>
    /// The text of the list at the last count. It is null at first, so the first text read counts
    /// as changed.
    /// </summary>
    private string? shownNews;
    private GearTile bat = null!, ball = null!;
    private Row gear = null!;

    protected override void Build()
    {
        playButton = new Button(Root, "PLAY", OnClickPlayBtn, Role.Primary) { Style = Style.Hero, Place = Place.Bottom(Theme.Current.Canvas.Bottom, 440, 174) };
        playButton.Add<Breathing>();
        gear = new Row(Root);
        bat = new GearTile(gear, "bat", Role.Common, "", () => GotoInventory(0));
        ball = new GearTile(gear, "ball", Role.Common, "", () => GotoInventory(1));
        batNews = new NewsMark(bat) { Place = Place.TopRight(-12, -12) };
        ballNews = new NewsMark(ball) { Place = Place.TopRight(-12, -12) };
        newBat = new FlagMark(bat, "NEW") { Place = Place.TopLeft(4, -20) };
        newBall = new FlagMark(ball, "NEW") { Place = Place.TopLeft(4, -20) };
    }

    protected override void OnPropertiesSet()
    {
        playButton.IsEnabled = true;
        // Squad and inventory stand to the right of them, as soon as the player has both.
        var (canvas, corner) = (Theme.Current.Canvas, (UIFrame.Instance?.GetCurrentWindow() as LobbyWindow)?.KeysInCorner ?? 2);
        // Moves the tiles left by one module and one gap for each key in the corner: with two
        // keys, by two of both. If another window or none is current, two keys are assumed.
        gear.Place = Place.BottomRight(canvas.Side + corner * (canvas.Module + Theme.Current.Space.S), canvas.Bottom);
        gear.ComeFrom(0, -400);
        playButton.ComeFrom(0, -400);
    }

    private static void OnClickPlayBtn()
    {
        TutorialV2Controller.Instance.OnClickPlayButton();
        Signals.Get<KitPanelSignals>().Dispatch(SignalHolderForKitPanel.eRequestToKnowKitSlotFullStatus);
    }

    private static void GotoInventory(int gearType) => Doors.Open(UIController.UIWindowName.CustomizationWindow, new CustomizationPanelProperties(1, gearType));

    protected override void OnEnabled() => Run(Count());

    /// <summary>Every second: time runs out while one looks.</summary>
    private IEnumerable<Wait> Count()
    {
        while (true)
        {
            // This has to come before the tiles are shown, or they would show gear for another
            // second that is no longer worn. The figure in the lobby is dressed again only if
            // something was replaced, and only if it is there.
            var (batReplaced, ballReplaced) = GearWarning.PutAway();
            if (batReplaced || ballReplaced) Game.Current.Find<LobbyCharacterManager>()?.UpdateCharcterGear();
            // Sets the two counts that the next lines read.
            ShowNews();
            Show(bat, ModelMeshType.eBat, "BAT", batNews.Count > 0);
            Show(ball, ModelMeshType.eBall, "BALL", ballNews.Count > 0);
            // What the next victories are good for; a friendly brings no trophies.
            playButton.Note = MatchKinds.IsFriendlyDue ? "" : DataContainer.Instance.trophyHolder.NextGoal;
            yield return Wait.RealSeconds(1);
        }
    }

    /// <summary>Gear that the player has won and not looked at yet.</summary>
    private void ShowNews()
    {
        var list = Preferences.GetText(Constants.PlayerPrefNames.InventoryNewTag);
        // The round comes each second, but looking up all new items is only worth it when the
        // stored text has changed.
        if (list == shownNews) return;
        shownNews = list;
        var fresh = Goods.NewItems;
        (batNews.Count, ballNews.Count) = (Count("gear_bat"), Count("gear_ball"));
        newBat.SetActive(batNews.Count > 0);
        newBall.SetActive(ballNews.Count > 0);

        // Tells the kind by a part of the asset's name, upper and lower case being different:
        // "gear_bat_07" counts as a bat, "Gear_Bat_07" doesn't. An id that the inventory doesn't
        // know gives null, which is not true, and so isn't counted.
        int Count(string kind) => fresh.Count(id =>
            DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id)?.AssetUrl.Contains(kind, StringComparison.Ordinal) == true);
    }

    private static void Show(GearTile tile, ModelMeshType part, string name, bool isNew)
    {
        var id = Preferences.GetText(OwnGear.GearKey(part));
        var entry = DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id);
        // The prefix goes by the part and the rest by the entry: a bat with the asset
        // "gear_bat_07" gives "Bat_2D_gear_bat_07".
        tile.Picture = entry == null ? "" : $"{(part == ModelMeshType.eBat ? "Bat" : "Ball")}_2D_{entry.AssetUrl}";
        tile.Rarity = entry == null ? Role.Common : RarityOf(entry);
        tile.Text = name;
        // Gear with the type "N", or without an entry, is not looked up. It then has no clock, and
        // its tile is seen only while there is something new of its kind.
        var owned = entry is { ExpireTimeType: not "N" } ? UserSession.Instance.Gear.GetTeamGear(id) : null;
        tile.SetActive(isNew || owned != null);
        if (owned == null) return;
        // Takes the place of the name set above, which stays only where no time runs.
        tile.Text = ExtraUtils.GetTimerFormat(TimeUtils.GetTimeRemaining(owned.ExpireTime));
        // Asked each second while time runs, so it is TakeWarning's answer that decides how often
        // the player is warned.
        if (UserSession.Instance.Gear.TakeWarning(owned)) GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "YOUR GEAR IS GOING TO EXPIRE SOON");
    }

    /// <summary>
    /// Any other number, 0 included, counts as common.
    /// </summary>
    private static Role RarityOf(GlobalInventoryObject item) =>
        GlobalInventoryHolder.GetRarity(item) switch { 2 => Role.Epic, 1 => Role.Rare, _ => Role.Common };
}
