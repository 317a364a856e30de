using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What is written over the opening of a match: the ground, then both sides with the names of their legends. Then the match begins.</summary>
public sealed class StadiumIntroPanel : Widget
{
    private const float Wide = 600;

    private readonly Cheer title;
    private readonly GroundReport? report;
    private readonly Widget lower;
    private MatchOpening? opening;

    public StadiumIntroPanel(SceneObject? parent) : base(parent, "stadium intro")
    {
        Place = Place.Fill();
        var (tours, flow) = (DataContainer.Instance.toursData, Game.Current.Find<MatchFlow>());
        if (MatchManager.Instance.Opponent is { } opponent)
            report = new GroundReport(this, PitchConditionsManager.TypeOf(opponent.PitchType), tours.currentTourIndex, opponent.Stadium.IsIndoor() ? 0 : 1,
                opponent.Stadium.IsIndoor() ? null : Fixture.RadiusOf(opponent.Stadium)) { Place = Place.Bottom(56) };
        // Over the grass: above it the ground itself has something to say, on its big screens.
        title = new Cheer(this, flow?.Kind == MatchType.eTutorialMatch ? "TUTORIAL" : tours.CityOf(MatchManager.Instance.Opponent?.Stadium) ?? "MATCH DAY", 150)
        {
            Place = Place.Bottom(report == null ? 110 : 68 + report.Height),
        };
        if (flow?.Kind == MatchType.eEventModeMatch_TopScorer)
            _ = new Label(title, $"MATCH {TopScorerScore.Kept?.Match ?? 1}", Style.Title, Colour.Sun) { Place = Place.Top(-64), Outline = 7, Drop = 5 };
        lower = new Widget(this, "sides") { Place = Place.Fill() };
    }

    public void Init()
    {
        // A popup that closes sets the window up again, but the match opens once.
        if (opening.OrNull() != null) return;
        title.Jump();
        report?.ComeFrom(0, -300);
        opening = Game.Current.Find<MatchFlow>()?.Open();
        if (opening == null)
        {
            GoOn();
            return;
        }
        opening.SideShown += Introduce;
        opening.Finished += GoOn;
    }

    private static void GoOn()
    {
        if (Game.Current.Find<MatchFlow>()?.Kind == MatchType.eTutorialMatch) Signals.Get<TutorialSignals>().Dispatch(TutorialSignals.GroundSeen);
        else Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.GoOn);
    }

    /// <summary>Names, levels and gear of a side that stands before the camera.</summary>
    public void Introduce(TeamIntroCutscene side)
    {
        title.SetActive(false);
        report?.SetActive(false);
        foreach (var child in lower.Children.ToArray()) child.Destroy();

        var (isOurs, flow) = (!side.Team.mIsForOpponent, Game.Current.Find<MatchFlow>());
        // Between walls the boards behind it have letters, and colours like its own.
        if (MatchManager.Instance.Opponent is { } met && met.Stadium.IsIndoor())
            new Panel(lower, PanelKind.Float) { Place = Place.Top(44, 1090, 156) }.ComeFrom(isOurs ? -1400 : 1400, 0);
        var plate = new SideScore(lower, isOurs) { Place = Place.Top(70, 720, 104) };
        if (isOurs) plate.ShowMe();
        else plate.ShowOpponent();
        // Among friends nobody plays for trophies, so nobody counts them.
        if (flow is not { IsForNothing: true })
            plate.Score = $"{Numbers.Grouped(isOurs ? UserSession.Instance.Trophy : UserSession.Instance.OpponentUser?.CloudData.Trophy ?? 0)} {{cup}}";
        plate.ComeFrom(isOurs ? -900 : 900, 0);
        Show("bat", "Bat_2D_" + BatBallInfo.BatOf(side.Team), -454);
        Show("ball", "Ball_2D_" + BatBallInfo.BallOf(side.Team), 454);
        foreach (var legend in side.Legends)
        {
            var tag = new MatchIntroHud(lower) { Place = Place.BottomLeft(), Pivot = new Vector2(0.5f, 1) };
            tag.UpdateIntroHud(legend.GetCharacterData, side.Team.GetCurrentLvlAfterCap(legend.GetMyCharacterId));
            tag.Add<AtFeet>(name => name.Legend = legend);
            // As long as one looks along the row they would lie over each other.
            tag.Scale = 0;
            tag.ScaleTo(0.84f, 0.25f).With(Eases.BackOut).After((opening is { IsKnown: true } ? 0.3f : 1.1f) + 0.07f * lower.Children.Count);
        }
        var tour = DataContainer.Instance.toursData.CurrentTour;
        var isForCoins = tour is { fee: > 0 } && flow is { IsForNothing: false };
        // Beside each other: above them the legends' names hang at their feet.
        var aside = isOurs || !isForCoins ? 0 : Wide / 2 + 12;
        if (isForCoins) Say(-aside, $"{{coin}}  {Numbers.Grouped(2 * tour!.fee)} FOR THE WINNER");
        if (flow?.Kind == MatchType.eEventModeMatch_TopScorer) Say(aside, "{bat}  ONLY YOU BAT: MAKE RUNS");
        else if (!isOurs)
            Say(aside, flow?.Toss.Side switch { PlayerState.eNone => "{coin}  THE TOSS DECIDES WHO BATS",
                PlayerState.eBowlingTeam => "{ball}  YOU BOWL FIRST", _ => "{bat}  YOU BAT FIRST" });

        void Show(string pin, string picture, float x)
        {
            var gear = new GearTile(lower, pin, isOurs ? Role.Own : Role.Opponent, "")
            {
                Place = Place.Top(62, 120, 120, x), Picture = picture, TakesInput = false,
            };
            gear.ComeFrom(isOurs ? -900 : 900, 0);
        }

        void Say(float x, string words)
        {
            var plate = new Panel(lower, PanelKind.Float) { Place = Place.Bottom(50, Wide, 84, x) };
            _ = new Label(plate, words, Style.Label, Colour.White) { Place = Place.Centre(0, 0, Wide - 48) };
            plate.ComeFrom(0, -260);
        }
    }
}
