using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>What the pen has drawn, on the graphics card. Small pictures share large pages, so that hundreds of them are one call.</summary>
internal sealed unsafe class Pictures : IDisposable
{
    private const int PageWidth = 2048, PageHeight = 1024, LargestShared = 1000;

    /// <summary>Pixels of a window whose screens take a page at most.</summary>
    private const float PixelsForPage = 1.1e6f;

    private const int PageBytes = PageWidth * PageHeight * 4, WhiteCorner = 4;

    private readonly List<Page> pages = [];
    private readonly Dictionary<object, Picture> shared = [];
    private readonly List<Picture> all = [];
    private byte* scratch;
    private int scratchSize;
    private long largeBytes;

    /// <summary>One page more than a screen takes, and two pictures as large as the window: so the last screens come back without being painted anew.</summary>
    private int usualPages;
    private long usualLarge;

    /// <summary>Counts pictures drawn, for tests and for those who look for waste.</summary>
    public int Painted { get; private set; }

    public int Frame { get; private set; }

    /// <summary>A new page takes some machines a tenth of a second: the first pictures of the game get theirs before anybody plays.</summary>
    /// <param name="pixels">Of the window.</param>
    public void NextFrame(float pixels)
    {
        Frame++;
        (usualPages, usualLarge) = (1 + (int)MathF.Ceiling(pixels / PixelsForPage), (long)(2 * 4 * pixels));
        if (pages.Count < usualPages) pages.Add(new Page(LoadEmpty()));
        else if (pages.Count > usualPages) LeaveLastPage();
    }

    public Picture? Find(object key) => shared.TryGetValue(key, out var found) && found.IsAlive ? found : null;

    /// <summary>
    /// Paints a box of units at a scale and keeps what is not empty. <paramref name="room"/> is the space around the box that the paint may use.
    /// </summary>
    public Picture Paint(float width, float height, float room, float scale, Action<Pen, SKRect> paint, object? key)
    {
        // Around each picture one pixel stays clear, so that no neighbour on its page shines through its edge.
        var edge = (int)MathF.Ceiling(room * scale) + 1;
        int wide = Math.Clamp((int)MathF.Ceiling(width * scale) + 2 * edge, 3, 4096), high = Math.Clamp((int)MathF.Ceiling(height * scale) + 2 * edge, 3, 4096);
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
            surface.Canvas.ClipRect(SKRect.Create(1, 1, wide - 2, high - 2));
            surface.Canvas.Translate(edge, edge);
            surface.Canvas.Scale(scale);
            try { paint(new Pen(surface.Canvas), SKRect.Create(width, height)); }
            catch (Exception error) { Log.Error("A picture could not be drawn", error); }
            surface.Flush();
        }
        Painted++;
        var picture = new Picture { Scale = scale, Key = key, LastDrawn = Frame };
        Trim(wide, high, out var left, out var top, out var right, out var bottom);
        if (right > left)
        {
            (picture.OffsetX, picture.OffsetY, picture.Width, picture.Height) = (left - edge, top - edge, right - left, bottom - top);
            Keep(picture, wide, left, top);
        }
        all.Add(picture);
        if (key is not null) shared[key] = picture;
        return picture;
    }

    public void Free(Picture picture)
    {
        if (!picture.IsAlive) return;
        picture.IsAlive = false;
        all.Remove(picture);
        if (picture.Key is not null) shared.Remove(picture.Key);
        if (picture.Texture == 0) return;
        if (picture.Page is { } page)
        {
            page.Give(picture);
            return;
        }
        Rlgl.UnloadTexture(picture.Texture);
        largeBytes -= picture.Bytes;
        CardMemory.GiveBack(CardUse.LargeWidgets, picture.Bytes);
    }

    public void Dispose()
    {
        foreach (var picture in all)
            if (picture is { Page: null, Texture: not 0 }) Rlgl.UnloadTexture(picture.Texture);
        foreach (var page in pages) Rlgl.UnloadTexture(page.Texture);
        NativeMemory.Free(scratch);
        scratch = null;
    }

    /// <summary>Finds the box that is not empty.</summary>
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
    }

    /// <summary>Brings the rows of a part of what was painted together.</summary>
    private void Pack(int rowWidth, int left, int top, int width, int height)
    {
        for (var y = 0; y < height; y++)
            Buffer.MemoryCopy(scratch + ((long)(top + y) * rowWidth + left) * 4, scratch + (long)y * width * 4, width * 4, width * 4);
    }

    private void Keep(Picture picture, int rowWidth, int left, int top)
    {
        if (picture.Width > LargestShared || picture.Height > LargestShared)
        {
            picture.Bytes = picture.Width * picture.Height * 4;
            Pack(rowWidth, left, top, picture.Width, picture.Height);
            while (largeBytes + picture.Bytes > usualLarge && DropOldest(static each => each.Page is null)) { }
            picture.Texture = Rlgl.LoadTexture(scratch, picture.Width, picture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
            Smooth(picture.Texture);
            largeBytes += picture.Bytes;
            CardMemory.Take(CardUse.LargeWidgets, picture.Bytes);
            (picture.PageWidth, picture.PageHeight) = (picture.Width, picture.Height);
            return;
        }
        int wide = picture.Width + 2, high = picture.Height + 2;
        picture.Bytes = wide * high * 4;
        Pack(rowWidth, left - 1, top - 1, wide, high);
        var page = FindPage(picture);
        (picture.Page, picture.Texture, picture.PageWidth, picture.PageHeight) = (page, page.Texture, PageWidth, PageHeight);
        Rlgl.UpdateTexture(page.Texture, picture.X - 1, picture.Y - 1, wide, high, PixelFormat.UncompressedR8G8B8A8, scratch);
    }

    /// <summary>What nobody has seen for longest makes room. Only where all is seen at once, as in a very large window, there is one page more.</summary>
    private Page FindPage(Picture picture)
    {
        do
            foreach (var page in pages)
                if (page.Take(picture)) return page;
        while (pages.Count >= usualPages && DropOldest(static each => each.Page is not null));
        var added = new Page(LoadEmpty());
        pages.Add(added);
        added.Take(picture);
        return added;
    }

    private bool DropOldest(Func<Picture, bool> among)
    {
        Picture? oldest = null;
        foreach (var picture in all)
            if (picture.Texture != 0 && !IsSeen(picture) && among(picture) && (oldest is null || picture.LastDrawn < oldest.LastDrawn)) oldest = picture;
        if (oldest is not null) Free(oldest);
        return oldest is not null;
    }

    /// <summary>The window was larger, or showed more.</summary>
    private void LeaveLastPage()
    {
        var last = pages[^1];
        foreach (var picture in all)
            if (picture.Page == last && IsSeen(picture)) return;
        foreach (var picture in all.Where(each => each.Page == last).ToArray()) Free(picture);
        pages.RemoveAt(pages.Count - 1);
        Rlgl.UnloadTexture(last.Texture);
        CardMemory.GiveBack(CardUse.WidgetPages, PageBytes);
    }

    private bool IsSeen(Picture picture) => picture.LastDrawn >= Frame - 2;

    /// <summary>A page with a white corner: plain shapes take their colour from there and need no other texture. The rest comes with the pictures.</summary>
    private static uint LoadEmpty()
    {
        var texture = Rlgl.LoadTexture(null, PageWidth, PageHeight, PixelFormat.UncompressedR8G8B8A8, 1);
        var white = stackalloc uint[WhiteCorner * WhiteCorner];
        new Span<uint>(white, WhiteCorner * WhiteCorner).Fill(uint.MaxValue);
        Rlgl.UpdateTexture(texture, 0, 0, WhiteCorner, WhiteCorner, PixelFormat.UncompressedR8G8B8A8, white);
        CardMemory.Take(CardUse.WidgetPages, PageBytes);
        Smooth(texture);
        return texture;
    }

    private static void Smooth(uint texture)
    {
        Raylib.SetTextureFilter(new Texture2D { Id = texture, Width = 1, Height = 1, Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8 }, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(new Texture2D { Id = texture, Width = 1, Height = 1, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 }, TextureWrap.Clamp);
    }

    /// <summary>Everything is drawn anew, for what it shows may have changed.</summary>
    public void Clear()
    {
        foreach (var picture in all.ToArray()) Free(picture);
    }

    /// <summary>
    /// Shelves of boxes. A shelf that is empty again is gone, so that its room fits others: an evening of screens, each with its own sizes, needs no more
    /// than the first ones.
    /// </summary>
    internal sealed class Page(uint texture)
    {
        private const int Step = 16;

        /// <summary>From top to bottom.</summary>
        private readonly List<Shelf> shelves = [];

        public uint Texture => texture;

        public bool Take(Picture picture)
        {
            int wide = picture.Width + 2, high = (picture.Height + 2 + Step - 1) / Step * Step;
            foreach (var shelf in shelves)
                if (shelf.Height >= high && shelf.Height <= high + 2 * Step && shelf.Take(wide) is { } x)
                {
                    (picture.X, picture.Y) = (x + 1, shelf.Top + 1);
                    return true;
                }
            var top = 2 * WhiteCorner;
            for (var i = 0; i <= shelves.Count; i++)
            {
                if (top + high <= (i < shelves.Count ? shelves[i].Top : PageHeight))
                {
                    var added = new Shelf(top, high);
                    shelves.Insert(i, added);
                    (picture.X, picture.Y) = (added.Take(wide)!.Value + 1, top + 1);
                    return true;
                }
                if (i < shelves.Count) top = shelves[i].Top + shelves[i].Height;
            }
            return false;
        }

        public void Give(Picture picture)
        {
            var at = shelves.FindIndex(each => each.Top == picture.Y - 1);
            shelves[at].Give(picture.X - 1);
            if (shelves[at].IsEmpty) shelves.RemoveAt(at);
        }

        private sealed class Shelf(int top, int height)
        {
            /// <summary>From left to right.</summary>
            private readonly List<(int Left, int Right)> taken = [];

            public int Top => top;
            public int Height => height;
            public bool IsEmpty => taken.Count == 0;

            public int? Take(int wide)
            {
                var left = 0;
                for (var i = 0; i <= taken.Count; i++)
                {
                    if (left + wide <= (i < taken.Count ? taken[i].Left : PageWidth))
                    {
                        taken.Insert(i, (left, left + wide));
                        return left;
                    }
                    if (i < taken.Count) left = taken[i].Right;
                }
                return null;
            }

            public void Give(int left) => taken.RemoveAt(taken.FindIndex(each => each.Left == left));
        }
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
