using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Parts of the field add runs to a ball that comes there.</summary>
public sealed class ConsumableBatting_ScoreAddingZone : ConsumableEffect
{
    private readonly List<SceneObject> signs = [];
    private BonusZone[] zones = [];
    private bool mIsCheckInUpdate;
    private int earned;
    private Vector2? before;

    public override BallWorth ForScore(BallWorth own) => own with { Bonus = own.Bonus + earned };
    public override HitBall ForHitBall(HitBall own) => own with { Zones = zones };

    public override void TriggerConsumable()
    {
        var table = Tables.Get<ConsumableTable>("consumables");
        zones = Match.IsOutdoor ? [.. table.Outdoor.Select(zone => zone.Stretched(Match.Fixture.GetCurrentStadiumSizeUnit / 60))] : table.Indoor;
        foreach (var zone in zones)
        {
            new SceneObject("Bonus zone", Object).Add<BonusZoneLook>(look => look.Zone = zone);
            var sign = new SceneObject("Bonus runs", Object) { Position = new Vector3(zone.Middle.X, 2.4f, zone.Middle.Y) };
            // On a plate of its own: before the numbers of a wall one could read neither.
            sign.Add<Board>(board => (board.Size, board.UnitsPerMetre, board.FacesCamera, board.Nearest, board.Paint) =
                (new(3.6f, 2.4f), 40, true, 6, (pen, box) =>
            {
                pen.Plate(Pen.Grow(box, -4), 22, pen.Ink);
                pen.Plate(Pen.Grow(box, -10), 18, pen.Theme[Role.Sun].Base);
                pen.Text($"+{zone.Runs}", box.MidX, box.MidY, Style.Title, pen.Ink, Align.Centre, size: 72);
            }));
            sign.Add<StaysWhole>();
            signs.Add(sign);
        }
        Match.mGamePlayUIController.mMinimapController.BonusZones = zones;
    }

    public override void DeleteConsumable() => Match.mGamePlayUIController.mMinimapController.BonusZones = [];

    /// <summary>Each ball can earn them anew, however soon it is bowled.</summary>
    public override void On(GamePlayState state)
    {
        if (state == GamePlayState.eBallLoopInitiate) (mIsCheckInUpdate, earned, before) = (true, 0, null);
        // When somebody has the ball, a number beside him would read as what it has brought.
        foreach (var sign in signs) sign.SetActive(state is >= GamePlayState.eBallLoopInitiate and <= GamePlayState.eBallInField
            and not (GamePlayState.eTriggerBattingAbility or GamePlayState.eTriggerBowlingAbility));
    }

    /// <summary>
    /// One zone counts in each ball: the first to which it was hit; a throw adds nothing. All of its way is looked at, for
    /// between two pictures it can cross a corner.
    /// </summary>
    protected override void OnUpdate()
    {
        if (!mIsCheckInUpdate || Match.Chase.mIsTrajectoryForOverThrow
            || Match.mCurrentGamePlayState is < GamePlayState.eBallInField or >= GamePlayState.eFielderThrowBall)
            return;
        var ball = new Vector2(Match.BallPosition.X, Match.BallPosition.Z);
        var (from, steps) = (before ?? ball, MathF.Ceiling(Vector2.Distance(before ?? ball, ball) / 0.1f) + 1);
        before = ball;
        for (var step = 1; step <= steps && mIsCheckInUpdate; step++)
        {
            var at = Vector2.Lerp(from, ball, step / steps);
            if (Array.Find(zones, zone => zone.Holds(at)) is { } reached) (mIsCheckInUpdate, earned) = (false, reached.Runs);
        }
    }

    /// <summary>Cut off by the edge of the picture a plus would read as a minus: whoever waits for the ball sees the sign beside its place then.</summary>
    private sealed class StaysWhole : Component
    {
        private const float HalfWidth = 2.2f, Farthest = 8;

        private Vector3 home;

        protected override void OnCreated() => home = Object.Position;

        protected override void OnLateUpdate()
        {
            Object.Position = home;
            if (Camera.Main is not { } camera) return;
            var at = camera.Object.ToLocal(home);
            var room = at.Z * camera.Rise * camera.Aspect - HalfWidth;
            var beyond = MathF.Abs(at.X) - room;
            if (at.Z > 0 && room > 0 && beyond is > 0 and < Farthest) Object.Position = home - camera.Object.Right * MathF.CopySign(beyond, at.X);
        }
    }

    private sealed class BonusZoneLook : FlatView
    {
        public BonusZone Zone { get; set; } = null!;

        protected override void Draw(FlatBatch batch)
        {
            var (colour, corners) = (Theme.Current[Role.Sun].Light, Zone.Corners);
            for (var i = 1; i < corners.Length - 1; i++)
                batch.Quad(On(corners[0]), On(corners[i]), On(corners[i + 1]), On(corners[i + 1]), colour, opacity: 0.3f);
            for (var i = 0; i < corners.Length; i++)
            {
                var (from, to) = (corners[i], corners[(i + 1) % corners.Length]);
                var inwards = Vector2.Normalize(new Vector2(to.Y - from.Y, from.X - to.X)) * 0.5f;
                batch.Quad(On(from), On(to), On(to + inwards), On(from + inwards), colour, opacity: 0.9f);
            }
        }

        private static Vector3 On(Vector2 place) => new(place.X, 0.04f, place.Y);
    }
}
