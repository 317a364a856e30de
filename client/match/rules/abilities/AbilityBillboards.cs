using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Billboards that nobody ordered, where it hurts: in the ways that the usual field leaves open. The larger the ground, the larger they are.</summary>
public sealed class AbilityBillboards : AbilityObstacles
{
    private const float SmallestGround = 60;
    private const int Around = 16;

    /// <summary>In metres, for an arena and a right-hander. None is near the pitch.</summary>
    private static readonly Vector2[] Indoor =
        [new(-6.5f, 23), new(9.5f, 18), new(15, 11), new(-15, 11), new(18, -5), new(17, -14), new(-18, -4), new(-17, -12), new(-12, -20)];

    /// <summary>The same for the smallest ground.</summary>
    private static readonly Vector2[] Outdoor = InOpenWays(FieldChoice.Known.Outdoor[0].Places);

    /// <summary>They only deflect the ball.</summary>
    public override bool MayGive(BallResult call) => true;

    /// <summary>
    /// One after the other in the middle of the widest way to the rope that is still open: past the men, the bowler and the
    /// keeper, and the boards that stand there.
    /// </summary>
    private static Vector2[] InOpenWays(Vector2[] men)
    {
        const float straight = 0, behind = MathF.PI, rarely = 0.4f;
        List<float> shut = [straight, behind, .. men.Select(static man => Wrapped(MathF.Atan2(man.X, man.Y - Pitch.Guard)))];
        var boards = new Vector2[Around];
        for (var i = 0; i < Around; i++)
        {
            shut.Sort();
            var (best, most) = (0f, 0f);
            for (var way = 0; way < shut.Count; way++)
            {
                var (from, to) = (shut[way], way + 1 < shut.Count ? shut[way + 1] : shut[0] + MathF.Tau);
                var (middle, width) = ((from + to) / 2, to - from);
                // Few balls go behind the batter.
                if (MathF.Cos(middle) < -0.5f) width *= rarely;
                if (width > most) (best, most) = (middle, width);
            }
            shut.Add(Wrapped(best));
            boards[i] = InWay(best, i % 2 == 0 ? 47 : 52);
        }
        return boards;

        static float Wrapped(float angle) => angle < 0 ? angle + MathF.Tau : angle >= MathF.Tau ? angle - MathF.Tau : angle;
    }

    /// <summary>So far from the middle, on one of the striker's ways: far out, where balls come down again.</summary>
    private static Vector2 InWay(float angle, float radius)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(0, Pitch.Guard)
            + new Vector2(sin, cos) * (MathF.Sqrt(Pitch.Guard * Pitch.Guard * (cos * cos - 1) + radius * radius) - Pitch.Guard * cos);
    }

    protected override void Build()
    {
        var (places, size, stretch) = (Indoor, new Vector2(6.5f, 8.5f), 1f);
        if (Match.IsOutdoor)
            (places, size, stretch) = (Outdoor, new Vector2(9.6f, 10), Match.Fixture.GetCurrentStadiumSizeUnit switch { >= 72 =>
                1.1443f, >= 66 => 1.063f, _ => 0.938f });
        foreach (var place in places)
        {
            var at = Match.IsOutdoor ? place * Match.Fixture.GetCurrentStadiumSizeUnit / SmallestGround : place;
            // As the field does, they stand the other way round for a left-hander.
            if (Match.StrikerIsLefty) at.X = -at.X;
            var billboard = new SceneObject(nameof(AbilityBillboards), Match.Object)
            {
                Position = new Vector3(at.X, size.Y * stretch / 2, at.Y),
                LocalEuler = new Vector3(0, float.RadiansToDegrees(MathF.Atan2(at.X, at.Y)), 0), LocalScale = new Vector3(stretch),
            };
            Owned.Add(billboard);
            foreach (var yaw in new[] { 0, 180 })
                new SceneObject("Face", billboard) { LocalEuler = new Vector3(0, yaw, 0), LocalPosition = new Vector3(0, 0, yaw == 0 ? -0.06f : 0.06f) }
                    .Add<Board>(board => (board.Size, board.UnitsPerMetre, board.Paint) = (size, 60, Paint));
            Block<BoxCollider>(billboard, Boards, box => box.Size = new Vector3(size, 0.25f));
        }
    }

    /// <summary>He smiles down from each of them. No wall and no stand is of that colour.</summary>
    private void Paint(Pen pen, SKRect box)
    {
        var (who, rim, foot) = (Match.CurrentBowler.GetCharacterData, box.Width * 0.03f, box.Height * 0.2f);
        pen.Plate(box, 18, new SKColor(0xFFFFC629));
        var poster = Pen.Grow(box, -rim);
        pen.Plate(poster, 12, new SKColor(0xFF6A2BD9));
        var size = poster.Height - foot;
        pen.Cover(Portrait.Of(who.mCharacterId, Match.IsBowling), SKRect.Create(poster.MidX - size / 2, poster.Top, size, size));
        pen.Plate(poster with { Top = poster.Bottom - foot }, 12, new SKColor(0xFF16224F));
        pen.Text(who.mCharacterName.ToUpperInvariant(), poster.MidX, poster.Bottom - foot / 2, Style.Title, SKColors.White, Align.Centre, size: foot * 0.8f);
    }
}
