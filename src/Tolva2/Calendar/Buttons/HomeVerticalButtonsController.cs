using Tolva2.Cloud;
using Tolva2.Ui;

namespace Tolva2.Calendar;

/// <summary>
/// Base class for a column of buttons with time limits. The button with the earliest limit is at the top. In a wide window, many
/// buttons form several columns. If there is still not enough space, they shrink.
/// </summary>
public abstract class HomeVerticalButtonsController(string? name = null) : Element(name)
{
    /// <summary>Free space between the rows. The icon of the lower button rises into it.</summary>
    const float RowSpacing = 40;
    const float RowHeight = HomeVerticalButtonView.FullHeight + RowSpacing;
    const float ColumnSpacing = 26;
    const float ColumnWidth = HomeVerticalButtonView.FullWidth + ColumnSpacing;
    const float SecondsBetweenUpdates = 1;

    readonly List<HomeVerticalButtonView> _buttons = [];
    readonly CachedService<ITimeController> _clock = new();

    float _sinceUpdate;
    bool _needsOrder;
    int _columns = 1;

    /// <summary>Raised when the buttons need more or fewer columns than before.</summary>
    public event Action? ColumnsChanged;

    /// <summary>How many columns there can be if one is too low for all buttons. More columns grow to the left.</summary>
    static int MaxColumns => SplitView.FitsSideBySide(FullWidthElement.WindowWidth) ? 2 : 1;

    /// <summary>Width of all columns together.</summary>
    public float ColumnsWidth => _columns * ColumnWidth - ColumnSpacing;

    protected IReadOnlyList<HomeVerticalButtonView> Buttons => _buttons;

    protected void AddButton(HomeVerticalButtonView button)
    {
        _buttons.Add(button);
        button.Changed += () => _needsOrder = true;
        Add(button);
    }

    /// <summary>When the column becomes visible, places the buttons without animation.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        ArrangeButtons(instantly: true);
    }

    protected override void OnResized() => _needsOrder = true;

    protected override void OnUpdate()
    {
        _sinceUpdate += Clock.UnscaledDelta;
        if (_sinceUpdate >= SecondsBetweenUpdates)
        {
            _sinceUpdate = 0;
            UpdateCountdowns();
            OnSecondPassed();
        }
        if (_needsOrder)
            ArrangeButtons(instantly: false);
    }

    protected virtual void OnSecondPassed() { }

    void UpdateCountdowns()
    {
        foreach (var button in _buttons)
            button.UpdateCountdown(_clock.Get());
    }

    void ArrangeButtons(bool instantly)
    {
        UpdateCountdowns();
        _needsOrder = false;
        var waiting = _buttons
            .Where(button => button.IsInitialized)
            .OrderBy(button => button.EndDate)
            .ToArray();
        var maxRows = (Height + RowSpacing) / RowHeight;
        SetColumns(waiting.Length <= maxRows ? 1 : MaxColumns);
        var rows = (waiting.Length + _columns - 1) / _columns;
        Object.LocalScale = new(Math.Min(1, maxRows / Math.Max(1, rows)));
        foreach (var button in _buttons.Except(waiting))
            button.Hide(instantly);
        foreach (var (i, button) in waiting.Index())
        {
            var (row, column) = Math.DivRem(i, _columns);
            button.ShowAt(-new Vector2(column * ColumnWidth, row * RowHeight), instantly);
        }
    }

    void SetColumns(int columns)
    {
        if (_columns == columns)
            return;
        _columns = columns;
        Safely.Raise(ColumnsChanged);
    }
}
