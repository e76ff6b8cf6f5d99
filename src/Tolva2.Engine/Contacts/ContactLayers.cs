namespace Tolva2.Engine;

/// <summary>Defines which of the 32 object layers can touch each other. By default, all can.</summary>
public static class ContactLayers
{
    public const uint All = uint.MaxValue;

    static readonly uint[] TouchableLayers = new uint[32];

    static ContactLayers() => Reset();

    /// <summary>Returns these layers as a bit mask, for methods such as <see cref="Physics.Raycast"/>.</summary>
    public static uint MakeLayerMask(params ReadOnlySpan<int> layers)
    {
        var mask = 0u;
        foreach (var layer in layers)
            mask |= 1u << layer;
        return mask;
    }

    /// <summary>Makes colliders on this layer ignore those on the others. They do not touch and do not block.</summary>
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

    /// <summary>Returns a bit mask of the layers that this layer can touch.</summary>
    internal static uint GetTouchableLayers(int layer) => TouchableLayers[layer];

    internal static void Reset() => Array.Fill(TouchableLayers, All);
}
