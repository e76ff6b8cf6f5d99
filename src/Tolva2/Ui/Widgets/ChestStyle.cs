namespace Tolva2.Ui;

/// <summary>What a chest is made of: the better it is, the richer.</summary>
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

    /// <summary>On its metal.</summary>
    public Colour? StudColour { get; init; }

    /// <summary>In place of the keyhole.</summary>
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
