using System.Numerics;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// Puts many bitmaps, pictures and letters alike, into few textures, so that whole screens are drawn with a handful of
/// calls. Rows of similar height are filled from the left; nothing is taken out again, the whole atlas is replaced when
/// the window changes its size.
/// </summary>
internal sealed class Atlas : IDisposable
{
    private const int PageSize = 2048;
    private const int OwnTextureFrom = 700;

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
            var page = pages.Find(page => page.TryPlace(width, height, out x, out y));
            if (page == null)
            {
                page = new Page(new GpuTexture(PageSize, PageSize));
                page.TryPlace(width, height, out x, out y);
                pages.Add(page);
            }
            texture = page.Texture;
        }
        texture.Write(x, y, width, height, bitmap.Pixels);
        var size = new Vector2(texture.Width, texture.Height);
        var corner = new Vector2(x + Bitmap.Margin, y + Bitmap.Margin);
        return new(texture, corner / size, (corner + new Vector2(bitmap.Width, bitmap.Height)) / size) { PixelScale = pixelScale };
    }

    public void Dispose()
    {
        pages.ForEach(page => page.Texture.Dispose());
        ownTextures.ForEach(texture => texture.Dispose());
    }

    private sealed class Page(GpuTexture texture)
    {
        private readonly List<Row> rows = [];
        private int top;

        public GpuTexture Texture => texture;

        public bool TryPlace(int width, int height, out int x, out int y)
        {
            Row? best = null;
            foreach (var row in rows)
            {
                if (row.Height >= height && PageSize - row.Right >= width && row.Height <= height * 1.3f + 8 && (best == null || row.Height < best.Height))
                    best = row;
            }
            if (best == null)
            {
                int rowHeight = Math.Min((height + 7) & ~7, PageSize - top);
                if (rowHeight < height)
                {
                    x = y = 0;
                    return false;
                }
                best = new Row(top, rowHeight);
                rows.Add(best);
                top += rowHeight;
            }
            x = best.Right;
            y = best.Top;
            best.Right += width;
            return true;
        }
    }

    private sealed class Row(int top, int height)
    {
        public int Top => top;

        public int Height => height;

        public int Right { get; set; }
    }
}
