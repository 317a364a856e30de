using Quorvale.Engine;

namespace Quorvale;

/// <summary>A legend's signature shot or variation ball has made a step: what it is called, and how far it has come.</summary>
public sealed class PlayerLevelUpPopUpPanel : Widget
{
    private const int Steps = 5;
    private const float ClosableAfter = 1;

    private readonly PopupFrame frame;
    private readonly Icon picture;
    private readonly Label text, explains;
    private readonly Row points;
    private readonly Button close;

    public PlayerLevelUpPopUpPanel(SceneObject parent) : base(parent, "level up popup")
    {
        Place = Place.Fill();
        new Veil(this);
        new Sunburst(this, 1100) { Place = Place.Centre(0, 60) };
        frame = new PopupFrame(this, "", 960, 680);
        picture = new Icon(frame, "bat", 190) { Place = Place.Top(66) };
        text = new Label(frame, "", Style.Heading) { Place = Place.Top(262, 860, 60) };
        points = new Row(frame) { Place = Place.Top(330), Gap = 10 };
        explains = new Label(frame, "", Style.Body, Colour.Quiet) { Place = Place.Top(418, 820, 84), Wrap = true };
        close = new Button(frame, "GREAT!", Close, Role.Primary) { Place = Place.Bottom(36, 360) };
        SetActive(false);
    }

    /// <param name="reached">How many of its five points it has now.</param>
    public void Open(CharacterFixedData legend, int reached)
    {
        frame.Title = legend.isbatsman ? "SIGNATURE SHOT" : "VARIATION BALL";
        picture.Pin = legend.isbatsman ? "bat" : "ball";
        text.Text = $"{legend.mCharacterName}'S <color=#{Theme.Current[Role.Own].Deep.ToString()[3..]}>{legend.SignatureShotOrVariationBallName.ToUpperInvariant()}</color>{(reached == Steps ? " IS MAX LEVEL!" : " WAS LEVELED UP!")}";
        explains.Text = (legend.isbatsman ? $"Hit {PowerOf(legend)}% harder than at the beginning." : "The more safe balls come before it, the stronger it is.")
            + (reached == Steps ? "" : $"\nThe last two stars come at level {DataContainer.Instance.balancingValueHolder.LastStepAt(legend.isbatsman)}.");
        foreach (var star in points.Children.ToArray()) star.Destroy();
        for (var i = 0; i < Steps; i++)
        {
            var star = new Icon(points, "star", 64) { Opacity = i < reached ? 1 : 0.2f };
            if (i >= reached) continue;
            star.Scale = 0;
            star.ScaleTo(1, 0.25f).With(Eases.BackOut).After(0.35f + i * 0.12f);
        }
        SetActive(true);
        MoveToFront();
        frame.Scale = 0.7f;
        frame.ScaleTo(1, 0.25f).With(Eases.BackOut);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        // Nobody taps it away before he has seen it.
        close.IsEnabled = false;
        this.After(ClosableAfter, () => close.IsEnabled = true);
    }

    private static int PowerOf(CharacterFixedData legend) =>
        (int)MathF.Round((Tables.Get<ShotTable>("shots").SignaturePower[DataContainer.Instance.balancingValueHolder.StepOf(legend.isbatsman, legend.level)] - 1) * 100);

    public void Close() => SetActive(false);
}
