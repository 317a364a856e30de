/*
 * Fills one popup for several warnings before a match, from properties that carry the kind of
 * warning, the items and the possible answers. OnPropertiesSet first resets texts, roles, sizes
 * and the row of items, then lets the kind of warning override some of them. That order matters,
 * because the same widgets serve the next showing. Every answer goes through Answer, which hides
 * the panel and then runs the action, if there is one.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

public enum GenericErrorPopupType { KitSlotFullWarning, MaxTrophyWarning, GearExpireWarning, BatExpireWarning, BallExpireWarning }

/// <summary>A warning before a match: what it is about, who is asked, and what follows.</summary>
public sealed class GenericErrorProperties(GenericErrorPopupType genericErrorPopupType, List<string>? itemId, bool isRematch, bool isMaster,
    Action? yesAction, Action? noAction, (string Words, Action Go)? way = null) : PanelProperties
{
    public GenericErrorPopupType genericErrorPopupType { get; } = genericErrorPopupType;

    /// <summary>The items that the warning names: the bat first, then the ball.</summary>
    public List<string> itemId { get; } = itemId ?? [];

    public bool isRematch { get; } = isRematch;

    /// <summary>This player decides; else he answers the other one.</summary>
    public bool isMaster { get; } = isMaster;

    /// <summary>
    /// Null is allowed for either answer: the button then only closes the popup.
    /// </summary>
    public Action? yesAction { get; } = yesAction;
    public Action? noAction { get; } = noAction;

    /// <summary>What he can do about it first.</summary>
    public (string Words, Action Go)? way { get; } = way;
}

/// <summary>Warns of full kit slots, a tour without trophies left, or gear that has run out, and asks whether to go on.</summary>
public sealed partial class GenericErrorPanel : APanelController<GenericErrorProperties>
{
    protected override void OnPropertiesSet()
    {
        // The panel has to be shown with properties; nothing here stands in for missing ones.
        var asked = Properties!;
        rematchConfirmText.Text = asked.isRematch ? "DO YOU WANT TO PLAY A REMATCH?" : "DO YOU STILL WANT TO PLAY?";
        (yesBtn.Text, noBtn.Text) = asked.isMaster ? ("PROCEED", "NO") : ("ACCEPT", "DECLINE");
        (yesBtn.Role, wayBtn.Role) = (Role.Primary, Role.Secondary);
        // Without a way the button is hidden, and the other two take their full width again below.
        wayBtn.SetActive(asked.way != null);
        wayBtn.Text = asked.way?.Words ?? "";
        // Three share the room of two.
        foreach (var button in new[] { yesBtn, noBtn, wayBtn })
            button.Size = new(asked.way == null ? Theme.Current.Buttons.Action.Width : 268, Theme.Current.Buttons.Action.Height);
        // Where the second answer leads elsewhere, the cross leads back.
        frame.CloseKey!.SetActive(asked.noAction != null);
        // The row still holds the tiles of the last showing; without this they would pile up.
        ClearItems();
        switch (asked.genericErrorPopupType)
        {
            case GenericErrorPopupType.KitSlotFullWarning:
                Say("KIT SLOTS FULL!", !asked.isRematch ? "Make room first, so your next win can earn a new one."
                    : UserSession.Instance.Kits.HasOnlyReadyKits ? "All your kits are ready. Open one, or a win earns no new kit."
                    : "No room for a new kit: a win only speeds up the next one.");
                // With a kit ready to open, the way becomes the main button and going on the
                // lesser one. Both roles were reset above, so this does not last into another
                // warning.
                if (asked.way != null && UserSession.Instance.Kits.HasReadyKit) (yesBtn.Role, wayBtn.Role) = (Role.Secondary, Role.Primary);
                // The slots get Answer only when a way is offered; otherwise they are shown
                // without a callback.
                KitPanel.ShowFullSlots(items, asked.way == null ? null : Answer);
                break;
            case GenericErrorPopupType.MaxTrophyWarning:
                // Tour indices count from 0 and the texts from 1: index 2 reads TOUR 3.
                var tours = DataContainer.Instance.toursData;
                Say($"TOUR {tours.currentTourIndex + 1} TROPHY LIMIT REACHED", "There are no more trophies to win here, and none to lose.");
                // Replaces PROCEED or ACCEPT from above, whoever decides.
                yesBtn.Text = "CONTINUE";
                // The second button names another tour only if it has an action to run and some
                // tour is still below its limit; otherwise it keeps NO or DECLINE.
                if (asked.noAction != null && tours.HasUncappedTour) noBtn.Text = $"PLAY TOUR {tours.GetHighestUncappedTour() + 1}";
                AddItem(TourSign.Of(tours.currentTourIndex));
                break;
            case GenericErrorPopupType.GearExpireWarning:
                Say("GEAR EXPIRED", $"YOUR {Name(0)} AND {Name(1)} HAVE EXPIRED");
                AddGear("bat", "Bat_2D_", Find(0));
                AddGear("ball", "Ball_2D_", Find(1));
                break;
            case GenericErrorPopupType.BatExpireWarning:
                Say("BAT EXPIRED", $"YOUR {Name(0)} HAS EXPIRED");
                AddGear("bat", "Bat_2D_", Find(0));
                break;
            case GenericErrorPopupType.BallExpireWarning:
                Say("BALL EXPIRED", $"YOUR {Name(0)} HAS EXPIRED");
                // When only the ball has expired it is the first item, so its index is 0 here and
                // not 1 as above.
                AddGear("ball", "Ball_2D_", Find(0));
                break;
        }

        string Name(int index) => Find(index)?.DisplayName.ToUpperInvariant() ?? "GEAR";
        // An index past the end gives null instead of throwing. With an empty list the bat warning
        // reads YOUR GEAR HAS EXPIRED, and AddGear shows the plain bat pin.
        GlobalInventoryObject? Find(int index) => index >= asked.itemId.Count ? null
            : DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(asked.itemId[index]);
    }

    public void OnYesBtn() => Answer(Properties!.yesAction);
    public void OnNoBtn() => Answer(Properties!.noAction);

    private void Answer(Action? action)
    {
        // Hidden first, so that a panel which the action opens is not closed by this call
        // afterwards.
        UIFrame.Instance?.HidePanel(ScreenId);
        action?.Invoke();
    }

    private void Say(string header, string description) => (frame.Title, messageDescription.Text) = (header, description);
}
