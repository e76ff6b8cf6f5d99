namespace Tolva2.Engine;

/// <summary>Values that a shader reads by their names. Names that the shader does not know are ignored.</summary>
public class Properties
{
    internal enum ValueKind
    {
        Vector,
        Number,
        Texture,
    }

    internal readonly record struct Value(ValueKind Kind, Vector4 Numbers, Texture? Texture = null);

    internal Dictionary<string, Value> Values { get; } = [];

    public void Set(string name, float value) => Values[name] = new(ValueKind.Number, new(value));

    public void Set(string name, Vector4 value) => Values[name] = new(ValueKind.Vector, value);

    public void Set(string name, Vector2 value) => Set(name, new Vector4(value, 0, 0));

    public void Set(string name, Colour value) =>
        Set(name, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(string name, Texture texture) =>
        Values[name] = new(ValueKind.Texture, default, texture);

    public void Clear() => Values.Clear();
}
