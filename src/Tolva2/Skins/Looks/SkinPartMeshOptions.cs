namespace Tolva2.Skins;

/// <summary>
/// How a flat part becomes a body, on a figure that is seen from all sides. Lengths are those of the pictures, in which the cube is
/// 70 wide; depth grows away from the viewer.
/// </summary>
/// <param name="Depth">Where its middle stands.</param>
/// <param name="HalfThickness">From its middle to its front.</param>
sealed record SkinPartMeshOptions(float Depth = 0, float HalfThickness = 6)
{
    /// <summary>As deep as it is wide, like something from a lathe: each row of the picture becomes a soft ring.</summary>
    public bool IsLathed { get; init; }

    /// <summary>A ball, flattened to its thickness.</summary>
    public bool IsEllipsoid { get; init; }

    /// <summary>Lies on the face instead of standing in a plane.</summary>
    public bool IsOnFace { get; init; }

    /// <summary>What is painted on the front is on the back too.</summary>
    public bool IsRepeatedOnBack { get; init; }

    /// <summary>What of it reaches below the cube are legs, which a figure that turns has before and behind.</summary>
    public bool HasLegs { get; init; }

    /// <summary>How much deeper it gets for each unit away from the middle, as wings do.</summary>
    public float DepthPerUnitFromCentre { get; init; }

    /// <summary>Degrees about the upright axis, for what is drawn from its side.</summary>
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

    /// <summary>Fur, spots and stripes.</summary>
    public static readonly SkinPartMeshOptions Hide = Face with { IsRepeatedOnBack = true };

    /// <summary>Goes around the body where it is as wide as that, and lies on its front where it is not.</summary>
    public static readonly SkinPartMeshOptions Belt = Face with { IsLathed = true };
}
