using Quorvale.Engine;

namespace Quorvale;

public sealed partial class MatchEndPanel
{
    private Cheer headline = null!;
    private SideScore ours = null!, theirs = null!;
    private Row gains = null!;

    /// <summary>What decided it, unless the runs did.</summary>
    private static string HowText => GameFlowManager.Instance.mGameWinThrough switch
    {
        GameWinThrough.eWinbyDrawMostBoundaries => "A TIE, DECIDED BY MORE BOUNDARIES",
        GameWinThrough.eWinbyDrawMostSixes => "A TIE, DECIDED BY MORE SIXES",
        GameWinThrough.eWinbyDrawLeastDotBalls => "A TIE, DECIDED BY FEWER DOT BALLS",
        GameWinThrough.eWinbyDrawLeastWicketsLost => "A TIE, DECIDED BY FEWER WICKETS LOST",
        GameWinThrough.eWinbyDrawHighestIndivisualScore => "A TIE, DECIDED BY THE BEST SINGLE SCORE",
        GameWinThrough.eWinByExceedExtraBalls or GameWinThrough.eLossByExceedExtraBalls => "TOO MANY WRONG BALLS",
        GameWinThrough.eLossBySelfForfeited => "YOU LEFT THE FIELD",
        GameWinThrough.eWinByOpponentForfeited => "THEY LEFT THE FIELD",
        _ => "",
    };

    private void Build(FinalScore result)
    {
        const float west = -355, east = 547;
        new VersusRoom(this, 0.62f);
        if (result.Won) new Confetti(this);
        headline = new Cheer(this, result.Won ? "YOU WIN!" : "YOU LOSE!") { Place = Place.Top(42, x: west) };
        new Label(this, HowText, Style.Label, Colour.White) { Place = Place.Top(250, x: west), Outline = 6 };
        var pad = new Panel(this) { Place = Place.Top(676, 880, 214, west) };
        gains = new Row(pad) { Place = Place.Bottom(28), Gap = 24 };
        ours = new SideScore(this, true) { Place = Place.Top(628, x: west) };
        theirs = new SideScore(this, false) { Place = Place.Top(628, x: east) };
        var right = new Row(this) { Place = Place.BottomRight(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom) };
        new Button(right, "EXIT TO LOBBY", OnClickLobby, Role.Plain) { Style = Style.Label };
        new Button(right, Tour is { } tour ? $"NEXT MATCH {{coin}} {Numbers.Grouped(tour.fee)}" : "AGAIN", OnClickNextMatch, Role.Primary) { Size = new(480, 0), Name = "next match" };
    }
}
