using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>
/// A panel with a long list of ranks, which fades in over its screen. Its class says what stands on the panel and how a row looks;
/// who opens it calls <see cref="Show"/>, <see cref="RefreshData"/> and then <see cref="Focus"/> on the player's own rank.
/// </summary>
public abstract class LeaderboardView<T> : Element
    where T : Element
{
    const float SecondsToShow = 0.15f;
    const float SecondsToHide = 0.25f;
    const float SecondsToFocus = 0.2f;

    /// <summary>One looks for oneself below some of those who are ahead.</summary>
    const float RowsAboveFocus = 2.5f;

    Element _panel = null!;
    RowKind _rows = null!;

    public int ItemsCount { get; protected init; } = 100;

    /// <summary>That of a new row, if nothing else is said.</summary>
    public float ItemHeight { get; protected set; }

    /// <summary>There is something to show about the player's way up. The next closing forgets it.</summary>
    public bool HasProgress { get; protected set; }

    /// <summary>Whether the panel pops in, rather than standing there at once.</summary>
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

    /// <summary>Fills the list anew, from its first rank on.</summary>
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

    /// <summary>Puts the panel together around the list, which has no size yet.</summary>
    protected abstract Element BuildPanel(UiKit kit, RecyclingList list);

    /// <summary>An empty row, as high as all of them.</summary>
    protected abstract T MakeItem(UiKit kit);

    /// <summary>Shows a rank, counted from 0, in a row that may have shown another.</summary>
    protected abstract void RecycleItem(T itemView, int dataIndex);

    protected virtual void OnCloseButtonClicked() => Hide(instant: false);

    protected override void OnCreated()
    {
        var kit = new UiKit();
        _rows = RowKind.Create(() => MakeItem(kit), RecycleItem);
        List = New<RecyclingList>("Ranks");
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
