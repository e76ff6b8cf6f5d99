namespace Tolva2.World;

[StandIn("the countries")]
public sealed record CountryStandIn(
    string Code,
    Vector2[] Points,
    Vector2[] CollisionPoints,
    float BoundsSizeMagnitude,
    float NormalizeMultiplier
);

[StandIn("the profiles")]
public sealed class ProfileController : IService
{
    static readonly string[] Names =
    [
        "Ravi",
        "Noor",
        "Mika",
        "Tess",
        "Liam",
        "Yuki",
        "Omar",
        "Ines",
        "Kofi",
        "Ana",
    ];

    public string PlayerName => "You";

    public string GetRandomOpponentName() => Dice.Game.Pick(Names);

    public void OnServiceInitialize() { }
}

[StandIn("the world")]
public sealed class WorldSimulationController : IService
{
    public bool LocalPlayerOwnsCountry => false;

    public void OnServiceInitialize() { }
}
