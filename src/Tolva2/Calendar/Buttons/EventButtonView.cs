using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Calendar;

/// <summary>Button on the home screen that opens an event or an offer, and can show the player's progress there.</summary>
public sealed class EventButtonView : HomeVerticalButtonView
{
    /// <summary>Height of the tallest character that is shown at full size, in units of the pictures of skins.</summary>
    const float MaxCharacterHeight = 76;

    const float SwingDegrees = 14;
    const float SwingSeconds = 0.6f;

    readonly Image _badge;

    internal EventButtonView(UiKit kit, EventId id, string titleKey, Colour colour, Picture icon)
        : base(kit, $"{id}", titleKey, colour, icon)
    {
        EventId = id;
        _badge = kit.Badge(this, "!");
        SetClaimable(false);
    }

    public EventId EventId { get; }

    /// <summary>Whether the button may shake while there is a reward to collect.</summary>
    public bool IsAnimated { get; set; } = true;

    /// <summary>Also hides the badge and the progress, which may still be there from an earlier event.</summary>
    public override void Initialize(DateTime? endDate = null)
    {
        SetClaimable(false);
        HideProgress();
        base.Initialize(endDate);
    }

    public void SetIcon(Picture icon) => ShowIcon(icon);

    /// <summary>Shows a character. If it wears something tall, it is smaller, so that it does not cover the button above.</summary>
    public void SetIcon(SkinPictures character) =>
        ShowIcon(
            character.FullBody,
            Math.Min(1, MaxCharacterHeight / (SkinPictures.CubeWidth + character.Height))
        );

    /// <summary>Sets whether there is a reward to collect. A badge with an exclamation mark shows that.</summary>
    public void SetClaimable(bool claimable) => _badge.Object.IsActive = claimable;

    /// <summary>Shakes the button if there is a reward to collect.</summary>
    internal void Animate()
    {
        if (!IsAnimated || !_badge.Object.IsActive)
            return;
        this.Swing(SwingDegrees, SwingSeconds);
        BackgroundImage.Shine(BackgroundPicture);
    }
}
