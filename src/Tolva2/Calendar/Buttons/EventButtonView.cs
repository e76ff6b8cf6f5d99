using Tolva2.Ui;

namespace Tolva2.Calendar;

/// <summary>Button on the home screen that opens an event or an offer, with a badge for the player's progress.</summary>
public sealed class EventButtonView : HomeVerticalButtonView
{
    const float BadgeSize = 70;

    /// <summary>Width of the badge's text, which must fit into the ring around the badge.</summary>
    const float BadgeTextWidth = 54;

    const float SwingDegrees = 14;
    const float SwingSeconds = 0.6f;

    readonly Image _badge;
    readonly Label _badgeText;
    readonly ProgressRing _badgeFill;
    bool _isClaimable;

    internal EventButtonView(UiKit kit, EventId id, string titleKey, Picture icon)
        : base(kit, $"{id}", titleKey, icon)
    {
        EventId = id;
        _badge = kit.Badge(this, "");
        _badge.SetSize(new(BadgeSize));
        _badgeText = _badge.Object.GetInChildren<Label>(includeInactive: true)!;
        _badgeText.Style = _badgeText.Style with { MinFontSize = 16 };
        _badgeText.Width = BadgeTextWidth;
        _badge.Add(_badgeFill = kit.ProgressRing(BadgeSize, Palette.Green));
        SetClaimable(false);
    }

    public EventId EventId { get; }

    /// <summary>Whether the button may shake while there is a reward to collect.</summary>
    public bool IsAnimated { get; set; } = true;

    /// <summary>Also hides the badge, which may still be there from an earlier event.</summary>
    public override void Initialize(DateTime? endDate = null)
    {
        SetClaimable(false);
        base.Initialize(endDate);
    }

    public void SetIcon(Picture icon) => Icon.Picture = icon;

    /// <summary>Shows a short text in the badge, such as a number, or hides the badge if activeBadge is false.</summary>
    public void SetBadgeText(string text, bool activeBadge = true)
    {
        _badgeText.Text = text;
        _badge.Object.IsActive = activeBadge;
    }

    /// <summary>Shows the player's progress as a ring around the badge, which is complete if fraction is 1.</summary>
    public void SetBadgeFill(float fraction, Colour colour)
    {
        _badgeFill.FillFraction = fraction;
        _badgeFill.Colour = colour;
        _badge.Picture = ControlPictures.RimmedDisc(Palette.Ink);
        _badgeFill.Object.IsActive = _badge.Object.IsActive = true;
    }

    /// <summary>Shows the player's rank in the badge, in gold, silver or bronze for the first three.</summary>
    /// <param name="rank">The player's rank, where 0 is the first.</param>
    public void ShowRank(int rank)
    {
        var metal = PodiumPictures.GetMedalColour(rank);
        _badge.Picture = ControlPictures.RimmedDisc(metal);
        _badgeText.Style = TextStyles.On(metal, _badgeText.Style.Size);
        SetBadgeText($"{rank + 1}");
    }

    /// <summary>Sets whether there is a reward to collect. The button is green then, and the badge shows an exclamation mark.</summary>
    public void SetClaimable(bool claimable)
    {
        _isClaimable = claimable;
        Colour = claimable ? Palette.Green : Palette.Quiet;
        _badge.Picture = ControlPictures.Badge;
        _badgeFill.Object.IsActive = false;
        SetBadgeText("!", claimable);
    }

    /// <summary>Shakes the button if there is a reward to collect.</summary>
    internal void Animate()
    {
        if (!IsAnimated || !_isClaimable)
            return;
        this.Swing(SwingDegrees, SwingSeconds);
        Shine();
    }
}
