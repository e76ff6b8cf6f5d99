using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>Tabs of which one is open; a button lies under its name. They open pages, or turn those of a pager.</summary>
public sealed class TabBar : Element
{
    const float BarHeight = 104;
    const float Margin = 4;
    const float SlideSeconds = 0.2f;
    const float PageSeconds = 0.15f;
    const float PageScale = 0.8f;

    readonly List<TabView> _tabs = [];
    Image _selection = null!;
    Element[] _pages = [];
    Pager? _pager;
    int _initialTab;
    int _active = -1;

    /// <summary>Another tab was opened, by the player or for him.</summary>
    public event Action<int>? TabActivated;

    internal static TabBar Make(
        UiKit kit,
        ReadOnlySpan<string> translationKeys,
        int initialTab,
        float width
    )
    {
        var bar = New<TabBar>("Tabs");
        bar._initialTab = initialTab;
        bar.SetSize(new(width, BarHeight));
        var tabSize = new Vector2(
            (width - Margin * 2) / translationKeys.Length,
            BarHeight - Margin * 2
        );
        var back = New<Image>("Back");
        back.Picture = ControlPictures.Pill(Palette.Ink.WithAlpha(0.35f), BarHeight);
        bar.Add(back);
        back.FillParent();
        bar.Add(bar._selection = New<Image>("Selection"));
        bar._selection.Picture = ControlPictures.Button(
            Palette.PlayerBlue,
            tabSize.Y,
            isPressed: false
        );
        bar._selection.SetSize(tabSize);
        for (var i = 0; i < translationKeys.Length; i++)
        {
            var (tab, index) = (TabView.Make(kit, translationKeys[i], tabSize), i);
            tab.AnchoredPosition = new(tabSize.X * (i - (translationKeys.Length - 1) / 2f), 0);
            tab.Click += () => bar.SetActiveTab(index);
            bar._tabs.Add(tab);
            bar.Add(tab);
        }
        return bar;
    }

    /// <summary>The open tab; -1 before the bar was seen.</summary>
    public int GetActiveTabIndex() => _active;

    public TabView? GetTab(int tabIndex) =>
        tabIndex >= 0 && tabIndex < _tabs.Count ? _tabs[tabIndex] : null;

    /// <summary>Opens a tab, unless it is open already.</summary>
    public void SetActiveTab(int tabIndex)
    {
        if (!Select(tabIndex))
            return;
        // The pager may be what has turned the tab.
        if (_pager?.Index != tabIndex)
            _pager?.TurnToPage(tabIndex);
        Safely.Raise(TabActivated, tabIndex);
    }

    /// <summary>The same at once, and without telling anybody.</summary>
    public void Show(int tabIndex)
    {
        if (Select(tabIndex))
            _pager?.Show(tabIndex);
    }

    /// <summary>Marks that something waits behind a tab.</summary>
    public void SetNotificationActive(int index, bool value) =>
        GetTab(index)?.SetNotificationActive(value);

    /// <summary>How many things wait behind a tab.</summary>
    public void SetBadge(int index, int count) => GetTab(index)?.SetBadge(count);

    /// <summary>The pages that the tabs open, one each; they stand in the same place.</summary>
    public void SetPages(params Element[] pages)
    {
        _pages = pages;
        ShowActivePage();
    }

    /// <summary>The tabs turn these pages, and follow when the player turns them by hand.</summary>
    public void SetPages(Pager pager)
    {
        _pager = pager;
        pager.Show(Math.Max(_active, _initialTab));
        pager.Turned += Follow;
    }

    protected override void OnStart()
    {
        if (_active < 0)
            SetActiveTab(_initialTab);
    }

    /// <summary>All names have the size of the one that had to shrink most.</summary>
    protected override void OnLayout()
    {
        var scale = 1f;
        foreach (var tab in _tabs)
            scale = Math.Min(scale, tab.FittingContentScale);
        foreach (var tab in _tabs)
            tab.ScaleContent(scale);
    }

    /// <summary>A tab that has turned the page is open by now; else it was turned by hand.</summary>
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
