using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Pictures of islands, animals and clouds on the sea of menus.</summary>
static class CoastPictures
{
    /// <summary>Room for the foam around the islet, which reaches farther below its small picture than that of other islands.</summary>
    const float IsletOverhang = 80;

    static readonly Colour CloudShade = "#CFEAF6";

    /// <summary>Large island with a beach around a meadow. Things stand on it.</summary>
    public static Picture LargeIsland =>
        Picture.GetOrMake(
            "Coast island",
            940,
            330,
            drawing =>
            {
                var tropics = Grounds.Meadow;
                var shore = Shape.Parse(
                    "M 20 190 C 0 90 150 70 270 50 C 420 20 560 10 700 50 C 830 80 950 130 916 200 C 880 270 690 250 560 272 C 420 300 300 290 200 272 C 110 258 30 250 20 190 Z"
                );
                IslandGround.Draw(drawing, shore, GroundColours.Sand, tropics.Side, surface =>
                {
                    var meadow = Shape.Parse(
                        "M 80 170 C 70 100 210 92 320 74 C 450 50 600 50 690 84 C 790 112 850 140 800 180 C 740 222 600 196 490 216 C 360 246 250 240 180 226 C 120 214 84 214 80 170 Z"
                    );
                    surface.Stroke(meadow, tropics.Top.Mix(tropics.SecondTop, 0.5f), 26);
                    surface.Fill(meadow, "#C9F09A", "#A5DF7C");
                });
            },
            overhang: IslandGround.Overhang
        );

    /// <summary>Small sandy islet on which one plant has room.</summary>
    public static Picture Islet =>
        Picture.GetOrMake(
            "Coast islet",
            320,
            120,
            drawing =>
                IslandGround.Draw(
                    drawing,
                    Shape.Ellipse(160, 52, 128, 44),
                    GroundColours.Sand,
                    Grounds.Meadow.Side,
                    surface => surface.Fill(Shape.Ellipse(160, 50, 96, 28), "#BDEB90")
                ),
            overhang: IsletOverhang
        );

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
