namespace Tolva2.Engine;

/// <summary>
/// Decides how triangles are coloured: GLSL code, and values that the code reads by name. Several visuals can share a material,
/// and change values for themselves with <see cref="Visual.MaterialOverrides"/>.
/// </summary>
/// <param name="fragmentCode">
/// Uniforms, and a function "vec4 colour(vec4 texel, vec4 tint)" that returns the colour of a pixel. All colours are
/// premultiplied by alpha. The function can also read "uv" (texture coordinates), "worldPosition", "normal", "light",
/// "time" and, for a mesh, the matrix "toWorld".
/// </param>
/// <param name="vertexCode">
/// Uniforms, and a function "vec3 moveVertex(vec3 position, vec2 uv)" that can move a vertex. It gets the vertex's position and
/// texture coordinates, and returns the new position.
/// </param>
public sealed class Material(
    string fragmentCode = Material.DefaultFragmentCode,
    string vertexCode = Material.DefaultVertexCode
) : Properties
{
    /// <summary>Multiplies the texture by the tint.</summary>
    public const string DefaultFragmentCode =
        "vec4 colour(vec4 texel, vec4 tint) { return texel * tint; }";

    public const string DefaultVertexCode =
        "vec3 moveVertex(vec3 position, vec2 uv) { return position; }";

    /// <summary>Lays the texture over the tint, for a pattern on a plain colour or gradient.</summary>
    public static readonly Material PatternOverTint = new(
        "vec4 colour(vec4 texel, vec4 tint) { return tint * (1.0 - texel.a) + texel * tint.a; }"
    );

    /// <summary>Whether the colour is added to what is behind it, like light.</summary>
    public bool IsAdditive { get; init; }

    /// <summary>Whether what is behind the triangles is multiplied by the colour, like light through coloured glass.</summary>
    public bool IsMultiplied { get; init; }

    /// <summary>Whether nearer triangles hide farther ones, whatever the drawing order. Meant for 3D meshes.</summary>
    public bool UsesDepthTest { get; init; }

    /// <summary>Whether a visual draws each pixel only once. A transparent line that crosses itself then looks even.</summary>
    public bool DrawsEachPixelOnce { get; init; }

    internal string FragmentCode => fragmentCode;

    internal string VertexCode => vertexCode;

    /// <summary>Whether the graphics card moves vertices, so that only it knows where triangles are.</summary>
    internal bool MovesVertices { get; } = vertexCode != DefaultVertexCode;

    internal ShaderProgram? Program { get; set; }

    /// <summary>Shader for cameras with a <see cref="Camera.GlobeRadius"/>. Other cameras use <see cref="Program"/>.</summary>
    internal ShaderProgram? GlobeProgram { get; set; }
}
