using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>
/// Base class for leaderboards that open over a screen. Subclasses create the panel in their constructors, and the rows. To open
/// a leaderboard, call <see cref="Show"/>, <see cref="RefreshData"/>, and then <see cref="Focus"/> with the index of the player.
/// </summary>
public abstract class LeaderboardView<T> : Element
    where T : Element
{
    const float SecondsToShow = 0.15f;
    const float SecondsToHide = 0.25f;
    const float SecondsToFocus = 0.2f;

    /// <summary>How many rows stay visible above the focused one, so that the player sees who is ahead of them.</summary>
    const float RowsAboveFocus = 2.5f;

    readonly UiKit _kit = new();
    readonly RowKind _rows;
    Element _panel = null!;

    protected LeaderboardView(string? name = null)
        : base(name)
    {
        _rows = RowKind.Create(() => MakeItem(_kit), RecycleItem);
        Alpha = 0;
    }

    public int ItemsCount { get; protected init; } = 100;

    /// <summary>Height of a row, taken from the first one that <see cref="MakeItem"/> creates.</summary>
    public float ItemHeight { get; protected set; }

    /// <summary>Whether the player's rank has changed since the last visit. Reset when the leaderboard closes.</summary>
    public bool HasProgress { get; protected set; }

    /// <summary>Whether the panel grows when it opens, instead of only fading in.</summary>
    protected bool PlaysOpenAnimation { get; init; } = true;

    protected RecyclingList List { get; } = new("Ranks");

    public void Show()
    {
        Object.IsActive = true;
        Feedback.Play("IngamePopup");
        Tweens.Kill(this);
        this.FadeTo(1, SecondsToShow);
        if (PlaysOpenAnimation)
            _panel.PopIn();
    }

    public void Hide(bool instant)
    {
        HasProgress = false;
        Tweens.Kill(this);
        if (instant)
        {
            HideImmediately();
            return;
        }
        Feedback.Play("SettingsTab_Close");
        this.FadeTo(0, SecondsToHide).OnComplete(HideImmediately);
    }

    /// <summary>Fills the list again and scrolls to its top.</summary>
    public void RefreshData()
    {
        if (ItemHeight == 0)
            MeasureItem();
        List.SetRows(ItemsCount, ItemHeight, _rows);
        List.ScrollToRow(0, 0, 0);
    }

    public virtual void Focus(int index, bool instantly) =>
        List.ScrollToRow(
            index,
            RowsAboveFocus * ItemHeight / List.Height,
            rowFraction: 0,
            instantly ? 0 : SecondsToFocus
        );

    /// <summary>Sets the panel that contains the <see cref="List"/>. Each subclass calls this once, in its constructor.</summary>
    protected void SetPanel(Element panel)
    {
        _panel = panel;
        var board = _kit.WithBackdrop(panel, OnCloseButtonClicked);
        Add(board);
        board.FillParent();
        _kit.ScrollBar(List);
    }

    /// <summary>Creates an empty row. All rows must have the same height.</summary>
    protected abstract T MakeItem(UiKit kit);

    /// <summary>Makes a row show the entry at this index. The row may have shown another entry before.</summary>
    protected abstract void RecycleItem(T itemView, int dataIndex);

    protected virtual void OnCloseButtonClicked() => Hide(instant: false);

    void MeasureItem()
    {
        var sample = MakeItem(_kit);
        ItemHeight = sample.Height;
        sample.Object.Destroy();
    }

    void HideImmediately()
    {
        Alpha = 0;
        Object.IsActive = false;
    }
}
