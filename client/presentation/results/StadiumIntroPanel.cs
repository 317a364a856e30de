using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What is written over the opening of a match: the ground, then both sides with the names of their legends. Then the match begins.</summary>
public sealed class StadiumIntroPanel : Widget
{
    private readonly Cheer title;
    private readonly Label pitch;
    private readonly Widget lower;

    public StadiumIntroPanel(SceneObject? parent) : base(parent, "stadium intro")
    {
        Place = Place.Fill();
        var (tours, flow) = (DataContainer.Instance.toursData, Game.Current.Find<MatchFlow>());
        var ground = tours.CurrentTour?.stadia.ElementAtOrDefault(flow?.Stadium == StadiumType.eIndoor ? 0 : 1);
        title = new Cheer(this, flow?.Kind == MatchType.eTutorialMatch ? "TRAINING DAY" : ground?.city ?? "MATCH DAY", 150) { Place = Place.Top(90) };
        pitch = new Label(this, PitchConditionsManager.GetPitchName(PitchConditionsManager.TypeOf(MatchManager.Instance.Opponent?.PitchType ?? "")), Style.Title, Colour.White)
            { Place = Place.Top(262), Outline = 6, Drop = 5 };
        lower = new Widget(this, "sides") { Place = Place.Fill() };
    }

    public void Init()
    {
        title.Jump();
        if (Game.Current.Find<MatchFlow>()?.Open() is not { } opening)
        {
            GoOn();
            return;
        }
        opening.SideShown += Introduce;
        opening.Finished += GoOn;
    }

    private static void GoOn() => Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.GoOn);

    private void Introduce(LineUp side)
    {
        title.SetActive(false);
        pitch.SetActive(false);
        foreach (var child in lower.Children.ToArray()) child.Destroy();

        var (isOurs, flow) = (!side.Team.mIsForOpponent, Game.Current.Find<MatchFlow>());
        var plate = new SideScore(lower, isOurs) { Place = Place.Top(70, 720, 104) };
        if (isOurs) plate.ShowMe();
        else plate.ShowOpponent();
        plate.Score = $"{Numbers.Grouped(isOurs ? UserSession.Instance.Trophy : UserSession.Instance.OpponentUser?.CloudData.Trophy ?? 0)} {{cup}}";
        plate.ComeFrom(isOurs ? -900 : 900, 0);
        foreach (var legend in side.Legends)
            new Label(lower, legend.Data.mCharacterName.ToUpperInvariant(), Style.Strong, Colour.White) { Place = Place.BottomLeft(), Pivot = new Vector2(0.5f, 1), Outline = 5 }
                .Add<AtFeet>(name => name.Legend = legend);
        if (isOurs) return;
        var first = flow?.Side switch { PlayerState.eNone => "{coin}  THE TOSS DECIDES WHO BATS", PlayerState.eBowlingTeam => "{ball}  YOU BOWL FIRST", _ => "{bat}  YOU BAT FIRST" };
        var word = new Panel(lower, PanelKind.Float) { Place = Place.Bottom(50, 760, 84) };
        _ = new Label(word, first, Style.Label, Colour.White) { Place = Place.Centre(0, 0, 700) };
        word.ComeFrom(0, -260);
    }
}
