namespace Tolva2.Ui;

/// <summary>One tab of a bar: its name, perhaps a picture before that, and a badge when something waits behind it.</summary>
public sealed class TabView : Button
{
    const float ScaleSeconds = 0.2f;
    const float MaxScale = 1.1f;
    const float LitScale = 1.06f;

    /// <summary>Free at both ends together.</summary>
    const float Margin = 30;

    /// <summary>Of the height.</summary>
    const float IconShare = 0.6f;

    /// <summary>What stands below the name moves that up, and leaves room for the dots of Arabic letters.</summary>
    const float NameLift = 19;
    const float DetailHeight = -21;
    const float DetailSize = 24;

    Element _view = null!;
    StackPanel _face = null!;
    Label? _detail;
    bool _isActive;
    NavBarNotificationView _badge = null!;

    public Label Label { get; private set; } = null!;

    /// <summary>A few small letters below the name.</summary>
    public string Detail
    {
        set
        {
            if (_detail is null)
            {
                var style = Lettering.Caption with { Size = DetailSize };
                _view.Add(_detail = new Kit().Plain("", style, Width).Legible(DetailSize));
                _detail.AnchoredPosition = new(0, DetailHeight);
                _face.AnchoredPosition = new(0, NameLift);
                Label.Style = Label.Style with { Size = 32 };
            }
            _detail.Text = value;
        }
    }

    /// <summary>The scale at which its words stand on it; a bar gives the smallest one to all.</summary>
    internal float FittingScale =>
        Math.Min(1, (Width - Margin) / Math.Max(1, _face.Width * MaxScale));

    public static TabView Make(Kit kit, string term, Vector2 size)
    {
        var tab = New<TabView>(term);
        tab.SetSize(size);
        tab.Add(tab._view = New<Element>("View"));
        tab._view.Add(tab._face = New<StackPanel>("Face"));
        (tab._face.IsHorizontal, tab._face.Spacing) = (true, 14);
        tab._face.Add(tab.Label = kit.Text(term, Lettering.On(Palette.You, 42)));
        tab.Add(tab._badge = NavBarNotificationView.Make(kit));
        tab.HighlightChanged += _ => tab.Grow();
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
        icon.SetSize(new(Height * IconShare));
        _face.Add(icon);
        icon.Object.SiblingIndex = 0;
    }

    /// <summary>Marks that something waits here; out of sight while the tab is open.</summary>
    public void SetNotificationActive(bool active) => SetBadge(active ? 1 : 0, showsCount: false);

    /// <summary>How many things wait here.</summary>
    public void SetBadge(int count) => SetBadge(count, showsCount: true);

    internal void Activate() => Show(isActive: true);

    internal void Deactivate() => Show(isActive: false);

    internal void Shrink(float scale) => _face.Object.LocalScale = new(scale);

    void SetBadge(int count, bool showsCount)
    {
        _badge.SetCount(showsCount ? count : 0, max: 100);
        _badge.Set(count > 0, NotificationIconType.Default);
    }

    void Show(bool isActive)
    {
        _isActive = isActive;
        var style = Lettering.On(Palette.You, Label.Style.Size);
        Label.Style = isActive ? style : style.Flat();
        _badge.IsHushed = isActive;
        Grow();
    }

    void Grow()
    {
        Tweens.Kill(_view);
        _view.GrowTo(
            _isActive ? MaxScale
                : IsHighlighted ? LitScale
                : 1,
            ScaleSeconds
        );
    }
}
