namespace Tolva2.Ui;

/// <summary>Colours and decorations of a chest. The rarer the chest, the more it is decorated.</summary>
public sealed record ChestStyle(Colour Colour)
{
    static readonly ChestStyle Common = new("#C97A2B");
    static readonly ChestStyle Rare = new("#22B877") { StudColour = "#FFF1B8" };
    static readonly ChestStyle Epic = new("#9B4DF5")
    {
        StudColour = "#FFF1B8",
        GemColour = "#4FE3F5",
    };

    static readonly ChestStyle Legendary = new("#E8395A")
    {
        StudColour = "#FFF1B8",
        GemColour = "#4FE3F5",
        HasCrown = true,
    };

    /// <summary>Colour of the studs on the metal bands, or null for a chest without studs.</summary>
    public Colour? StudColour { get; init; }

    /// <summary>Colour of the gem on the lock, or null for a lock with a keyhole.</summary>
    public Colour? GemColour { get; init; }

    public bool HasCrown { get; init; }

    public static ChestStyle GetFor(ChestType type) =>
        type switch
        {
            ChestType.Gems => new("#22C08A"),
            ChestType.Skin => new("#A65BFF"),
            ChestType.Rare or ChestType.RareNewChar => Rare,
            ChestType.Epic or ChestType.EpicNewChar => Epic,
            ChestType.Legendary or ChestType.LegendaryNewChar => Legendary,
            _ => Common,
        };
}
