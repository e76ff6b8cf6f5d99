using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A light without a place: the sum of all that are on tints the materials that ask for "light".</summary>
public sealed class Light : Component
{
    static readonly List<Light> EnabledLights = [];

    public Colour Colour { get; set; } = Colour.White;

    public float Intensity { get; set; } = 1;

    /// <summary>White where there is no light at all, so that a scene without any is not dark.</summary>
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
