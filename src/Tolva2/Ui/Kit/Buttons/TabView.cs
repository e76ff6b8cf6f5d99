namespace Tolva2.Ui;

/// <summary>A tab of a <see cref="TabBar"/>, with a name and a badge.</summary>
public sealed class TabView : Button
{
    const float ScaleSeconds = 0.2f;
    const float MaxScale = 1.1f;
    const float HighlightedScale = 1.06f;

    /// <summary>Free space to the left and right of the name together.</summary>
    const float Margin = 30;

    /// <summary>How far a caption below the name moves the name up. Dots below Arabic letters need some room, too.</summary>
    const float NameOffsetY = 19;
    const float CaptionOffsetY = -21;
    const float CaptionFontSize = 24;

    /// <summary>Offset of the badge from the upper right corner, which is round at the last tab.</summary>
    static readonly Vector2 BadgeOffset = new(-34, -12);

    readonly Element _view;
    Label? _caption;
    bool _isActive;
    readonly NavBarNotificationView _badge;

    public TabView(UiKit kit, string translationKey)
        : base(translationKey)
    {
        Add(_view = new Element("View"));
        _view.Add(Label = kit.Text(translationKey, TextStyles.On(Palette.PlayerBlue, 42)));
        Add(_badge = new NavBarNotificationView(kit));
        _badge.AnchoredPosition = BadgeOffset;
        HighlightChanged += _ => AnimateScale();
        Object.Add(new UIButtonView { IsScaled = false });
        Deactivate();
    }

    public Label Label { get; }

    /// <summary>A short text in small letters below the name, such as "3/12".</summary>
    public string Caption
    {
        set
        {
            if (_caption is null)
            {
                var style = TextStyles.Numbers with { Size = CaptionFontSize };
                _view.Add(
                    _caption = new UiKit()
                        .PlainText("", style, Width)
                        .ScaleUntilLegible(CaptionFontSize)
                );
                _caption.AnchoredPosition = new(0, CaptionOffsetY);
                Label.AnchoredPosition = new(0, NameOffsetY);
                Label.Style = Label.Style with { Size = 32 };
            }
            _caption.Text = value;
        }
    }

    /// <summary>Scale at which the name fits into the tab, at most 1. The bar uses the smallest one for all tabs.</summary>
    internal float FittingNameScale =>
        Math.Min(1, (Width - Margin) / Math.Max(1, Label.Width * MaxScale));

    protected override bool IsClickable => !_isActive && base.IsClickable;

    /// <summary>Shows or hides a badge with an exclamation mark. The badge is invisible while the tab is active.</summary>
    public void SetNotificationActive(bool active) => SetBadge(active ? 1 : 0, showsCount: false);

    /// <summary>Shows a badge with this number. 0 hides the badge.</summary>
    public void SetBadge(int count) => SetBadge(count, showsCount: true);

    internal void Activate() => Show(isActive: true);

    internal void Deactivate() => Show(isActive: false);

    internal void ScaleName(float scale) => Label.Object.LocalScale = new(scale);

    void SetBadge(int count, bool showsCount)
    {
        _badge.SetCount(showsCount ? count : 0, max: 100);
        _badge.Set(count > 0, NotificationIconType.Default);
    }

    void Show(bool isActive)
    {
        _isActive = isActive;
        var style = TextStyles.On(Palette.PlayerBlue, Label.Style.Size);
        Label.Style = isActive ? style : style.Muted();
        _badge.IsSuppressed = isActive;
        AnimateScale();
    }

    void AnimateScale()
    {
        Tweens.Kill(_view);
        _view.GrowTo(
            _isActive ? MaxScale
                : IsHighlighted ? HighlightedScale
                : 1,
            ScaleSeconds
        );
    }
}
