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
        var neededHeight =
            _buttons.Sum(button => button.IsInitialized ? button.Height + Spacing : 0) - Spacing;
        var scale = Math.Clamp(
            Height / Math.Max(1, neededHeight),
            MinScale,
            FullWidthElement.GetWideWindowScale(MaxScale)
        );
        Object.LocalScale = new(scale);
        // Half a unit more, so that rounding does not hide the last button if all buttons just fit.
        var availableHeight = Height / scale + 0.5f;
        var usedHeight = 0f;
        foreach (var button in _buttons.OrderBy(button => button.EndDate))
        {
            if (!button.IsInitialized || usedHeight + button.Height > availableHeight)
            {
                button.Hide(instantly);
                continue;
            }
            button.ShowAt(-usedHeight, instantly);
            usedHeight += button.Height + Spacing;
        }
    }
}
