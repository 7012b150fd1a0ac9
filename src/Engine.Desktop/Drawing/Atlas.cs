using System.Numerics;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// Puts many bitmaps, pictures and letters alike, into few textures, so that whole screens are drawn with a handful of
/// calls. Rows of similar height are filled from the left; what is taken out leaves its place to others. The whole atlas is
/// replaced when the window changes its size.
/// </summary>
internal sealed class Atlas : IDisposable
{
    /// <summary>Low ones: the driver fills each with zeros, while a frame waits for it.</summary>
    private const int PageWidth = 2048, PageHeight = 1024;
    private const int OwnTextureFrom = 700;

    /// <summary>Rows that should be free for the letters and pictures of the next screen.</summary>
    private const int RoomAhead = 256;

    private readonly List<Page> pages = [];
    private readonly List<GpuTexture> ownTextures = [];

    public TextureRegion Add(Bitmap bitmap, float pixelScale)
    {
        int width = bitmap.Stride, height = bitmap.Rows;
        GpuTexture texture;
        int x = 0, y = 0;
        if (width > OwnTextureFrom || height > OwnTextureFrom)
        {
            texture = new GpuTexture(width, height);
            ownTextures.Add(texture);
        }
        else
        {
            var page = pages.Find(page => page.Rows.TryPlace(width, height, out x, out y));
            if (page == null)
            {
                page = AddPage();
                page.Rows.TryPlace(width, height, out x, out y);
            }
            texture = page.Texture;
        }
        texture.Write(x, y, width, height, bitmap.Pixels);
        var size = new Vector2(texture.Width, texture.Height);
        var corner = new Vector2(x + Bitmap.Margin, y + Bitmap.Margin);
        return new(texture, corner / size, (corner + new Vector2(bitmap.Width, bitmap.Height)) / size) { PixelScale = pixelScale };
    }

    /// <summary>For a frame in which little happens: the next page is there before a screen needs it.</summary>
    public void KeepRoom()
    {
        foreach (var page in pages)
        {
            if (page.Rows.Empty >= RoomAhead)
                return;
        }
        AddPage();
    }

    /// <summary>Gives back the pages that hold nothing any more.</summary>
    public void Shrink() => pages.RemoveAll(page =>
    {
        if (page.Rows.Empty < PageHeight)
            return false;
        page.Texture.Dispose();
        return true;
    });

    /// <summary>Too large for a page: its memory is free as soon as it is taken out.</summary>
    public bool HasOwnTexture(TextureRegion region) => region.Texture is GpuTexture texture && ownTextures.Contains(texture);

    private Page AddPage()
    {
        var page = new Page(new GpuTexture(PageWidth, PageHeight), new AtlasRows(PageWidth, PageHeight));
        pages.Add(page);
        return page;
    }

    /// <summary>Nothing may draw the region from now on.</summary>
    public void Remove(TextureRegion region)
    {
        if (pages.Find(page => page.Texture == region.Texture) is { } page)
        {
            var size = new Vector2(PageWidth, PageHeight);
            var (from, to) = (region.Min * size, region.Max * size);
            page.Rows.Free((int)MathF.Round(from.X) - Bitmap.Margin, (int)MathF.Round(from.Y) - Bitmap.Margin, (int)MathF.Round(to.X - from.X) + 2 * Bitmap.Margin);
        }
        else if (region.Texture is GpuTexture own && ownTextures.Remove(own))
            own.Dispose();
    }

    public void Dispose()
    {
        pages.ForEach(page => page.Texture.Dispose());
        ownTextures.ForEach(texture => texture.Dispose());
    }

    private sealed record Page(GpuTexture Texture, AtlasRows Rows);
}
