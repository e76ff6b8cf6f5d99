namespace Tolva2.Scenery;

/// <summary>Drawing order of everything in the arena. Objects in a queue with a higher number cover the others.</summary>
public static class ArenaRenderQueues
{
    public const int Sea = -10;
    public const int Ground = -5;
    public const int DissolvingLand = -1;
    public const int Land = 0;
    public const int TakenLand = 1;

    /// <summary>Marks of the area in which a power or building works. Trails stay visible in it, because they kill.</summary>
    public const int MarkedArea = 2;
    public const int Trail = 3;
    public const int GroundEffect = 4;

    /// <summary>Pickups, buildings, and what powers leave on the ground.</summary>
    public const int GroundObject = 5;
    public const int Body = 6;
    public const int Shield = 7;
    public const int Crown = 8;
    public const int AirEffect = 9;
    public const int Name = 10;

    /// <summary>Returns the queue for something that a character wears. Nothing covers the player's own character.</summary>
    public static int ForCharacter(int queue, bool isLocalPlayer) =>
        isLocalPlayer ? queue + Name : queue;
}
