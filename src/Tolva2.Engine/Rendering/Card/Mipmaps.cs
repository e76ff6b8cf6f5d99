namespace Tolva2.Engine;

/// <summary>
/// A page in half its size, again and again: without these a pattern that is seen from far away flickers. Made here, since some
/// graphics cards take longer for it than a frame lasts.
/// </summary>
static class Mipmaps
{
    const int Channels = 4;

    /// <summary>The pixels of the page and of all its copies, one after another.</summary>
    public static (byte[] Pixels, int Count) With(BitmapTexture page)
    {
        var (width, height, count, size) = (page.Width, page.Height, 1, page.Pixels.Length);
        for (; width > 1 || height > 1; count++)
        {
            (width, height) = (Half(width), Half(height));
            size += width * height * Channels;
        }
        var pixels = new byte[size];
        page.Pixels.CopyTo(pixels, 0);
        var left = pixels.AsSpan();
        (width, height) = (page.Width, page.Height);
        for (var i = 1; i < count; i++)
        {
            var larger = left[..(width * height * Channels)];
            left = left[larger.Length..];
            ShrinkByHalf(larger, width, height, left);
            (width, height) = (Half(width), Half(height));
        }
        return (pixels, count);
    }

    static int Half(int length) => Math.Max(1, length / 2);

    static void ShrinkByHalf(ReadOnlySpan<byte> from, int width, int height, Span<byte> to)
    {
        var (right, down) = (width > 1 ? Channels : 0, height > 1 ? width * Channels : 0);
        var next = 0;
        for (var y = 0; y < Half(height); y++)
        for (var x = 0; x < Half(width); x++)
        {
            var corner = (2 * y * width + 2 * x) * Channels;
            for (var end = corner + Channels; corner < end; corner++)
                to[next++] = (byte)(
                    (
                        from[corner]
                        + from[corner + right]
                        + from[corner + down]
                        + from[corner + right + down]
                        + 2
                    ) / 4
                );
        }
    }
}
