using Quorvale.Engine;

namespace Quorvale;

/// <summary>Names the ground and both sides while one flies over it, and says who bats. Then the match begins.</summary>
public sealed class StadiumIntroPanel : Widget
{
    private const float Length = 3.5f;

    private readonly Cheer title;
    private readonly SideScore ours, theirs;
    private readonly Label first;
    private readonly Panel plate;

    public StadiumIntroPanel(SceneObject? parent) : base(parent, "stadium intro")
    {
        Place = Place.Fill();
        var (tours, flow) = (DataContainer.Instance.toursData, Game.Current.Find<MatchFlow>());
        var ground = tours.CurrentTour?.stadia.ElementAtOrDefault(flow?.Stadium == StadiumType.eIndoor ? 0 : 1);
        title = new Cheer(this, flow?.Kind == MatchType.eTutorialMatch ? "TRAINING DAY" : ground?.city ?? "MATCH DAY", 150) { Place = Place.Top(90) };
        ours = new SideScore(this, true) { Place = Place.Bottom(300, 620, 96, -420) };
        theirs = new SideScore(this, false) { Place = Place.Bottom(300, 620, 96, 420) };
        new Label(this, PitchConditionsManager.GetPitchName(PitchConditionsManager.TypeOf(MatchManager.Instance.Opponent?.PitchType ?? "")), Style.Title, Colour.White)
            { Place = Place.Top(262), Outline = 6, Drop = 5 };
        new Label(this, "VS", Style.Hero, Colour.Sun) { Place = Place.Bottom(302), Outline = 7 };
        plate = new Panel(this, PanelKind.Float) { Place = Place.Bottom(150, 760, 90) };
        first = new Label(plate, "", Style.Label, Colour.White) { Place = Place.Centre(0, 0, 700) };
    }

    public void Init()
    {
        var (me, flow) = (UserSession.Instance, Game.Current.Find<MatchFlow>());
        ours.ShowMe();
        theirs.ShowOpponent();
        ours.Score = $"{Numbers.Grouped(me.Trophy)} {{cup}}";
        theirs.Score = $"{Numbers.Grouped(me.OpponentUser?.CloudData.Trophy ?? 0)} {{cup}}";
        first.Text = flow?.Side switch { PlayerState.eNone => "{coin}  THE TOSS DECIDES WHO BATS", PlayerState.eBowlingTeam => "{ball}  YOU BOWL FIRST", _ => "{bat}  YOU BAT FIRST" };
        title.Jump();
        ours.ComeFrom(-900, 0);
        theirs.ComeFrom(900, 0);
        plate.ComeFrom(0, -300);
        this.After(Length, static () => Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.GoOn));
    }
}
