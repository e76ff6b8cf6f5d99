namespace Tolva2.Skins;

/// <summary>
/// How a flat skin part becomes a 3D shape. Lengths are in the units of skin pictures, in which the cube is 70 wide. Depth grows
/// away from the viewer.
/// </summary>
/// <param name="Depth">Depth of the part's middle. 0 is the middle of the cube.</param>
/// <param name="HalfThickness">Distance from the part's middle to its front.</param>
sealed record SkinPartMeshOptions(float Depth = 0, float HalfThickness = 6)
{
    /// <summary>Whether the part is as deep as it is wide. Each row of the picture becomes a ring, as on a lathe.</summary>
    public bool IsLathed { get; init; }

    /// <summary>Whether the part follows the curve of the face, instead of standing upright at a fixed depth.</summary>
    public bool IsOnFace { get; init; }

    /// <summary>Whether the part is painted on the back of the cube too.</summary>
    public bool IsRepeatedOnBack { get; init; }

    /// <summary>How much the depth grows per unit of distance from the middle. Wings, for example, point backwards.</summary>
    public float DepthPerUnitFromCentre { get; init; }

    /// <summary>Rotation about the vertical axis, in degrees. Used for fins, which pictures show from the side.</summary>
    public float YawDegrees { get; init; }

    public static readonly SkinPartMeshOptions Ear = new(Depth: 1, HalfThickness: 7);
    public static readonly SkinPartMeshOptions Back = new(Depth: 27, HalfThickness: 5);
    public static readonly SkinPartMeshOptions Wing = new(Depth: 17, HalfThickness: 4)
    {
        DepthPerUnitFromCentre = 0.5f,
    };
    public static readonly SkinPartMeshOptions Tail = new(Depth: 16, HalfThickness: 7)
    {
        DepthPerUnitFromCentre = 0.6f,
    };
    public static readonly SkinPartMeshOptions Fin = new(Depth: 0, HalfThickness: 7)
    {
        YawDegrees = 50,
    };
    public static readonly SkinPartMeshOptions Ruff = new(Depth: 6, HalfThickness: 13);
    public static readonly SkinPartMeshOptions Hat = new() { IsLathed = true };
    public static readonly SkinPartMeshOptions Face = new(HalfThickness: 5) { IsOnFace = true };

    /// <summary>For fur, spots and stripes, which cover the back of the cube too.</summary>
    public static readonly SkinPartMeshOptions Hide = Face with { IsRepeatedOnBack = true };

    /// <summary>For clothes. Those as wide as the cube go all the way around, and smaller ones lie on its front.</summary>
    public static readonly SkinPartMeshOptions Belt = Face with { IsLathed = true };
}
