namespace Tolva2.Match;

/// <summary>Physics layers for the objects of a match.</summary>
public static class MatchPhysicsLayers
{
    public const int LocalTrail = 7;
    public const int BotTrail = 9;
    public const int Zone = 12;
    public const int Character = 13;
    public const int Wall = 14;
    public const int Pickup = 15;

    /// <summary>Objects that belong to a power and must touch characters, trails or pickups.</summary>
    public const int Power = 16;

    public static readonly uint Trails = ContactLayers.MakeLayerMask(LocalTrail, BotTrail);
    public static readonly uint Zones = ContactLayers.MakeLayerMask(Zone);

    /// <summary>
    /// Disables contacts that have no effect: between objects that never move, between characters, and between powers and land or
    /// walls.
    /// </summary>
    public static void ConfigureLayerCollisions()
    {
        int[] still = [LocalTrail, BotTrail, Zone, Wall, Pickup];
        foreach (var layer in still)
            ContactLayers.DisableContacts(layer, still);
        ContactLayers.DisableContacts(Character, Character);
        ContactLayers.DisableContacts(Power, Zone, Wall);
    }
}
