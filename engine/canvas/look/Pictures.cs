using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>What the pen has drawn, on the graphics card. Small pictures share large pages, so that hundreds of them are one call.</summary>
internal sealed unsafe class Pictures : IDisposable
{
    private const int PageSize = 2048, LargestShared = 1100, Step = 16, PagesAtOnce = 3;
    private const long Budget = 256 << 20;

    private readonly List<Page> pages = [];
    private readonly Dictionary<object, Picture> shared = [];
    private readonly List<Picture> all = [];
    private byte* scratch;
    private int scratchSize;
    private long bytes;

    /// <summary>Counts pictures drawn, for tests and for those who look for waste.</summary>
    public int Painted { get; private set; }

    public int Frame { get; private set; }

    /// <summary>A new page takes some machines a tenth of a second: the first pictures of the game get theirs before anybody plays.</summary>
    public void NextFrame()
    {
        Frame++;
        if (pages.Count < PagesAtOnce) pages.Add(new Page(LoadEmpty()));
    }

    public Picture? Find(object key) => shared.TryGetValue(key, out var found) && found.IsAlive ? found : null;

    /// <summary>
    /// Paints a box of units at a scale and keeps what is not empty. <paramref name="room"/> is the space around the box that the paint may use.
    /// </summary>
    public Picture Paint(float width, float height, float room, float scale, Action<Pen, SKRect> paint, object? key)
    {
        var edge = (int)MathF.Ceiling(room * scale);
        int wide = Math.Clamp((int)MathF.Ceiling(width * scale) + 2 * edge, 1, 4096), high = Math.Clamp((int)MathF.Ceiling(height * scale) + 2 * edge, 1, 4096);
        var size = wide * high * 4;
        if (size > scratchSize)
        {
            scratch = (byte*)NativeMemory.Realloc(scratch, (nuint)size);
            scratchSize = size;
        }
        NativeMemory.Clear(scratch, (nuint)size);
        var info = new SKImageInfo(wide, high, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var surface = SKSurface.Create(info, (nint)scratch, wide * 4))
        {
            surface.Canvas.Translate(edge, edge);
            surface.Canvas.Scale(scale);
            try { paint(new Pen(surface.Canvas), SKRect.Create(width, height)); }
            catch (Exception error) { Log.Error("A picture could not be drawn", error); }
            surface.Flush();
        }
        Painted++;
        var picture = new Picture { Scale = scale, Key = key };
        Trim(wide, high, out var left, out var top, out var right, out var bottom);
        if (right > left)
        {
            (picture.OffsetX, picture.OffsetY, picture.Width, picture.Height) = (left - edge, top - edge, right - left, bottom - top);
            Keep(picture, wide, left, top);
        }
        all.Add(picture);
        if (key is not null) shared[key] = picture;
        if (bytes > Budget) DropOld();
        return picture;
    }

    public void Free(Picture picture)
    {
        if (!picture.IsAlive) return;
        picture.IsAlive = false;
        all.Remove(picture);
        if (picture.Key is not null) shared.Remove(picture.Key);
        if (picture.Texture == 0) return;
        bytes -= picture.Bytes;
        if (picture.Page is { } page) page.Give(picture);
        else Rlgl.UnloadTexture(picture.Texture);
    }

    public void Dispose()
    {
        foreach (var picture in all)
            if (picture is { Page: null, Texture: not 0 }) Rlgl.UnloadTexture(picture.Texture);
        foreach (var page in pages) Rlgl.UnloadTexture(page.Texture);
        NativeMemory.Free(scratch);
        scratch = null;
    }

    /// <summary>Finds the box that is not empty, and packs its rows together.</summary>
    private void Trim(int wide, int high, out int left, out int top, out int right, out int bottom)
    {
        (left, top, right, bottom) = (wide, high, 0, 0);
        for (var y = 0; y < high; y++)
        {
            var row = new ReadOnlySpan<uint>(scratch + (long)y * wide * 4, wide);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0) continue;
            top = Math.Min(top, y);
            bottom = y + 1;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
        }
        if (right <= left) return;
        for (var y = top; y < bottom; y++)
            Buffer.MemoryCopy(scratch + ((long)y * wide + left) * 4, scratch + (long)(y - top) * (right - left) * 4, (right - left) * 4, (right - left) * 4);
    }

    private void Keep(Picture picture, int wide, int left, int top)
    {
        picture.Bytes = picture.Width * picture.Height * 4;
        bytes += picture.Bytes;
        if (picture.Width > LargestShared || picture.Height > LargestShared)
        {
            picture.Texture = Rlgl.LoadTexture(scratch, picture.Width, picture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
            Smooth(picture.Texture);
            (picture.PageWidth, picture.PageHeight) = (picture.Width, picture.Height);
            return;
        }
        var page = pages.Find(each => each.Take(picture));
        if (page is null)
        {
            page = new Page(LoadEmpty());
            pages.Add(page);
            page.Take(picture);
        }
        (picture.Page, picture.Texture, picture.PageWidth, picture.PageHeight) = (page, page.Texture, PageSize, PageSize);
        Rlgl.UpdateTexture(page.Texture, picture.X, picture.Y, picture.Width, picture.Height, PixelFormat.UncompressedR8G8B8A8, scratch);
    }

    /// <summary>A clear page with a white corner: plain shapes take their colour from there and need no other texture.</summary>
    private static uint LoadEmpty()
    {
        var clear = (byte*)NativeMemory.AllocZeroed(PageSize * PageSize * 4);
        for (var y = 0; y < 4; y++) new Span<byte>(clear + y * PageSize * 4, 16).Fill(255);
        var texture = Rlgl.LoadTexture(clear, PageSize, PageSize, PixelFormat.UncompressedR8G8B8A8, 1);
        NativeMemory.Free(clear);
        Smooth(texture);
        return texture;
    }

    private static void Smooth(uint texture)
    {
        Raylib.SetTextureFilter(new Texture2D { Id = texture, Width = 1, Height = 1, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 }, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(new Texture2D { Id = texture, Width = 1, Height = 1, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 }, TextureWrap.Clamp);
    }

    /// <summary>Everything is drawn anew, for what it shows may have changed.</summary>
    public void Clear()
    {
        foreach (var picture in all.ToArray()) Free(picture);
    }

    private void DropOld()
    {
        foreach (var picture in all.Where(each => each.LastDrawn < Frame - 2).OrderBy(static each => each.LastDrawn).ToArray())
        {
            if (bytes < Budget * 3 / 4) return;
            Free(picture);
        }
    }

    /// <summary>Shelves of boxes. A freed box is used again by one of its own size class.</summary>
    internal sealed class Page(uint texture)
    {
        private readonly Dictionary<(int, int), Stack<(int X, int Y)>> free = [];
        private readonly List<(int Y, int Height, int End)> shelves = [];
        private int top = 8;

        public uint Texture => texture;

        public bool Take(Picture picture)
        {
            int wide = Class(picture.Width), high = Class(picture.Height);
            if (free.TryGetValue((wide, high), out var places) && places.TryPop(out var place))
            {
                (picture.X, picture.Y) = place;
                return true;
            }
            for (var i = 0; i < shelves.Count; i++)
            {
                var shelf = shelves[i];
                if (shelf.Height < high || shelf.Height > high + Step * 2 || shelf.End + wide > PageSize) continue;
                (picture.X, picture.Y) = (shelf.End, shelf.Y);
                shelves[i] = shelf with { End = shelf.End + wide };
                return true;
            }
            if (top + high > PageSize || wide > PageSize) return false;
            shelves.Add((top, high, wide));
            (picture.X, picture.Y) = (0, top);
            top += high;
            return true;
        }

        public void Give(Picture picture)
        {
            var key = (Class(picture.Width), Class(picture.Height));
            if (!free.TryGetValue(key, out var places)) free[key] = places = new();
            places.Push((picture.X, picture.Y));
        }

        // One clear pixel stays between neighbours.
        private static int Class(int size) => (size + 1 + Step - 1) / Step * Step;
    }
}

/// <summary>One drawn picture: where it lies on its texture, and how its corner stands to the widget's.</summary>
internal sealed class Picture
{
    public uint Texture;
    public int X, Y, Width, Height, PageWidth, PageHeight, OffsetX, OffsetY, Bytes, LastDrawn;
    public float Scale;
    public bool IsAlive = true;
    public Pictures.Page? Page;
    public object? Key;
}
