using Tolva2.Audio;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ui;

/// <summary>A tab of the nav bar: an icon that rises while the tab is active, a title, a lock and badges.</summary>
public sealed class NavTabView : Button
{
    const float IconSize = 118;
    const float IdleIconHeight = 150;
    const float ActiveIconHeight = 180;
    const float ActiveIconScale = 1.05f;
    const float HighlightedIconScale = 1.1f;
    const float TitleY = 50;
    const float TitleHeight = 50;

    /// <summary>Free space between the titles of two tabs.</summary>
    const float TitleMargin = 22;

    const float IconSeconds = 0.1f;
    const float BumpSeconds = 0.2f;
    const float TitleSeconds = 0.15f;
    const float LockedAlpha = 0.55f;
    const float LockSize = 52;

    /// <summary>Position of the lock relative to the middle of the icon, at whose lower right corner it hangs.</summary>
    static readonly Vector2 LockOffset = new(40, -32);

    static readonly Colour IdleColour = "#7D8BB0";

    static readonly TextStyle TitleStyle = new()
    {
        Size = 34,
        MinFontSize = 20,
        Colour = IdleColour,
        Wraps = false,
    };

    readonly Image _lock;
    readonly UIScalingAnimation _pulse;
    bool _isActive;

    public NavTabView(UiKit kit, NavSet config)
        : base(config.Name)
    {
        Set = config;
        Height = NavBarController.BarHeight;
        Add(Icon = kit.Icon(config.Icon, IconSize).On(Bottom, y: IdleIconHeight));
        _pulse = Icon.Object.Add(new UIScalingAnimation { Enabled = false });
        Add(Title = kit.Text(config.Name, TitleStyle, IconSize, TitleHeight).On(Bottom, y: TitleY));
        Add(
            _lock = kit.Icon(Icons.Lock, LockSize)
                .On(Bottom, LockOffset.X, IdleIconHeight + LockOffset.Y)
        );
        Icon.Add(NewOrUpgradeBadge = new NavBarSecondaryNotificationView(kit));
        Icon.Add(Badge = new NavBarNotificationView(kit));
        HighlightChanged += _ => OnHighlightChanged();
        Object.Add(new UIButtonView { LockIcon = _lock, IsScaled = false });
        SetUnlocked(false);
    }

    public NavSet Set { get; }

    public Image Icon { get; }

    internal Label Title { get; }

    /// <summary>A badge with a number or an exclamation mark. It is hidden while the tab is active.</summary>
    public NavBarNotificationView Badge { get; }

    /// <summary>Badge for something new, or something to upgrade or claim. Hidden while the tab is active or locked.</summary>
    public NavBarSecondaryNotificationView NewOrUpgradeBadge { get; }

    /// <summary>Fits the title into the tab. A long title gets smaller letters in a narrow tab.</summary>
    protected override void OnResized() => Title?.SetSize(new(Width - TitleMargin, TitleHeight));

    protected override bool IsClickable => !_isActive;

    public void SetUnlocked(bool isUnlocked)
    {
        IsLocked = !isUnlocked;
        _lock.Object.IsActive = IsLocked;
        Icon.Alpha = IsLocked ? LockedAlpha : 1;
        NewOrUpgradeBadge.IsSuppressed = _isActive || IsLocked;
    }

    public void SetActive(bool isActive)
    {
        if (_isActive == isActive)
            return;
        _isActive = isActive;
        // The active tab is higher, so that the focus frame also surrounds the blue tile, which rises above the bar.
        Height = isActive ? NavBarImages.SelectionTop : NavBarController.BarHeight;
        Title.Style = Title.Style with { Colour = isActive ? Palette.PlayerBlue : IdleColour };
        Badge.IsSuppressed = NewOrUpgradeBadge.IsSuppressed = isActive;
        Animate();
    }

    public void SetClaimable(bool isClaimable) => _pulse.Enabled = isClaimable && !_isActive;

    /// <summary>Makes the icon pulse, and shows a badge that says "New".</summary>
    public void MarkAsNew()
    {
        SetClaimable(true);
        NewOrUpgradeBadge.Set(active: true, isNew: true);
    }

    /// <summary>Sets the number on the badge, and shows the badge if the number is above 0 and the tab is not active.</summary>
    public void SetNotificationCount(int count, int max)
    {
        if (count > 0 && !Badge.HasNotification)
            Badge.Set(!_isActive, NotificationIconType.Default);
        Badge.SetCount(count, max);
    }

    /// <summary>Enlarges the icon for a moment and plays a sound, for example when a card arrives at the tab.</summary>
    public void PulseIcon()
    {
        Tweens.Kill(Icon, complete: true);
        Icon.PunchScale(0.2f, BumpSeconds).On(TimeSource.Unscaled);
        Feedback.Play("SkipIts_Counter");
        Feedback.Play(HapticGroups.Currency);
    }

    /// <summary>Enlarges the icon while the tab is highlighted, unless the pulse animation already changes its size.</summary>
    void OnHighlightChanged()
    {
        if (!_pulse.Enabled)
            AnimateIcon();
    }

    void AnimateIcon()
    {
        Tweens.Kill(Icon);
        Icon.GlideTo(new(0, _isActive ? ActiveIconHeight : IdleIconHeight), IconSeconds);
        Icon.GrowTo(
            _isActive ? ActiveIconScale
                : IsHighlighted ? HighlightedIconScale
                : 1,
            IconSeconds
        );
    }

    void Animate()
    {
        AnimateIcon();
        Tweens.Kill(Title);
        Title.Object.LocalScale = new(_isActive ? 0.5f : 1);
        Title.GrowTo(1, TitleSeconds);
    }
}
