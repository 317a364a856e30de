using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What is read of a ball at the sides: how fast it comes, or what kind it is, and how well it was hit.</summary>
public sealed class BallReadings(SceneObject sheet, PhysicsSceneManager match)
{
    private const string PenaltyTold = "VanishingPower";

    private readonly DeliveryPlate delivery = new(sheet), stroke = new(sheet), penalty = new(sheet);

    /// <summary>Each stands where the panel of its side was before the ball.</summary>
    public void FollowSides()
    {
        penalty.Place = match.IsBatting ? Place.TopLeft(48, 230, 490, 56) : Place.TopRight(48, 230, 490, 56);
        (stroke.Place, delivery.Place) = match.IsBatting ? (Place.TopLeft(48, 168), Place.TopRight(48, 168))
            : (Place.TopRight(48, 168), Place.TopLeft(48, 168));
    }

    public void Forget()
    {
        foreach (var plate in new[] { delivery, stroke, penalty }) plate.SetActive(false);
        Map.Speed = 0;
    }

    /// <param name="status">0 nothing, 1 an ordinary delivery with its speed, 2 a variation ball.</param>
    public void TellDelivery(int status, string icon, string variation, bool isStronger, int speed)
    {
        delivery.CancelTweens();
        Forget();
        if (status == 0 || match.IsTutorial) return;
        Map.Speed = speed;
        if (status == 1) return;
        delivery.SetActive(true);
        delivery.ShowVariation(icon, VariationBall.NameOf(match.CurrentBowler.GetCharacterData, variation), isStronger);
        delivery.Punch(1.12f, 0.25f);
        delivery.After(SecondsOfVariation, () => delivery.SetActive(false));
    }

    private const float SecondsOfVariation = 4;

    private MinimapController Map => match.mGamePlayUIController.mMinimapController;

    /// <summary>Somebody tells more of the ball than its speed. False when its name stands there, which stays.</summary>
    public bool GiveWayToFigures()
    {
        Map.Speed = 0;
        return !delivery.IsActive;
    }

    public void TellStroke(string timing, Vector4 colour, float power)
    {
        // Whoever has its readings before him needs no second ones.
        var feedback = sheet.FindBelow(ShotFeedback.Named) is ShotFeedback { IsActive: true } shown ? shown : null;
        var lost = match.ShotForce.mPenaltyPercentage;
        stroke.SetActive(feedback == null);
        // A bowler would take the praise for his own.
        stroke.Show(match.IsBatting ? timing : $"{match.Striker.GetCharacterData.mCharacterName.ToUpperInvariant()}: {timing}", power >= 100 ? "MAX POWER" : $"{power:0}% POWER", colour, isCut: lost > 0);
        penalty.SetActive(lost > 0 && feedback == null);
        if (lost <= 0) return;
        penalty.Show("SHOT SELECTION", FormattableString.Invariant($"-{lost:0.#}% PENALTY"), isCut: true);
        if (feedback == null) penalty.ComeFrom(match.IsBatting ? -540 : 540, 0);
        ExplainPenalty();
    }

    /// <summary>Once. To run is the first thing to learn of a ball that is hit.</summary>
    private void ExplainPenalty()
    {
        var hud = match.mGamePlayUIController;
        if (!match.IsBatting || Preferences.GetInt(PenaltyTold) != 0 || !hud.NewKeys.HasMet("run")) return;
        hud.Advice.Keep(() =>
        {
            Preferences.Set(PenaltyTold, 1);
            hud.inGameFeedBackPanel.FeedBackText(false, "<color=#FF6A5E>Power</color> is reduced if the shot is hit against the line of the ball", 4, isOfStroke: true);
        });
    }
}
