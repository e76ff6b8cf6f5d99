using Tolva2.Cloud;

namespace Tolva2.Calendar;

/// <summary>
/// Base class for a column of buttons with time limits. The button with the earliest limit is at the top. Buttons for which there
/// is no space are hidden until others have disappeared.
/// </summary>
public abstract class HomeVerticalButtonsController(string? name = null) : Element(name)
{
    const float Spacing = 28;
    const float SecondsBetweenUpdates = 1;

    readonly List<HomeVerticalButtonView> _buttons = [];
    readonly CachedService<ITimeController> _clock = new();

    float _sinceUpdate;
    bool _needsOrder;

    protected IReadOnlyList<HomeVerticalButtonView> Buttons => _buttons;

    int MaxShownButtons =>
        (int)((Height + Spacing) / (HomeVerticalButtonView.FullHeight + Spacing));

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
        var place = 0;
        foreach (var button in _buttons.OrderBy(button => button.EndDate))
            if (button.IsInitialized && place < MaxShownButtons)
                button.ShowAt(-place++ * (HomeVerticalButtonView.FullHeight + Spacing), instantly);
            else
                button.Hide(instantly);
    }
}
