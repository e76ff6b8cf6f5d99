using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Scenery.TreeDrawings;

namespace Tolva2.Presentation;

/// <summary>A kind of tree on the player's land, which grows alone or in groves.</summary>
sealed class TreeKind
{
    /// <summary>Feet of the trees in a grove, from back to front, and their sizes as fractions of a single tree.</summary>
    static readonly (float X, float Y, float Scale)[] GrovePlaces =
    [
        (47, 46, 0.57f),
        (26, 53, 0.54f),
        (65, 59, 0.5f),
        (42, 73, 0.68f),
        (18, 75, 0.47f),
        (62, 84, 0.57f),
        (35, 88, 0.5f),
    ];

    /// <summary>The same for trees with a thin crown, which need more room.</summary>
    static readonly (float X, float Y, float Scale)[] ThinGrovePlaces =
    [
        (48, 54, 0.7f),
        (21, 62, 0.68f),
        (55, 77, 0.7f),
        (31, 86, 0.8f),
    ];

    const float GroundY = 84;

    const float ShadowRadius = 21;

    /// <summary>Height of the crown's middle above the foot of the tree.</summary>
    const float CrownHeight = 56;

    static readonly Colour[] PalmLeaves = ["#5CC56E", "#2C9A6C", "#C4F2A2"];

    public static readonly TreeKind Leafy = new("Leafy tree", DrawTreetop, trunkHeight: 18)
    {
        Colour = "#58C06C",
        SecondColour = "#2C9A6C",
    };
    public static readonly TreeKind Cherry = new("Cherry tree", DrawTreetop, trunkHeight: 18)
    {
        Colour = "#FF9EC2",
        SecondColour = "#4CCB70",
    };
    public static readonly TreeKind Fir = new("Fir", DrawFir, trunkHeight: 12)
    {
        Colour = "#2E9F79",
        SecondColour = "#17695F",
    };
    public static readonly TreeKind SnowyFir = new("Snowy fir", DrawFir, trunkHeight: 12, DrawSnow)
    {
        Colour = Fir.Colour,
        SecondColour = Fir.SecondColour,
        CoverColours = [Colour.White],
    };
    public static readonly TreeKind Cypress = new("Cypress", DrawCypress, trunkHeight: 6)
    {
        Colour = "#35A06A",
        SecondColour = "#17695F",
    };
    public static readonly TreeKind Cactus = new("Cactus", DrawCactus)
    {
        Colour = "#4DB877",
        SecondColour = "#17695F",
        HasThinCrown = true,
    };
    public static readonly TreeKind Palm = new("Palm", DrawPalmTrunk, drawCover: DrawPalmLeaves)
    {
        Colour = "#C08A58",
        SecondColour = "#F0CFA4",
        CoverColours = PalmLeaves,
        HasThinCrown = true,
    };

    readonly string _name;
    readonly Action<DrawingContext> _draw;
    readonly Action<DrawingContext>? _drawCover;
    readonly float _trunkHeight;

    /// <param name="draw">Draws the tree without the trunk below it. The middle of its lower edge is at 0, 0.</param>
    /// <param name="trunkHeight">Height of the trunk below it, which trees in groves do not have.</param>
    /// <param name="drawCover">Draws the leaves of a palm or the snow on a fir, or null.</param>
    TreeKind(
        string name,
        Action<DrawingContext> draw,
        float trunkHeight = 0,
        Action<DrawingContext>? drawCover = null
    ) => (_name, _draw, _trunkHeight, _drawCover) = (name, draw, trunkHeight, drawCover);

    Colour Colour { get; init; }

    Colour SecondColour { get; init; }

    Colour[] CoverColours { get; init; } = [];

    /// <summary>Whether the land is visible through the tree.</summary>
    bool HasThinCrown { get; init; }

    public PlantPicture Single =>
        field ??= Make(
            _name,
            [(PlantPicture.Middle, GroundY - _trunkHeight, 1)],
            _trunkHeight > 0 ? $"M 42 60 L 42 {GroundY}" : null
        );

    /// <summary>Several trees that stand close together.</summary>
    public PlantPicture Grove =>
        field ??= Make($"{_name} grove", HasThinCrown ? ThinGrovePlaces : GrovePlaces, trunk: null);

    PlantPicture Make(string name, (float X, float Y, float Scale)[] places, string? trunk)
    {
        return PlantPicture.MakeStanding(
            name,
            drawing =>
            {
                foreach (var (x, y, scale) in places)
                    SlantedShadow.Draw(
                        drawing,
                        Shape.Ellipse(
                            x,
                            trunk is null ? y : GroundY,
                            ShadowRadius * scale,
                            ShadowRadius * 0.5f * scale
                        ),
                        CrownHeight * scale,
                        Colour.White
                    );
            },
            (drawing, y) => DrawAll(drawing, _draw, y),
            trunk
        ) with
        {
            Colour = Colour,
            SecondColour = SecondColour,
            DrawCover = _drawCover is null ? null : drawing => DrawAll(drawing, _drawCover, 0),
            CoverColours = CoverColours,
            IsPlant = true,
        };

        void DrawAll(DrawingContext drawing, Action<DrawingContext> draw, float offsetY)
        {
            foreach (var (x, y, scale) in places)
                drawing.DrawAt(new(x, y + offsetY * scale), () => draw(drawing), scale);
        }
    }
}
