namespace Tolva2.WorldUi;

/// <summary>Drawing order of everything on the map. Objects in a queue with a higher number cover the others.</summary>
static class MapRenderQueues
{
    public const int Sea = 0;
    public const int Sides = 1;

    /// <summary>Tops of locked land. They are lower than those of their neighbours.</summary>
    public const int LockedTops = 2;
    public const int Tops = 3;

    /// <summary>Tops of countries with a coloured border, which no neighbour covers.</summary>
    public const int MarkedTops = 4;
    public const int CoastLines = 5;

    /// <summary>Plants and confetti, which must not cover the player's character.</summary>
    public const int Effects = 6;
    public const int Player = 7;

    /// <summary>Light and shade of the globe, drawn over everything on it.</summary>
    public const int Light = 8;
}
