namespace Tolva2.Ui;

/// <summary>Lets small letters grow in a wide window, which shows the canvas smaller than a phone does.</summary>
sealed class LegibleLetters : Component
{
    /// <summary>So large they have 12 pixels in a window of 1280 x 720.</summary>
    const float LeastSize = 32;

    public required float Size { get; init; }

    protected override void OnEnabled() => Fit();

    protected override void OnUpdate() => Fit();

    void Fit() => Object.LocalScale = new(WindowFrame.GrowthUpTo(LeastSize / Size));
}
