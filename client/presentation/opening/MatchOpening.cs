using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// How a match begins on the screen: over the roof into the full ground, then both sides with their legends, while the speaker says where
/// one is. The camera goes back to its flight afterwards.
/// </summary>
public sealed class MatchOpening : Component
{
    private const float FirstGround = 2.6f, FirstSide = 4.5f, KnownGround = 1.7f, KnownSide = 2.4f;

    /// <summary>Metres from the middle of the ground: each side has its picture for itself, also between walls.</summary>
    private const float Beside = 9;

    /// <summary>So long one sees a side walk before it stands.</summary>
    private const float SecondsToPlace = 0.9f;

    private TeamIntroCutscene? ours, theirs;
    private GoOnPad? pad;
    private bool isOver;

    public StadiumName Ground { get; set; }
    public TeamDataHolder? Ours { get; set; }
    public TeamDataHolder? Theirs { get; set; }
    public bool IsShared { get; set; }

    /// <summary>He has been here before: one looks only as long as one needs to read who comes.</summary>
    public bool IsKnown { get; set; }

    private float SecondsOfGround => IsKnown ? KnownGround : FirstGround;
    private float SecondsOfSide => IsKnown ? KnownSide : FirstSide;

    /// <summary>A side takes its place before the camera.</summary>
    public event Action<TeamIntroCutscene>? SideShown;

    public event Action? Finished;

    /// <param name="look">The camera that flies over the ground.</param>
    public static MatchOpening Begin(StadiumIntroCutscene look, StadiumName ground, TeamDataHolder? ours, TeamDataHolder? theirs, bool isShared, bool isKnown = false) =>
        look.Object.Add<MatchOpening>(made => (made.Ground, made.Ours, made.Theirs, made.IsShared, made.IsKnown) = (ground, ours, theirs, isShared, isKnown));

    protected override void OnCreated()
    {
        Object.Get<StadiumIntroCutscene>()!.IsEnabled = false;
        Fly(0);
        Run(Show());
        Introduce();
        if (IsShared) SeenEnough.Instance.Begin();
        pad = GoOnPad.OverFilm(Object, End, IsShared);
    }

    protected override void OnDestroyed()
    {
        ours.OrNull()?.Object.Destroy();
        theirs.OrNull()?.Object.Destroy();
        pad.OrNull()?.Object.Destroy();
        EnvironmentManager.Ground?.HallBoards?.AreNumbersQuiet = false;
    }

    private IEnumerable<Wait> Show()
    {
        var reach = Ground.IsIndoor() ? 0.5f : 1;
        // Both look into the sun: their faces are what one wants to see. Each comes to its place when the camera is there.
        var from = SecondsOfGround + (IsKnown ? 0 : SecondsToPlace);
        if (Ours != null)
        {
            ours = Place(Ours, new Vector3(14 * reach, 0, -Beside), -90);
            ours.WalkIn(from);
            from += SecondsOfSide;
        }
        if (Theirs != null)
        {
            theirs = Place(Theirs, new Vector3(14 * reach, 0, Beside), -90);
            theirs.WalkIn(from);
        }
        Object.Tween(SecondsOfGround, share => Fly(Eases.Smooth(share)));
        yield return Wait.Seconds(SecondsOfGround);
        if (ours != null)
            foreach (var wait in LookAt(ours, 1)) yield return wait;
        if (theirs != null)
            foreach (var wait in LookAt(theirs, -1)) yield return wait;
        End();
    }

    /// <summary>First what one knows this ground by, then down to the grass, where both sides come in.</summary>
    private void Fly(float share)
    {
        const float near = 30, look = 0.75f;
        var way = GroundView.Of(Ground);
        var (from, arrived,
            goal) = (GroundView.Around(way.Enter), Ground.IsIndoor() ? new Vector3(-4.2f, 2.2f, -9) : GroundView.Around(new Vector3(205, 20, 3.4f)),
            Ground.IsIndoor() ? new Vector3(8, 1.6f, -1) : new Vector3(16, 1.6f, -2));
        // Out of a corner of a hall it comes straight, over a field in a bow.
        Object.Position = Ground.IsIndoor() ? Vector3.Lerp(from, arrived, share)
            : GroundView.Around(new Vector3(way.Enter.X + Angles.Between(way.Enter.X, 205) * share,
                float.Lerp(way.Enter.Y, 20, share), float.Lerp(way.Enter.Z, 3.4f, share)));
        var first = from + Vector3.Normalize(GroundView.Around(way.Sight) - from) * near;
        Object.LookAt(Vector3.Lerp(first, goal, Eases.Smooth(MathF.Min(share / look, 1))));
        Object.Get<Camera>()!.FieldOfView = float.Lerp(50, 42, share);
    }

    private static TeamIntroCutscene Place(TeamDataHolder team, Vector3 at, float turn) =>
        new SceneObject("Line-up") { Position = at, LocalEuler = new Vector3(0, turn, 0) }.Add<TeamIntroCutscene>(made => made.Team = team);

    private IEnumerable<Wait> LookAt(TeamIntroCutscene side, int from)
    {
        var body = side.Object;
        EnvironmentManager.Ground?.HallBoards?.AreNumbersQuiet = true;
        Object.Get<Camera>()!.FieldOfView = 38;
        Object.Tween(SecondsOfSide, share =>
        {
            // When their names come, all of them are in the picture. Then one goes along their faces.
            const float asTheyCome = 0.5f, halfLine = 2.1f, almostThere = 0.5f;
            var way = Eases.CubicOut(IsKnown ? float.Lerp(almostThere, 1, share) : MathF.Min(share / asTheyCome, 1));
            var along = IsKnown ? 0 : Eases.Smooth(MathF.Max(share - asTheyCome, 0) / (1 - asTheyCome));
            var (near, beside) = (Eases.Smooth(MathF.Min(along * 2.5f, 1)), from * float.Lerp(halfLine, -halfLine, along));
            Object.Position = body.ToWorld(Vector3.Lerp(new Vector3(from * float.Lerp(3, -0.4f, way), 1.2f, float.Lerp(6, 7.9f, way)),
                new Vector3(beside, 1.1f, 5.3f), near));
            Object.LookAt(body.ToWorld(Vector3.Lerp(new Vector3(0, 1.25f, 0), new Vector3(beside, 1.15f, 0), near)));
        });
        // The ground belongs to the player: it cheers his legends, and is curious about the others.
        SoundManager.Instance.PlaySFXSound(side == ours ? CrowdChearupSounds.CrowdBoundary : CrowdChearupSounds.CrowdOo);
        SideShown?.Invoke(side);
        yield return Wait.Seconds(SecondsOfSide);
        // Nobody pops away while he is seen: the next picture is somewhere else.
        body.SetActive(false);
    }

    /// <summary>Where one is, what is played, and who comes: each line when the one before is over.</summary>
    private void Introduce()
    {
        var sounds = SoundManager.Instance;
        var chance = Game.Current.LookChance;
        var ground = Ground == StadiumName.Outdoor_Sydney ? CommentarySounds.Commentary_StadiumIntro_Outdoor_Syndey
            : Enum.TryParse<CommentarySounds>($"Commentary_StadiumIntro_{Ground}", out var own) ? own
            : CommentarySounds.Commentary_StadiumIntro_Outdoor_Mumbai;
        if (Game.Current.Find<MatchFlow>() is { Kind: MatchType.eEventModeMatch_TopScorer } && TopScorerScore.Kept is { } entry)
            ground = entry.Match switch
            {
                1 => CommentarySounds.Commentary_EventMode_FirstMatch,
                2 => CommentarySounds.Commentary_EventMode_SecondMatch,
                _ => CommentarySounds.Commentary_EventMode_ThirdMatch,
            };
        var match = chance.Pick(UserSession.Instance.MatchPlayed == 1
            ? [CommentarySounds.Commentary_Two_OverMatch_V1, CommentarySounds.Commentary_Two_OverMatch_V2]
            : new[]
            {
                CommentarySounds.Commentary_StadiumIntro_1, CommentarySounds.Commentary_StadiumIntro_2, CommentarySounds.Commentary_StadiumIntro_3,
                CommentarySounds.Commentary_Two_OverMatch_V1, CommentarySounds.Commentary_Two_OverMatch_V2,
            });
        var sides = chance.Pick(new[] { CommentarySounds.Commentary_TeamIntro_1, CommentarySounds.Commentary_TeamIntro_2 });
        Say(ground, 0, () => Say(match, chance.Float(0.5f, 1), () => Say(sides, chance.Float(0.5f, 1), null)));

        void Say(CommentarySounds line, float delay, Action? then)
        {
            if (!isOver) sounds.PlaySFXSound(line, delay, then);
        }
    }

    private void End()
    {
        if (isOver) return;
        isOver = true;
        StopRoutines();
        Object.CancelTweens();
        Object.Get<StadiumIntroCutscene>()!.IsEnabled = true;
        var told = Finished;
        Destroy();
        told?.Invoke();
    }
}
