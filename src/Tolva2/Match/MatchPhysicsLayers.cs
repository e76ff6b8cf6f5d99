namespace Tolva2.Match;

/// <summary>The layers of a match, who notices whom, and what is told first.</summary>
public static class MatchPhysicsLayers
{
    public const int Default = 0;
    public const int LocalTrail = 7;
    public const int BotTrail = 9;
    public const int Zone = 12;
    public const int Character = 13;
    public const int Wall = 14;
    public const int Pickup = 15;

    /// <summary>What powers put into the arena to reach characters, trails and what lies there.</summary>
    public const int Power = 16;

    public static readonly uint Trails = ContactLayers.MakeLayerMask(LocalTrail, BotTrail);
    public static readonly uint Zones = ContactLayers.MakeLayerMask(Zone);

    /// <summary>Land, trails and walls stand still, so only what moves notices them; characters pass each other.</summary>
    public static void ConfigureLayerCollisions()
    {
        int[] still = [LocalTrail, BotTrail, Zone, Wall, Pickup];
        foreach (var layer in still)
            ContactLayers.DisableContacts(layer, still);
        ContactLayers.DisableContacts(Character, Character);
        ContactLayers.DisableContacts(Power, Zone, Wall);
    }
}
