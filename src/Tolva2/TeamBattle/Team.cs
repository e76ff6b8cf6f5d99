using Tolva2.Scenery;

namespace Tolva2.TeamBattle;

/// <summary>The local player's team, or the other one. Which of them is red or blue is a <see cref="TeamColor"/>.</summary>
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

/// <summary>The colour and the land pattern of each team, whatever skins its characters wear.</summary>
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
