namespace Tolva2.Ui;

/// <summary>
/// Base class for visuals that fill the whole window with a picture made by the graphics card. In the code of their material, "uv"
/// is the distance from a chosen point, in thousands of canvas units.
/// </summary>
/// <param name="element">Element as large as the canvas, to which the visual belongs.</param>
abstract class WindowVisual(Element element, Material material) : Visual
{
    protected const float CanvasUnitsPerUv = 1000;

    /// <summary>How far the picture continues above and below the canvas, for windows that are taller. In canvas units.</summary>
    const float ExtraHeight = 1200;

    public override Bounds Bounds =>
        new(
            UserInterface.CanvasToWorld(LowerLeft).XY(),
            UserInterface.CanvasToWorld(UpperRight).XY()
        );

    /// <summary>Area of the element on the canvas.</summary>
    protected Rect Area => element.CanvasArea;

    Vector2 LowerLeft => new(Area.X, Area.Y - ExtraHeight);

    Vector2 UpperRight => new(Area.Right, Area.Top + ExtraHeight);

    protected override void OnCreated()
    {
        Material = material;
        // The first frame is drawn with the values that subclasses set only if the collection exists before it.
        MaterialOverrides.Clear();
    }

    /// <summary>Fills the window.</summary>
    /// <param name="origin">Point on the canvas at which "uv" is zero.</param>
    protected void Fill(DrawList list, Vector2 origin)
    {
        var (min, max) = Bounds;
        var lower = (LowerLeft - origin) / CanvasUnitsPerUv;
        var upper = (UpperRight - origin) / CanvasUnitsPerUv;
        list.Add(
            null,
            null,
            [
                new(min, lower, uint.MaxValue),
                new(new Vector2(min.X, max.Y), new(lower.X, upper.Y), uint.MaxValue),
                new(max, upper, uint.MaxValue),
                new(new Vector2(max.X, min.Y), new(upper.X, lower.Y), uint.MaxValue),
            ],
            DrawList.QuadIndices
        );
    }
}
