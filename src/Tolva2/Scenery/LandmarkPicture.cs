using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// A plant, rock, lake or other thing on the ground. Its colours are pale, and it has no outline, because nobody can collect it or
/// run into it.
/// </summary>
/// <param name="Widths">Width of the picture, in world units.</param>
/// <param name="Draw">Draws the picture on an area of <see cref="Size"/>, in the colours of the ground.</param>
/// <param name="IsFlat">Whether all things that stand on the ground cover this one.</param>
public sealed record LandmarkPicture(
    string Name,
    RandomRange Widths,
    Action<DrawingContext, GroundColours> Draw,
    bool IsFlat = false
)
{
    public static readonly Vector2 Size = new(240, 140);

    /// <summary>The same thing with another outline, which is shown half of the time, or null.</summary>
    public LandmarkPicture? Variant { get; init; }

    /// <summary>How far shadows reach beyond the picture.</summary>
    static readonly Insets ShadowOverhang = new(0, 0, 24, 30);

    public Picture GetOn(GroundColours ground) =>
        Picture.GetOrMake(
            $"{Name} on {ground.Id}",
            Size.X,
            Size.Y,
            drawing => Draw(drawing, ground),
            overhang: ShadowOverhang
        );
}
