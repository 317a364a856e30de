using Quorvale.Engine;

namespace Quorvale;

/// <param name="closed">Runs once the rewards have been claimed.</param>
public sealed class TourCompletionProperties(int tourIndex, Action closed) : PanelProperties
{
    public int tourIndex { get; } = tourIndex;
    public Action Closed { get; } = closed;
}

/// <summary>All trophies of a tour are won: the player collects what it has promised.</summary>
public sealed class TourCompletionPanel : APanelController<TourCompletionProperties>
{
    private Room room = null!;
    private Widget stage = null!;
    private Button claim = null!;
    private KeyButton later = null!;
    private bool isClaiming;

    private TourData Tour => DataContainer.Instance.toursData.ToursDataList[Properties!.tourIndex];

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Prioritary;
        room = new Room(Root);
        stage = new Widget(Root, "stage") { Place = Place.Fill() };
        claim = new Button(Root, "CLAIM", () => _ = StartClaimRewards(), Role.Gain)
        {
            Place = Place.Bottom(70, 360, 130), Style = Style.Title, Name = "claim tour",
        };
        new Shine(claim);
        later = new KeyButton(Root, "x", () => UIFrame.Instance!.HidePanel(ScreenId), Role.Danger) { Place = Place.TopRight(40, 40), Name = "close" };
    }

    protected override void AddListeners() => Message.Subscribe<LateGains>(late => LeaveWhatHasCome(late.Gains), this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        foreach (var child in stage.Children.ToArray()) child.Destroy();
        room.Tone = TourSign.ToneOf(Properties!.tourIndex);
        later.SetActive(false);
        new Sunburst(stage, 1200, room.Tone) { Place = Place.Centre(0, 60) };
        new Icon(stage, TourSign.Of(Properties.tourIndex), 360) { Place = Place.Centre(0, 110) };
        new Cheer(stage, $"TOUR {Properties.tourIndex + 1} COMPLETE!", 130) { Place = Place.Top(80) }.Jump();
        // This lies above all windows: whoever is touched would come up behind it.
        var rewards = new Row(stage) { Place = Place.Bottom(264), Gap = 64, TakesInput = false };
        foreach (var reward in Tour.tourCompletionRewards)
        {
            Widget tile = TourCompletionRewardUI.TileOf(rewards, reward, Role.Mango);
            tile.Scale = 0;
            tile.ScaleTo(1.3f, 0.35f).With(Eases.BackOut).After(0.5f + rewards.Children.Count * 0.15f);
        }
        new Confetti(stage);
        claim.IsEnabled = !isClaiming;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack);
    }

    /// <summary>The line was cut when he claimed, and the rewards have come by themselves.</summary>
    private void LeaveWhatHasCome(IReadOnlyList<Gain> gains)
    {
        if (!IsVisible || isClaiming || !UserSession.Instance.Claims.HasClaimedTour(Tour.tourId)) return;
        UIFrame.Instance!.HidePanel(ScreenId);
        // What brings a badge the lobby leaves to whoever has promised it.
        if (gains.Any(static gain => gain.Type == RewardType.squdBadge)) Showcase.Open(gains, then: Properties!.Closed, occasion: "IT HAS ARRIVED");
        else Properties!.Closed();
    }

    private async Task StartClaimRewards()
    {
        (claim.IsEnabled, isClaiming) = (false, true);
        var gains = await UserSession.Instance.Claims.ClaimTourCompletion(Tour.tourId, Trouble.Or("Claim Failed server issue"));
        (claim.IsEnabled, isClaiming) = (true, false);
        if (IsDestroyed) return;
        if (gains == null)
        {
            // He may try again; and nobody is locked in before a gift that doesn't come: it waits on the tour's card.
            later.SetActive(true);
            return;
        }
        UIFrame.Instance!.HidePanel(ScreenId);
        // The next complete tour waits until these have been looked at.
        Showcase.Open(gains, then: Properties!.Closed);
    }
}

/// <summary>What a tour gives at its end.</summary>
public static class TourCompletionRewardUI
{
    public static Widget TileOf(SceneObject row, Api.GlobalRewardsType reward, Role? rarity = null)
    {
        var look = RewardLook.Of(reward.Type, reward.Id, reward.Unit, reward.DisplayName);
        return (rarity is { } role ? look with { Rarity = role } : look).TileIn(row);
    }
}
