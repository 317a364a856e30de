using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// What flies at the rope when something is to be celebrated: paper, smoke and flames by day, fireworks by night. A boundary has the
/// colours of the player's own bat, or those of the others, for it is their feast; a wicket those of the side that took it.
/// </summary>
public sealed class BoundaryShow : Component
{
    /// <summary>Metres from the rope to what stands behind it.</summary>
    private const float Behind = 3;

    private readonly Chance places = new(11);
    private Particles? paper;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        Match.BoundaryScored += Celebrate;
        Match.BallScored += CelebrateWicket;
        Match.GamePlayStateChanged += ClearTheView;
    }

    protected override void OnDestroyed()
    {
        Match.BoundaryScored -= Celebrate;
        Match.BallScored -= CelebrateWicket;
        Match.GamePlayStateChanged -= ClearTheView;
    }

    /// <summary>Whoever hurries to the next ball must see the field.</summary>
    private void ClearTheView(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eBallLoopInitiate) paper.OrNull()?.Object.Destroy();
    }

    private void RainPaper(SKColor[] colours) => (paper = Particles.Burst("PaperRain", Match.Striker.RootPosition + Vector3.UnitY * 7)).Colours = colours;

    private void Celebrate(BallResult result)
    {
        var isSix = result == BallResult.eSix;
        SKColor[] colours = Match.IsBatting
            ? [SKColor.Parse(GearLooks.Of(new BatBallInfo(Match).GetCurrentBat).Accent), Theme.Current[Role.Sun].Base, SKColors.White]
            : [Theme.Current[Role.Cherry].Base, Theme.Current[Role.Cherry].Light, SKColors.White];
        if (!Match.IsOutdoor)
        {
            // Between walls nothing burns: paper falls from the roof on the hero.
            RainPaper(colours);
            return;
        }
        // There, where one looks next, and a little around it. Who still looks where the ball went sees some of it, too.
        const float elsewhere = 12;
        var (over, crossing) = (Angles.YawOf(Stage(Match, Match.BallPosition)), Angles.YawOf(Match.BallPosition));
        if (MathF.Abs(Angles.Between(over, crossing)) > elsewhere)
            for (var i = -1; i <= 1; i++) Throw("Streamers", crossing + i * 6, 0.05f + MathF.Abs(i) * 0.09f, colours);
        for (var i = -2; i <= 2; i++) Throw("Streamers", over + i * (isSix ? 9 : 6), 0.05f + MathF.Abs(i) * 0.09f, colours);
        if (isSix)
            for (var i = -3; i <= 3; i++) Throw("Flames", over + i * 7 + 3.5f, 0.12f + (i + 3) * 0.07f);
        // It comes down on the hero as well.
        if (isSix) this.After(0.8f, () => RainPaper(colours));
        if (EnvironmentManager.Ground is { IsNight: true }) Fire(over, isSix ? 9 : 4, isSix ? 12 : 7, colours);
        else
            for (var i = -1; i <= 1; i += 2) Throw("Smoke", over + i * 13, 0.15f, colours[0]);
    }

    /// <summary>The way from the middle to those who have most reason to cheer, nearest to where the ball goes over the rope.</summary>
    public static Vector3 Stage(PhysicsSceneManager match, Vector3 crossing)
    {
        var place = Game.First<CloseFans>()?.BlockOf(match.IsBatting ? 1 : -1, crossing)?.Place ?? RopeSeat.BesideScreens(crossing, 4);
        return Vector3.Normalize(place with { Y = 0 });
    }

    /// <summary>Those who took it are celebrated all round the ground.</summary>
    private void CelebrateWicket()
    {
        if (!Match.mScoreManager.currentBallResult.IsOut() || Match.IsBatting || !Match.IsOutdoor) return;
        SKColor[] colours = [Theme.Current[Role.Sky].Base, Theme.Current[Role.Sun].Base, SKColors.White];
        for (var i = 0; i < 12; i++) Throw("Streamers", i * 30 + 15, places.Float(0, 0.35f), colours);
    }

    private void Fire(float over, int count, float highest, SKColor[] colours)
    {
        for (var i = 0; i < count; i++)
        {
            // To both sides of where the ball comes down: there one looks from.
            var place = AtRope(over + places.Float(19, 36) * (i % 2 == 0 ? 1 : -1), places.Float(5, 14));
            place.Y = places.Float(7, highest + 3) * (i % 3 == 2 ? 2.4f : 1);
            var colour = colours[i % colours.Length];
            this.After(0.2f + i * 0.18f, () =>
            {
                Particles.Burst("Firework", place).Colours = colours;
                new SceneObject("Rocket's light", Match.Object) { Position = place }
                    .Add<FireLight>(light => (light.Colour, light.Reach, light.Brightest) = (colour, 46, 1.5f));
            });
        }
    }

    private void Throw(string what, float degrees, float after, params SKColor[] colours)
    {
        var place = AtRope(degrees, Behind) with { Y = 0.2f };
        this.After(after, () =>
        {
            var thrown = Particles.Burst(what, place);
            if (what == "Flames") new SceneObject("Fire", Match.Object) { Position = place + Vector3.UnitY * 1.6f }.Add<FireLight>();
            if (colours.Length > 0) thrown.Colours = colours;
        });
    }

    private Vector3 AtRope(float degrees, float behind)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new Vector3(sin, 0, cos) * (Match.Fixture.GetCurrentStadiumSizeUnit + behind);
    }
}
