/*
 * Paints the sky with the "sky" shader, from the camera's axes and the colours and sun in the
 * Viewpoint. At the easy level the program gets its sky from place and runs over a coarse grid;
 * otherwise it gets grains and the easel paints everything. The grid is made at the first easy
 * draw, kept for later ones and released by Dispose.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

internal sealed class SkyPainter(Easel easel, Viewpoint view, Grains grains, PaintedPlace place) : IDisposable
{
    private GpuMesh? grid;

    public void Draw(Camera camera)
    {
        // Draw does not call view.Take itself, so Air is what was last put there.
        var (isEasy, air) = (easel.Level.IsEasy, view.Air);
        var program = easel.Shaders.Get("sky", Stance.Sky);
        Rlgl.EnableShader(program.Id);
        Vector3 forward = camera.Object.Forward, up = camera.Object.Up * camera.Rise;
        program.Set(program.Place("forward"), forward);
        // With axes of length 1, Rise 0.5 and Aspect 2 make upwards 0.5 long and sideways 1.
        program.Set(program.Place("sideways"), camera.Object.Right * up.Length() * camera.Aspect);
        program.Set(program.Place("upwards"), up);
        if (isEasy) place.GiveSkyTo(program);
        else grains.GiveTo(program);
        program.Set(program.Place("skyTop"), air.SkyTop.ToVector().AsVector3());
        program.Set(program.Place("skyBottom"), air.SkyBottom.ToVector().AsVector3());
        program.Set(program.Place("sunFrom"), Vector3.Normalize(air.SunFrom));
        program.Set(program.Place("sunLight"), air.SunColour.ToLight());
        program.Set(program.Place("seconds"), easel.Seconds);
        if (!isEasy)
        {
            easel.PaintAll();
            return;
        }
        grid ??= MakeGrid();
        easel.Count(grid);
        grid.Draw();
    }

    public void Dispose() => grid?.Dispose();

    /// <summary>The whole view in cells: a simple sky is worked out at their corners only.</summary>
    private static GpuMesh MakeGrid()
    {
        const int Cells = 16;
        var (points, corners) = (new List<Corner>(), new List<int>());
        for (var i = 0; i <= Cells; i++)
            for (var j = 0; j <= Cells; j++) points.Add(new Corner { At = new Vector3(i * 2f / Cells - 1, j * 2f / Cells - 1, 1) });
        for (var i = 0; i < Cells; i++)
            for (var j = 0; j < Cells; j++)
            {
                // Points lie in columns of Cells + 1, so cell (1, 2) starts at 17 + 2 = 19; its
                // triangles are 19, 36, 20 and 20, 36, 37, which share an edge.
                var a = i * (Cells + 1) + j;
                corners.AddRange([a, a + Cells + 1, a + 1, a + 1, a + Cells + 1, a + Cells + 2]);
            }
        return new GpuMesh(points, corners);
    }
}
