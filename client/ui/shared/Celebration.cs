using Quorvale.Engine;

namespace Quorvale;

/// <summary>What has just been bought is cheered where it was chosen, so that it can be used at once.</summary>
public static class Celebration
{
    public static void Bought(SceneObject over, string name, float height)
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        GenericToastMsg.Instance.ShowToast(ToastIcon.Gift, $"{name.ToUpperInvariant()} PURCHASED");
        var party = new Widget(over, "bought") { Place = Place.Fill(), TakesInput = false };
        _ = new Confetti(party);
        new Cheer(party, "YOURS!", 150) { Place = Place.Top(height) }.Jump();
        party.FadeTo(0, 0.3f).After(1.9f).Then(party.Destroy);
    }
}
