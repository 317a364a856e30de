using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A card of the carousel: a poster while it stands aside, and all about its tour when it lies open in the middle.</summary>
public sealed partial class Cell(SceneObject parent) : CarouselCell<ItemData, TourContext>(parent)
{
    private const float UsualHeight = 740, LargestScale = 1.28f;

    private ItemData mItemData = null!;

    private bool IsSelected => Context.SelectedIndex == Index;
    private TourData? Tour => mItemData.Tour;
    public Widget PlayButton => entryButton;

    public override void Initialize() => Build();

    public override void UpdateContent(ItemData itemData)
    {
        mItemData = itemData;
        FillTicket();
        if (Tour != null)
        {
            FillTour(Tour);
            ShowContent();
        }
        (tourCard.Name, practiceCard.Name) = ("tour card", "practice card");
        OnSelectionChanged();
    }

    /// <summary>Widens in the middle, and pushes its neighbours aside.</summary>
    public override void UpdatePosition(float position)
    {
        var carousel = (TourScrollView)Parent!;
        var away = (position - 0.5f) * carousel.Width / carousel.Spacing;
        var steps = MathF.Abs(away);
        // A high window has room for a larger card; beside the practice somebody warms up.
        var large = Math.Clamp(carousel.Height / UsualHeight, 1, LargestScale);
        var aside = 171 + 500 * large;
        At = new Vector2(MathF.Sign(away) * (steps < 1 ? steps * aside : aside + (steps - 1) * 314), 0);
        var open = Math.Clamp(1.5f - steps * 2, 0, 1);
        var card = mItemData.GetPractice ? practiceCard : tourCard;
        tourCard.SetActive(open > 0 && card == tourCard);
        practiceCard.SetActive(open > 0 && card == practiceCard);
        (card.Opacity, card.Scale) = (open, (0.7f + 0.3f * open) * (mItemData.GetPractice ? 1 : large));
        ticket.SetActive(open < 1);
        (ticket.Opacity, ticket.Scale) = (1 - open, steps > 1 ? 1 - 0.12f * MathF.Min(1, steps - 1) : 1);
        if (steps < 0.5f) MoveToFront();
    }

    /// <summary>Who cannot pay may still press, and is told why nothing happens.</summary>
    private void OnClickEntryBtn()
    {
        if (!IsSelected) Context.OnCellClicked(Index);
        else if (Tour is { locked: true }) Trouble.Tell($"UNLOCKS AT {Numbers.Grouped(Tour.unlockCond)} TROPHIES");
        else if (Tour == null || MayPay(Tour)) mItemData.mTourClickAction(mItemData.tourIndex);
    }

    public static bool CanPay(TourData tour) => MatchKinds.IsFriendlyDue || UserSession.Instance.Coins >= tour.fee;

    /// <summary>Who cannot hears of it.</summary>
    public static bool MayPay(TourData tour)
    {
        if (CanPay(tour)) return true;
        AnalyticsDetail.WarningPopupEvent("3", "tour_out_of_coin");
        Trouble.Tell("INSUFFICIENT COIN BALANCE");
        _ = LookForHelp();
        return false;
    }

    /// <summary>Who cannot pay for any match gets help by mail, and would not look for it there.</summary>
    private static async Task LookForHelp()
    {
        var inbox = DataContainer.Instance.inboxData;
        await inbox.UpdateInfoMessages();
        if (!inbox.Waiting.Any(static letter => letter.Reward.Any(static reward => reward.Type == "coins"))) return;
        await Delay.RealSeconds(GenericToastMsg.Short);
        GenericToastMsg.Instance.ShowToast(ToastIcon.Letter, "THERE ARE COINS IN YOUR INBOX");
    }

    private void OnInfoBtn()
    {
        if (IsSelected) UIFrame.Instance!.ShowPanel(UIController.UIPanelName.TourInfoWindow, new TourInfoWindowPropeties(mItemData.tourIndex + 1));
    }

    /// <summary>The lock over a new tour bursts, and its poster takes on colour.</summary>
    public void OpenTour(TourData tour) => new LockBreak(poster, 200, () =>
    {
        tour.animate = false;
        if (Tour == tour) poster.IsLocked = false;
    });

    /// <summary>From now on matches are played in the hall, too.</summary>
    public void OpenHall()
    {
        indoor.IsLocked = false;
        new LockBreak(indoor, 84, static () => { }, new Vector2(0, 18));
    }

    /// <summary>The tour is complete: its rewards take the whole screen.</summary>
    public void ShowForceClaimReward()
    {
        var carousel = (TourScrollView)Parent!;
        UIFrame.Instance!.ShowPanel(nameof(TourCompletionPanel), new TourCompletionProperties(mItemData.tourIndex, () =>
        {
            if (carousel.IsDestroyed) return;
            carousel.Refresh();
            // Where there are trophies left to win.
            carousel.SelectCell(DataContainer.Instance.toursData.GetHighestUncappedTour() + 1);
        }));
    }

    private void OnSelectionChanged()
    {
        entryButton.Role = Tour is { locked: false } && CanPay(Tour) ? Role.Primary : Role.Slate;
    }
}
