/*
 * Shows the shared mission data and claims rewards from it. Opening the window fills it from what
 * is already held and asks the backend for more; each MissionsChanged message fills it again while
 * it is visible. A loop of one second keeps the timers going and asks anew once the data is over.
 * Missions and milestones are both claimed through Claim, which books the gains and stores the new
 * points before its callers celebrate.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Three missions at a time. Their points lead along this month's road of rewards.</summary>
public sealed partial class MissionWindow : AWindowController
{
    private const int Mission = 1, Milestone = 2, MostStars = 10;
    private const float UntilNext = 1.2f;

    /// <summary>What is being claimed: several things at once, but none of them twice.</summary>
    private readonly HashSet<string> asked = [];

    /// <summary>
    /// Index in the milestone list of the reward that the sticky tile shows; ShowGreat sets it, a
    /// press on the tile reads it.
    /// </summary>
    private int greatAt;
    /// <summary>
    /// Null until NamePass has found a pass; until then the points and the timer speak of the road
    /// alone.
    /// </summary>
    private BattlePassInfo? pass;

    private static MissionData Data => DataContainer.Instance.missionData;

    protected override void AddListeners() => Message.Subscribe<MissionsChanged>(_ => { if (IsVisible) Fill(); }, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    /// <summary>
    /// Fill comes first so that data already held is seen without waiting for the two requests,
    /// which run on unawaited. A window that comes back is not scrolled to the player again.
    /// </summary>
    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Fill();
        // The backend counts; what was played since then is in its answer.
        _ = Ask();
        _ = NamePass();
        if (!ComesBack) ShowRoadToPlayer();
    }

    /// <summary>
    /// The note is written only if there is still no data after the read. A refresh that fails over
    /// data already shown stays silent.
    /// </summary>
    private async Task Ask()
    {
        noAnswer.Text = "";
        await MissionStateManager.Instance.Read();
        if (!IsDestroyed && Data.missionRoot == null) noAnswer.Text = InternetChecker.connected ? "NO ANSWER YET" : "CHECK INTERNET CONNECTION";
    }

    private void ShowRoadToPlayer() => this.After(0, () => road.ScrollToPlayer(0.7f));

    protected override void OnEnabled() => Run(Count());

    private IEnumerable<Wait> Count()
    {
        const int patience = 15;
        // Counts the looks in a row at which the data was over, and falls back to 0 when it is
        // not. The remainder is 1 at 1, 16, 31 and so on, so the first look asks at once and the
        // next request follows 15 looks later instead of every second.
        for (var over = 0; ;)
        {
            ShowTimes();
            over = Data.IsOver ? over + 1 : 0;
            if (over % patience == 1) _ = Ask();
            yield return Wait.RealSeconds(1);
        }
    }

    private void ShowTimes()
    {
        if (Data.missionRoot is not { Mission: { } day } now) return;
        timer.Text = $"NEW ONES IN {ClockText.Padded(TimeUtils.GetTimeRemaining(day.MissionEndTime))}";
        // The points begin anew with each road, whatever it is called.
        trackTimer.Text = pass == null || pass.EndTime > now.GlobalEndTime ? $"NEW ROAD IN {ClockText.Padded(TimeUtils.GetTimeRemaining(now.GlobalEndTime))}"
            : $"PASS ENDS IN {ClockText.Padded(TimeUtils.GetTimeRemaining(pass.EndTime))}";
    }

    /// <summary>While a battle pass is held, this road is its road, and bears its name.</summary>
    private async Task NamePass()
    {
        // No reply keeps the pass known so far, while a reply without configs sets it to null.
        // Both texts are written again because Fill may have run before the name was known.
        var reply = await NetworkService.ApiService.GetActiveBattlePassAsync();
        if (IsDestroyed || reply == null) return;
        pass = reply.Configs.FirstOrDefault();
        TellPoints();
        ShowTimes();
    }

    /// <summary>
    /// Labels turn words in braces, such as {star}, into pictures, so the name from the backend is
    /// escaped and only the star added here is read as markup.
    /// </summary>
    private void TellPoints() => points.Text = pass == null ? $"YOUR POINTS: {Data.Points} {{star}}"
        : $"{TextBlock.Escape(pass.Name.ToUpperInvariant())}: {Data.Points} {{star}}";

    private void Fill()
    {
        page.SetActive(Data.missionRoot != null);
        if (page.ActiveSelf) noAnswer.Text = "";
        ShowTimes();
        // What is soonest done comes first.
        var records = (Data.missionRoot?.Mission?.Records ?? []).OrderBy(static mission => mission.Rewards.FirstOrDefault()?.Unit ?? 0).ToArray();
        // Cards are reused by position. With three records and one card, card 0 is filled anew and
        // two are built; the constructor puts each into the row, which the indexing after it
        // relies on.
        for (var i = 0; i < records.Length; i++)
        {
            if (i == missions.Children.Count) new MissionUIDetail(missions, card => _ = ClaimReward(card)) { Grow = 1 };
            ((MissionUIDetail)missions.Children[i]).Init(records[i], Data.ProgressOf(records[i]), Data.IsClaimed(records[i]));
        }
        // Cards beyond the last record go. The copy keeps the loop apart from the list of children
        // that it is emptying.
        foreach (var card in missions.Children.Skip(records.Length).ToArray()) card.Destroy();
        more.Text = Data.HasMoreToday ? "CLAIM ALL THREE TO GET NEW ONES" : Data.IsAllClaimed ? "ALL DONE FOR TODAY!" : "";
        TellPoints();
        // Without milestones the road keeps what it showed, and ShowGreat, which looks into that
        // list, is not called from here.
        if (Data.mileStoneRecordList.Records.Count == 0) return;
        road.Show([.. Data.mileStoneRecordList.Records.Select(StationOf)], Data.Points,
            DataContainer.Instance.globalInventoryHolder.BadgeOf(UserSession.Instance.userBadgeId));
        ShowGreat();
    }

    /// <summary>
    /// Claimed is tested first, because a claimed milestone whose points are reached would
    /// otherwise show as Ready. At 300 points an unclaimed one of 200 is Ready and one of 400 is
    /// Locked.
    /// </summary>
    private static RoadStation StationOf(AMMileStoneRecord milestone) => new((int)(milestone.MissionPoints ?? 0),
        [.. milestone.RewardItems.Select(static reward => RewardLook.Of(reward.ItemType, reward.Id, reward.Unit, reward.DisplayName))],
        Data.IsClaimed(milestone) ? TrophyRoadCard.State.Claimed
        : milestone.MissionPoints <= Data.Points ? TrophyRoadCard.State.Ready
        : TrophyRoadCard.State.Locked);

    /// <summary>The first great reward that he has not reached, beyond the right edge, stays in view.</summary>
    private void ShowGreat()
    {
        // Runs after each filling of the road and whenever it scrolls. A negative index means that
        // no station lies beyond the edge, and the tile is hidden. Otherwise a reward must be
        // above the player's points and no nearer than that station: at 300 points, with the first
        // hidden station at 500, one at 400 is passed over and one at 500 may be taken.
        var beyond = road.FirstBeyond;
        var next = beyond < 0 ? null : Data.GetMilestoneRecords.FirstOrDefault(each => each.MissionPoints > Data.Points
            && each.MissionPoints >= Data.mileStoneRecordList.Records[beyond].MissionPoints);
        great.SetActive(next != null);
        if (next == null) return;
        // Looked up in the list from which the stations were built, since the road is scrolled by
        // that order.
        greatAt = Data.mileStoneRecordList.Records.IndexOf(next);
        var first = next.RewardItems[0];
        great.Show((int)(next.MissionPoints ?? 0), RewardLook.Of(first.ItemType, first.Id, first.Unit, first.DisplayName));
    }

    private static void Explain(int number)
    {
        var milestone = Data.mileStoneRecordList.Records[number];
        if (milestone.RewardItems.FirstOrDefault() is { } reward)
            Showcase.Explain(reward.ItemType, reward.Id, reward.Unit, $"{milestone.MissionPoints} {{star}} REWARD",
                Data.Points < milestone.MissionPoints ? $"UNLOCKS AT {milestone.MissionPoints} {{star}}" : "", UIController.UIWindowName.MissionInfoWindow);
    }

    /// <summary>
    /// The card is locked before the request and opened again if nothing was gained. The points are
    /// read beforehand because Claim stores the new ones, and the stars need the difference.
    /// </summary>
    private async Task ClaimReward(MissionUIDetail card)
    {
        card.MayClaim = false;
        var before = Data.Points;
        if (await Claim(Mission, card.Mission.Id) is not { } gains || HasTurnedAway)
        {
            card.MayClaim = true;
            return;
        }
        // Money flies to the strip, points to the player on his road.
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { mShowBackBtn = true, flyPos = card });
        // A spin has no counter in the strip.
        if (gains.Any(static gain => gain.Type == RewardType.spin))
            GenericToastMsg.Instance.ShowToast(ToastIcon.Gift, "YOU WON A SPIN! THE LUCKY WHEEL IS UNDER FRIENDS");
        // From 40 to 65 points would be 25 stars; the cap makes it 10.
        stars.AddStars(card.Middle, road.Player, Math.Min(MostStars, Data.Points - before));
        if (Data.IsAllClaimed) this.After(UntilNext, () => _ = GoOn());
    }

    /// <summary>Whoever has claimed all three goes on with others at once.</summary>
    private async Task GoOn()
    {
        // The first mission's id stands for the whole set. If it is the same after the read, or
        // missing both times, no new set has come and nothing is celebrated.
        var done = Data.missionRoot?.Mission?.Records.FirstOrDefault()?.Id;
        await MissionStateManager.Instance.Read();
        if (HasTurnedAway || Data.missionRoot?.Mission?.Records.FirstOrDefault()?.Id == done) return;
        foreach (var card in missions.Children.Cast<Widget>()) card.Punch(1.08f, 0.4f);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, "NEW MISSIONS!");
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack);
    }

    private async Task ClaimMilestone(int number)
    {
        // Taken before the await, so the showcase tells of what was claimed even if the list is
        // refreshed meanwhile.
        var (milestone, reward) = (Data.mileStoneRecordList.Records[number], Data.mileStoneRecordList.Records[number].RewardItems.FirstOrDefault());
        if (await Claim(Milestone, milestone.Id) is { } gains && !IsDestroyed)
            Showcase.Open(Gain.InKit(reward?.ItemType, reward?.Id, gains), then: ShowRoadToPlayer,
                occasion: reward?.ItemType == "chest" ? "MISSION KIT UNLOCKED!" : "", from: road.StationAt(number));
    }

    /// <summary>
    /// Returns null both for a second claim of an id still under way and for a claim that brought
    /// no reply, so callers need only one test for having gained nothing.
    /// </summary>
    private async Task<IReadOnlyList<Gain>?> Claim(int kind, string id)
    {
        if (!asked.Add(id)) return null;
        var (api, tell) = (NetworkService.ApiService, Trouble.Or("Please try again after sometime"));
        var reply = kind == Mission ? await api.ClaimActivenessMissionRewardsAsync(id, kind, tell)
            : await api.ClaimActivenessMilestoneRewardsAsync(id, kind, tell);
        // Released before the reply is judged, so that a refused claim can be tried again.
        asked.Remove(id);
        if (reply == null)
        {
            // It may have been taken on another device.
            _ = MissionStateManager.Instance.Read();
            return null;
        }
        // Must come before Data.Take, as it compares the reply with the old points. From 90 to
        // 110, a milestone at 100 counts as newly reached and one at 90 does not.
        if (kind == Mission)
            AnalyticsDetail.MissionClaimed(id, reply.MissionPoints - Data.Points,
                Data.mileStoneRecordList.Records.Any(each => each.MissionPoints > Data.Points && each.MissionPoints <= reply.MissionPoints));
        else
            AnalyticsDetail.MilestoneClaimed(id,
                Data.mileStoneRecordList.Records.FirstOrDefault(each => each.Id == id)?.RewardItems.FirstOrDefault()?.DisplayName ?? "");
        var gains = AllRewardGiverAndHandler.Book(reply, kind == Mission ? RewardPlace.Mission : RewardPlace.Milestone)!;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        // Of two answers the later one may arrive first.
        Data.Take(kind == Mission, id, Math.Max(Data.Points, reply.MissionPoints));
        return gains;
    }
}
