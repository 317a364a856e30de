using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a practice has come to, with the way back and once more.</summary>
public sealed class PracticeMatchEndPanel : Widget
{
    private bool isLeaving;

    public PracticeMatchEndPanel(SceneObject? parent, FinalScore result) : base(parent, "practice end")
    {
        Place = Place.Fill();
        _ = new Room(this);
        var (plan, isBowling) = (PracticePlan.Current, PracticePlan.Current.IsBowling);
        var (runs, wickets, balls) = isBowling ? (result.TheirRuns, result.TheirWickets, result.TheirBalls) : (result.OurRuns, result.OurWickets, result.OurBalls);
        var popup = new PopupFrame(this, isBowling ? "BOWLING" : "BATTING", 980, 560);
        _ = new Label(popup, $"YOUR {(isBowling ? "BOWLING" : "BATTING")} PRACTICE HAS ENDED", Style.Label, Colour.Quiet) { Place = Place.Top(84) };
        var tiles = new Row(popup) { Place = Place.Top(150), Gap = 24 };
        foreach (var (pin, text) in new[] { ("run", $"{runs} OF\n{plan.Target} RUNS"), ("stumps", $"{wickets}\n{(wickets == 1 ? "WICKET" : "WICKETS")}"), ("ball", $"{balls}\nBALLS") })
            _ = new GainTile(tiles, pin, text) { Size = new(270, 118) };
        _ = new Label(popup, Verdict(isBowling, runs >= plan.Target, result.Forfeited), Style.Heading) { Place = Place.Top(304) };
        var buttons = new Row(popup) { Place = Place.Bottom(48), Gap = 24 };
        _ = new Button(buttons, "EXIT TO LOBBY", () => Leave(VsWindowSignals.Lobby));
        _ = new Button(buttons, "AGAIN", () => Leave(VsWindowSignals.RestartPractice), Role.Primary);
    }

    /// <summary>Its buttons work again.</summary>
    public void StayHere() => isLeaving = false;

    private static string Verdict(bool isBowling, bool isReached, bool isLeft) => (isLeft, isBowling, isReached) switch
    {
        (true, _, _) => "The nets are always open.", (_, false, true) => "You have reached your target!", (_, false, false) => "Your target waits for you.",
        (_, true, true) => "They have reached their target.", _ => "You have kept them from their target!",
    };

    private void Leave(int to)
    {
        if (isLeaving) return;
        isLeaving = true;
        Signals.Get<VsWindowSignals>().Dispatch(to);
    }
}
