namespace Tolva2.Engine;

/// <summary>A light that shines everywhere. Materials that use the value "light" are tinted by the sum of all lights.</summary>
public sealed class Light : Component
{
    static readonly List<Light> EnabledLights = [];

    public Colour Colour { get; set; } = Colour.White;

    public float Intensity { get; set; } = 1;

    /// <summary>White if there is no light, so that a scene without lights is not black.</summary>
    internal static Vector3 SumOfEnabledLights
    {
        get
        {
            if (EnabledLights.Count == 0)
                return Vector3.One;
            var sum = Vector3.Zero;
            foreach (var light in EnabledLights)
                sum +=
                    new Vector3(light.Colour.R, light.Colour.G, light.Colour.B) * light.Intensity;
            return sum;
        }
    }

    protected override void OnEnabled() => EnabledLights.Add(this);

    protected override void OnDisabled() => EnabledLights.Remove(this);

    internal static void Reset() => EnabledLights.Clear();
}
