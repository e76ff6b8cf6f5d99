namespace Tolva2.Engine;

/// <summary>
/// Control of menus by keyboard and gamepad. Arrow keys or the stick move the focus from element to element, and Enter or gamepad
/// A presses the element that has it. A frame marks this element until the player uses the pointer.
/// </summary>
public static class MenuFocus
{
    const int MaxHistoryLength = 16;

    /// <summary>How long menus ignore Enter after a match, because the player may not have noticed the menu yet.</summary>
    const float SecondsToRest = 0.5f;

    static readonly Key[] ConfirmKeys = [Key.Enter, Key.PadA];
    static readonly Key[] BackKeys = [Key.Escape, Key.PadB, Key.PadStart];

    /// <summary>Keys that end the editing of a text field and then do nothing else.</summary>
    static readonly Key[] KeysThatEndEditing =
    [
        Key.Escape,
        Key.Tab,
        Key.Up,
        Key.Down,
        Key.PadA,
        Key.PadB,
        Key.PadStart,
    ];

    /// <summary>Elements that had the focus before, the latest at the end. When a popup closes, they can get it back.</summary>
    static readonly List<Element> FocusHistory = [];

    static Element? _pressed;
    static double _pressesCountFrom;
    static bool _isUsed;

    /// <summary>Whether the focused element is a default, picked anew in each frame until an arrow key is used.</summary>
    static bool _isGuess;

    /// <summary>Whether keyboard and gamepad control the menus. Turn this off while they steer a character.</summary>
    public static bool IsEnabled { get; set; } = true;

    /// <summary>Whether a match runs behind the menus. A new menu then ignores Enter until the player releases it.</summary>
    public static bool IsMatchRunning { get; set; }

    public static Element? FocusedElement { get; private set; }

    /// <summary>Moves the focus to an element and scrolls that element into view. Null removes the focus.</summary>
    public static void SetFocus(Element? element)
    {
        SetFocusedElement(element);
        if (element is null)
            return;
        SetDefaultFocus(element);
        for (
            var list = ScrollView.FindContaining(element);
            list is not null;
            list = ScrollView.FindContaining(list)
        )
            list.ScrollIntoView(element);
    }

    /// <summary>Makes this element the next one to get the focus when no element has it, for example in a new popup.</summary>
    public static void SetDefaultFocus(Element element)
    {
        FocusHistory.Remove(element);
        if (FocusHistory.Count == MaxHistoryLength)
            FocusHistory.RemoveAt(0);
        FocusHistory.Add(element);
    }

    internal static void Update()
    {
        UpdateFocus();
        if (FocusedElement is not null)
            FocusFrame.GlideTo(FocusedElement);
    }

    static void UpdateFocus()
    {
        DetectInputDevice();
        FocusHistory.RemoveAll(static place => place.IsDestroyed);
        if (!IsEnabled || TextField.EditedField is not null)
        {
            SetFocusedElement(null);
            if (IsEnabled)
                MenuNavigationInput.IgnoreHeldDirection();
            else
                IgnoreKeysBriefly();
            if (
                TextField.EditedField is { } field
                && !(field.NextField is not null && Input.WasPressed(Key.Tab))
                && Array.Exists(KeysThatEndEditing, Input.ConsumePress)
            )
                field.Submit();
            return;
        }
        var seen = FocusedElement;
        if (
            FocusedElement is not null
            && (!_isUsed || _isGuess || !FocusSearch.CanGetFocus(FocusedElement))
        )
            SetFocusedElement(null);
        if (FocusedElement is null && _isUsed)
            RestoreFocus();
        // Enter presses only an element that already had the focus in the last frame. Exception: if no element had it, Enter may
        // also press one that was set by SetDefaultFocus and costs nothing.
        var isSeen = FocusedElement == seen || FocusSearch.FillsCanvas(FocusedElement);
        var isMeant =
            isSeen || (seen is null && !_isGuess && FocusedElement?.IsCostlyToPress != true);
        HandleConfirmKeys(TryEndEnterKeyDelay() && isMeant);
        if (
            MenuNavigationInput.ReadFocusMovement() is var direction
            && direction != Vector2.Zero
            && isSeen
        )
            MoveFocus(direction);
    }

    internal static void Reset()
    {
        (FocusedElement, _pressed) = (null, null);
        IsEnabled = true;
        IsMatchRunning = false;
        _isUsed = false;
        _isGuess = false;
        _pressesCountFrom = 0;
        FocusHistory.Clear();
        FocusSearch.Reset();
        MenuNavigationInput.Reset();
    }

    /// <summary>Hides the focus when the player clicks. The next key press shows it again, on the clicked element.</summary>
    static void DetectInputDevice()
    {
        if (Input.WasPointerPressed)
        {
            _isUsed = false;
            if (
                PointerRouter.PressedElement is { IsFocusable: true } pressed
                && !FocusSearch.FillsCanvas(pressed)
            )
                SetDefaultFocus(pressed);
        }
        else if (
            Array.Exists(ConfirmKeys, Input.WasPressed)
            || MenuNavigationInput.HasDirectionInput
            || Array.Exists(BackKeys, Input.WasPressed)
        )
            _isUsed = true;
    }

    static void IgnoreKeysBriefly()
    {
        MenuNavigationInput.IgnoreKeysBriefly();
        _pressesCountFrom = Clock.RealTime + SecondsToRest;
    }

    static bool TryEndEnterKeyDelay()
    {
        if (Clock.RealTime >= _pressesCountFrom)
            return true;
        if (
            IsMatchRunning
            && Array.Exists(ConfirmKeys, static key => Input.IsDown(key) || Input.WasPressed(key))
        )
            _pressesCountFrom = Clock.RealTime + SecondsToRest;
        return false;
    }

    /// <summary>Passes presses of Enter and gamepad A to the focused element. Cancels a press if the focus moves.</summary>
    /// <param name="acceptsNewPresses">False to ignore new presses, because the player may not know yet what has the focus.</param>
    static void HandleConfirmKeys(bool acceptsNewPresses)
    {
        foreach (var key in ConfirmKeys)
        {
            if (Input.WasPressed(key) && acceptsNewPresses)
            {
                if (!FocusSearch.FillsCanvas(FocusedElement) && !_isGuess)
                    SetFocus(FocusedElement);
                PointerRouter.InvokeSafely(_pressed = FocusedElement, static element =>
                    element.OnEnter(true)
                );
            }
            if (!Input.WasReleased(key))
                continue;
            if (_pressed == FocusedElement)
                PointerRouter.InvokeSafely(_pressed, static element => element.OnEnter(false));
            else
                CancelPress();
            _pressed = null;
        }
    }

    /// <summary>Releases the element that Enter or gamepad A is pressing, without clicking it.</summary>
    internal static void CancelPress()
    {
        PointerRouter.InvokeSafely(_pressed, static element => element.OnPointerCancelled());
        _pressed = null;
    }

    static void MoveFocus(Vector2 direction)
    {
        if (FocusedElement is not { } chosen || FocusSearch.FillsCanvas(chosen))
            return;
        SetFocus(chosen);
        if (chosen.OnArrowKey(direction))
            return;
        if (FocusSearch.FindElementInDirection(chosen, direction) is { } next)
            SetFocus(next);
    }

    /// <summary>
    /// Moves the focus to the element that had it last. If that element is not available, the focus goes to one that had it
    /// before, or else to the largest button. Buttons that cost something come last, and only if an arrow key is used.
    /// </summary>
    static void RestoreFocus()
    {
        if (FocusHistory is [.., var last] && FocusSearch.CanGetFocus(last))
        {
            SetFocus(last);
            return;
        }
        var place = FocusHistory.FindLast(static place =>
            !place.IsCostlyToPress && FocusSearch.CanGetFocus(place)
        ) ?? FocusSearch.FindLargestElement(isCostlyToPress: false);
        if (
            place is null
            && MenuNavigationInput.IsNavigatingMenu
            && FocusSearch.FindLargestElement(isCostlyToPress: true) is { } costly
        )
        {
            SetFocus(costly);
            return;
        }
        SetFocusedElement(place ?? FocusSearch.Backdrop);
        _isGuess = true;
    }

    static void SetFocusedElement(Element? element)
    {
        if (FocusedElement is null && element is not null)
            FocusFrame.PlaceAround(element);
        (FocusedElement, _isGuess) = (element, false);
    }
}
