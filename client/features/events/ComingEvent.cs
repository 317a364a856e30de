using Quorvale.Engine;

namespace Quorvale;

/// <summary>A kind of event of which there is no more than the name yet.</summary>
public sealed record ComingEvent(EventTurn Turn, string Name, string Pin, string About, StadiumName Ground)
{
    public static IReadOnlyList<ComingEvent> All { get; } =
    [
        new(EventTurn.HitTheTarget, "HIT THE TARGET", "target", "It's not how far, it's where: land the ball right on the mark.", StadiumName.Outdoor_Sydney),
        new(EventTurn.Knockout, "KNOCKOUT", "bolt", "Lose and you're out. Win and you meet the next winner.", StadiumName.Outdoor_SouthAfrica),
        new(EventTurn.Tournament, "TOURNAMENT", "trophy", "Everyone plays everyone, and the table decides.", StadiumName.Outdoor_Singapore),
        new(EventTurn.Challenge, "CHALLENGE", "muscle", "One challenge for every captain, and a new one every day.", StadiumName.Outdoor_Islamabad),
    ];

    public static ComingEvent? Of(EventTurn turn) => All.FirstOrDefault(each => each.Turn == turn);
}

/// <summary>COMING SOON: it jumps in, stays for a moment and goes by itself. Until then another press changes nothing.</summary>
public sealed class ComingSoonPopup : Panel
{
    private const float SecondsToCome = 0.3f, SecondsToStay = 2, SecondsToGo = 0.3f;

    public ComingSoonPopup(SceneObject parent) : base(parent, PanelKind.Float)
    {
        Name = "coming soon";
        new Label(this, "COMING SOON", Style.Heading, Colour.Sun) { Place = Place.Centre(), Outline = 5 };
        SetActive(false);
    }

    public void Open()
    {
        if (ActiveSelf) return;
        Scale = 0;
        SetActive(true);
        this.ScaleTo(1, SecondsToCome).With(Eases.BounceOut)
            .Then(() => this.After(SecondsToStay, () => this.Tween(SecondsToGo, t => Scale = 1 - t * t).Then(() => SetActive(false))));
    }

    /// <summary>Nobody finds it half way when he comes back.</summary>
    public void Close()
    {
        this.CancelTweens();
        SetActive(false);
    }
}
