using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Picture of a cloud over the sea of menus.</summary>
static class CoastPictures
{
    static readonly Colour CloudShade = "#CFEAF6";

    public static Picture WhiteCloud => Picture.GetOrMake("Coast cloud", 520, 210, drawing =>
        {
            drawing.Fill(CloudOutline, Colour.White, CloudShade);
            drawing.DrawInside(CloudOutline, () =>
                drawing.Fill(CloudOutline.Transformed(-10, -24), Colour.White.WithAlpha(0.85f))
            );
        });

    static Shape CloudOutline =>
        Shape
            .Box(20, 120, 480, 80, 40)
            .With(Shape.Circle(130, 116, 62))
            .With(Shape.Circle(250, 92, 86))
            .With(Shape.Circle(374, 122, 64));
}
