using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>Lets new players start on land with a special shape, such as a star, instead of a circle.</summary>
public sealed class StartingShapesConfig() : OptionalFeatureConfig(isEnabled: false)
{
    // The atomic group (?>...) keeps the regular expression from reading "12" as the two numbers 1 and 2.
    const string NumberPattern = @"(?>-?\d*\.?\d+)[\s,]*";
    const string WholePath =
        @$"[\s,]*([MmLl][\s,]*({NumberPattern}{NumberPattern})+|[HhVv][\s,]*({NumberPattern})+|[Cc][\s,]*(({NumberPattern}){{6}})+|[Zz][\s,]*)*";

    /// <summary>ID of a shape in data/starting-shapes.json.</summary>
    public string ShapeType = "splatter";

    /// <summary>How much land the player must win in one life to get a circle from then on, in square world units.</summary>
    public float Goal = 200;

    /// <summary>Factor for the size of the shape if the player has chosen to start with more land.</summary>
    public float StartBiggerMultiplier = 1.6f;
    public bool UseCustomPath = false;

    /// <summary>SVG path of a shape on a square of 100 x 100 units. Only the commands M, L, H, V, C and Z are allowed.</summary>
    [RegularExpression(WholePath)]
    public string CustomPath = "";

    /// <summary>World units for each unit of <see cref="CustomPath"/>.</summary>
    public float CustomPathScale = 0.1f;
}
