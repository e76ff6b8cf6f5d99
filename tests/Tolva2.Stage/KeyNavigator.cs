using Tolva2.WorldUi;

namespace Tolva2.Stage;

/// <summary>
/// Plays with keys or a pad alone. It walks over all that can be chosen on a screen, presses what it knows least, and goes back.
/// What it cannot reach or leave fails the run in the end.
/// </summary>
sealed class KeyNavigator(bool usesGamepad)
{
    const float Pause = 0.5f;

    /// <summary>Some screens first show what has happened.</summary>
    const float MaxSecondsUntilFocus = 15;
    const float MaxSecondsOnView = 120;

    /// <summary>With all that is pressed before it.</summary>
    const float MaxMatchSeconds = 1800;
    const float MaxSecondsToLeave = 40;
    const float MaxPauseOnView = 8;

    const int MaxSteps = 800;
    const int MaxStraightSteps = 120;
    const int PressesPerVisit = 4;
    const int PressesPerMatch = 3;

    /// <summary>The middle of the canvas points at a country that is so near to it.</summary>
    const float CountryTolerance = 15;

    static readonly Key[] Arrows = [Key.Down, Key.Right, Key.Up, Key.Left];

    /// <summary>How often each control of a view was pressed.</summary>
    readonly Dictionary<string, int> _presses = [];
    readonly HashSet<string> _exploredViews = [];
    readonly SortedSet<string> _faults = [];

    /// <summary>Where each arrow leads on this screen, as far as it was tried.</summary>
    readonly Dictionary<(Element From, Key Arrow), Element> _knownMoves = [];

    public async Task Play(int matches)
    {
        Autopilot.Set(isOn: true);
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
                throw new StageException($"{view} stands\n{string.Join("\n", _faults)}");
            if (MenuFocus.IsEnabled)
                await ExploreView(view);
        }
        EventBus.GameFinishedAllModes -= played.Add;
        Console.WriteLine($"{played.Count} matches");
        ThrowIfFaultsFound();
    }

    /// <summary>Walks over a view that is open. In a running match there is nothing to choose.</summary>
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
        if (
            CountryChooser.ChoosableCountries is [var country, ..]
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

    /// <summary>Whoever has no pointer must soon see where he is.</summary>
    async Task<bool> WaitForFocus(string view)
    {
        var end = Clock.UnscaledTime + MaxSecondsUntilFocus;
        while (MenuFocus.FocusedElement is null && OpenViewNames == view && MenuFocus.IsEnabled)
        {
            if (Clock.UnscaledTime > end)
            {
                _faults.Add($"{view} has nothing to choose");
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
        // A way that was tried while the screen still moved may lead elsewhere by now.
        _knownMoves.Clear();
        if (await TryMoveFocusTo(target))
            return true;
        if (OpenViewNames == view && GetFocusableElements().Contains(target))
            _faults.Add($"{view}: no arrow leads to {target.Name}");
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
        // A match may begin once the rest of the screen had its turn, and not at every second press after that.
        _presses[name] =
            _presses.GetValueOrDefault(name) + (wanted.Name == "Play" ? PressesPerMatch : 1);
        await PressConfirm();
        await WaitSeconds(Pause);
    }

    /// <summary>The shortest way that is known, or else every arrow at everything that is chosen on the way.</summary>
    async Task<bool> TryMoveFocusTo(Element target)
    {
        Element? before = null;
        for (var i = 0; i < MaxSteps && MenuFocus.IsEnabled; i++)
        {
            if (MenuFocus.FocusedElement is not { } here)
            {
                // The first one may only end a line that was written.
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
                _faults.Add($"{view} has no way out");
                return;
            }
            await Press(usesGamepad ? Key.PadB : Key.Escape);
            await WaitSeconds(Pause);
        }
    }

    /// <summary>Where a list has nothing more to choose, an arrow first leads to its end.</summary>
    static async Task<bool> IsElementMoving(Element element)
    {
        var place = element.CanvasCentre;
        await WaitSeconds(Pause);
        return element.CanvasCentre != place;
    }

    /// <summary>The arrow that points there, unless it is known to lead nowhere, or only back.</summary>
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

    /// <summary>The first step of the shortest known way there, or to an arrow that was never tried.</summary>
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

    /// <summary>Moves the map until the country lies in the middle.</summary>
    async Task CentreMapOn(WorldCountryView country)
    {
        var end = Clock.UnscaledTime + MaxSecondsUntilFocus;
        while (CountryChooser.ChoosableCountries.Contains(country) && Clock.UnscaledTime < end)
        {
            var way = CountryChooser.GetCanvasPosition(country) - Camera.CanvasSize / 2;
            if (way.Length() < CountryTolerance)
                break;
            Steer(Vector2.Normalize(way) * Math.Min(1, way.Length() / 100));
            await Wait.NextFrame;
        }
        Steer(Vector2.Zero);
        await Wait.NextFrame;
    }

    void Steer(Vector2 direction)
    {
        if (usesGamepad)
        {
            Pad.FeedState(direction);
            return;
        }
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
