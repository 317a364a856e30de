/*
 * Lays out the figures of one dismissed batter, all in the constructor: face, name and dismissal
 * at the left, runs and balls at the right. The labels are filled once from the record and not
 * refreshed here, so another dismissal needs a new panel.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The innings of a batter who is out, while he leaves.</summary>
public sealed class BatsmanExitController : Panel
{
    public BatsmanExitController(SceneObject parent, Dismissal innings) : base(parent, PanelKind.Float)
    {
        Name = "batsman exit";
        // At the side: in the middle somebody goes his way.
        Place = Place.BottomRight(60, 50, 840, 190);
        _ = new Image(this, "face_" + innings.Batter) { Place = Place.Left(22, 148, 148), Radius = 22 };
        // This box ends at 200 + 400 = 600, just where that of the runs begins: 840 - 40 - 200.
        _ = new Label(this, Legends.Get(innings.Batter).mCharacterName.ToUpperInvariant(), Style.Heading, Colour.White)
        {
            Place = Place.TopLeft(200, 24, 400, 56), Align = Align.Left,
        };
        _ = new Label(this, innings.InBook, Style.Strong, Colour.White) { Place = Place.TopLeft(200, 82, 460, 36), Align = Align.Left };
        _ = new Label(this, $"4s  {innings.Fours}     6s  {innings.Sixes}     Strike rate  {innings.StrikeRate:0.0}", Style.Strong, Colour.QuietOnDark)
        {
            Place = Place.TopLeft(200, 124, 500, 36), Align = Align.Left,
        };
        _ = new Label(this, innings.Runs.ToString(), Style.Hero, Colour.Sun) { Place = Place.TopRight(40, 20, 200, 100), Align = Align.Right };
        // Only exactly one ball is singular; out without facing reads "0 balls".
        _ = new Label(this, innings.Balls == 1 ? "1 ball" : $"{innings.Balls} balls", Style.Strong, Colour.White)
        {
            Place = Place.TopRight(40, 124, 200, 36), Align = Align.Right,
        };
        this.Punch(1.08f, 0.2f);
        Innings = innings;
    }

    public Dismissal Innings { get; }
}
