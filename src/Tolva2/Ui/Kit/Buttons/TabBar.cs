using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>A row of tabs, of which one is active. The tabs can switch between elements, or turn the pages of a pager.</summary>
public sealed class TabBar : Element
{
    const float BarWidth = 984;
    const float BarHeight = 104;
    const float Margin = 4;
    const float TabHeight = BarHeight - Margin * 2;

    /// <summary>High enough for white names of inactive tabs, even on light water.</summary>
    const float BackOpacity = 0.68f;
    const float SlideSeconds = 0.2f;
    const float PageSeconds = 0.15f;
    const float PageScale = 0.8f;

    readonly List<TabView> _tabs = [];
    readonly Image _selection;
    Element[] _pages = [];
    Pager? _pager;
    int _active = -1;

    internal TabBar(UiKit kit, ReadOnlySpan<string> translationKeys)
        : base("Tabs")
    {
        var back = new Image("Back");
        back.Picture = ControlPictures.Pill(Palette.Ink.WithAlpha(BackOpacity), BarHeight);
        Add(back);
        back.FillParent();
        Add(_selection = new Image("Selection"));
        _selection.Picture = ControlPictures.Button(
            Palette.PlayerBlue,
            TabHeight,
            isPressed: false
        );
        for (var i = 0; i < translationKeys.Length; i++)
        {
            var (tab, index) = (new TabView(kit, translationKeys[i]), i);
            tab.Click += () => SetActiveTab(index);
            _tabs.Add(tab);
            Add(tab);
        }
        SetSize(new(BarWidth, BarHeight));
    }

    /// <summary>Raised with the index of the new tab when another tab becomes active, but not by <see cref="Show"/>.</summary>
    public event Action<int>? TabActivated;

    /// <summary>Returns the index of the active tab, or -1 if the bar has not been visible yet.</summary>
    public int GetActiveTabIndex() => _active;

    public TabView? GetTab(int tabIndex) =>
        tabIndex >= 0 && tabIndex < _tabs.Count ? _tabs[tabIndex] : null;

    /// <summary>Activates a tab and shows its page. Does nothing if the tab is already active.</summary>
    public void SetActiveTab(int tabIndex)
    {
        if (!Select(tabIndex))
            return;
        // If the player has turned the page by hand, the pager is already there.
        if (_pager?.Index != tabIndex)
            _pager?.TurnToPage(tabIndex);
        Safely.Raise(TabActivated, tabIndex);
    }

    /// <summary>Like <see cref="SetActiveTab"/>, but turns the pager without an animation and raises no event.</summary>
    public void Show(int tabIndex)
    {
        if (Select(tabIndex))
            _pager?.Show(tabIndex);
    }

    /// <summary>Shows or hides a badge with an exclamation mark on a tab. The active tab never shows its badge.</summary>
    public void SetNotificationActive(int index, bool value) =>
        GetTab(index)?.SetNotificationActive(value);

    /// <summary>Shows a badge with this number on a tab. 0 hides the badge.</summary>
    public void SetBadge(int index, int count) => GetTab(index)?.SetBadge(count);

    /// <summary>Gives each tab a page, which is visible only while the tab is active.</summary>
    public void SetPages(params Element[] pages)
    {
        _pages = pages;
        ShowActivePage();
    }

    /// <summary>Connects the tabs with a pager: a click on a tab turns the page, and a turned page activates its tab.</summary>
    public void SetPages(Pager pager)
    {
        _pager = pager;
        pager.Show(Math.Max(_active, 0));
        pager.Turned += Follow;
    }

    protected override void OnStart()
    {
        if (_active < 0)
            SetActiveTab(0);
    }

    /// <summary>Divides the width among the tabs.</summary>
    protected override void OnResized()
    {
        if (_tabs is not { Count: > 0 })
            return;
        var tabSize = new Vector2((Width - Margin * 2) / _tabs.Count, TabHeight);
        for (var i = 0; i < _tabs.Count; i++)
        {
            _tabs[i].SetSize(tabSize);
            _tabs[i].AnchoredPosition = new(tabSize.X * (i - (_tabs.Count - 1) / 2f), 0);
        }
        Tweens.Kill(_selection);
        _selection.SetSize(tabSize);
        if (GetTab(_active) is { } active)
            _selection.AnchoredPosition = active.AnchoredPosition;
    }

    /// <summary>Shrinks the names of all tabs equally, until the longest name fits into its tab.</summary>
    protected override void OnLayout()
    {
        var scale = 1f;
        foreach (var tab in _tabs)
            scale = Math.Min(scale, tab.FittingNameScale);
        foreach (var tab in _tabs)
            tab.ScaleName(scale);
    }

    /// <summary>Called when the pager turns. Activates the tab of the page if the player turned the page by hand.</summary>
    void Follow(int page)
    {
        if (page == _active)
            return;
        Feedback.Play("CharInfoScroll");
        Feedback.Play(HapticGroups.UiSmallImpact);
        SetActiveTab(page);
    }

    bool Select(int tabIndex)
    {
        if (tabIndex == _active || GetTab(tabIndex) is not { } tab)
            return false;
        GetTab(_active)?.Deactivate();
        tab.Activate();
        Tweens.Kill(_selection);
        if (_active < 0)
            _selection.AnchoredPosition = tab.AnchoredPosition;
        else
            _selection.GlideTo(tab.AnchoredPosition, SlideSeconds).Ease(Ease.OutBack);
        _active = tabIndex;
        ShowActivePage();
        return true;
    }

    void ShowActivePage()
    {
        for (var i = 0; i < _pages.Length; i++)
        {
            var page = _pages[i];
            Tweens.Kill(page);
            page.Alpha = 0;
            page.Object.IsActive = i == _active;
            if (i != _active)
                continue;
            page.FadeTo(1, PageSeconds).Ease(Ease.InSine);
            page.Object.LocalScale = new(PageScale);
            page.GrowTo(1, PageSeconds, Ease.OutSine);
        }
    }
}
