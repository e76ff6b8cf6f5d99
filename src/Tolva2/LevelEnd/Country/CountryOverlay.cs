using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>What stands on a country: it comes a moment after the country, and goes before it.</summary>
public abstract class CountryOverlay : Element
{
    /// <summary>Words can be read before they are as large as that.</summary>
    protected const float MaxTextScale = 1.4f;

    const float Seconds = 0.2f;
    const float ShowDelay = 0.05f;

    /// <summary>Takes so many times its usual size.</summary>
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
