using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>New players start with a drawn shape instead of a circle.</summary>
public sealed class StartingShapesConfig() : OptionalFeatureConfig(isEnabled: false)
{
    // Taken whole, so that "12" never passes for the two numbers 1 and 2.
    const string Number = @"(?>-?\d*\.?\d+)[\s,]*";
    const string WholePath =
        @$"[\s,]*([MmLl][\s,]*({Number}{Number})+|[HhVv][\s,]*({Number})+|[Cc][\s,]*(({Number}){{6}})+|[Zz][\s,]*)*";

    public string ShapeType = "splatter";

    /// <summary>Once so much was painted in one life, in square arena units, the player is no longer new.</summary>
    public float Goal = 200;
    public float StartBiggerMultiplier = 1.6f;
    public bool UseCustomPath = false;

    /// <summary>Drawn on a square of 100 units, with the commands M, L, H, V, C and Z.</summary>
    [RegularExpression(WholePath)]
    public string CustomPath = "";
    public float CustomPathScale = 0.1f;
}
