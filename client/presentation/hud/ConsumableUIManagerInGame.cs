using Quorvale.Engine;

namespace Quorvale;

/// <summary>Before the first ball of an innings: the boosters of both sides. Those that are in force now come forward.</summary>
public sealed class ConsumableUIManagerInGame : Widget
{
    private const float Seconds = 4.4f;

    private readonly PhysicsSceneManager match;

    public ConsumableUIManagerInGame(SceneObject parent, PhysicsSceneManager match) : base(parent, "boosters")
    {
        Place = Place.Fill();
        this.match = match;
        var (own, other) = (match.Fixture.mMyTeamData, match.Fixture.mOpponentTeamData);
        Show(own, toLeft: true, match.IsBatting);
        Show(other, toLeft: false, !match.IsBatting);
        this.After(Seconds, Leave);
        match.GamePlayStateChanged += GoOn;
    }

    /// <summary>Who has seen enough aims by now.</summary>
    private void GoOn(GamePlayState left, GamePlayState entered)
    {
        if (left == GamePlayState.eIntroductionStateConsumable) Leave();
    }

    private void Leave()
    {
        match.GamePlayStateChanged -= GoOn;
        if (!IsDestroyed) FadeTo(0, 0.3f).Then(Destroy);
    }

    private void Show(TeamDataHolder side, bool toLeft, bool isBatting)
    {
        // Below the keys of the field, or in a hall beside them.
        var (besideMap, low) = match.IsOutdoor ? (140, -310) : (360, -200);
        var row = new Row(this, "side") { Place = toLeft ? Place.Left(140, y: -60) : Place.Right(besideMap, y: low), Gap = 36 };
        Add(row, ConsumableManager.Of(side, batting: true), isBatting, toLeft);
        Add(row, ConsumableManager.Of(side, batting: false), !isBatting, toLeft);
        row.ComeFrom(toLeft ? -700 : 700, 0);
    }

    private static void Add(Row row, ConsumableType booster, bool isInForce, bool isOwn)
    {
        if (!Booster.All.TryGetValue(booster, out var told)) return;
        var tile = new RewardTile(row, told.Pin, told.Name, isInForce ? Role.Sun : null) { Opacity = isInForce ? 1 : 0.7f };
        if (!isInForce) return;
        // A name alone tells nobody what will be different now.
        _ = new Label(tile, isOwn ? told.Text : told.Against, Style.Note, Colour.White)
        {
            Place = Place.Bottom(-76, 300, 64), Wrap = true, Align = Align.Centre, Outline = 5,
        };
        tile.ScaleTo(1.5f, 0.2f).After(1.2f).Then(() => tile.ScaleTo(1.2f, 0.15f));
    }
}
