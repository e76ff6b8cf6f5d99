using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>
/// Base class for leaderboards that open over a screen. Subclasses create the panel and its rows. To open a leaderboard, call
/// <see cref="Show"/>, <see cref="RefreshData"/>, and then <see cref="Focus"/> with the index of the player.
/// </summary>
public abstract class LeaderboardView<T>(string? name = null) : Element(name)
    where T : Element
{
    const float SecondsToShow = 0.15f;
    const float SecondsToHide = 0.25f;
    const float SecondsToFocus = 0.2f;

    /// <summary>How many rows stay visible above the focused one, so that the player sees who is ahead of them.</summary>
    const float RowsAboveFocus = 2.5f;

    Element _panel = null!;
    RowKind _rows = null!;

    public int ItemsCount { get; protected init; } = 100;

    /// <summary>Height of a row, taken from the first one that <see cref="MakeItem"/> creates.</summary>
    public float ItemHeight { get; protected set; }

    /// <summary>Whether the player's rank has changed since the last visit. Reset when the leaderboard closes.</summary>
    public bool HasProgress { get; protected set; }

    /// <summary>Whether the panel grows when it opens, instead of only fading in.</summary>
    protected bool PlaysOpenAnimation { get; init; } = true;

    protected RecyclingList List { get; private set; } = null!;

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

    /// <summary>Creates the panel that contains the list. This method must also set the size of the list.</summary>
    protected abstract Element BuildPanel(UiKit kit, RecyclingList list);

    /// <summary>Creates an empty row. All rows must have the same height.</summary>
    protected abstract T MakeItem(UiKit kit);

    /// <summary>Makes a row show the entry at this index. The row may have shown another entry before.</summary>
    protected abstract void RecycleItem(T itemView, int dataIndex);

    protected virtual void OnCloseButtonClicked() => Hide(instant: false);

    protected override void OnCreated()
    {
        var kit = new UiKit();
        _rows = RowKind.Create(() => MakeItem(kit), RecycleItem);
        List = new RecyclingList("Ranks");
        var board = kit.WithBackdrop(_panel = BuildPanel(kit, List), OnCloseButtonClicked);
        Add(board);
        board.FillParent();
        kit.ScrollBar(List);
        var sample = MakeItem(kit);
        ItemHeight = sample.Height;
        sample.Object.Destroy();
        Alpha = 0;
    }

    void HideImmediately()
    {
        Alpha = 0;
        Object.IsActive = false;
    }
}
