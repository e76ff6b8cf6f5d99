using Tolva2.WorldUi;

namespace Tolva2.Stage;

/// <summary>
/// Plays with keys or a pad alone. It walks over all that can be chosen on a screen, presses what it knows least, and goes back.
/// What it cannot reach or leave fails the run in the end.
/// </summary>
sealed class KeyHand(bool isPad)
{
    const float Pause = 0.5f;

    /// <summary>Some screens first show what has happened.</summary>
    const float LongestShow = 15;
    const float LongestStand = 120;

    /// <summary>With all that is pressed before it.</summary>
    const float LongestMatch = 1800;
    const float LongestWayOut = 40;
    const float LongestLook = 8;

    const int MostSteps = 800;
    const int LongestList = 120;
    const int PressesAVisit = 4;
    const int PressesAMatch = 3;

    /// <summary>The middle of the canvas points at a country that is so near to it.</summary>
    const float NearEnough = 15;

    static readonly Key[] Arrows = [Key.Down, Key.Right, Key.Up, Key.Left];

    /// <summary>How often each control of a view was pressed.</summary>
    readonly Dictionary<string, int> _presses = [];
    readonly HashSet<string> _walked = [];
    readonly SortedSet<string> _faults = [];

    /// <summary>Where each arrow leads on this screen, as far as it was tried.</summary>
    readonly Dictionary<(Element From, Key Arrow), Element> _ways = [];

    public async Task Play(int matches)
    {
        Autopilot.Set(isOn: true);
        var played = new List<GameMode>();
        EventBus.GameFinishedAllModes += played.Add;
        var end = Clock.UnscaledTime + matches * LongestMatch;
        var (view, since) = ("", Clock.UnscaledTime);
        while (played.Count < matches || !RestlessHand.IsAtHome)
        {
            await Sleep(Pause);
            if (CurrentView != view || RestlessHand.IsAtHome || !MenuFocus.IsEnabled)
                (view, since) = (CurrentView, Clock.UnscaledTime);
            if (Clock.UnscaledTime > Math.Min(end, since + LongestStand))
                throw new StageException($"{view} stands\n{string.Join("\n", _faults)}");
            if (MenuFocus.IsEnabled)
                await Visit(view);
        }
        EventBus.GameFinishedAllModes -= played.Add;
        Console.WriteLine($"{played.Count} matches");
        Tell();
    }

    /// <summary>Walks over a view that is open. In a running match there is nothing to choose.</summary>
    public async Task LookAround()
    {
        _ways.Clear();
        var name = CurrentView;
        if (MenuFocus.IsEnabled && await FindChoice(name))
        {
            _walked.Add(name);
            await Walk(name);
        }
    }

    public void Tell()
    {
        Console.WriteLine($"{_walked.Count} views: {string.Join(", ", _walked.Order())}");
        if (_faults.Count > 0)
            throw new StageException(string.Join("\n", _faults));
    }

    async Task Visit(string view)
    {
        _ways.Clear();
        if (
            Traveller.Choices is [var country, ..]
            && MenuFocus.FocusedElement is null or MapCameraController
        )
        {
            await PointAt(country);
            await Enter();
            return;
        }
        if (!await FindChoice(view))
            return;
        if (_walked.Add(view))
            await Walk(view);
        for (var i = 0; i < PressesAVisit && CurrentView == view && MenuFocus.IsEnabled; i++)
            await PressLeastKnown(view);
        await Sleep(Dice.Effects.Between(Pause, LongestLook));
        if (CurrentView == view && MenuFocus.IsEnabled && !RestlessHand.IsAtHome)
            await Leave(view);
    }

    /// <summary>Whoever has no pointer must soon see where he is.</summary>
    async Task<bool> FindChoice(string view)
    {
        var end = Clock.UnscaledTime + LongestShow;
        while (MenuFocus.FocusedElement is null && CurrentView == view && MenuFocus.IsEnabled)
        {
            if (Clock.UnscaledTime > end)
            {
                _faults.Add($"{view} has nothing to choose");
                await Leave(view);
                return false;
            }
            await Press(Key.Down);
            await Sleep(Pause);
        }
        return MenuFocus.FocusedElement is not null && CurrentView == view;
    }

    async Task Walk(string view)
    {
        foreach (var wanted in Choosable())
            await Reach(wanted, view);
    }

    async Task<bool> Reach(Element wanted, string view)
    {
        if (await GoTo(wanted))
            return true;
        // A way that was tried while the screen still moved may lead elsewhere by now.
        _ways.Clear();
        if (await GoTo(wanted))
            return true;
        if (CurrentView == view && Choosable().Contains(wanted))
            _faults.Add($"{view}: no arrow leads to {wanted.Name}");
        return false;
    }

    async Task PressLeastKnown(string view)
    {
        if (
            Choosable()
                .Where(at => !RestlessHand.Spared.Contains(at.Name))
                .MinBy(at =>
                    _presses.GetValueOrDefault($"{view} {at.Name}", at.Name == "Play" ? 1 : 0)
                )
                is not { } wanted
            || !await Reach(wanted, view)
        )
            return;
        var name = $"{view} {wanted.Name}";
        // A match may begin once the rest of the screen had its turn, and not at every second press after that.
        _presses[name] =
            _presses.GetValueOrDefault(name) + (wanted.Name == "Play" ? PressesAMatch : 1);
        await Enter();
        await Sleep(Pause);
    }

    /// <summary>The shortest way that is known, or else every arrow at everything that is chosen on the way.</summary>
    async Task<bool> GoTo(Element wanted)
    {
        Element? before = null;
        for (var i = 0; i < MostSteps && MenuFocus.IsEnabled; i++)
        {
            if (MenuFocus.FocusedElement is not { } here)
            {
                // The first one may only end a line that was written.
                await Press(Key.Down);
                continue;
            }
            if (here == wanted)
                return true;
            var straight = i < LongestList ? FindStraightArrow(here, wanted, before) : null;
            if ((straight ?? FindArrow(here, wanted) ?? FindArrow(here, null)) is not { } arrow)
                return false;
            await Press(arrow);
            if (MenuFocus.FocusedElement != here || !await IsGliding(here))
                _ways[(here, arrow)] = MenuFocus.FocusedElement ?? here;
            before = here;
        }
        return false;
    }

    async Task Leave(string view)
    {
        var end = Clock.UnscaledTime + LongestWayOut;
        while (CurrentView == view && MenuFocus.IsEnabled)
        {
            if (Clock.UnscaledTime > end)
            {
                _faults.Add($"{view} has no way out");
                return;
            }
            await Press(isPad ? Key.PadB : Key.Escape);
            await Sleep(Pause);
        }
    }

    /// <summary>Where a list has nothing more to choose, an arrow first leads to its end.</summary>
    static async Task<bool> IsGliding(Element element)
    {
        var place = element.CanvasCentre;
        await Sleep(Pause);
        return element.CanvasCentre != place;
    }

    /// <summary>The arrow that points there, unless it is known to lead nowhere, or only back.</summary>
    Key? FindStraightArrow(Element here, Element wanted, Element? before)
    {
        var way = wanted.CanvasCentre - here.CanvasCentre;
        var (across, along) = (way.X > 0 ? Key.Right : Key.Left, way.Y > 0 ? Key.Up : Key.Down);
        Key[] arrows = MathF.Abs(way.X) > MathF.Abs(way.Y) ? [across, along] : [along, across];
        foreach (var arrow in arrows)
            if (!_ways.TryGetValue((here, arrow), out var to) || (to != here && to != before))
                return arrow;
        return null;
    }

    /// <summary>The first step of the shortest known way there, or to an arrow that was never tried.</summary>
    Key? FindArrow(Element here, Element? wanted)
    {
        if (wanted is null && FindNewArrow(here) is { } arrow)
            return arrow;
        var first = new Dictionary<Element, Key>();
        var places = new Queue<Element>([here]);
        while (places.TryDequeue(out var at))
            foreach (var next in Arrows)
            {
                if (!_ways.TryGetValue((at, next), out var to) || to == here || to.IsDestroyed)
                    continue;
                if (!first.TryAdd(to, at == here ? next : first[at]))
                    continue;
                if (wanted is null ? FindNewArrow(to) is not null : to == wanted)
                    return first[to];
                places.Enqueue(to);
            }
        return null;
    }

    Key? FindNewArrow(Element at) =>
        Arrows.Cast<Key?>().FirstOrDefault(arrow => !_ways.ContainsKey((at, arrow!.Value)));

    public Task Enter() => Press(isPad ? Key.PadA : Key.Enter);

    /// <summary>Moves the map until the country lies in the middle.</summary>
    async Task PointAt(WorldCountryView country)
    {
        var end = Clock.UnscaledTime + LongestShow;
        while (Traveller.Choices.Contains(country) && Clock.UnscaledTime < end)
        {
            var way = Traveller.PlaceOf(country) - Camera.CanvasSize / 2;
            if (way.Length() < NearEnough)
                break;
            Steer(Vector2.Normalize(way) * Math.Min(1, way.Length() / 100));
            await Wait.NextFrame;
        }
        Steer(Vector2.Zero);
        await Wait.NextFrame;
    }

    void Steer(Vector2 way)
    {
        if (isPad)
        {
            Pad.FeedState(way);
            return;
        }
        Input.FeedKey(Key.A, way.X < -0.1f);
        Input.FeedKey(Key.D, way.X > 0.1f);
        Input.FeedKey(Key.S, way.Y < -0.1f);
        Input.FeedKey(Key.W, way.Y > 0.1f);
    }

    Task Press(Key key) => isPad ? Steps.PressPad(key) : Steps.Press(key);

    static async Task Sleep(float seconds) => await Wait.Seconds(seconds, TimeSource.Unscaled);

    static List<Element> Choosable() =>
        Scenes
            .FindComponents<Element>()
            .FindAll(element =>
                element is { IsFocusable: true, IsActiveAndEnabled: true }
                && element.Size.Y < Camera.CanvasSize.Y
                && PointerRouter.IsInteractiveInHierarchy(element)
                && UserInterface.IsReachableByPointer(element)
            );

    static string CurrentView => RestlessHand.CurrentView();
}
