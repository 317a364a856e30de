using System.Globalization;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Writes the score on the big board of the ground; while a ball is played it stands over the field anyway, and the board is quiet. When something
/// happens, it shouts, and the boards round the field with it.
/// </summary>
public sealed class ScorebardDisplayUI : Component
{
    private const float SecondsOfShout = 3;
    private const string Need = "eDynamicTargetNeed";

    private IReadOnlyList<Board> boards = [];
    private BoundaryBoardManager? ring;
    private (int Runs, int Wickets, int Balls, int Needs) shown = (-1, 0, 0, 0);
    private bool wasPlayed;
    private string named = "";
    private Tween? shout;
    private string? tellsNeed;

    public PhysicsSceneManager Match { get; set; } = null!;

    private bool IsPlayed => Match.mCurrentGamePlayState is >= GamePlayState.eBallLoopInitiate and < GamePlayState.eDroneUmpireState;

    private Chance Chance => field ??= Match.Chance.Beside(17);

    protected override void OnCreated()
    {
        Match.BillboardWanted += Shout;
        Match.GamePlayStateChanged += Look;
        Match.GameStateChanged += Turn;
    }

    protected override void OnDestroyed()
    {
        Match.BillboardWanted -= Shout;
        Match.GamePlayStateChanged -= Look;
        Match.GameStateChanged -= Turn;
    }

    protected override void OnUpdate()
    {
        if (boards.Count == 0) return;
        if (ring.OrNull() is { } lamps) lamps.ShowsAbility = Match.mAbilityManager.IsAbilityWasTriggered();
        var now = Match.mScoreManager.OnBoards;
        // A newcomer names his squad while he stands on the ground.
        if (shout is { IsDone: false } || (shown == now && wasPlayed == IsPlayed && named == UserSession.Instance.Username)) return;
        if (shown != now) KeepNeedTrue(now.Needed, Match.Fixture.mOverLimit * Judge.BallsOfOver - now.Balls);
        (shown, wasPlayed, named) = (now, IsPlayed, UserSession.Instance.Username);
        Paint(wasPlayed ? PaintName : DisplayScore);
        if (!wasPlayed || Match.IsOutdoor) return;
        // In a hall what a chase still needs stands before the right one, and the target of a practice before the left one: neither could be read.
        if (now.Needed > 0) boards[^1].Paint = PaintGround;
        if (Match.Innings.HasPracticeGoal) boards[0].Paint = PaintGround;
    }

    /// <summary>The ground may have been built after the match.</summary>
    private void Look(GamePlayState left, GamePlayState entered)
    {
        if (boards.Count == 0 && entered == GamePlayState.eBallLoopInitiate
            && Game.All<EnvironmentManager>().FirstOrDefault(static place => place.ScoreBoards.Count > 0) is { } place)
            (boards, ring, shown.Runs) = (place.ScoreBoards, place.m_BoundaryBoardManager, -1);
    }

    private void Shout(string moment)
    {
        if (FlavourRelatedData.GetFlavourTextAndColor(moment) is not { } told) return;
        var gaps = FlavourRelatedData.GapsOf(moment, Match);
        var line = Chance.Pick(told.Words);
        tellsNeed = moment.StartsWith(Need, StringComparison.Ordinal) ? line : null;
        ring.OrNull()?.ShowTextAndAnimate(string.Format(CultureInfo.InvariantCulture, line, gaps), told.IsCall ? Theme.Current[told.Role].Base : null, told.Seconds);
        if (told.Big is null || boards.Count == 0) return;
        var words = string.Format(CultureInfo.InvariantCulture, told.Big, gaps);
        shout?.Cancel();
        Paint((pen, box) =>
        {
            using var ground = Pen.Down(box, pen.Theme[told.Role].Light, pen.Theme[told.Role].Deep);
            pen.Canvas.DrawRect(box, ground);
            pen.Text(words, box.MidX, box.MidY, Style.Cheer, SKColors.White, Align.Centre, box.Width * 0.9f, box.Height * 0.72f, pen.Ink,
                box.Height * 0.045f, box.Height * 0.04f);
        });
        shout = this.After(SecondsOfShout, () => shown.Runs = -1);
    }

    private void Paint(Action<Pen, SKRect> picture)
    {
        foreach (var board in boards) board.Paint = picture;
    }

    /// <summary>Round the field runs what is still needed, and from how many balls: the ball that has just been called is one of them no more.</summary>
    private void KeepNeedTrue(int needed, int ballsLeft)
    {
        if (tellsNeed is not { } line || ring.OrNull() is not { } lamps) return;
        if (needed > 0 && ballsLeft > 0) lamps.ShowTextAndAnimate(string.Format(CultureInfo.InvariantCulture, line, FlavourRelatedData.GapsOf(Need, Match)), null, 0);
        else lamps.ResetBoundaryBoardTextAndColor();
    }

    /// <summary>The winner's name stands there when all is over; a new innings begins with clean boards.</summary>
    private void Turn(GameState left, GameState entered)
    {
        if (entered == GameState.eFirstInningOver) ring.OrNull()?.ResetBoundaryBoardTextAndColor();
        else if (entered == GameState.eMatchFinish && Match.Fixture.HasWinner) Shout("eWin");
    }

    /// <summary>Of the side that bats.</summary>
    private string Side => (Match.IsBatting ? UserSession.Instance.Username
        : Match.Fixture.OtherName ?? UserSession.Instance.GetOpponentPlayerName) is { Length: > 0 } name ? name.ToUpperInvariant() : "QUORVALE";

    private static void PaintGround(Pen pen, SKRect box)
    {
        using var ground = Pen.Down(box, new SKColor(24, 42, 102), new SKColor(12, 22, 62));
        pen.Canvas.DrawRect(box, ground);
    }

    private void PaintName(Pen pen, SKRect box)
    {
        PaintGround(pen, box);
        // A board is large: a long name stands there in smaller letters, but whole.
        var (room, large) = (box.Width * 0.88f, box.Height * 0.34f);
        pen.Text(Side, box.MidX, box.MidY, Style.Heading, pen.Theme[Role.Sun].Base, Align.Centre,
            size: MathF.Min(large, large * room / pen.Measure(Side, Style.Heading, large)));
    }

    private void DisplayScore(Pen pen, SKRect box)
    {
        PaintGround(pen, box);
        var (runs, wickets, balls, needs) = shown;
        var (large, small, sun) = (box.Height * 0.62f, box.Height * 0.2f, pen.Theme[Role.Sun].Base);
        pen.Text($"{runs}/{wickets}", box.Width * 0.3f, box.MidY, Style.Cheer, SKColors.White, Align.Centre, box.Width * 0.5f, large);
        pen.Text("OVERS", box.Width * 0.74f, box.Height * 0.2f, Style.Heading, sun, Align.Centre, box.Width * 0.4f, small);
        pen.Text(OverCount.Text(balls), box.Width * 0.74f, box.Height * 0.47f, Style.Hero, SKColors.White, Align.Centre,
            box.Width * 0.4f, box.Height * 0.32f);
        pen.Text(needs > 0 ? $"{needs} TO WIN" : Side, box.Width * 0.74f, box.Height * 0.8f, Style.Heading, sun, Align.Centre,
            box.Width * 0.44f, small);
    }
}
