using Tolva2.Ui;

namespace Tolva2.CountryUi;

/// <summary>Base class for elements that stand on a country, such as its flag. They appear shortly after the country.</summary>
public abstract class CountryOverlay(string? name = null) : Element(name)
{
    /// <summary>Largest scale of texts. They are easy to read at this size, even if the country is larger.</summary>
    protected const float MaxTextScale = 1.4f;

    const float Seconds = 0.2f;
    const float ShowDelay = 0.05f;

    /// <summary>Resizes the element. A scale of 1 is its usual size.</summary>
    public abstract void ApplyScale(float scale);

    public async Task PlayShowAnimation()
    {
        Tweens.Kill(this);
        Object.LocalScale = Vector3.Zero;
        await this.GrowTo(1, Seconds, Ease.OutBack).Delay(ShowDelay);
    }

    public async Task PlayHideAnimation()
    {
        Tweens.Kill(this);
        await this.GrowTo(0, Seconds, Ease.InBack);
    }
}
