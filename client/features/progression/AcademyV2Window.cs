using Quorvale.Engine;

namespace Quorvale;

/// <summary>The academy after a legend has risen, or when somebody just wants to see it.</summary>
/// <param name="oldLevel">Where the academy stood before; -1 when nothing is new.</param>
/// <param name="oldXp">What it had learnt there.</param>
public sealed class AcademyV2WindowProperties(int oldLevel = -1, int oldXp = -1) : WindowProperties
{
    public int m_oldLevel { get; } = oldLevel;
    public int m_oldXp { get; } = oldXp;

    /// <summary>False until the new level has been celebrated.</summary>
    public bool fromLobby { get; set; } = oldLevel < 0;
}

/// <summary>
/// The academy, where upgrades of legends teach the whole side to field. Its levels stand side by side; whichever is touched shows what it teaches.
/// It pays nothing.
/// </summary>
public sealed partial class AcademyV2Window : AWindowController<AcademyV2WindowProperties>
{
    private const float BarTime = 0.6f, SecondsToRead = 1.6f;

    /// <summary>The card that is looked at.</summary>
    private int chosen = -1;

    private static UserSession Me => UserSession.Instance;
    private static List<Api.AcademyMilestone> Levels => DataContainer.Instance.academyHolder.MilestoneList;

    protected override void AddListeners() => Message.Subscribe<TeamChanged>(_ => { if (IsVisible && Properties is { fromLobby: true }) LookAgain(); }, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        var asked = Properties ??= new AcademyV2WindowProperties();
        // Whoever has only looked elsewhere finds the level that he has left.
        if (ComesBack && asked.fromLobby && chosen >= 0)
        {
            LookAgain();
            return;
        }
        AnalyticsDetail.AcademyVisit(hasRisen: !asked.fromLobby);
        InitRewards(asked.fromLobby ? Me.AcademyLevel : asked.m_oldLevel, asked.fromLobby ? Me.AcademyXp : asked.m_oldXp);
        // At the first level there is more to say about the next one.
        var shown = asked.fromLobby ? Math.Max(1, Me.AcademyLevel - 1) : asked.m_oldLevel - 1;
        OnClickCard(shown);
        // The cards have to stand before one can scroll to them.
        this.After(0, () => ScrollTo(shown, 0));
        if (!asked.fromLobby) this.After(0.5f, () => OnLeveUp(asked.m_oldLevel, asked.m_oldXp));
    }

    private void LookAgain()
    {
        InitRewards(Me.AcademyLevel, Me.AcademyXp);
        OnClickCard(chosen);
    }

    protected override void WhileHiding()
    {
        this.CancelTweens();
        preview.Stop();
    }

    private void InitRewards(int level, int xp)
    {
        while (track.Children.Count < Levels.Count)
        {
            var index = track.Children.Count;
            new AcademyV2Reward(track, Levels[index], () => OnClickCard(index));
        }
        foreach (var card in track.Children.Cast<AcademyV2Reward>()) card.SetData(level, xp);
    }

    private void OnClickCard(int index)
    {
        if (index < 0 || index >= track.Children.Count) return;
        chosen = index;
        foreach (var card in track.Children.Cast<AcademyV2Reward>()) card.IsChosen = false;
        var level = (AcademyV2Reward)track.Children[index];
        level.IsChosen = true;
        preview.Show(level);
        stats.UpdateAttributeDifference(Me.AcademyLevel, level.Milestone.Level);
    }

    /// <summary>A level's bar fills, the next card opens, and shows what it has brought. Whoever has risen by several levels sees one after the other.</summary>
    private void OnLeveUp(int level, int xp)
    {
        Properties!.fromLobby = true;
        if (track.Children.ElementAtOrDefault(level - 1) is not AcademyV2Reward last || track.Children.ElementAtOrDefault(level) is not AcademyV2Reward next) return;
        last.Fill(xp, DataContainer.Instance.academyHolder.GetLevelXp(level), BarTime).Then(() =>
        {
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
            var (now, isLast) = (level + 1, level + 1 >= Me.AcademyLevel);
            InitRewards(now, isLast ? Me.AcademyXp : 0);
            ScrollTo(level, 0.4f);
            next.Punch(1.35f, 0.5f);
            OnClickCard(level);
            if (!isLast)
            {
                this.After(SecondsToRead, () => OnLeveUp(now, 0));
                return;
            }
            if (now < Levels.Count) next.Fill(0, Me.AcademyXp, BarTime);
            // What it brings is read afterwards.
            var party = new Widget(Root, "new level") { Place = Place.Fill(), TakesInput = false };
            _ = new Veil(party) { Strength = 0.75f };
            new Cheer(party, $"ACADEMY LEVEL {now}!", 150) { Place = Place.Centre(0, 60) }.Jump();
            party.FadeTo(0, 0.3f).After(1.4f).Then(party.Destroy);
        });
    }

    private void ScrollTo(int index, float seconds)
    {
        if (track.Children.ElementAtOrDefault(index) is Widget card) scroll.ScrollTo(card, seconds);
    }
}
