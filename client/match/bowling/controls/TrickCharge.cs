using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the fair balls of an over have earned for the trick ball; beginners have none.</summary>
public sealed class TrickCharge : BowlingPart
{
    private readonly VariationBallImpactPanel plate;
    private readonly Wisp earned;

    public TrickCharge(BowlingControllerOptionF controls) : base(controls)
    {
        Gains = new Widget(controls.Object, "gains") { Place = Place.Fill(), TakesInput = false };
        plate = new VariationBallImpactPanel(Gains, "spin") { Place = Place.BottomRight(48, 112) };
        earned = new Wisp(controls.Object);
    }

    public Widget Gains { get; }

    public string NameOfTrick => VariationBall.NameOf(CurrentBowler.GetCharacterData, Needle.Meter.Class.Variation.ToUpperInvariant());

    /// <summary>How many points his ball can be charged with.</summary>
    private int Most
    {
        get
        {
            var (steps, level) = (DataContainer.Instance.balancingValueHolder, mFielderManager.mCurrentBowler!.Attribute.mCurrentCharUpgradeLevel);
            return level >= steps.Character_VariationBall_Level_Variation_6 ? 5 : level >= steps.Character_VariationBall_Level_Variation_3 ? 3 : -1;
        }
    }

    /// <summary>The first point is there from the start.</summary>
    public void Show()
    {
        var most = Most;
        plate.SetActive(most > 0);
        plate.Begin(Needle.Meter.Class.Pin, most, Innings.variationBallCounter + 1);
        // What it stands on comes in a moment.
        if (plate.ActiveSelf && !IsTutorial) Explain(most);
    }

    /// <summary>Once for each length of the bar, and not while something else is explained.</summary>
    private void Explain(int most)
    {
        var told = $"VariationBarIntro_Level{most}";
        if (Preferences.GetInt(told) != 0) return;
        Controls.After(0.6f, Say);

        void Say()
        {
            if (!plate.IsActive || VanishTextPopUp.Instance.Active) return;
            // The ball that says what he does now still rolls over the picture.
            if (VanishTextPopUp.Instance.IsCovered)
            {
                Controls.After(0.2f, Say);
                return;
            }
            Preferences.Set(told, 1);
            // Beside it stands what he reads of his ball, and close above it the field that he has chosen.
            VanishTextPopUp.Instance.ShowVanishTextPopUp(VanishingPopupItemTypes.ArrowDown, "FAIR BALLS CHARGE YOUR VARIATION BALL",
                plate.Middle + new Vector2(0, plate.Height / 2), about: plate);
            plate.Punch(1.15f, 0.3f);
        }
    }

    public void StopExplaining()
    {
        if (VanishTextPopUp.Instance.IsTelling(plate)) VanishTextPopUp.Instance.HidePopUp(VanishingPopupItemTypes.ArrowDown);
    }

    /// <summary>A fair ball: a point flies from the needle onto the plate.</summary>
    public void Earn()
    {
        if (Innings.variationBallCounter >= Most - 1) return;
        var full = ++Innings.variationBallCounter + 1;
        earned.Throw(null, Needle.Dial.Tip, 0.5f, () => plate.Middle, Theme.Current[Role.Violet].Light, () => plate.Full = full);
    }

    public void Refuse() => plate.Refuse();
    public void Empty() => plate.Empty();

    /// <summary>The trick is bowled: it begins anew.</summary>
    public void Spend()
    {
        if (Verdict.Kind == BowledAs.Trick && Most > 0) Innings.variationBallCounter = 0;
    }
}
