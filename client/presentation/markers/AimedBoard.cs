using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Between walls a stroke brings what is written on the board that it meets. While the batter aims, that board is lit; where it lies beside
/// the picture, a sign in the beam says what it is worth, as long as he turns his shot. Near the edge of a board the sign shows both: a little more to one side, and it is sure.
/// </summary>
public sealed class AimedBoard : Component
{
    /// <summary>Metres from the striker to the sign, how high it is, and how much higher when the stroke goes into the air, or lower at the left.</summary>
    private const float Ahead = 6.2f, Top = 1.8f, Lift = 0.7f, UnderOffer = 1.05f;

    /// <summary>Metres from the lens at which it has its own size. Nearer it is smaller, and looks alike.</summary>
    private const float Usual = 13.6f;

    private const float SecondsToRead = 1.6f, SecondsToFade = 0.2f, Units = 100, Half = 122, High = 100;

    private static readonly Vector2 Size = new(2 * Half / Units, 1.5f);

    private Board sign = null!;
    private HallBoards? walls;
    private (Vector3 Feet, float Angle, bool IsLoft) aim;
    private Vector3 goal;
    private double turnedAt;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>What a stroke may bring that strays as far as it can, if nobody stops it.</summary>
    public (BallResult Left, BallResult Right) Worth { get; private set; }

    /// <summary>The sign is to be seen, and what else stands beside the scope would lie over it.</summary>
    public bool IsRead => Object.IsActive && sign.Opacity > 0;

    protected override void OnCreated()
    {
        sign = Object.Add<Board>();
        (sign.Size, sign.UnitsPerMetre, sign.FacesCamera, sign.Opacity) = (Size, Units, true, 0);
    }

    /// <summary>Another ball may be another ground's.</summary>
    protected override void OnEnabled() => (walls, aim) = (EnvironmentManager.Ground?.HallBoards, default);

    protected override void OnDisabled() => walls.OrNull()?.Choose(null);

    /// <param name="angle">Degrees clockwise from down the pitch.</param>
    /// <param name="stray">So many degrees to either side the ball may go.</param>
    /// <param name="isLoft">It goes to the upper row.</param>
    public void PointAt(float angle, float stray, bool isLoft)
    {
        var feet = Match.mBatsmanManager.GetStrikerBatsmanPosRoot with { Y = 0 };
        if ((angle, isLoft) != (aim.Angle, aim.IsLoft)) turnedAt = Time.RealNow;
        if ((feet, angle, isLoft) != aim) Turn(aim = (feet, angle, isLoft), stray);
        var way = Zones.GetPosition(angle, 1);
        var (foot, size) = WithinPicture(feet, way);
        PutBeforeGrass(foot + Vector3.UnitY * (Top + Higher(foot, isLoft) * size - Size.Y / 2 * size), size);
        // Once the ball comes, one looks at nothing else; and who is told what a key is for reads that first.
        var isWanted = Match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall && Time.RealNow < turnedAt + SecondsToRead && !IsSeen(goal)
            && !VanishTextPopUp.Instance.IsSaying;
        sign.Opacity = Math.Clamp(sign.Opacity + (isWanted ? Time.RealDelta : -Time.RealDelta) / SecondsToFade, 0, 1);
    }

    /// <summary>Low in the picture it would stick in the ground. Nearer to the lens, and smaller by as much, it looks the same and is whole.</summary>
    private void PutBeforeGrass(Vector3 middle, float size)
    {
        const float clear = 0.05f;
        var foot = middle.Y - Size.Y / 2 * size;
        var share = foot < clear && Camera.Main is { } camera ? (camera.Position.Y - clear) / (camera.Position.Y - foot) : 1;
        Object.LocalScale = new Vector3(size * share);
        Object.Position = share < 1 ? Vector3.Lerp(Camera.Main!.Position, middle, share) : middle;
    }

    /// <summary>
    /// At the left one reads what the other side has brought, and until the bowler runs his legend's power is offered: the sign stands below that,
    /// unless the corner says what was wrong with the last stroke.
    /// </summary>
    private float Higher(Vector3 foot, bool isLoft)
    {
        if (Camera.Main is not { } camera || camera.Object.ToLocal(foot).X >= 0) return isLoft ? Lift : 0;
        return Match.mCurrentGamePlayState >= GamePlayState.eBowlerRunnerUp || Match.mGamePlayUIController.inGameFeedBackPanel.TakesCorner ? 0 : -UnderOffer;
    }

    private void Turn((Vector3 Feet, float Angle, bool IsLoft) to, float stray)
    {
        var hall = Tables.Get<ArenaTable>("arena");
        var layout = StadiumManager.ArenaLayoutOf(Match.Fixture.mCurrentStadiumName);
        goal = Wall(0);
        walls.OrNull()?.Choose(goal);
        var (left, middle, right) = (hall.WorthAt(layout, Wall(-stray)), hall.WorthAt(layout, goal), hall.WorthAt(layout, Wall(stray)));
        // Whoever may stray over a whole board to either side reads the one that he aims at.
        var now = middle == left || middle == right ? (left, right) : (middle, middle);
        if (now == Worth) return;
        Worth = now;
        sign.Paint = Paint;

        Vector3 Wall(float aside) => hall.AimedAt(to.Feet, to.Angle + aside, to.IsLoft);
    }

    /// <summary>Units from the edges of the canvas that belong to others: the map at the right, at the left the keys that turn him, or an event's table.</summary>
    private const float OfMap = 310, OfKeys = 140, OfTable = 360;

    /// <summary>As far along the beam as it can stand and still be seen whole. Where even the nearest place is too far out, it stands a step beside the beam.</summary>
    private (Vector3 Foot, float Size) WithinPicture(Vector3 feet, Vector3 way)
    {
        const float nearest = 2;
        if (Camera.Main is not { } camera) return (feet + way * Ahead, 1);
        var (from, to) = (camera.Object.ToLocal(feet), camera.Object.ToLocal(feet + way));
        var (along, side) = (to - from, MathF.Sign(to.X - from.X));
        var taken = side > 0 ? OfMap : Match.Fixture.mCurrentMatchType == MatchType.eEventModeMatch_TopScorer ? OfTable : OfKeys;
        var edge = camera.Rise * camera.Aspect * (1 - 2 * taken / Game.Service<Canvases>().Units.X);
        var leaves = side * along.X - edge * along.Z;
        var at = from + along * (leaves <= 0 ? Ahead : Math.Clamp((edge * from.Z - side * from.X - Size.X / 2) / leaves, nearest, Ahead));
        var size = Math.Clamp(at.Z / Usual, 0.3f, 1);
        at.X = side * MathF.Min(side * at.X, edge * at.Z - Size.X / 2 * size);
        return (camera.Object.ToWorld(at), size);
    }

    /// <summary>Enough of the wall around it is in the picture to read its number.</summary>
    private static bool IsSeen(Vector3 wall)
    {
        const float most = 0.9f;
        return Camera.Main is { } camera && camera.Object.ToLocal(wall) is { Z: > 1 } at && MathF.Abs(at.X) < at.Z * camera.Rise * camera.Aspect * most;
    }

    private void Paint(Pen pen, SKRect box)
    {
        const float wide = 98, apart = 7, tip = 18;
        pen.Text(Worth.Left == Worth.Right ? "BOARD" : "BOARDS", box.MidX, box.Top + High + 24, Style.Tag, SKColors.White, Align.Centre, stroke: 6);
        if (Worth.Left == Worth.Right)
        {
            Plate(Worth.Left, box.MidX);
            return;
        }
        // One number lies to the left, the other one to the right: two signs, or they would be read as one number.
        Arrow(-1);
        Arrow(1);
        Plate(Worth.Left, box.MidX - wide / 2 - apart);
        Plate(Worth.Right, box.MidX + wide / 2 + apart);

        void Arrow(int side)
        {
            var (root, middle) = (box.MidX + side * (wide + apart - 6), box.Top + High / 2);
            using var ink = Pen.Fill(pen.Ink);
            using var arrow = Pen.Shape(to => to.AddPoly([new(root, middle - 2 * tip), new(root + side * tip, middle), new(root, middle + 2 * tip)]));
            pen.Canvas.DrawPath(arrow, ink);
        }

        void Plate(BallResult board, float middle)
        {
            const float rim = 6, edge = 12;
            var plate = SKRect.Create(middle - wide / 2, box.Top, wide, High);
            var (runs, tone) = FieldMap.Look(board);
            pen.Plate(plate, 22, pen.Ink);
            pen.Plate(Pen.Grow(plate, -rim), 17, SKColors.White);
            pen.Plate(Pen.Grow(plate, -edge), 11, pen.Theme[tone].Base);
            pen.Text(runs, middle, plate.MidY, Style.Title, SKColors.White, Align.Centre, size: 72, stroke: 8);
        }
    }
}
