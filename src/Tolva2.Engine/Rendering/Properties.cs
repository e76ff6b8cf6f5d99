namespace Tolva2.Engine;

/// <summary>Values that a shader reads by their names. Names that the shader does not know are ignored.</summary>
public class Properties
{
    internal readonly record struct Value(bool IsVector, Vector4 Numbers);

    internal Dictionary<string, Value> Values { get; } = [];

    public void Set(string name, float value) => Values[name] = new(IsVector: false, new(value));

    public void Set(string name, Vector4 value) => Values[name] = new(IsVector: true, value);

    public void Set(string name, Vector2 value) => Set(name, new Vector4(value, 0, 0));

    public void Set(string name, Colour value) =>
        Set(name, new Vector4(value.R, value.G, value.B, value.A));

    public void Clear() => Values.Clear();
}
