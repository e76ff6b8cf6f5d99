using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>An image that somebody brought along, as opposed to a picture that is drawn in code.</summary>
public sealed class Photo
{
    /// <summary>
    /// A small file can claim to be so large that unpacking it would take all memory. The largest photos of phones come near to this.
    /// </summary>
    const long MaxPixels = 200_000_000;

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly SKImage _image;

    Photo(SKImage image) => _image = image;

    public int Width => _image.Width;

    public int Height => _image.Height;

    /// <summary>Reads the contents of an image file; null where they are none, or far too large.</summary>
    public static Photo? Decode(byte[] fileContents) =>
        fileContents.Length > 0
        && SKImage.FromEncodedData(fileContents) is { } image
        && (long)image.Width * image.Height <= MaxPixels
            ? new(image)
            : null;

    /// <summary>The middle of the image as a square with sides of so many pixels.</summary>
    public Photo CropToSquare(int sidePixels)
    {
        var part = Math.Min(Width, Height);
        var middle = SKRect.Create((Width - part) / 2f, (Height - part) / 2f, part, part);
        using var surface = SKSurface.Create(new SKImageInfo(sidePixels, sidePixels));
        surface.Canvas.DrawImage(_image, middle, SKRect.Create(sidePixels, sidePixels), Smooth);
        return new(surface.Snapshot());
    }

    public byte[] ToPng()
    {
        using var data = _image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    internal void Draw(SKCanvas canvas, SKRect bounds) => canvas.DrawImage(_image, bounds, Smooth);
}
