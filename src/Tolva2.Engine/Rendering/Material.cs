namespace Tolva2.Engine;

/// <summary>
/// How triangles are coloured: GLSL, and the values that it reads by name. Visuals share a material, and
/// <see cref="Visual.MaterialOverrides"/> change its values for one of them.
/// </summary>
/// <param name="fragmentCode">
/// Uniforms and a function "vec4 colour(vec4 texel, vec4 tint)". Colours are multiplied by their alpha. It may also use "place"
/// and "secondPlace" (texture coordinates), "world", "normal", "light" and "time".
/// </param>
/// <param name="vertexCode">Uniforms and a function "vec3 moved(vec3 world, vec2 place)" that moves the corners.</param>
public sealed class Material(
    string fragmentCode = Material.DefaultFragmentCode,
    string vertexCode = Material.DefaultVertexCode
) : Properties
{
    /// <summary>The texture in the tint.</summary>
    public const string DefaultFragmentCode =
        "vec4 colour(vec4 texel, vec4 tint) { return texel * tint; }";

    public const string DefaultVertexCode = "vec3 moved(vec3 world, vec2 place) { return world; }";

    /// <summary>Adds its light to what is behind.</summary>
    public bool IsAdditive { get; init; }

    /// <summary>Nearer parts hide farther ones, whatever the order; for bodies rather than for flat things.</summary>
    public bool UsesDepthTest { get; init; }

    /// <summary>Where a visual covers itself it is no less transparent, as a line that crosses itself.</summary>
    public bool DrawsEachPixelOnce { get; init; }

    /// <summary>Leaves a mark on what it covers, or is seen only inside or outside of such marks.</summary>
    public MaskMode MaskMode { get; init; }

    internal string FragmentCode => fragmentCode;

    internal string VertexCode => vertexCode;

    internal ShaderProgram? Program { get; set; }

    /// <summary>For cameras that see a globe.</summary>
    internal ShaderProgram? GlobeProgram { get; set; }
}

/// <summary>What a material has to do with the marks that other materials leave in the picture of the same camera.</summary>
public enum MaskMode
{
    None,

    /// <summary>Marks what it covers, and is not seen itself.</summary>
    AddToMask,

    /// <summary>Takes the marks away, and is not seen itself.</summary>
    RemoveFromMask,

    VisibleInsideMask,
    VisibleOutsideMask,
}
