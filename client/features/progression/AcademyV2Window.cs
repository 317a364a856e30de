using Api;
using Quorvale.Engine;
using static Quorvale.AcademyV2RewardType;

namespace Quorvale;

/// <summary>
/// The academy, where upgrades of legends teach the whole side to field. Its levels stand side by side; below them one reads how good the
/// fielders are by now.
/// </summary>
public sealed partial class AcademyV2Window : AWindowController
{
    private const int AcademyTrack = 1;

    private static readonly (AcademyV2RewardType Kind, string Name)[] Skills =
    [
        (Misfield_Attribute, "SAFE HANDS"), (Catch_Attribute, "CATCHES"), (ThrowAccuracy_Attribute, "THROWS"),
        (Infield_Direct_Hit_Attribute, "DIRECT HITS"), (Boundary_Direct_Hit_Attribute, "FROM THE ROPE"), (ThrowPower_Attribute, "AGILITY"),
    ];

    private bool isClaiming;

    private static UserSession Me => UserSession.Instance;
    private static List<AcademyMilestone> Levels => DataContainer.Instance.academyHolder.MilestoneList;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Fill();
        // The cards have to stand before one can scroll to them.
        this.After(0, () =>
        {
            if (track.Children.ElementAtOrDefault(Math.Max(0, Me.AcademyLevel - 1)) is Widget now) scroll.ScrollTo(now, 0.6f);
        });
    }

    private void Fill()
    {
        while (track.Children.Count < Levels.Count) new AcademyV2Reward(track, claimed => _ = Claim(claimed));
        for (var i = 0; i < Levels.Count; i++) ((AcademyV2Reward)track.Children[i]).SetData(Levels[i]);
        for (var i = 0; i < Skills.Length; i++)
        {
            var (now, first) = (AcademyPerks.ValueOf(Skills[i].Kind, Me.AcademyLevel) ?? 0, AcademyPerks.ValueOf(Skills[i].Kind, 1) ?? 0);
            skills[i].Show(AcademyPerks.PinOf(Skills[i].Kind), Skills[i].Name, now, now - first);
        }
    }

    private async Task Claim(int level)
    {
        if (isClaiming) return;
        isClaiming = true;
        var gains = await Me.ClaimProgressRewards(AcademyTrack, level);
        isClaiming = false;
        if (IsDestroyed) return;
        if (gains == null)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? "PLEASE TRY AGAIN AFTER SOMETIME" : "CHECK INTERNET CONNECTION");
            return;
        }
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        Fill();
    }
}
