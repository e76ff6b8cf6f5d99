namespace Tolva2.Scenery;

/// <summary>Drawing order of everything in the arena. Objects in a queue with a higher number cover the others.</summary>
public static class ArenaRenderQueues
{
    public const int Sea = -10;
    public const int Ground = -5;
    public const int DissolvingLand = -1;
    public const int Land = 0;
    public const int TakenLand = 1;
    public const int Trail = 2;
    public const int GroundEffect = 3;

    /// <summary>Pickups, buildings, and what powers leave on the ground.</summary>
    public const int GroundObject = 4;
    public const int Body = 5;
    public const int Shield = 6;
    public const int Crown = 7;
    public const int AirEffect = 8;
    public const int Name = 9;

    /// <summary>Returns the queue for something that a character wears. Nothing covers the player's own character.</summary>
    public static int ForCharacter(int queue, bool isLocalPlayer) =>
        isLocalPlayer ? queue + Name : queue;
}
