using Quorvale.Engine;

namespace Quorvale;

/// <summary>Stops a newcomer's first no-ball for a moment and tells what it is. Left alone it goes by itself.</summary>
public sealed class NoBallHelp : Widget
{
    private const float Longest = 12;

    private Action? closed;

    /// <param name="ranOutOfTime">The ball was bowled for him when his time was over.</param>
    public NoBallHelp(SceneObject parent, bool ranOutOfTime, Action closed) : base(parent, "no-ball help")
    {
        this.closed = closed;
        Place = Place.Fill();
        _ = new Veil(this) { Place = Place.Fill() };
        var popup = new PopupFrame(this, "NO BALL", 960, 670);
        _ = PopupHead.With(popup, Role.Opponent, "noball");
        _ = new Label(popup, (ranOutOfTime ? "Time ran out with the needle on red. That" : "You let go in the red part of the meter. That")
            + $" gives a run away, and the next ball is a free hit: the batter can only be run out. {Judge.MaxNoBallCounterToLoose} no-balls and wides in an innings lose the match.",
            Style.Body)
            { Place = Place.Top(282, 800, 200), Wrap = true };
        _ = new Button(popup, "GOT IT", OnClickNoBallAssistOkBtn, role: Role.Primary) { Place = Place.Bottom(44) };
        this.After(Longest, OnClickNoBallAssistOkBtn).InRealTime();
    }

    private void OnClickNoBallAssistOkBtn()
    {
        if (closed is not { } then) return;
        closed = null;
        Destroy();
        then();
    }
}
