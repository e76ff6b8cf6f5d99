using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>
/// Moves the picture of the match camera near the coast, so that it shows more land and less sea. The camera itself stays above
/// the player.
/// </summary>
public sealed class CoastShift(Camera camera) : Component
{
    /// <summary>Area of half the view, whose corners are at (±1, ±1) during the calculation.</summary>
    const float HalfViewArea = 2;

    /// <summary>
    /// How far the player is from the middle of the view at a straight coast, as fractions of half the view's width and height. Above
    /// and below the middle, there is less room between headlines and hints.
    /// </summary>
    static readonly Vector2 ShiftAtCoast = new(1 / 3f, 1 / 6f);

    readonly CachedService<PlaygroundView> _arena = new();

    // The shift depends only on the position and not on time, so it is the same at all frame rates.
    protected override void OnLateUpdate()
    {
        if (!camera.Enabled || _arena.TryGet() is not { } arena)
            return;
        camera.LensShift = Vector2.Zero;
        var view = camera.GetVisibleBounds();
        var halfView = view.Size / 2;
        var inland = FindInlandDirection(arena.Points, view.Centre, halfView);
        // The square root lets the shift begin gently. Otherwise, the view would slow down suddenly when the coast appears.
        var shift = inland * MathF.Sqrt(inland.Length()) * ShiftAtCoast * halfView;
        camera.LensShift = -shift * camera.CanvasUnitsPerWorldUnit() / (Camera.CanvasSize / 2);
    }

    /// <summary>
    /// Returns on which side of the view most land is. The length is 0 if there is land all around, and 1 if a straight coast runs
    /// through the middle. The result has no jumps while the view moves.
    /// </summary>
    static Vector2 FindInlandDirection(
        ReadOnlySpan<Vector2> coast,
        Vector2 centre,
        Vector2 halfView
    )
    {
        if (coast.IsEmpty)
            return Vector2.Zero;
        var (doubleArea, sum) = (0f, Vector2.Zero);
        var before = ToView(coast[^1]);
        foreach (var point in coast)
        {
            var at = ToView(point);
            var cross = Maths.Cross(before, at);
            doubleArea += cross;
            sum += (before + at) * cross;
            before = at;
        }
        // Both sums are negative if the outline runs clockwise.
        var area = MathF.Abs(doubleArea) / 2;
        var centroidTimesArea = sum / 6 * MathF.Sign(doubleArea);
        // The centroid alone would jump if the player stands on a small cape and more land comes into view.
        return 2 * HalfViewArea * centroidTimesArea / (area + HalfViewArea);

        // Moves points outside the view to its edge, which cuts off the land there.
        Vector2 ToView(Vector2 point) =>
            Vector2.Clamp((point - centre) / halfView, -Vector2.One, Vector2.One);
    }
}
