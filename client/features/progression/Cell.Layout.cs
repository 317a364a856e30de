/*
 * Builds the widgets of a carousel cell and fills them with the tour it stands for. Build, called
 * by Initialize, makes three layers: the ticket, the tour card and the practice card.
 * UpdateContent then sets mItemData and calls FillTicket, and after it FillTour where there is a
 * tour, so both need Build to have run and mItemData to be set. FillTour writes to widgets that
 * stay, but makes the reward tiles anew. Which layer is seen is decided in UpdatePosition, not
 * here.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class Cell
{
    /// <summary>
    /// With 0, 1 or 2 matches played the card explains the rules; from the third on it shows the
    /// chances of the pitches.
    /// </summary>
    private const int MatchesBeforePitches = 3;

    /// <summary>
    /// Build assigns these fields, hence the null! here: a fill or a move before Initialize would
    /// meet null.
    /// </summary>
    private TourTicket ticket = null!;
    private Panel tourCard = null!, practiceCard = null!;
    private TourPoster poster = null!;
    private PhotoCard outdoor = null!, indoor = null!;
    private Label prizeTitle = null!, prize = null!, rewardsTitle = null!;
    private Icon prizeCoin = null!;
    private DeltaMark win = null!, loss = null!;
    private Bar progressBar = null!;
    private Button entryButton = null!, downloadBtn = null!;
    private Bar progressionIcon = null!;
    private Row rewards = null!, pitches = null!;
    private Button claim = null!;
    private FlagMark tourShield = null!;
    private Label pitchTitle = null!, firstRules = null!;
    /// <summary>
    /// In the order batting, fast, spin: FillTour pairs them with the shares by position alone.
    /// </summary>
    private PitchShare[] pitchUiInfoTour = [];

    private void Build()
    {
        Place = Place.Centre(0, 0, 1000, 668);
        // The lambda reads Index when it is clicked, not now, so it stays right if the cell is
        // given another place in the carousel.
        ticket = new TourTicket(this, "", "tour1", Role.Own, () => Context.OnCellClicked(Index)) { Place = Place.Centre(0, 0, 290, 530) };
        // Fills the same area as practiceCard below; UpdatePosition switches on at most one of the
        // two.
        tourCard = new Panel(this) { Place = Place.Fill(), Seam = false };
        poster = new TourPoster(tourCard, "", "tour1", Role.Own) { Place = Place.TopLeft(18, 18) };
        outdoor = new PhotoCard(poster, $"ground_{StadiumName.Outdoor_Mumbai}", "") { Place = Place.BottomLeft(16, 16) };
        indoor = new PhotoCard(poster, $"ground_{StadiumName.Indoor_Kolkata}", "") { Place = Place.BottomRight(16, 16) };
        foreach (var card in new[] { outdoor, indoor })
        {
            // The loop variable is new in each round, so either handler keeps its own card and
            // OnStadiumPreview can tell which was pressed.
            card.CatchesPointer = true;
            card.Clicked += () => OnStadiumPreview(card);
        }

        var facts = new Widget(tourCard, "facts") { Place = Place.Fill(444, 34, 32, 34) };
        // First what one plays for, then how far one has come in this tour, and last the ground.
        var golden = new MownGround(facts, Role.Mango) { Place = Place.AlongTop(148, -10) };
        prizeCoin = new Icon(golden, "coin", 112) { Place = Place.Left(18, 0) };
        prizeTitle = new Label(golden, "", Style.Tag, Colour.White) { Outline = 4 };
        prize = new Label(golden, "", Style.Hero, Colour.White) { Outline = 7, Drop = 5 };
        win = new DeltaMark(golden, "", true) { Place = Place.TopRight(18, 20) };
        loss = new DeltaMark(golden, "", false) { Place = Place.TopRight(18, 80) };
        rewardsTitle = new Label(facts, "", Style.Strong, Colour.Quiet) { Place = Place.TopLeft(0, 154), TextSize = 24 };
        rewards = new Row(facts) { Place = Place.AlongTop(112, 188), Across = Lean.Stretch };
        // Lies almost exactly where the claim button does (310 against 306), so the two must not
        // be seen together; FillTour shows one or the other.
        progressBar = new Bar(facts) { Place = Place.AlongTop(40, 310) };
        claim = new Button(facts, "CLAIM REWARDS", ShowForceClaimReward, Role.Gain) { Place = Place.AlongTop(60, 306), Style = Style.Label };
        pitchTitle = new Label(facts, "CHANCE OF EACH PITCH", Style.Tag, Colour.Quiet) { Place = Place.AlongTop(26, 366), Align = Align.Centre };
        pitches = new Row(facts) { Place = Place.AlongTop(72, 398), Across = Lean.Stretch };
        // Begins at 366 like pitchTitle and covers the pitches as well; FillTour shows either
        // these rules or the title with its row.
        firstRules = new Label(facts, "", Style.Strong) { Place = Place.AlongTop(84, 366), Align = Align.Centre };
        (string Name, Role Ground)[] kinds = [("Batting Pitch", Role.Wood), ("Fast Pitch", Role.Leaf), ("Spin Pitch", Role.Stone)];
        pitchUiInfoTour = [.. kinds.Select(kind => new PitchShare(pitches, kind.Name, kind.Ground) { Size = new(1, 0), Grow = 1 })];
        entryButton = new Button(facts, "", OnClickEntryBtn, Role.Primary) { Place = Place.AlongBottom(114, -8), Style = Style.Title, Name = "play tour" };
        tourShield = new FlagMark(facts, "{shield} COINS BACK IF YOU LOSE", Role.Own) { Place = Place.Bottom(90), Name = "shield", TakesInput = false };
        // Has the very place of entryButton, so whoever shows one has to hide the other.
        downloadBtn = new Button(facts, "", DownloadTour, Role.Own) { Place = Place.AlongBottom(114, -8), Style = Style.Title, Name = "download tour" };
        progressionIcon = new Bar(facts) { Place = Place.AlongBottom(64, 22), Name = "tour download" };

        new KeyButton(tourCard, "i", OnInfoBtn, Role.Secondary) { Place = Place.TopRight(-30, -30), Name = "about tour" };

        practiceCard = new Panel(this) { Place = Place.Fill(), Seam = false };
        // Shares the handler of the play button. A practice has no Tour, so once its cell is
        // selected, the checks for lock and fee are passed over.
        new PracticeCell(practiceCard, OnClickEntryBtn);
    }

    /// <summary>
    /// Runs for a practice as well, so Tour may be null here. Indexes count from zero: tourIndex 0
    /// reads TOUR 1.
    /// </summary>
    private void FillTicket()
    {
        (ticket.Title, ticket.Landmark, ticket.Tone) =
            (Tour == null ? "PRACTICE" : $"TOUR {mItemData.tourIndex + 1}", TourSign.Of(mItemData.tourIndex), TourSign.ToneOf(mItemData.tourIndex));
        ticket.Ground = Tour == null ? PracticePlan.Current.Picture : GroundOf(Tour);
        // The pattern fails for null, too, so a practice gets no lock. Doubled braces come out as
        // a plain {cup} in the text. Locked and Flag exclude each other, as the second asks for an
        // open tour.
        ticket.Locked = Tour is { locked: true } ? $"{Numbers.Grouped(Tour.unlockCond)} {{cup}}" : "";
        ticket.Flag = Tour is { locked: false, IsComplete: true } ? "COMPLETE" : "";
    }

    /// <summary>
    /// May run again and again on the same widgets, so each state that one tour sets has to be set
    /// back for the next. The poster also stays locked while tour.animate is true: OpenTour clears
    /// that when its lock has burst.
    /// </summary>
    private void FillTour(TourData tour)
    {
        var name = $"TOUR {mItemData.tourIndex + 1}";
        var isCapped = tour.IsComplete;
        (poster.Title, poster.Landmark, poster.Tone) = (name, TourSign.Of(mItemData.tourIndex), TourSign.ToneOf(mItemData.tourIndex));
        (poster.Ground, poster.IsLocked) = (GroundOf(tour), tour.locked || tour.animate);
        // The order of the stadia matters: the first is the hall, the second the open ground. A
        // missing one comes as null, and Fill hides its card.
        Fill(indoor, tour.stadia.ElementAtOrDefault(0));
        Fill(outdoor, tour.stadia.ElementAtOrDefault(1));
        // The first matches are all played in the open.
        indoor.IsLocked = mItemData.tourIndex == 0 && MatchKinds.CheckAndReturnCurrentStatusOfIndoorMode() != IndoorMode.Open;
        // A locked tour does not count as friendly, so it still shows its prize and what unlocks
        // it.
        var isFriendly = MatchKinds.IsFriendlyDue && !tour.locked;
        (prizeTitle.Text, prize.Text) = isFriendly ? ("NOTHING TO PAY, NOTHING TO LOSE", "A FRIENDLY") : ("PRIZE", Numbers.Grouped(tour.prize));
        // Without the coin the two lines would hang to the right, so a friendly centres them
        // below.
        prizeCoin.SetActive(!isFriendly);
        (prizeTitle.Place, prize.Place, prize.Align) = isFriendly ? (Place.Top(22), Place.Top(48, 480), Align.Centre)
            : (Place.TopLeft(148, 20), Place.TopLeft(144, 46, 190), Align.Left);
        (win.Text, loss.Text) = ($"+{tour.winTrophy} {{cup}}", $"-{tour.loseTrophy} {{cup}}");
        win.SetActive(!isCapped && !isFriendly);
        loss.SetActive(!isCapped && !isFriendly);
        var isClaimed = UserSession.Instance.Claims.HasClaimedTour(tour.tourId);
        rewardsTitle.Text = isClaimed ? $"{name} TROPHIES MAXED OUT!" : $"{name} COMPLETION REWARDS";
        // Tiles of the last fill would otherwise pile up. ToArray takes a copy, since destroying a
        // child may change the list that is being walked.
        foreach (var child in rewards.Children.ToArray()) child.Destroy();
        foreach (var reward in tour.tourCompletionRewards)
        {
            var tile = TourCompletionRewardUI.TileOf(rewards, reward);
            (tile.Size, tile.Grow) = (new(1, 0), 1);
            // Coins need no explanation, so their tile gets no handler.
            if (reward.Type != "coins") tile.Clicked += () => Showcase.Explain(reward.Type, reward.Id, reward.Unit, $"{name} REWARD", $"COMPLETE {name}");
        }
        rewards.Opacity = isClaimed ? 0.35f : 1;
        // Needs all three: the trophies are full, the rewards are not yet claimed, and the tour is
        // open.
        claim.SetActive(isCapped && !isClaimed && !tour.locked);
        // Has to follow the line above, whose result it reads. The bar's Most below is at least 1,
        // so a maxTrophy of 0 gives no empty range, while the text still says 0.
        progressBar.SetActive(!claim.ActiveSelf);
        tourShield.SetActive(tour.HasShield && !isFriendly);
        (progressBar.Most, progressBar.Value, progressBar.Text) =
            (Math.Max(1, tour.maxTrophy), tour.UserTrophy, $"{Numbers.Grouped(tour.UserTrophy)}/{Numbers.Grouped(tour.maxTrophy)} {{cup}} WON HERE");
        progressBar.Role = isCapped ? Role.Danger : Role.Own;
        // Whoever has hardly played yet asks how long it takes, not what the pitch is like.
        var isNew = UserSession.Instance.MatchPlayed < MatchesBeforePitches;
        // The rules and the pitches use the same room, so the three calls with isNew must stay
        // opposite to each other.
        firstRules.SetActive(isNew);
        // How a friendly is played stands below the card.
        firstRules.Text = isFriendly ? "Warm up on this ground. After it,\neach win brings coins and trophies."
            : $"Each side bats for {AppConfig.OverLimit} overs.\nMost runs wins.";
        pitchTitle.SetActive(!isNew);
        pitches.SetActive(!isNew);
        if (tour.stadia.FirstOrDefault() is { } ground)
        {
            // Same order as the kinds in Build. Zip pairs by position, so swapping two entries
            // would put a share under the wrong pitch. The shares come from the first stadium.
            int[] shares = [ground.BattingPitchProb, ground.FastPitchProb, ground.SpinPitchProb];
            foreach (var (pitch, share) in pitchUiInfoTour.Zip(shares)) pitch.Share = share;
        }
        // The lock is asked first, then the friendly, and what remains names its fee: a fee of 500
        // gives PLAY, the coin and 500.
        entryButton.Text = tour.locked ? $"{{lock}} {Numbers.Grouped(tour.unlockCond)} {{cup}}"
            : isFriendly ? "PLAY"
            : $"PLAY  {{coin}} {Numbers.Grouped(tour.fee)}";
    }

    /// <summary>One may fly over a ground before one plays there.</summary>
    private void OnStadiumPreview(PhotoCard card)
    {
        var note = card == outdoor ? "" : $"{(indoor.IsLocked ? "{lock} Opens after your first matches. " : "")}Hit a board, and you score its number.";
        // Cuts the prefix off, so ground_Outdoor_Mumbai becomes Outdoor_Mumbai, which must be a
        // name in StadiumName; otherwise no panel opens. Build and Fill both write the prefix, and
        // the slice relies on it.
        if (Enum.TryParse<StadiumName>(card.Picture["ground_".Length..], out var ground))
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.GenericVideoPlayer,
                new GenericVideoPlayerProperty(ground, mItemData.tourIndex, card.Text, note));
    }

    /// <summary>
    /// Takes the second stadium, the open ground; with fewer than two the picture is empty.
    /// </summary>
    private static string GroundOf(TourData tour) => tour.stadia.ElementAtOrDefault(1)?.image ?? "";

    private static void Fill(PhotoCard card, TourData.Stadium? stadium)
    {
        // A hidden card keeps its last picture and city, and gets new ones when a stadium comes
        // again.
        card.SetActive(stadium != null);
        if (stadium != null) (card.Picture, card.Text) = ($"ground_{stadium.image}", stadium.city);
    }
}
