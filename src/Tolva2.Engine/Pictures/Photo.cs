using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>An image from a file, such as a profile picture. For an image that code draws, use <see cref="Picture"/>.</summary>
public sealed class Photo
{
    /// <summary>
    /// Limit for images that are small as a file but would fill the memory when decoded. The largest photos of phones are just
    /// below it.
    /// </summary>
    const long MaxPixels = 200_000_000;

    static readonly SKSamplingOptions SmoothSampling = new(
        SKFilterMode.Linear,
        SKMipmapMode.Linear
    );

    readonly SKImage _image;

    Photo(SKImage image) => _image = image;

    public int Width => _image.Width;

    public int Height => _image.Height;

    /// <summary>Returns the image in the contents of a file, or null if there is none or it has too many pixels.</summary>
    public static Photo? Decode(byte[] fileContents) =>
        fileContents.Length > 0
        && SKImage.FromEncodedData(fileContents) is { } image
        && (long)image.Width * image.Height <= MaxPixels
            ? new(image)
            : null;

    /// <summary>Returns the middle of the image as a square, scaled to this number of pixels per side.</summary>
    public Photo CropToSquare(int sidePixels)
    {
        var side = Math.Min(Width, Height);
        var middle = SKRect.Create((Width - side) / 2f, (Height - side) / 2f, side, side);
        using var surface = SKSurface.Create(new SKImageInfo(sidePixels, sidePixels));
        surface.Canvas.DrawImage(
            _image,
            middle,
            SKRect.Create(sidePixels, sidePixels),
            SmoothSampling
        );
        return new(surface.Snapshot());
    }

    public byte[] ToPng()
    {
        using var data = _image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    internal void Draw(SKCanvas canvas, SKRect bounds) =>
        canvas.DrawImage(_image, bounds, SmoothSampling);
}
