namespace Tolva2.Match;

public enum BotHuntingTarget
{
    Nobody,
    Player,
    Everyone,
}

/// <summary>How a bot plays, as long as it lives.</summary>
/// <param name="Weight">How many are like this, compared with the others.</param>
/// <param name="WanderRange">How far each stop lies from the one before, from and to, along both axes.</param>
/// <param name="StopCount">Places outside before it goes home.</param>
/// <param name="AvoidsOwnTrail">Looks for another way when its own trail lies ahead.</param>
/// <param name="IsTimid">Runs home when somebody comes near.</param>
/// <param name="HuntingTarget">Whose trail it goes for when it sees one.</param>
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
        // Plain: takes what lies near, and the player's trail with it.
        new(Weight: 12, WanderRange: new(3, 15), HuntingTarget: BotHuntingTarget.Player),
        // Greedy: a long way for much land, and no eye for anything else.
        new(Weight: 6, WanderRange: new(12, 30), StopCount: 3),
        // Timid: piece by piece, and home before anybody can harm it.
        new(Weight: 4, WanderRange: new(3, 12), IsTimid: true),
        // Careless: runs into its own trail now and then.
        new(Weight: 2, WanderRange: new(3, 15), StopCount: 4, AvoidsOwnTrail: false),
        // Brilliant: short ways, and nobody near is safe.
        new(Weight: 1, WanderRange: new(4, 10), HuntingTarget: BotHuntingTarget.Everyone),
    ];

    static readonly float TotalWeight = All.Sum(character => character.Weight);

    public static BotPersonality Draw()
    {
        var left = Dice.Game.Between(0, TotalWeight);
        return Array.Find(All, character => (left -= character.Weight) < 0) ?? All[0];
    }
}
