using System.Globalization;
using Tolva2.Ui;

namespace Tolva2.Calendar;

/// <summary>The way from the home screen to an event or an offer. Who brings that says when it ends, and what waits there.</summary>
public sealed class EventButtonView : HomeVerticalButtonView
{
    const float BadgeSize = 70;

    /// <summary>Within the ring.</summary>
    const float BadgeTextWidth = 54;

    const float SwingDegrees = 14;
    const float SwingSeconds = 0.6f;

    Image _badge = null!;
    Label _badgeText = null!;
    ProgressRing _badgeFill = null!;
    bool _isClaimable;

    public EventId EventId { get; private set; }

    /// <summary>Whether the button may shake when something waits to be taken.</summary>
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

    /// <summary>Begins without a badge.</summary>
    public override void Initialize(DateTime? endDate = null)
    {
        ClearBadge();
        base.Initialize(endDate);
    }

    public void SetIcon(Picture icon) => Icon.Picture = icon;

    /// <summary>A number or a sign at the corner of the button.</summary>
    public void SetBadgeText(string text, bool activeBadge = true)
    {
        _badgeText.Text = text;
        _badge.Object.IsActive = activeBadge;
    }

    /// <summary>The player's place in a race, in its metal.</summary>
    /// <param name="rank">From 0 on.</param>
    public void SetBadgeRank(int rank)
    {
        var metal = PodiumPictures.GetMedalColour(rank);
        _badge.Picture = ControlPictures.RimmedDisc(metal);
        _badgeText.Style = TextStyles.On(metal, _badgeText.Style.Size);
        SetBadgeText((rank + 1).ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>How far the player has come, as a ring around the badge.</summary>
    public void SetBadgeFill(float fraction, Colour colour)
    {
        (_badgeFill.FillFraction, _badgeFill.Colour) = (fraction, colour);
        _badgeFill.Object.IsActive = _badge.Object.IsActive = true;
    }

    /// <summary>Something waits to be taken.</summary>
    public void SetClaimable(bool claimable)
    {
        _isClaimable = claimable;
        SetBadgeText("!", claimable);
    }

    /// <summary>Calls the player, if there is a reason.</summary>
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
