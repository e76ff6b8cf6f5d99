namespace Tolva2.Match;

public enum BotPrey
{
    Nobody,
    Player,
    Everyone,
}

/// <summary>How a bot plays one way out. It changes from way to way, as with people.</summary>
/// <param name="Weight">How often it is in this mood, compared with the others.</param>
/// <param name="Wander">How far each stop lies from the one before, from and to, along both axes.</param>
/// <param name="Stops">Places outside before it goes home.</param>
/// <param name="MindsItself">Looks for another way when its own trail lies ahead.</param>
/// <param name="Prey">Whose trail it goes for when it sees one.</param>
public sealed record BotMood(
    float Weight,
    Vector2 Wander,
    int Stops = 2,
    bool MindsItself = true,
    BotPrey Prey = BotPrey.Nobody
)
{
    static readonly BotMood[] All =
    [
        new(Weight: 6, Wander: new(3, 15), Prey: BotPrey.Player),
        // Greedy: a long way for much land, and no eye for anything else.
        new(Weight: 2, Wander: new(12, 30), Stops: 3),
        // Careless: runs into its own trail now and then.
        new(Weight: 1, Wander: new(3, 15), Stops: 4, MindsItself: false),
        // Brilliant: short ways, and nobody near is safe.
        new(Weight: 1, Wander: new(4, 10), Prey: BotPrey.Everyone),
    ];

    static readonly float Weights = All.Sum(mood => mood.Weight);

    public static BotMood Draw()
    {
        var left = Dice.Game.Between(0, Weights);
        return Array.Find(All, mood => (left -= mood.Weight) < 0) ?? All[0];
    }
}
