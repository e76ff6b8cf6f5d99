namespace Tolva2.Engine;

/// <summary>
/// Makes mipmaps: copies of a texture in half its size, a quarter, and so on. Without them, distant patterns flicker. They are
/// made on the CPU, because some graphics cards take longer than a frame for it.
/// </summary>
static class Mipmaps
{
    const int Channels = 4;

    /// <summary>Returns the pixels of the texture and of all its mipmaps, one after another, and the number of images.</summary>
    public static (byte[] Pixels, int Count) AppendMipmaps(BitmapTexture texture)
    {
        var (width, height, count, size) = (
            texture.Width,
            texture.Height,
            1,
            texture.Pixels.Length
        );
        for (; width > 1 || height > 1; count++)
        {
            (width, height) = (GetNextMipLength(width), GetNextMipLength(height));
            size += width * height * Channels;
        }
        var pixels = new byte[size];
        texture.Pixels.CopyTo(pixels, 0);
        var left = pixels.AsSpan();
        (width, height) = (texture.Width, texture.Height);
        for (var i = 1; i < count; i++)
        {
            var larger = left[..(width * height * Channels)];
            left = left[larger.Length..];
            ShrinkByHalf(larger, width, height, left);
            (width, height) = (GetNextMipLength(width), GetNextMipLength(height));
        }
        return (pixels, count);
    }

    static int GetNextMipLength(int length) => Math.Max(1, length / 2);

    static void ShrinkByHalf(ReadOnlySpan<byte> from, int width, int height, Span<byte> to)
    {
        var (right, down) = (width > 1 ? Channels : 0, height > 1 ? width * Channels : 0);
        var next = 0;
        for (var y = 0; y < GetNextMipLength(height); y++)
        for (var x = 0; x < GetNextMipLength(width); x++)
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
