namespace Tolva2.Engine;

/// <summary>Which of the 32 layers notice each other; at first all do.</summary>
public static class ContactLayers
{
    public const uint All = uint.MaxValue;

    static readonly uint[] TouchableLayers = new uint[32];

    static ContactLayers() => Reset();

    /// <summary>The layers as the bits that a question asks for.</summary>
    public static uint MakeLayerMask(params ReadOnlySpan<int> layers)
    {
        var mask = 0u;
        foreach (var layer in layers)
            mask |= 1u << layer;
        return mask;
    }

    /// <summary>From now on nothing on this layer touches, or is held back by, anything on the others.</summary>
    public static void DisableContacts(int layer, params ReadOnlySpan<int> others)
    {
        foreach (var other in others)
        {
            TouchableLayers[layer] &= ~(1u << other);
            TouchableLayers[other] &= ~(1u << layer);
        }
    }

    public static bool CanTouch(int layer, int otherLayer) =>
        (TouchableLayers[layer] >> otherLayer & 1) != 0;

    /// <summary>The layers that this one notices, as bits.</summary>
    internal static uint GetTouchableLayers(int layer) => TouchableLayers[layer];

    internal static void Reset() => Array.Fill(TouchableLayers, All);
}
