/*
 * Builds a box of four walls, edges and a lid round each fielder who passes the test in the loop.
 * Only the height follows Grown; the footprint has its full width from the start. Corner supplies
 * the four ground points, and walls and lid share them, so they meet without gaps.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Each man in the field stands in a block of ice.</summary>
internal sealed class IceBlocks : Spell
{
    private const float Half = 0.85f, Height = 2.9f;

    private static readonly SKColor Ice = new(0xFF8FD8FF), Deep = new(0xFF3D9BFF);

    protected override void Draw(FlatBatch batch)
    {
        var up = Vector3.UnitY * (Height * Grown);
        foreach (var fielder in Match.mFielderManager.mTotalFielders)
        {
            // Bowler and keeper still have to bowl and to keep: they freeze when the ball is theirs to fetch.
            if (!Match.mFielderManager.Others.Contains(fielder) && (fielder != Match.mFielderManager.GetActiveFielder || fielder.mIsFielderRunning)) continue;
            var foot = fielder.Position with { Y = 0.02f };
            // Height does not count here: a block less than 7 from the camera along the ground is
            // left out.
            if (IsBeforeEye(batch, foot)) continue;
            for (var side = 0; side < 4; side++)
            {
                var (a, b) = (foot + Corner(side), foot + Corner(side + 1));
                batch.Ribbon(a, b, b + up, a + up, Deep, Ice, 0.55f, 0.6f);
                // One upright for each side is enough, as the next side draws the one at b.
                Cord(batch, a, a + up, 0.05f, 0.05f, SKColors.White, 0.95f);
                Cord(batch, a + up, b + up, 0.05f, 0.05f, SKColors.White, 0.95f);
            }
            batch.Quad(foot + Corner(0) + up, foot + Corner(1) + up, foot + Corner(2) + up, foot + Corner(3) + up, SKColors.White, opacity: 0.5f);
        }
    }

    /// <summary>
    /// Numbers run round the square, and the remainder lets side 3 ask for corner 4 and get corner
    /// 0.
    /// </summary>
    private static Vector3 Corner(int number) => (number % 4) switch
    {
        0 => new(-Half, 0, -Half),
        1 => new(Half, 0, -Half),
        2 => new(Half, 0, Half),
        _ => new(-Half, 0, Half),
    };
}
