using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Between walls a stroke brings what is written on the board that it meets. While the batter aims, that board is lit; where it lies beside
/// the picture, a sign in the beam says what it is worth. Near the edge of a board the sign shows both: a little more to one side, and it is sure.
/// </summary>
public sealed class AimedBoard : Component
{
    /// <summary>Metres from the striker to the sign, how high it is, and how much higher when the stroke goes into the air.</summary>
    private const float Ahead = 6.2f, Top = 1.8f, Lift = 0.7f;

    /// <summary>Metres from the lens at which it has its own size. Nearer it is smaller, and looks alike.</summary>
    private const float Usual = 13.6f;

    private const float SecondsToFade = 0.2f, Units = 100, Half = 96, High = 100;

    /// <summary>Its pole goes deep into the ground.</summary>
    private static readonly Vector2 Size = new(2 * Half / Units, 4.4f);

    private Board sign = null!;
    private HallBoards? walls;
    private (Vector3 Feet, float Angle, bool IsLoft) aim;
    private Vector3 goal;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>What a stroke may bring that strays as far as it can, if nobody stops it.</summary>
    public (BallResult Left, BallResult Right) Worth { get; private set; }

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
        if ((feet, angle, isLoft) != aim) Turn(aim = (feet, angle, isLoft), stray);
        var way = Zones.GetPosition(angle, 1);
        var foot = feet + way * WithinPicture(feet, way, Match.Fixture.mCurrentMatchType == MatchType.eEventModeMatch_TopScorer);
        var size = Camera.Main is { } camera ? Math.Clamp(camera.Object.ToLocal(foot).Z / Usual, 0.3f, 1) : 1;
        Object.LocalScale = new Vector3(size);
        Object.Position = foot + Vector3.UnitY * (Top + (isLoft ? Lift * size : 0) - Size.Y / 2 * size);
        // Once the ball comes, one looks at nothing else.
        var isWanted = Match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall && !IsSeen(goal);
        sign.Opacity = Math.Clamp(sign.Opacity + (isWanted ? Time.RealDelta : -Time.RealDelta) / SecondsToFade, 0, 1);
    }

    private void Turn((Vector3 Feet, float Angle, bool IsLoft) to, float stray)
    {
        var hall = Tables.Get<ArenaTable>("arena");
        var layout = StadiumManager.ArenaLayoutOf(Match.Fixture.mCurrentStadiumName);
        goal = Wall(0);
        walls.OrNull()?.Choose(goal);
        var now = (hall.WorthAt(layout, Wall(-stray)), hall.WorthAt(layout, Wall(stray)));
        if (now == Worth) return;
        Worth = now;
        sign.Paint = Paint;

        Vector3 Wall(float aside)
        {
            var way = Zones.GetPosition(to.Angle + aside, 1);
            return to.Feet + way * hall.ToWall(to.Feet, way) + Vector3.UnitY * (hall.RowHeight * (to.IsLoft ? 1.5f : 0.5f));
        }
    }

    /// <summary>How far along the beam it can stand and still be seen whole. At the right, the map lies over the picture.</summary>
    /// <param name="isInEvent">At the left hangs its table.</param>
    private static float WithinPicture(Vector3 feet, Vector3 way, bool isInEvent)
    {
        const float nearest = 2, besideMap = 0.68f;
        if (Camera.Main is not { } camera) return Ahead;
        var (from, to) = (camera.Object.ToLocal(feet), camera.Object.ToLocal(feet + way));
        var (along, side) = (to - from, MathF.Sign(to.X - from.X));
        var edge = camera.Rise * camera.Aspect * (side > 0 || isInEvent ? besideMap : 1);
        var leaves = side * along.X - edge * along.Z;
        return leaves <= 0 ? Ahead : Math.Clamp((edge * from.Z - side * from.X - Size.X / 2) / leaves, nearest, Ahead);
    }

    /// <summary>Enough of the wall around it is in the picture to read its number.</summary>
    private static bool IsSeen(Vector3 wall)
    {
        const float most = 0.9f;
        return Camera.Main is { } camera && camera.Object.ToLocal(wall) is { Z: > 1 } at && MathF.Abs(at.X) < at.Z * camera.Rise * camera.Aspect * most;
    }

    private void Paint(Pen pen, SKRect box)
    {
        const float rim = 6, edge = 12, tip = 18;
        var isSure = Worth.Left == Worth.Right;
        var half = isSure ? Half * 0.6f : Half - tip;
        var plate = SKRect.Create(box.MidX - half, box.Top, 2 * half, High);
        pen.Plate(new SKRect(box.MidX - 8, plate.Bottom - 10, box.MidX + 8, box.Bottom), 4, pen.Ink);
        if (!isSure) Arrows();
        pen.Plate(plate, 22, pen.Ink);
        pen.Plate(Pen.Grow(plate, -rim), 17, SKColors.White);
        if (isSure) Face(Worth.Left, Pen.Grow(plate, -edge));
        else
        {
            Face(Worth.Left, new SKRect(plate.Left + edge, plate.Top + edge, plate.MidX - rim / 2, plate.Bottom - edge));
            Face(Worth.Right, new SKRect(plate.MidX + rim / 2, plate.Top + edge, plate.Right - edge, plate.Bottom - edge));
        }

        // One number lies to the left, the other one to the right.
        void Arrows()
        {
            var (top, bottom) = (plate.MidY - 2 * tip, plate.MidY + 2 * tip);
            using var ink = Pen.Fill(pen.Ink);
            using var arrows = Pen.Shape(to => to.AddPoly([new(box.Left, plate.MidY), new(plate.Left + rim, top), new(plate.Right - rim, top),
                new(box.Right, plate.MidY), new(plate.Right - rim, bottom), new(plate.Left + rim, bottom)]));
            pen.Canvas.DrawPath(arrows, ink);
        }

        void Face(BallResult board, SKRect at)
        {
            var (runs, tone) = FieldMap.Look(board);
            pen.Plate(at, 11, pen.Theme[tone].Base);
            pen.Text(runs, at.MidX, at.MidY, Style.Title, SKColors.White, Align.Centre, size: 76, stroke: 8);
        }
    }
}
