using Quorvale.Engine;

namespace Quorvale;

/// <summary>Between the innings: what was made and by whom, what it takes to win, and who does what now. It goes by itself.</summary>
public sealed class FirstInningEndPanel : Widget
{
    private readonly Label mSecondInningTimerText;
    private readonly CountDownSlider slider;
    private readonly Action then;
    private GoOnPad? pad;
    private bool isOver;

    /// <param name="isShared">Somebody at another device reads it, too.</param>
    public FirstInningEndPanel(SceneObject? parent, Scoreboard book, bool isShared, Action then) : base(parent, "innings break")
    {
        this.then = then;
        Place = Place.Fill();
        var (made, bowled, batsNext) = (book.currentBowlingTeam, book.currentBattingTeam, book.currentBattingTeam == book.myTeamStats);
        // Boards and people right behind it would be read along with the title.
        new Veil(this) { Strength = 0.4f, CatchesPointer = false, Opacity = 0 }.FadeTo(1, 0.25f);
        var title = new Cheer(this, $"{(batsNext ? "YOU NEED" : "THEY NEED")} {book.GetTarget()} TO WIN", 92) { Place = Place.Top(120) };
        title.Jump();
        var which = new Panel(this, PanelKind.Float) { Place = Place.Top(52, 280, 60) };
        _ = new Label(which, "1st Innings", Style.Label, Colour.White) { Place = Place.Centre() };
        var card = new InningsCard(this, made, bowled, isOurs: !batsNext) { Place = Place.Centre(0, -58, InningsCard.CardWidth, InningsCard.CardHeight) };
        card.ComeFrom(batsNext ? 1400 : -1400, 0);
        var next = new Panel(this, PanelKind.Float) { Place = Place.Bottom(64, 620, 84) };
        _ = new Label(next, batsNext ? "{bat}  NOW YOU BAT" : "{ball}  NOW YOU BOWL", Style.Heading, Colour.White) { Place = Place.Centre(-40) };
        mSecondInningTimerText = new Label(next, "05", Style.Heading, Colour.Sun) { Place = Place.Right(34) };
        // Five seconds are enough to read a card.
        slider = new Widget(this, "time left") { Place = Place.Bottom(36, 620, 20) }.Add<CountDownSlider>(made => made.EventToTrigger = End);
        Add<TellsSeconds>();
        if (isShared) SeenEnough.Instance.Begin();
        pad = GoOnPad.Over(this, End, isShared);
        parent?.Get<CommentaryLine>()?.MakeRoomFor(this, 96);
    }

    private void End()
    {
        if (isOver) return;
        isOver = true;
        pad.OrNull()?.Object.Destroy();
        // Gone before one reads what comes in its place.
        FadeTo(0, 0.15f).Then(Destroy);
        then();
    }

    private sealed class TellsSeconds : Component
    {
        private int shown = -1;

        protected override void OnUpdate()
        {
            var panel = (FirstInningEndPanel)Object;
            var seconds = (int)MathF.Round(MathF.Max(0, panel.slider.ActualTimeLeft));
            if (seconds != shown) panel.mSecondInningTimerText.Text = $"{shown = seconds:00}";
        }
    }
}
