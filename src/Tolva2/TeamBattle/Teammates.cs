using Tolva2.Skins;

namespace Tolva2.TeamBattle;

/// <summary>Skins of the characters that stand for a team on the screens of the event. All are in the colour of the team.</summary>
static class Teammates
{
    /// <summary>What the characters wear. The first ones of the two teams look different, because they are on screen together.</summary>
    static readonly Dictionary<TeamColor, string[][]> Parts = new()
    {
        [TeamColor.Blue] =
        [
            ["CatEars", "Muzzle", "Nose", "MuzzleMouth", "Whiskers"],
            ["Cap #FFFFFF", "Smile"],
            ["RoundEars", "Muzzle", "Nose", "MuzzleMouth"],
            ["Beanie #FFFFFF", "Scarf #FFFFFF", "Smile"],
            ["Headphones #FFFFFF", "Smile"],
        ],
        [TeamColor.Red] =
        [
            ["RabbitEars", "Teeth", "Nose"],
            ["Headphones #FFFFFF", "Smile"],
            ["FoxEars", "FoxCheeks", "Nose", "MuzzleMouth"],
            ["Cap #FFFFFF", "Smile"],
            ["Beanie #FFFFFF", "Scarf #FFFFFF", "Smile"],
        ],
    };

    static readonly Dictionary<TeamColor, SkinModel[]> Skins = Parts.ToDictionary(
        team => team.Key,
        team => Array.ConvertAll(team.Value, parts => MakeSkin(team.Key, parts))
    );

    public static IReadOnlyList<SkinModel> GetTeammateSkins(this TeamColor team) => Skins[team];

    static SkinModel MakeSkin(TeamColor team, string[] parts) =>
        new()
        {
            Id = $"TEAMMATE_{team}",
            Colour = team.GetColour(),
            Parts = parts,
        };
}
