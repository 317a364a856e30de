using Quorvale.Engine;

namespace Quorvale;

/// <summary>The academy after a legend has risen, or when somebody just wants to see it.</summary>
/// <param name="oldXp">What the academy had learnt before; -1 when nothing is new.</param>
public sealed class AcademyV2WindowProperties(int oldXp = -1, bool fromLobby = true) : WindowProperties
{
    public int m_oldXp { get; } = oldXp;

    /// <summary>False until the new level has been celebrated.</summary>
    public bool fromLobby { get; set; } = fromLobby;
}

/// <summary>
/// The academy, where upgrades of legends teach the whole side to field. Its levels stand side by side; whichever is touched shows what it teaches.
/// It pays nothing.
/// </summary>
public sealed partial class AcademyV2Window : AWindowController<AcademyV2WindowProperties>
{
    private const float BarTime = 0.6f;

    /// <summary>The card that is looked at.</summary>
    private int chosen = -1;

    private static UserSession Me => UserSession.Instance;
    private static List<Api.AcademyMilestone> Levels => DataContainer.Instance.academyHolder.MilestoneList;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        var asked = Properties ??= new AcademyV2WindowProperties();
        // Whoever has only looked elsewhere finds the level that he has left.
        if (ComesBack && asked.fromLobby && chosen >= 0)
        {
            InitRewards(Me.AcademyLevel, Me.AcademyXp);
            OnClickCard(chosen);
            return;
        }
        AnalyticsDetail.AcademyVisit(hasRisen: !asked.fromLobby);
        InitRewards(asked.fromLobby ? Me.AcademyLevel : Me.AcademyLevel - 1, asked.fromLobby ? Me.AcademyXp : asked.m_oldXp);
        // At the first level there is more to say about the next one.
        var shown = asked.fromLobby && Me.AcademyLevel > 1 ? Me.AcademyLevel - 1 : asked.fromLobby ? 1 : Me.AcademyLevel - 2;
        OnClickCard(shown);
        // The cards have to stand before one can scroll to them.
        this.After(0, () => ScrollTo(shown, 0));
        if (!asked.fromLobby) this.After(0.5f, OnLeveUp);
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

    /// <summary>The last level's bar fills, the next card opens, and shows what it has brought.</summary>
    private void OnLeveUp()
    {
        var (before, now) = (Me.AcademyLevel - 2, Me.AcademyLevel - 1);
        Properties!.fromLobby = true;
        if (track.Children.ElementAtOrDefault(before) is not AcademyV2Reward last || track.Children.ElementAtOrDefault(now) is not AcademyV2Reward next) return;
        last.Fill(Math.Max(0, Properties.m_oldXp), DataContainer.Instance.academyHolder.GetLevelXp(before + 1), BarTime).Then(() =>
        {
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
            InitRewards(Me.AcademyLevel, Me.AcademyXp);
            ScrollTo(now, 0.4f);
            if (Me.AcademyLevel < Levels.Count) next.Fill(0, Me.AcademyXp, BarTime);
            next.Punch(1.35f, 0.5f);
            // What it brings is read afterwards.
            var party = new Widget(Root, "new level") { Place = Place.Fill(), TakesInput = false };
            _ = new Veil(party) { Strength = 0.75f };
            new Cheer(party, $"ACADEMY LEVEL {Me.AcademyLevel}!", 150) { Place = Place.Centre(0, 60) }.Jump();
            party.FadeTo(0, 0.3f).After(1.4f).Then(party.Destroy);
            OnClickCard(now);
        });
    }

    private void ScrollTo(int index, float seconds)
    {
        if (track.Children.ElementAtOrDefault(index) is Widget card) scroll.ScrollTo(card, seconds);
    }
}
