using Quorvale.Engine;

namespace Quorvale;

/// <summary>Between the innings: what was made, what it takes to win, and who does what now. It goes by itself.</summary>
public sealed class InningsBreakPanel : Panel
{
    /// <summary>Long enough to read three lines.</summary>
    public const float Seconds = 3.4f;

    public InningsBreakPanel(SceneObject? parent, Scoreboard book) : base(parent, PanelKind.Float)
    {
        Name = "innings break";
        Place = Place.Centre(0, 20, 860, 372);
        var (made, batsNext) = (book.currentBowlingTeam, book.currentBattingTeam == book.myTeamStats);
        new Label(this, batsNext ? "THEY MADE" : "YOU MADE", Style.Heading, Colour.QuietOnDark) { Place = Place.Top(34) };
        new Label(this, $"{made.totalScore}/{made.totalWickets}", Style.Hero, Colour.White) { Place = Place.Top(78) };
        new Label(this, $"{(batsNext ? "YOU NEED" : "THEY NEED")} {book.GetTarget()} TO WIN", Style.Title, Colour.Sun) { Place = Place.Top(194) };
        new Label(this, batsNext ? "{bat}  NOW YOU BAT" : "{ball}  NOW YOU BOWL", Style.Heading, Colour.White) { Place = Place.Bottom(36) };
        Scale = 0.7f;
        this.ScaleTo(1, 0.3f).With(Eases.BackOut);
        FadeTo(0, 0.3f).After(Seconds - 0.4f).Then(Destroy);
    }
}
