using System.Globalization;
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

    Image _badge = null!;
    Label _badgeText = null!;
    ProgressRing _badgeFill = null!;
    bool _isClaimable;

    public EventId EventId { get; private set; }

    /// <summary>Whether the button may shake while there is a reward to collect.</summary>
    public bool IsAnimated { get; set; } = true;

    internal static EventButtonView Make(UiKit kit, EventId id, Colour colour, Picture icon)
    {
        var button = Make<EventButtonView>(kit, $"{id}", colour, icon);
        button.EventId = id;
        button._badge = kit.Badge(button, "");
        button._badge.SetSize(new(BadgeSize));
        button._badgeText = button._badge.Object.GetInChildren<Label>(includeInactive: true)!;
        button._badgeText.Style = button._badgeText.Style with { MinFontSize = 16 };
        button._badgeText.SetSize(new(BadgeTextWidth, BadgeSize));
        button._badge.Add(button._badgeFill = kit.ProgressRing(BadgeSize, Palette.Green));
        button.ClearBadge();
        return button;
    }

    /// <summary>Also hides the badge, which may still be there from an earlier event.</summary>
    public override void Initialize(DateTime? endDate = null)
    {
        ClearBadge();
        base.Initialize(endDate);
    }

    public void SetIcon(Picture icon) => Icon.Picture = icon;

    /// <summary>Shows a short text in the badge, such as a number, or hides the badge if activeBadge is false.</summary>
    public void SetBadgeText(string text, bool activeBadge = true)
    {
        _badgeText.Text = text;
        _badge.Object.IsActive = activeBadge;
    }

    /// <summary>Shows the player's rank in the badge, in gold, silver or bronze for the first three.</summary>
    /// <param name="rank">The player's rank, where 0 is the first.</param>
    public void SetBadgeRank(int rank)
    {
        var metal = PodiumPictures.GetMedalColour(rank);
        _badge.Picture = ControlPictures.RimmedDisc(metal);
        _badgeText.Style = TextStyles.On(metal, _badgeText.Style.Size);
        SetBadgeText((rank + 1).ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Shows the player's progress as a ring around the badge, which is complete if fraction is 1.</summary>
    public void SetBadgeFill(float fraction, Colour colour)
    {
        (_badgeFill.FillFraction, _badgeFill.Colour) = (fraction, colour);
        _badgeFill.Object.IsActive = _badge.Object.IsActive = true;
    }

    /// <summary>Sets whether there is a reward to collect. The badge then shows an exclamation mark.</summary>
    public void SetClaimable(bool claimable)
    {
        _isClaimable = claimable;
        SetBadgeText("!", claimable);
    }

    /// <summary>Shakes the button if there is a reward to collect.</summary>
    internal void Animate()
    {
        if (!IsAnimated || !_isClaimable)
            return;
        this.Swing(SwingDegrees, SwingSeconds);
        BackgroundImage.Shine(BackgroundPicture);
    }

    void ClearBadge()
    {
        _isClaimable = false;
        _badge.Object.IsActive = _badgeFill.Object.IsActive = false;
    }
}
