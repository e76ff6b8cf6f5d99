using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>A few islets in the corners of the sea where a wide window shows nothing else.</summary>
sealed class IsletsView : Element
{
    /// <summary>How far the foam grows and shrinks, as a fraction of its size.</summary>
    const float TideFraction = 0.05f;
    const float SecondsPerTide = 6;

    /// <summary>Width of the narrowest window with room for islets beside the nav bar, in canvas units.</summary>
    const float MinWindowWidth = 3000;

    static readonly Vector2 IsletSize = new(300, 150);

    /// <summary>
    /// Places relative to the lower left or right corner of the window, sizes, and the plants on each islet with their positions
    /// on it. The nav bar, the Play button and the buttons at the edges leave room there.
    /// </summary>
    static readonly Islet[] Islets =
    [
        new(
            false,
            new(330, 185),
            1.1f,
            [(DecorationPictures.Palm(), -40, 1), (DecorationPictures.Rock(), 62, 0.55f)]
        ),
        new(false, new(690, 245), 0.55f, [(DecorationPictures.Rock(), 0, 0.9f)]),
        new(
            true,
            new(470, 165),
            1.2f,
            [(DecorationPictures.Fir(), 44, 0.8f), (DecorationPictures.Palm(), -38, 1.05f)]
        ),
        new(true, new(765, 400), 0.55f, [(DecorationPictures.Rock(), 0, 1)]),
    ];

    public IsletsView()
        : base("Islets") => FillParent();

    protected override void Draw(Painter painter)
    {
        if (Width < MinWindowWidth)
            return;
        var tide = 1 + TideFraction * MathF.Sin(Clock.UnscaledTime * MathF.Tau / SecondsPerTide);
        foreach (var (isAtRight, offset, scale, plants) in Islets)
        {
            var x = isAtRight ? LocalArea.Right - offset.X : LocalArea.X + offset.X;
            var centre = new Vector2(x, LocalArea.Y + offset.Y);
            painter.Add(Shallows, MakeArea(centre, IsletSize * scale * tide), Colour.White);
            painter.Add(Ground, MakeArea(centre, IsletSize * scale), Colour.White);
            foreach (var (plant, plantX, plantScale) in plants)
            {
                var size = plant.Size * scale * plantScale;
                var foot = centre + new Vector2(plantX * scale, 4 * scale);
                painter.Add(plant, MakeArea(foot + new Vector2(0, size.Y / 2), size), Colour.White);
            }
        }
    }

    static Rect MakeArea(Vector2 centre, Vector2 size) =>
        new(centre.X - size.X / 2, centre.Y - size.Y / 2, size.X, size.Y);

    static Picture Shallows =>
        Picture.GetOrMake("Islet shallows", IsletSize.X, IsletSize.Y, drawing =>
        {
            drawing.Fill(Shape.Ellipse(150, 82, 148, 66), Palette.OuterShallows);
            drawing.Fill(Shape.Ellipse(150, 82, 128, 54), Palette.InnerShallows);
            drawing.Stroke(Shape.Ellipse(150, 82, 112, 44), Colour.White.WithAlpha(0.75f), 5);
        });

    static Picture Ground => Picture.GetOrMake("Islet ground", IsletSize.X, IsletSize.Y, drawing =>
        {
            var tropics = Climates.PalmCoast;
            drawing.Fill(Shape.Ellipse(150, 86, 104, 38), tropics.Side);
            drawing.Fill(Shape.Ellipse(150, 70, 104, 38), Colour.White);
            drawing.Fill(Shape.Ellipse(150, 70, 99, 34), GroundColours.Sand);
            drawing.Fill(Shape.Ellipse(150, 69, 82, 25), tropics.SecondTop);
        });

    readonly record struct Islet(
        bool IsAtRight,
        Vector2 Offset,
        float Scale,
        (Picture Picture, float X, float Scale)[] Plants
    );
}
