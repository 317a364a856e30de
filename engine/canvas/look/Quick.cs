using System.Runtime.InteropServices;

namespace Quorvale.Engine;

/// <summary>The three calls that come four times for every shape. They only store numbers, so the runtime need not prepare for a long absence.</summary>
internal static class Quick
{
    [DllImport("raylib", EntryPoint = "rlTexCoord2f"), SuppressGCTransition]
    public static extern void TexCoord(float u, float v);

    [DllImport("raylib", EntryPoint = "rlVertex2f"), SuppressGCTransition]
    public static extern void Vertex(float x, float y);

    [DllImport("raylib", EntryPoint = "rlColor4ub"), SuppressGCTransition]
    public static extern void Colour(byte r, byte g, byte b, byte a);
}
