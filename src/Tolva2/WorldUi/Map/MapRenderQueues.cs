namespace Tolva2.WorldUi;

/// <summary>Drawing order of everything on the map. Objects in a queue with a higher number cover the others.</summary>
static class MapRenderQueues
{
    public const int Sea = 0;

    /// <summary>Dusk over the sea while the player chooses a country.</summary>
    public const int Haze = 1;
    public const int Sides = 2;
    public const int Tops = 3;

    /// <summary>Step between the player's land and its lower neighbours.</summary>
    public const int OwnSteps = 4;

    /// <summary>Dark outline around all of the player's land, outside the white rim.</summary>
    public const int OwnOutlines = 5;

    /// <summary>White rim around all of the player's land. The tops cover its inner half.</summary>
    public const int OwnRims = 6;
    public const int OwnTops = 7;

    /// <summary>Tops of tiny land that the player's land surrounds. They cover its rim.</summary>
    public const int SurroundedTops = 8;

    /// <summary>Trees and houses, which raised countries cover.</summary>
    public const int Scenery = 9;

    /// <summary>Light around the country that the player is conquering.</summary>
    public const int Glow = 10;

    /// <summary>
    /// Dark outlines of countries that are raised above their neighbours. The outline, side and top of each raised country cover those
    /// of the raised countries north of it, so each country has three queues of its own.
    /// </summary>
    public const int RaisedOutlines = 11;
    public const int RaisedSides = 12;
    public const int RaisedTops = 13;
    public const int QueuesPerRaisedCountry = 3;
    public const int MaxRaisedCountries = 10;

    /// <summary>Tops of small countries, which the side of a raised neighbour would hide otherwise.</summary>
    public const int SmallTopsBesideRaised =
        RaisedOutlines + QueuesPerRaisedCountry * MaxRaisedCountries;

    /// <summary>Trees and houses on these small countries.</summary>
    public const int SceneryBesideRaised = SmallTopsBesideRaised + 1;

    /// <summary>
    /// The current country and that of the quest. Each has an outline, a light and a top, which no neighbour covers.
    /// </summary>
    public const int MarkedLands = SceneryBesideRaised + 1;
    public const int QueuesPerMarkedLand = 3;
    public const int MaxMarkedLands = 3;
    public const int CoastLines = MarkedLands + MaxMarkedLands * QueuesPerMarkedLand;

    /// <summary>Confetti, which must not cover the player's character.</summary>
    public const int Effects = CoastLines + 1;
    public const int Flag = CoastLines + 2;
    public const int Player = CoastLines + 3;

    /// <summary>Light and shade of the globe, drawn over everything on it.</summary>
    public const int Light = CoastLines + 4;
}
