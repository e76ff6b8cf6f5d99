namespace Tolva2.Match;

public enum BotHuntingTarget
{
    Nobody,
    Player,
    Everyone,
}

/// <summary>How a bot behaves. Each bot gets a random personality for its whole life.</summary>
/// <param name="Weight">How often this personality is picked, relative to the others.</param>
/// <param name="WanderRange">Smallest and largest distance between two stops along each axis, in world units.</param>
/// <param name="StopCount">How many places outside its land the bot visits before it returns.</param>
/// <param name="AvoidsOwnTrail">Whether the bot turns away when it sees its own trail ahead.</param>
/// <param name="IsTimid">Whether the bot runs back to its land when somebody comes near.</param>
/// <param name="HuntingTarget">Whose trail the bot tries to cut when it sees one.</param>
public sealed record BotPersonality(
    float Weight,
    Vector2 WanderRange,
    int StopCount = 2,
    bool AvoidsOwnTrail = true,
    bool IsTimid = false,
    BotHuntingTarget HuntingTarget = BotHuntingTarget.Nobody
)
{
    static readonly BotPersonality[] All =
    [
        // Plain: makes short trips, and cuts the player's trail when it sees one.
        new(Weight: 12, WanderRange: new(3, 15), HuntingTarget: BotHuntingTarget.Player),
        // Greedy: makes long trips for much land, and attacks nobody.
        new(Weight: 6, WanderRange: new(12, 30), StopCount: 3),
        // Timid: makes small loops, and runs home when somebody comes near.
        new(Weight: 4, WanderRange: new(3, 12), IsTimid: true),
        // Careless: sometimes runs into its own trail.
        new(Weight: 2, WanderRange: new(3, 15), StopCount: 4, AvoidsOwnTrail: false),
        // Brilliant: makes short trips, and cuts every trail that it sees.
        new(Weight: 1, WanderRange: new(4, 10), HuntingTarget: BotHuntingTarget.Everyone),
    ];

    static readonly float TotalWeight = All.Sum(character => character.Weight);

    public static BotPersonality Draw()
    {
        var left = Dice.Game.Between(0, TotalWeight);
        return Array.Find(All, character => (left -= character.Weight) < 0) ?? All[0];
    }
}
