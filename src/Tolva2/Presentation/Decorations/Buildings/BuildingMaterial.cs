using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Colours of the buildings in one part of the world. Makes the buildings from the outlines of their walls and roofs.</summary>
/// <param name="Walls">Colour of the walls.</param>
/// <param name="SecondWalls">Colour of the walls on land that looks like <paramref name="Walls"/>.</param>
/// <param name="Beams">Colour that darkens the walls where beams, pillars or steps are.</param>
/// <param name="Roofs">Colours of roofs. Most roofs have the first one that does not look like the land.</param>
sealed record BuildingMaterial(
    string Name,
    Colour Walls,
    Colour SecondWalls,
    Colour Beams,
    Colour[] Roofs
)
{
    const float Rounding = 4;
    const float BeamWidth = 3.5f;
    const float TileWidth = 2.2f;
    static readonly Shape Foot = Shape.Box(14, 70, 56, 16, 4);
    const float Height = 66;

    /// <summary>How far the lower edge of a roof and its shadow on the wall reach down.</summary>
    const float RoofThickness = 5;
    const float EavesShadowLength = 11;

    /// <summary>Greys that darken the colour of the walls and of the roof.</summary>
    static readonly Colour DoorShade = "#7C86AE";
    static readonly Colour WallShade = "#CFD0E0";
    static readonly Colour RoofShade = "#A896B0";
    static readonly Colour TileShade = "#DCC8D2";

    /// <summary>Makes a building. All lines and outlines are SVG paths on an area of 84 x 96, with the ground at 82.</summary>
    /// <param name="windows">Upper left corners of the windows.</param>
    /// <param name="door">Upper left corner of the door, or null if there is none.</param>
    /// <param name="beams">Lines on the walls.</param>
    /// <param name="tiles">Lines on the roof.</param>
    /// <param name="trim">Lines in the colour of the roof, such as the sails of a windmill.</param>
    public PlantPicture Make(
        string name,
        string walls,
        string roof,
        (float X, float Y)[] windows,
        (float X, float Y)? door = null,
        string beams = "",
        string tiles = "",
        string trim = "",
        float trimWidth = 4
    )
    {
        Rect[] openings =
        [
            .. windows.Select(corner => new Rect(corner.X, corner.Y, 7, 8)),
            .. door is var (x, y) ? [new Rect(x, y, 10, 17)] : (Rect[])[],
        ];
        return PlantPicture.MakeStanding(
            $"{Name} {name}",
            drawing => SlantedShadow.Draw(drawing, Foot, Height, Colour.White),
            (drawing, y) =>
                drawing.DrawAt(new(0, y), () => DrawWalls(drawing, walls, roof, beams, openings))
        ) with
        {
            Colour = Walls,
            SecondColour = SecondWalls,
            DrawCover = drawing => DrawRoof(drawing, roof, tiles, trim, trimWidth),
            CoverColours = Roofs,
        };
    }

    void DrawWalls(DrawingContext drawing, string walls, string roof, string beams, Rect[] openings)
    {
        var (wallShape, roofShape) = (Shape.Parse(walls), Shape.Parse(roof));
        FillRounded(drawing, wallShape, Colour.White);
        drawing.DrawInside(wallShape, () =>
            FillRounded(drawing, roofShape.Transformed(0, EavesShadowLength), WallShade)
        );
        drawing.Stroke(Shape.Parse(beams), Beams, BeamWidth);
        foreach (var opening in openings)
            drawing.Fill(MakeShape(opening), DoorShade);
    }

    static void DrawRoof(
        DrawingContext drawing,
        string roof,
        string tiles,
        string trim,
        float trimWidth
    )
    {
        var (roofShape, trimShape) = (Shape.Parse(roof), Shape.Parse(trim));
        drawing.Stroke(trimShape.Transformed(0, 3), RoofShade, trimWidth);
        drawing.Stroke(trimShape, Colour.White, trimWidth);
        FillRounded(drawing, roofShape.Transformed(0, RoofThickness), RoofShade);
        FillRounded(drawing, roofShape, Colour.White);
        drawing.DrawInside(roofShape, () =>
            drawing.Stroke(Shape.Parse(tiles), TileShade, TileWidth)
        );
    }

    static Shape MakeShape(Rect opening) =>
        Shape.Box(opening.X, opening.Y, opening.Width, opening.Height, opening.Width * 0.35f);

    static void FillRounded(DrawingContext drawing, Shape shape, Colour colour)
    {
        drawing.Stroke(shape, colour, Rounding);
        drawing.Fill(shape, colour);
    }
}
