/*
 * Packs corner data and 16-bit corner numbers into buffers on the graphics card and draws them
 * with indexed calls. The constructor sends a small mesh up whole through AddWhole, or cuts a
 * large one with repeated AddBlock calls; both end in Load, which adds a block and its size. The
 * draw methods only bind a block's vertex array and issue the call, so the caller must have its
 * shader and values set beforehand. Dispose frees the blocks and returns the counted bytes.
 */
using System.Buffers;
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>A point of a mesh as the graphics card reads it; 36 bytes.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal struct Corner
{
    /// <summary>
    /// Load names these fields by byte offset: 0, 12, 16, 24, 28 and 32. Moving or resizing one
    /// means changing the offsets there and the shader's inputs.
    /// </summary>
    public Vector3 At;
    public sbyte NormalX, NormalY, NormalZ, NormalW;
    public Vector2 TextureAt;
    public byte Palette, Openness, Matter, Spare;
    public byte Bone1, Bone2, Bone3, Bone4;
    public byte Weight1, Weight2, Weight3, Weight4;
}

/// <summary>Triangles on the graphics card. More points than one number can name become several blocks.</summary>
internal sealed unsafe class GpuMesh : IDisposable
{
    private const int Byte = 0x1400, UnsignedByte = 0x1401, Float = 0x1406, MostPoints = 65000;

    private readonly List<(uint Array, uint Points, uint Corners, int Count)> blocks = [];

    public GpuMesh(List<Corner> points, List<int> corners)
    {
        if (points.Count <= MostPoints) AddWhole(points, corners);
        else
            for (var from = 0; from < corners.Count;) from = AddBlock(points, corners, from);
        Triangles = corners.Count / 3;
        // Must follow the loading, because Load sums up Bytes block by block.
        CardMemory.Take(CardUse.Meshes, Bytes);
    }

    public int Triangles { get; }
    public long Bytes { get; private set; }
    public int Blocks => blocks.Count;

    public void Draw()
    {
        foreach (var block in blocks)
        {
            Rlgl.EnableVertexArray(block.Array);
            Rlgl.DrawVertexArrayElements(0, block.Count, null);
        }
    }

    /// <summary>Only some of its corners; it must have one block.</summary>
    public void Draw(int first, int count)
    {
        // Counts in corners, not triangles: the second triangle alone is first 3, count 3.
        Rlgl.EnableVertexArray(blocks[0].Array);
        Rlgl.DrawVertexArrayElements(first, count, null);
    }

    /// <summary>Many times at once; the shader tells the copies apart.</summary>
    public void Draw(int copies)
    {
        foreach (var block in blocks)
        {
            Rlgl.EnableVertexArray(block.Array);
            Rlgl.DrawVertexArrayElementsInstanced(0, block.Count, null, copies);
        }
    }

    public void Dispose()
    {
        foreach (var (array, points, corners, _) in blocks)
        {
            Rlgl.UnloadVertexArray(array);
            Rlgl.UnloadVertexBuffer(points);
            Rlgl.UnloadVertexBuffer(corners);
        }
        // With no blocks and zero bytes left, a second call frees nothing twice.
        blocks.Clear();
        CardMemory.GiveBack(CardUse.Meshes, Bytes);
        Bytes = 0;
    }

    private void AddWhole(List<Corner> points, List<int> corners)
    {
        var order = ArrayPool<ushort>.Shared.Rent(corners.Count);
        for (var i = 0; i < corners.Count; i++) order[i] = (ushort)corners[i];
        Load(CollectionsMarshal.AsSpan(points), order.AsSpan(0, corners.Count));
        ArrayPool<ushort>.Shared.Return(order);
    }

    private int AddBlock(List<Corner> points, List<int> corners, int from)
    {
        // One more than the point's place in the block; 0 for a point that isn't in it yet. A dictionary would take a whole frame for a legend.
        var numbers = ArrayPool<int>.Shared.Rent(points.Count);
        // A rented array still holds what its last user wrote, and any leftover would pass for a
        // point already in the block.
        Array.Clear(numbers, 0, points.Count);
        // The limit is checked before each triangle, so a block of 64999 points can still grow to
        // 65002. Its highest number, 65001, fits a ushort.
        var block = new List<Corner>(Math.Min(points.Count, MostPoints + 2));
        var order = new List<ushort>(corners.Count - from);
        for (; from < corners.Count && block.Count < MostPoints; from += 3)
            for (var i = from; i < from + 3; i++)
            {
                // Corners 7, 9, 7 store points 7 and 9 once, as 1 and 2, and give the order 0, 1,
                // 0.
                ref var number = ref numbers[corners[i]];
                if (number == 0)
                {
                    block.Add(points[corners[i]]);
                    number = block.Count;
                }
                order.Add((ushort)(number - 1));
            }
        ArrayPool<int>.Shared.Return(numbers);
        Load(CollectionsMarshal.AsSpan(block), CollectionsMarshal.AsSpan(order));
        return from;
    }

    private void Load(ReadOnlySpan<Corner> points, ReadOnlySpan<ushort> order)
    {
        var array = Rlgl.LoadVertexArray();
        // The vertex array records the attributes and the corner buffer only while it is bound, so
        // it stays bound until both are loaded.
        Rlgl.EnableVertexArray(array);
        uint pointBuffer, cornerBuffer;
        fixed (Corner* first = points) pointBuffer = Rlgl.LoadVertexBuffer(first, points.Length * sizeof(Corner), false);
        Attribute(0, 3, Float, false, 0);
        // As a share, 127 reaches the shader as 1; the palette and bone bytes below keep their
        // whole values.
        Attribute(1, 4, Byte, true, 12);
        Attribute(2, 2, Float, false, 16);
        Attribute(3, 4, UnsignedByte, false, 24);
        Attribute(4, 4, UnsignedByte, false, 28);
        Attribute(5, 4, UnsignedByte, true, 32);
        fixed (ushort* first = order) cornerBuffer = Rlgl.LoadVertexBufferElement(first, order.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        Bytes += points.Length * sizeof(Corner) + order.Length * sizeof(ushort);
        blocks.Add((array, pointBuffer, cornerBuffer, order.Length));
    }

    private static void Attribute(uint place, int parts, int type, bool isShare, int offset)
    {
        Rlgl.SetVertexAttribute(place, parts, type, isShare, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute(place);
    }
}
