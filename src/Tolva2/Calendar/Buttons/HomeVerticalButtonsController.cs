using Tolva2.Cloud;

namespace Tolva2.Calendar;

/// <summary>
/// Base class for a column of buttons with time limits. The button with the earliest limit is at the top. Buttons for which there
/// is no space are hidden until others have disappeared.
/// </summary>
public abstract class HomeVerticalButtonsController(string? name = null) : Element(name)
{
    const float Spacing = 18;
    const float SecondsBetweenUpdates = 1;

    /// <summary>Smallest scale. Many buttons shrink until they fit.</summary>
    const float MinScale = 0.8f;

    /// <summary>Largest scale in a wide window, where few buttons can be as large as those of the season and the rank.</summary>
    const float MaxScale = 1.35f;

    readonly List<HomeVerticalButtonView> _buttons = [];
    readonly CachedService<ITimeController> _clock = new();

    float _sinceUpdate;
    bool _needsOrder;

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
        const float rowHeight = HomeVerticalButtonView.FullHeight + Spacing;
        var maxCount = Math.Max(1, (int)((Height / MinScale + Spacing) / rowHeight));
        var count = Math.Clamp(_buttons.Count(button => button.IsInitialized), 1, maxCount);
        var scale = Math.Clamp(
            Height / (count * rowHeight - Spacing),
            MinScale,
            FullWidthElement.GetWideWindowScale(MaxScale)
        );
        Object.LocalScale = new(scale);
        var row = 0;
        foreach (var button in _buttons.OrderBy(button => button.EndDate))
        {
            if (button.IsInitialized && row < count)
                button.ShowAt(-rowHeight * row++, instantly);
            else
                button.Hide(instantly);
        }
    }
}
