using Tolva2.WorldUi;

namespace Tolva2.Stage;

/// <summary>
/// Plays with the keyboard or a gamepad alone. It moves the focus to each element of a view, presses the least used ones, and
/// goes back. The run fails if an element cannot be reached or a view cannot be left.
/// </summary>
sealed class KeyNavigator(bool usesGamepad)
{
    const float Pause = 0.5f;

    /// <summary>How long a view may take until one of its elements has the focus. Some views begin with an animation.</summary>
    const float MaxSecondsUntilFocus = 15;
    const float MaxSecondsOnView = 120;

    /// <summary>Time limit for a match, including everything that is pressed before it.</summary>
    const float MaxMatchSeconds = 1800;
    const float MaxSecondsToLeave = 40;
    const float MaxPauseOnView = 8;

    const int MaxSteps = 800;
    const int MaxStraightSteps = 120;
    const int PressesPerVisit = 4;
    const int PressesPerMatch = 3;

    /// <summary>How close to the centre of the canvas a country must be to be chosen by Enter, in canvas units.</summary>
    const float CountryTolerance = 15;

    static readonly Key[] Arrows = [Key.Down, Key.Right, Key.Up, Key.Left];

    /// <summary>How often each element was pressed. A key consists of the names of the view and the element.</summary>
    readonly Dictionary<string, int> _presses = [];
    readonly HashSet<string> _exploredViews = [];
    readonly SortedSet<string> _faults = [];

    /// <summary>Where each arrow key moves the focus on the current screen. Contains only the moves that were tried.</summary>
    readonly Dictionary<(Element From, Key Arrow), Element> _knownMoves = [];

    public async Task Play(int matches)
    {
        Autopilot.SetEnabled(isOn: true);
        var played = new List<GameMode>();
        EventBus.GameFinishedAllModes += played.Add;
        var end = Clock.UnscaledTime + matches * MaxMatchSeconds;
        var (view, since) = ("", Clock.UnscaledTime);
        while (played.Count < matches || !MonkeyTester.IsOnHomeScreen)
        {
            await WaitSeconds(Pause);
            if (OpenViewNames != view || MonkeyTester.IsOnHomeScreen || !MenuFocus.IsEnabled)
                (view, since) = (OpenViewNames, Clock.UnscaledTime);
            if (Clock.UnscaledTime > Math.Min(end, since + MaxSecondsOnView))
                throw new StageException($"Stuck on {view}\n{string.Join("\n", _faults)}");
            if (MenuFocus.IsEnabled)
                await ExploreView(view);
        }
        EventBus.GameFinishedAllModes -= played.Add;
        Console.WriteLine($"{played.Count} matches");
        ThrowIfFaultsFound();
    }

    /// <summary>Checks that arrow keys reach every element of the open view. Does nothing during a match.</summary>
    public async Task ExploreOpenView()
    {
        _knownMoves.Clear();
        var name = OpenViewNames;
        if (MenuFocus.IsEnabled && await WaitForFocus(name))
        {
            _exploredViews.Add(name);
            await CheckAllElementsReachable(name);
        }
    }

    public void ThrowIfFaultsFound()
    {
        Console.WriteLine(
            $"{_exploredViews.Count} views: {string.Join(", ", _exploredViews.Order())}"
        );
        if (_faults.Count > 0)
            throw new StageException(string.Join("\n", _faults));
    }

    async Task ExploreView(string view)
    {
        _knownMoves.Clear();
        // The gamepad's stick does not scroll the map while the player chooses a country.
        if (
            !usesGamepad
            && CountryChooser.ChoosableCountries is [var country, ..]
            && MenuFocus.FocusedElement is null or MapCameraController
        )
        {
            await CentreMapOn(country);
            await PressConfirm();
            return;
        }
        if (!await WaitForFocus(view))
            return;
        if (_exploredViews.Add(view))
            await CheckAllElementsReachable(view);
        for (var i = 0; i < PressesPerVisit && OpenViewNames == view && MenuFocus.IsEnabled; i++)
            await PressLeastUsedElement(view);
        await WaitSeconds(Dice.Effects.Between(Pause, MaxPauseOnView));
        if (OpenViewNames == view && MenuFocus.IsEnabled && !MonkeyTester.IsOnHomeScreen)
            await LeaveView(view);
    }

    /// <summary>Waits until an element has the focus. Returns false if this takes too long or another view opens.</summary>
    async Task<bool> WaitForFocus(string view)
    {
        var end = Clock.UnscaledTime + MaxSecondsUntilFocus;
        while (MenuFocus.FocusedElement is null && OpenViewNames == view && MenuFocus.IsEnabled)
        {
            if (Clock.UnscaledTime > end)
            {
                _faults.Add($"{view}: no element gets the focus");
                await LeaveView(view);
                return false;
            }
            await Press(Key.Down);
            await WaitSeconds(Pause);
        }
        return MenuFocus.FocusedElement is not null && OpenViewNames == view;
    }

    async Task CheckAllElementsReachable(string view)
    {
        foreach (var wanted in GetFocusableElements())
            await TryReachElement(wanted, view);
    }

    async Task<bool> TryReachElement(Element target, string view)
    {
        if (await TryMoveFocusTo(target))
            return true;
        // Elements may have moved since the first attempt, so this tries the arrow keys again.
        _knownMoves.Clear();
        if (await TryMoveFocusTo(target))
            return true;
        if (OpenViewNames == view && GetFocusableElements().Contains(target))
            _faults.Add($"{view}: arrow keys do not reach {target.Name}");
        return false;
    }

    async Task PressLeastUsedElement(string view)
    {
        if (
            GetFocusableElements()
                .Where(at => !MonkeyTester.IgnoredButtons.Contains(at.Name))
                .MinBy(at =>
                    _presses.GetValueOrDefault($"{view} {at.Name}", at.Name == "Play" ? 1 : 0)
                )
                is not { } wanted
            || !await TryReachElement(wanted, view)
        )
            return;
        var name = $"{view} {wanted.Name}";
        // "Play" counts several times, so that the player presses other elements of the view before the next match.
        _presses[name] =
            _presses.GetValueOrDefault(name) + (wanted.Name == "Play" ? PressesPerMatch : 1);
        await PressConfirm();
        await WaitSeconds(Pause);
    }

    /// <summary>Moves the focus to the target with arrow keys: straight towards it, along known moves, or by trying.</summary>
    async Task<bool> TryMoveFocusTo(Element target)
    {
        Element? before = null;
        for (var i = 0; i < MaxSteps && MenuFocus.IsEnabled; i++)
        {
            if (MenuFocus.FocusedElement is not { } here)
            {
                // If the player is editing a text field, the first press only ends that.
                await Press(Key.Down);
                continue;
            }
            if (here == target)
                return true;
            var straight = i < MaxStraightSteps ? FindArrowKeyTowards(here, target, before) : null;
            if (
                (
                    straight
                    ?? FindArrowKeyOnKnownPath(here, target)
                    ?? FindArrowKeyOnKnownPath(here, null)
                )
                is not { } arrow
            )
                return false;
            await Press(arrow);
            if (MenuFocus.FocusedElement != here || !await IsElementMoving(here))
                _knownMoves[(here, arrow)] = MenuFocus.FocusedElement ?? here;
            before = here;
        }
        return false;
    }

    async Task LeaveView(string view)
    {
        var end = Clock.UnscaledTime + MaxSecondsToLeave;
        while (OpenViewNames == view && MenuFocus.IsEnabled)
        {
            if (Clock.UnscaledTime > end)
            {
                _faults.Add($"{view}: {(usesGamepad ? "B" : "Escape")} does not leave it");
                return;
            }
            await Press(usesGamepad ? Key.PadB : Key.Escape);
            await WaitSeconds(Pause);
        }
    }

    /// <summary>Returns whether the element is moving. An arrow key may scroll a list before it moves the focus.</summary>
    static async Task<bool> IsElementMoving(Element element)
    {
        var place = element.CanvasCentre;
        await WaitSeconds(Pause);
        return element.CanvasCentre != place;
    }

    /// <summary>Returns an arrow key towards the target, or null if all such keys lead nowhere or back.</summary>
    Key? FindArrowKeyTowards(Element focusedElement, Element target, Element? previous)
    {
        var way = target.CanvasCentre - focusedElement.CanvasCentre;
        var (across, along) = (way.X > 0 ? Key.Right : Key.Left, way.Y > 0 ? Key.Up : Key.Down);
        Key[] arrows = MathF.Abs(way.X) > MathF.Abs(way.Y) ? [across, along] : [along, across];
        foreach (var arrow in arrows)
            if (
                !_knownMoves.TryGetValue((focusedElement, arrow), out var to)
                || (to != focusedElement && to != previous)
            )
                return arrow;
        return null;
    }

    /// <summary>
    /// Returns the first key of the shortest known path to the target, or null if there is none. If the target is null, the path
    /// leads to the nearest element with an arrow key that was never tried.
    /// </summary>
    Key? FindArrowKeyOnKnownPath(Element focusedElement, Element? target)
    {
        if (target is null && FindUntriedArrowKey(focusedElement) is { } arrow)
            return arrow;
        var first = new Dictionary<Element, Key>();
        var places = new Queue<Element>([focusedElement]);
        while (places.TryDequeue(out var at))
            foreach (var next in Arrows)
            {
                if (
                    !_knownMoves.TryGetValue((at, next), out var to)
                    || to == focusedElement
                    || to.IsDestroyed
                )
                    continue;
                if (!first.TryAdd(to, at == focusedElement ? next : first[at]))
                    continue;
                if (target is null ? FindUntriedArrowKey(to) is not null : to == target)
                    return first[to];
                places.Enqueue(to);
            }
        return null;
    }

    Key? FindUntriedArrowKey(Element element) =>
        Arrows
            .Cast<Key?>()
            .FirstOrDefault(arrow => !_knownMoves.ContainsKey((element, arrow!.Value)));

    public Task PressConfirm() => Press(usesGamepad ? Key.PadA : Key.Enter);

    /// <summary>Scrolls the map until the country is at the centre of the canvas.</summary>
    static async Task CentreMapOn(WorldCountryView country)
    {
        var end = Clock.UnscaledTime + MaxSecondsUntilFocus;
        while (CountryChooser.ChoosableCountries.Contains(country) && Clock.UnscaledTime < end)
        {
            var way = CountryChooser.GetCanvasPosition(country) - Camera.CanvasSize / 2;
            if (way.Length() < CountryTolerance)
                break;
            HoldPanKeys(Vector2.Normalize(way) * Math.Min(1, way.Length() / 100));
            await Wait.NextFrame;
        }
        HoldPanKeys(Vector2.Zero);
        await Wait.NextFrame;
    }

    static void HoldPanKeys(Vector2 direction)
    {
        Input.FeedKey(Key.A, direction.X < -0.1f);
        Input.FeedKey(Key.D, direction.X > 0.1f);
        Input.FeedKey(Key.S, direction.Y < -0.1f);
        Input.FeedKey(Key.W, direction.Y > 0.1f);
    }

    Task Press(Key key) => usesGamepad ? Steps.PressPadButton(key) : Steps.PressKey(key);

    static async Task WaitSeconds(float seconds) =>
        await Wait.Seconds(seconds, TimeSource.Unscaled);

    static List<Element> GetFocusableElements() =>
        Scenes
            .FindComponents<Element>()
            .FindAll(element =>
                element is { IsFocusable: true, IsActiveAndEnabled: true }
                && element.Size.Y < Camera.CanvasSize.Y
                && PointerRouter.IsInteractiveInHierarchy(element)
                && UserInterface.IsReachableByPointer(element)
            );

    static string OpenViewNames => MonkeyTester.GetOpenViewNames();
}
