namespace Tolva2.Ui;

/// <summary>Makes something larger in a wide window, which shows it smaller than a phone does.</summary>
public sealed class WindowGrowth : Component
{
    /// <summary>Of what stands in the middle of a match, where one still wants to see the arena.</summary>
    public const float MostAmidMatch = 1.25f;

    /// <summary>Above and below what must be seen whole.</summary>
    const float Margin = 50;

    float _growth = 1;

    public required float Most { get; init; }

    /// <summary>Stands in the middle of what grows, which ends where this would not fit into the height any more.</summary>
    public Element? Whole { get; init; }

    protected override void OnEnabled() => Fit();

    protected override void OnUpdate() => Fit();

    void Fit()
    {
        var growth = FullWidthElement.GetWideWindowScale(Most);
        if (Whole is not null)
            growth = Math.Clamp((Camera.Canvas.Y - 2 * Margin) / Whole.Height, 1, growth);
        if (growth != _growth)
            Object.LocalScale = new(_growth = growth);
    }
}
