using Tolva2.Cloud;

namespace Tolva2.Calendar;

/// <summary>
/// Base class for a column of buttons with time limits. The button with the earliest limit is at the top. In a wide window, many
/// buttons form several columns. Buttons for which there is no space are hidden until others have disappeared.
/// </summary>
public abstract class HomeVerticalButtonsController(string? name = null) : Element(name)
{
    /// <summary>Free space between the rows. The icon of the lower button rises into it.</summary>
    const float RowSpacing = HomeVerticalButtonView.IconOverhang + 12;
    const float RowHeight = HomeVerticalButtonView.FullHeight + RowSpacing;
    const float ColumnSpacing = 26;
    const float ColumnWidth = HomeVerticalButtonView.FullWidth + ColumnSpacing;
    const float SecondsBetweenUpdates = 1;

    /// <summary>Smallest scale. Many buttons shrink until they fit.</summary>
    const float MinScale = 0.8f;

    /// <summary>Largest scale in a wide window, where few buttons can be as large as those of the season and the rank.</summary>
    const float MaxScale = 1.35f;

    readonly List<HomeVerticalButtonView> _buttons = [];
    readonly CachedService<ITimeController> _clock = new();

    float _sinceUpdate;
    bool _needsOrder;
    int _columns = 1;

    /// <summary>Raised when the buttons need more or fewer columns than before.</summary>
    public event Action? ColumnsChanged;

    /// <summary>How many columns there can be if one is too low for all buttons. More columns grow to the left.</summary>
    public int MaxColumns
    {
        get;
        set
        {
            _needsOrder |= field != value;
            field = value;
        }
    } = 1;

    /// <summary>How far the column may begin above its upper edge before its buttons shrink.</summary>
    public float SpaceAbove
    {
        get;
        set
        {
            _needsOrder |= field != value;
            field = value;
        }
    }

    /// <summary>Width of all columns together, if their buttons have full size.</summary>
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
        SetColumns(waiting.Length <= CountRows(scale: 1) ? 1 : MaxColumns);
        var shown = waiting.Take(_columns * CountRows(MinScale)).ToArray();
        var rows = Math.Max(1, (shown.Length + _columns - 1) / _columns);
        var maxScale = _columns == 1 ? FullWidthElement.GetWideWindowScale(MaxScale) : 1;
        var rowsHeight = rows * RowHeight - RowSpacing;
        var rise = Math.Clamp(rowsHeight - Height, 0, SpaceAbove);
        var scale = Math.Clamp((Height + rise) / rowsHeight, MinScale, maxScale);
        Object.LocalScale = new(scale);
        foreach (var button in _buttons.Except(shown))
            button.Hide(instantly);
        for (var i = 0; i < shown.Length; i++)
            shown[i].ShowAt(GetOffset(i, shown.Length) + new Vector2(0, rise / scale), instantly);
    }

    /// <summary>Returns how many buttons of this scale fit below each other, but at least 1.</summary>
    int CountRows(float scale) => Math.Max(1, (int)((Height / scale + RowSpacing) / RowHeight));

    /// <summary>Returns the place of a button. The rows are read from left to right, and a short last row is centred.</summary>
    Vector2 GetOffset(int index, int count)
    {
        var (row, column) = Math.DivRem(index, _columns);
        var emptyColumns = Math.Max(0, (row + 1) * _columns - count);
        return new((column + 1 - _columns + emptyColumns / 2f) * ColumnWidth, -row * RowHeight);
    }

    void SetColumns(int columns)
    {
        if (_columns == columns)
            return;
        _columns = columns;
        Safely.Raise(ColumnsChanged);
    }
}
