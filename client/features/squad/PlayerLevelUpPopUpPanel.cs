using Quorvale.Engine;

namespace Quorvale;

/// <summary>A legend's signature shot or variation ball has made a step: what it is called, and how far it has come. He shows it meanwhile.</summary>
public sealed class PlayerLevelUpPopUpPanel : Panel
{
    private const int Steps = 5;
    private const float ClosableAfter = 1;

    private readonly TitlePlate title;
    private readonly Icon picture;
    private readonly Label text, explains;
    private readonly Row points;
    private readonly Button close;

    public PlayerLevelUpPopUpPanel(SceneObject parent, Action done) : base(parent)
    {
        Name = "level up popup";
        title = new TitlePlate(this, "") { Place = Place.Top(-34) };
        picture = new Icon(this, "bat", 170) { Place = Place.TopLeft(40, 84) };
        text = new Label(this, "", Style.Heading) { Place = Place.TopLeft(226, 84, 620, 96), Wrap = true };
        points = new Row(this) { Place = Place.TopLeft(366, 196), Gap = 10 };
        explains = new Label(this, "", Style.Body, Colour.Quiet) { Place = Place.BottomLeft(40, 32, 480, 104), Wrap = true, TextSize = 26 };
        close = new Button(this, "GREAT!", done, Engine.Role.Primary) { Place = Place.BottomRight(36, 32, 300, 104) };
        SetActive(false);
    }

    /// <param name="reached">How many of its five points it has now.</param>
    public void Open(CharacterFixedData legend, int reached)
    {
        title.Title = legend.isbatsman ? "SIGNATURE SHOT" : "VARIATION BALL";
        picture.Pin = legend.isbatsman ? "bat" : "ball";
        text.Text =
            $"{legend.mCharacterName}'S <color=#{Theme.Current[Engine.Role.Own].Deep.ToString()[3..]}>{legend.SignatureShotOrVariationBallName.ToUpperInvariant()}</color>{(reached == Steps ? " IS MAX LEVEL!" : " WAS LEVELED UP!")}";
        explains.Text = SpecialStepsPopup.WorthOf(legend.isbatsman, (reached - 1) / 2)
            + (reached == Steps ? "" : $"\nThe last two stars come at level {DataContainer.Instance.balancingValueHolder.LastStepAt(legend.isbatsman)}.");
        foreach (var star in points.Children.ToArray()) star.Destroy();
        for (var i = 0; i < Steps; i++)
        {
            var star = new Icon(points, "star", 60) { Opacity = i < reached ? 1 : 0.2f };
            if (i >= reached) continue;
            star.Scale = 0;
            star.ScaleTo(1, 0.25f).With(Eases.BackOut).After(0.35f + i * 0.12f);
        }
        SetActive(true);
        Scale = 0.7f;
        this.ScaleTo(1, 0.25f).With(Eases.BackOut);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        // Nobody taps it away before he has seen it.
        close.SetActive(false);
        this.After(ClosableAfter, () =>
        {
            close.SetActive(true);
            close.Punch(1.15f, 0.3f);
        });
    }

    /// <summary>As if the button were pressed, as soon as it can be.</summary>
    public void GoOn()
    {
        if (close.ActiveSelf) close.Click();
    }

    public void HideVariationBall()
    {
        this.CancelTweens();
        SetActive(false);
    }
}
