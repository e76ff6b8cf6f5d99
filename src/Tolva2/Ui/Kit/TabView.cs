namespace Tolva2.Ui;

/// <summary>One tab of a bar: its name, perhaps a picture before that, and a badge when something waits behind it.</summary>
public sealed class TabView : Button
{
    const float ScaleSeconds = 0.2f;
    const float MaxScale = 1.1f;
    const float HighlightedScale = 1.06f;

    /// <summary>Free at both ends together.</summary>
    const float Margin = 30;

    /// <summary>Of the height.</summary>
    const float IconSizeFraction = 0.6f;

    /// <summary>What stands below the name moves that up, and leaves room for the dots of Arabic letters.</summary>
    const float NameOffsetY = 19;
    const float CaptionOffsetY = -21;
    const float CaptionFontSize = 24;

    Element _view = null!;
    StackPanel _contentPanel = null!;
    Label? _caption;
    bool _isActive;
    NavBarNotificationView _badge = null!;

    public Label Label { get; private set; } = null!;

    /// <summary>A few small letters below the name.</summary>
    public string Caption
    {
        set
        {
            if (_caption is null)
            {
                var style = TextStyles.Caption with { Size = CaptionFontSize };
                _view.Add(
                    _caption = new UiKit()
                        .PlainText("", style, Width)
                        .ScaleUntilLegible(CaptionFontSize)
                );
                _caption.AnchoredPosition = new(0, CaptionOffsetY);
                _contentPanel.AnchoredPosition = new(0, NameOffsetY);
                Label.Style = Label.Style with { Size = 32 };
            }
            _caption.Text = value;
        }
    }

    /// <summary>The scale at which its words stand on it; a bar gives the smallest one to all.</summary>
    internal float FittingContentScale =>
        Math.Min(1, (Width - Margin) / Math.Max(1, _contentPanel.Width * MaxScale));

    public static TabView Make(UiKit kit, string translationKey, Vector2 size)
    {
        var tab = New<TabView>(translationKey);
        tab.SetSize(size);
        tab.Add(tab._view = New<Element>("View"));
        tab._view.Add(tab._contentPanel = New<StackPanel>("Face"));
        (tab._contentPanel.IsHorizontal, tab._contentPanel.Spacing) = (true, 14);
        tab._contentPanel.Add(
            tab.Label = kit.Text(translationKey, TextStyles.On(Palette.PlayerBlue, 42))
        );
        tab.Add(tab._badge = NavBarNotificationView.Make(kit));
        tab.HighlightChanged += _ => tab.AnimateScale();
        tab.Object.Add(new UIButtonView { IsScaled = false });
        tab.Deactivate();
        return tab;
    }

    /// <summary>Nothing happens on the tab that is open.</summary>
    protected override bool IsClickable => !_isActive && base.IsClickable;

    public void SetIcon(Picture picture)
    {
        var icon = New<Image>(picture.Name);
        icon.Picture = picture;
        icon.SetSize(new(Height * IconSizeFraction));
        _contentPanel.Add(icon);
        icon.Object.SiblingIndex = 0;
    }

    /// <summary>Marks that something waits here; out of sight while the tab is open.</summary>
    public void SetNotificationActive(bool active) => SetBadge(active ? 1 : 0, showsCount: false);

    /// <summary>How many things wait here.</summary>
    public void SetBadge(int count) => SetBadge(count, showsCount: true);

    internal void Activate() => Show(isActive: true);

    internal void Deactivate() => Show(isActive: false);

    internal void ScaleContent(float scale) => _contentPanel.Object.LocalScale = new(scale);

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
