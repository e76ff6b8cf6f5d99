namespace Tolva2.Skins;

/// <summary>
/// How a flat part becomes a body, on a figure that is seen from all sides. Lengths are those of the pictures, in which the cube is
/// 70 wide; depth grows away from the viewer.
/// </summary>
/// <param name="Depth">Where its middle stands.</param>
/// <param name="Thickness">From its middle to its front.</param>
sealed record SkinForm(float Depth = 0, float Thickness = 6)
{
    /// <summary>As deep as it is wide, like something from a lathe: each row of the picture becomes a soft ring.</summary>
    public bool IsRound { get; init; }

    /// <summary>A ball, flattened to its thickness.</summary>
    public bool IsBall { get; init; }

    /// <summary>Lies on the face instead of standing in a plane.</summary>
    public bool IsOnFace { get; init; }

    /// <summary>What is painted on the front is on the back too.</summary>
    public bool IsAllAround { get; init; }

    /// <summary>What of it reaches below the cube are legs, which a figure that turns has before and behind.</summary>
    public bool IsStoodOn { get; init; }

    /// <summary>How much deeper it gets for each unit away from the middle, as wings do.</summary>
    public float Sweep { get; init; }

    /// <summary>Degrees about the upright axis, for what is drawn from its side.</summary>
    public float Turn { get; init; }

    public static readonly SkinForm Ear = new(Depth: 1, Thickness: 7);
    public static readonly SkinForm Back = new(Depth: 27, Thickness: 5);
    public static readonly SkinForm Wing = new(Depth: 17, Thickness: 4) { Sweep = 0.5f };
    public static readonly SkinForm Tail = new(Depth: 16, Thickness: 7) { Sweep = 0.6f };
    public static readonly SkinForm Fin = new(Depth: 0, Thickness: 7) { Turn = 50 };
    public static readonly SkinForm Ruff = new(Depth: 6, Thickness: 13);
    public static readonly SkinForm Hat = new() { IsRound = true };
    public static readonly SkinForm Face = new(Thickness: 5) { IsOnFace = true };

    /// <summary>Fur, spots and stripes.</summary>
    public static readonly SkinForm Hide = Face with { IsAllAround = true };

    /// <summary>Goes around the body where it is as wide as that, and lies on its front where it is not.</summary>
    public static readonly SkinForm Belt = Face with { IsRound = true };
}
