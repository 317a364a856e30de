/*
 * Keeps the score board of the ground in step with the match by swapping the board's Paint between
 * the score and a short shout. A change of play state finds the board, a wanted billboard puts a
 * shout on it, and OnUpdate brings the score back once the shout has run out. The field shown
 * holds the score last handed to the painter; -1 runs in it mark the picture as stale and force a
 * new one.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Writes the score on the big board of the ground, and shouts when something happens.</summary>
public sealed class StadiumBoard : Component
{
    private const float SecondsOfShout = 3;

    private Board? board;
    /// <summary>
    /// The -1 makes even a score of 0/0 count as a change, so the first one gets painted.
    /// </summary>
    private (int Runs, int Wickets, int Balls, int Needs) shown = (-1, 0, 0, 0);
    private Tween? shout;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        Match.BillboardWanted += Shout;
        Match.GamePlayStateChanged += Look;
    }

    protected override void OnDestroyed()
    {
        Match.BillboardWanted -= Shout;
        Match.GamePlayStateChanged -= Look;
    }

    protected override void OnUpdate()
    {
        if (board == null) return;
        var batting = Match.Innings.GetScoreHolderOfBattingTeam;
        var now = (batting.mTotalScore, batting.mTotalWickets, Match.Innings.ballCounter, Match.Innings.mRequiredRunToWin);
        // While a shout is up, shown stays untouched, so runs scored meanwhile still differ from
        // it when the shout ends.
        if (shout is { IsDone: false } || shown == now) return;
        shown = now;
        board.Paint = PaintScore;
    }

    /// <summary>The ground may have been built after the match.</summary>
    private void Look(GamePlayState left, GamePlayState entered)
    {
        if (board == null && entered == GamePlayState.eBallLoopInitiate && Game.All<PlaceView>().FirstOrDefault(static place => place.ScoreBoard != null) is { } place)
            (board, shown.Runs) = (place.ScoreBoard, -1);
    }

    private void Shout(string what)
    {
        var (words, role) = what switch
        {
            "eBoundarySix" => ("SIX!", Role.Primary),
            "eBoundaryFour" => ("FOUR!", Role.Primary),
            "eOutBowled" => ("BOWLED!", Role.Cherry),
            "eOutCatch" => ("CAUGHT!", Role.Cherry),
            "eOutRunout" => ("RUN OUT!", Role.Cherry),
            "eOutStumped" => ("STUMPED!", Role.Cherry),
            "eNoBall" => ("NO BALL", Role.Violet),
            "eWideBall" => ("WIDE", Role.Violet),
            "eFreeHit" => ("FREE HIT!", Role.Primary),
            "ePowerplay" => ("POWER PLAY", Role.Sun),
            "eExtraRuns" => ("BONUS RUNS", Role.Sun),
            "eFogball" => ("FOGGY FIELD", Role.Violet),
            "eGreenMeter" => ("NO NO-BALLS", Role.Violet),
            "eAbility" => (Match.ShownAbility.ToUpperInvariant(), Role.Violet),
            _ => ("", Role.Sky),
        };
        // Moments without words, and an ability with an empty name, leave the board and a running
        // shout as they are.
        if (words == "" || board == null) return;
        shout?.Cancel();
        board.Paint = (pen, box) =>
        {
            using var ground = Pen.Down(box, pen.Theme[role].Light, pen.Theme[role].Deep);
            pen.Canvas.DrawRect(box, ground);
            pen.Text(words, box.MidX, box.MidY, Style.Cheer, SKColors.White, Align.Centre, box.Width * 0.9f, box.Height * 0.72f, pen.Ink, box.Height * 0.045f, box.Height * 0.04f);
        };
        // Without the -1 the words would stay up until the score next changed, since OnUpdate
        // skips a score equal to shown.
        shout = this.After(SecondsOfShout, () => shown.Runs = -1);
    }

    /// <summary>
    /// Places are shares of the box's width and height counted from zero, so this relies on a box
    /// that begins at 0, 0.
    /// </summary>
    private void PaintScore(Pen pen, SKRect box)
    {
        using var ground = Pen.Down(box, new SKColor(24, 42, 102), new SKColor(12, 22, 62));
        pen.Canvas.DrawRect(box, ground);
        var (runs, wickets, balls, needs) = shown;
        var (large, small, sun) = (box.Height * 0.62f, box.Height * 0.2f, pen.Theme[Role.Sun].Base);
        pen.Text($"{runs}/{wickets}", box.Width * 0.3f, box.MidY, Style.Cheer, SKColors.White, Align.Centre, box.Width * 0.5f, large);
        pen.Text("OVERS", box.Width * 0.74f, box.Height * 0.2f, Style.Heading, sun, Align.Centre, box.Width * 0.4f, small);
        // Whole overs, then balls of the current one: 27 balls read 4.3.
        pen.Text($"{balls / 6}.{balls % 6}", box.Width * 0.74f, box.Height * 0.47f, Style.Hero, SKColors.White, Align.Centre, box.Width * 0.4f, box.Height * 0.32f);
        pen.Text(needs > 0 ? $"{needs} TO WIN" : "QUORVALE", box.Width * 0.74f, box.Height * 0.8f, Style.Heading, sun, Align.Centre, box.Width * 0.44f, small);
    }
}
