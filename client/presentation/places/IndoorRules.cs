using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Shows a player how one scores under a roof, before one of his first matches there: the camera goes from board to board, and each
/// says what it is worth. A press goes on.
/// </summary>
public sealed partial class IndoorRules : Component
{
    private const float Seconds = 3.4f, Ease = 2.6f, Away = 25, BallSize = 6, Flight = 0.6f;

    private static readonly Vector3 Entrance = new(0, 6, -22), WholeArena = new(0, 6, 20);

    private (Vector3 From, Vector3 To) seen = (Entrance, WholeArena), wanted = (Entrance, WholeArena);
    private Canvas sheet = null!;
    private Cheer title = null!;
    private Panel plate = null!;
    private Label words = null!;
    private bool isPressed;

    /// <summary>Has told everything.</summary>
    public event Action? Finished;

    public string Layout { get; private set; } = "";

    /// <param name="ours">Some of both sides show what is meant.</param>
    public static IndoorRules Of(StadiumName arena, TeamDataHolder ours, TeamDataHolder theirs)
    {
        var flight = new SceneObject("Indoor rules") { Tag = "MainCamera" };
        flight.Add<Camera>(static camera => camera.FieldOfView = 46);
        return flight.Add<IndoorRules>(rules => (rules.Layout, rules.ours, rules.theirs) = (StadiumManager.ArenaLayoutOf(arena), ours, theirs));
    }

    protected override void OnCreated()
    {
        // Not below the camera: it would turn with it.
        sheet = new Canvas("Rules");
        // On the grass: above it one reads the boards.
        title = new Cheer(sheet, "INDOOR RULES", 120) { Place = Place.Bottom(246) };
        plate = new Panel(sheet, PanelKind.Float) { Place = Place.Bottom(110, 1180, 116) };
        words = new Label(plate, "", Style.Title, Colour.White) { Place = Place.Centre(0, 0, 1120) };
        _ = new GoOnWord(sheet) { Place = Place.Bottom(52) };
        _ = new Button(sheet, "SKIP", End, Role.Plain)
        {
            Style = Style.Label, Place = Place.BottomRight(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom, 220, 88),
        };
        Game.Service<Canvases>().Pointers.PressedAnywhere += Press;
        PutPeople();
        Look();
        Run(Tell());
    }

    protected override void OnDestroyed()
    {
        sheet.Destroy();
        people.Destroy();
        Game.Service<Canvases>().Pointers.PressedAnywhere -= Press;
    }

    protected override void OnUpdate()
    {
        var share = 1 - MathF.Exp(-Ease * Time.RealDelta);
        seen = (Vector3.Lerp(seen.From, wanted.From, share), Vector3.Lerp(seen.To, wanted.To, share));
        Look();
        if (Game.Current.Host.KeysPressed.Contains(Key.Space) || Game.Current.Host.KeysPressed.Contains(Key.Enter)) isPressed = true;
    }

    private void Look()
    {
        Object.Position = seen.From;
        Object.LookAt(seen.To);
    }

    private void Press(Vector2 at) => isPressed = true;

    private IEnumerable<Wait> Tell()
    {
        var (boards, told) = (Tables.Get<ArenaTable>("arena").Zones(Layout).ToArray(), new HashSet<BallResult>());
        SoundManager.Instance.PlaySFXSound(SoundLibary.CommentarySounds.Commentary_IndoorScoreZoneIntro1);
        foreach (var wait in Say("NO ROPE IN HERE: YOU SCORE OFF THE WALLS")) yield return wait;
        title.FadeTo(0, 0.3f).InRealTime();
        foreach (var (worth, text) in new[]
        {
            (BallResult.eSix, "HIT A BOARD AND TAKE ITS NUMBER: 6 RUNS!"), (BallResult.eRun1, "THE NEAREST BOARDS PAY LITTLE"),
            (BallResult.eSix, "FAR AND HIGH PAYS MOST: FIND A WAY PAST THE FIELDERS"),
            (BallResult.eMinus1, "BUT BEWARE: SOME BOARDS TAKE RUNS AWAY"),
        })
        {
            // The far end first: there the boards are in front of the batter. What pays most comes twice: once along the ground, and once high up.
            var alike = boards.Where(board => board.Result == worth).OrderByDescending(static board => board.Direction).ToArray();
            if (alike.Length == 0) continue;
            var board = told.Add(worth) ? alike[0] : alike.Where(other => other.Direction == alike[0].Direction).MaxBy(static other => other.Where.Y);
            var at = Face(board.Direction, board.Where);
            if (worth == BallResult.eSix) SoundManager.Instance.PlaySFXSound(SoundLibary.CommentarySounds.Commentary_IndoorScoreZoneIntro2);
            foreach (var wait in Say(text, () => Hit(at, worth))) yield return wait;
        }
        wanted = BesideCatcher;
        foreach (var wait in Say("CAUGHT OFF A BOARD? YOU'RE OUT", Catch)) yield return wait;
        wanted = BelowGallery;
        foreach (var wait in Say("UP THERE THE CROWD KEEPS IT: SAFE RUNS!", HitGallery)) yield return wait;
        wanted = BesidePitch;
        foreach (var wait in Say("RUNS BETWEEN THE WICKETS COUNT, TOO", RunAcross)) yield return wait;
        End();
    }

    /// <summary>He has heard it all, or knows it.</summary>
    private void End()
    {
        StopRoutines();
        var told = Finished;
        Finished = null;
        told?.Invoke();
    }

    private IEnumerable<Wait> Say(string text, Action? shows = null)
    {
        words.Text = text;
        plate.Punch(1.06f, 0.2f);
        isPressed = false;
        for (var (from, told) = (Time.RealNow, false); Time.RealNow < from + Seconds && !isPressed;)
        {
            // Not before the camera is there.
            if (!told && Time.RealNow > from + 1)
            {
                told = true;
                shows?.Invoke();
            }
            yield return Wait.NextFrame;
        }
    }

    private void Hit(Vector3 board, BallResult worth) => Throw(Object.Position - Vector3.UnitY * 2.5f, board, Flight, ball =>
    {
        ball.Destroy();
        Answer(worth, board);
    });

    private static void Answer(BallResult worth, Vector3 board)
    {
        BallPositionDetermine.ShowImpact(worth, board);
        SoundManager.Instance.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.BallHitOnScoreZone);
    }

    /// <summary>Looks at a board from the middle of the arena. The highest ones go on among the people above them.</summary>
    private Vector3 Face(int direction, Vector3 board)
    {
        var into = direction switch { 0 => Vector3.UnitX, 1 => -Vector3.UnitX, 2 => Vector3.UnitZ, _ => -Vector3.UnitZ };
        var at = board with { Y = MathF.Min(board.Y, 7) } + into;
        wanted = (at with { Y = 4 } + into * Away, at with { Y = 4.5f });
        return at;
    }
}
