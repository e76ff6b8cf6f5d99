namespace Tolva2.Engine;

/// <summary>A range from which random values are picked.</summary>
public readonly record struct RandomRange(float From, float To)
{
    public static implicit operator RandomRange(float always) => new(always, always);

    public static implicit operator RandomRange((float From, float To) bounds) =>
        new(bounds.From, bounds.To);

    public float Pick(Dice dice) => From == To ? From : dice.Between(From, To);
}
