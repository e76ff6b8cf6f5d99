namespace Tolva2.Ui;

/// <summary>Makes something larger in a wide window, which shows it smaller than a phone does.</summary>
public sealed class WindowGrowth : Component
{
    /// <summary>Of what stands in the middle of a match, where one still wants to see the arena.</summary>
    public const float MostAmidMatch = 1.25f;

    float _growth = 1;

    public required float Most { get; init; }

    protected override void OnEnabled() => Fit();

    protected override void OnUpdate() => Fit();

    void Fit()
    {
        var growth = WindowFrame.GrowthUpTo(Most);
        if (growth != _growth)
            Object.LocalScale = new(_growth = growth);
    }
}
