namespace Tolva2.Scenery;

/// <summary>Drawing order of everything in the arena. Objects in a queue with a higher number cover the others.</summary>
public static class ArenaRenderQueues
{
    public const int Sea = -10;
    public const int Ground = -5;
    public const int Land = 0;

    /// <summary>Land that was just won, while it rises.</summary>
    public const int WonLand = 1;

    /// <summary>Land that its owner has just lost, while it vanishes and uncovers the land of the winner.</summary>
    public const int LostLand = 3;

    /// <summary>Marks of the area in which a power or building works. Trails stay visible in it, because they kill.</summary>
    public const int MarkedArea = 4;
    public const int Trail = 5;
    public const int GroundEffect = 6;

    /// <summary>Pickups, buildings, and what powers leave on the ground.</summary>
    public const int GroundObject = 7;
    public const int Body = 8;
    public const int Shield = 9;
    public const int Crown = 10;
    public const int AirEffect = 11;
    public const int Name = 12;

    /// <summary>Returns the queue for something that a character wears. Nothing covers the player's own character.</summary>
    public static int ForCharacter(int queue, bool isLocalPlayer) =>
        isLocalPlayer ? queue + Name : queue;
}
