using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// How triangles are coloured: a piece of GLSL and its named properties. Renderers share a material; a copy has properties of
/// its own.
/// </summary>
/// <param name="colour">
/// The body of a function "vec4 colour(vec4 texel, vec4 tint, vec2 place)", with properties as uniforms of the same name.
/// </param>
public sealed class Material(string colour)
{
    readonly Dictionary<string, Vector4> _properties = [];

    /// <summary>The usual look: the texture in the tint.</summary>
    public const string Plain = "return texel * tint;";

    public string Source { get; } = colour;

    /// <summary>Adds its light to what is behind.</summary>
    public bool IsGlowing { get; init; }

    internal IReadOnlyDictionary<string, Vector4> Properties => _properties;

    internal uint CardId { get; set; }

    public Vector4 this[string property]
    {
        get => _properties.GetValueOrDefault(property);
        set => _properties[property] = value;
    }

    public Material Copy()
    {
        var copy = new Material(Source) { IsGlowing = IsGlowing };
        foreach (var (name, value) in _properties)
            copy._properties[name] = value;
        return copy;
    }
}
