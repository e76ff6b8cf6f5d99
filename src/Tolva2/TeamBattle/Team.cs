using Tolva2.Scenery;

namespace Tolva2.TeamBattle;

/// <summary>A side of the match, as the local player sees it.</summary>
public enum Team
{
    Player = 0,
    Enemy = 1,
}

public enum TeamColor
{
    Blue = 0,
    Red = 1,
}

/// <summary>What tells the teams apart, whatever skins they wear.</summary>
static class TeamColorExtensions
{
    static readonly (Colour Colour, LandPattern Pattern)[] Looks =
    [
        ("#3F6FE8", LandPattern.Stripes),
        ("#E65C5C", LandPattern.LargeDots),
    ];

    public static Colour GetColour(this TeamColor team) => Looks[(int)team].Colour;

    public static LandPattern GetLandPattern(this TeamColor team) => Looks[(int)team].Pattern;

    public static TeamColor Opposite(this TeamColor team) =>
        team == TeamColor.Blue ? TeamColor.Red : TeamColor.Blue;
}
