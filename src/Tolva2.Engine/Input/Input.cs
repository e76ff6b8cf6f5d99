using System.Numerics;

namespace Tolva2.Engine;

/// <summary>What the player plays with.</summary>
public enum Hand
{
    Pointer = 0,
    Keys = 1,
    Pad = 2,
}

/// <summary>What the player does. It is read once at the start of a frame and stays the same through it.</summary>
public static class Input
{
    /// <summary>
    /// How far the pointer is moved for a full turn of the stick, in units of the canvas. The shorter, the sooner the stick
    /// points where the hand went; the longer, the finer it can be turned.
    /// </summary>
    const float StickRadius = 50;

    /// <summary>A hand that only holds the pointer trembles so far.</summary>
    const float StickRest = 6;

    /// <summary>In the order in which they were pressed.</summary>
    static readonly List<Key> Down = [];
    static readonly HashSet<Key> Pressed = [];
    static readonly HashSet<Key> Released = [];
    static readonly List<(Key Key, bool IsDown)> Waiting = [];
    static Vector2 _nextPointer;
    static bool _nextPointerDown;
    static bool _wasTapped;
    static bool _wasPadUsed;

    /// <summary>The hand may have gone on since, all within one frame.</summary>
    static Vector2? _pressPlace;
    static Vector2? _releasePlace;
    static float _nextWheel;
    static Vector2 _nextStick;
    static string _nextText = "";

    /// <summary>The pointer on the canvas, from the lower left corner.</summary>
    public static Vector2 Pointer { get; private set; }

    public static bool IsPointerDown { get; private set; }
    public static bool WasPointerPressed { get; private set; }
    public static bool WasPointerReleased { get; private set; }

    /// <summary>Used last.</summary>
    public static Hand Hand { get; private set; }

    /// <summary>The last frame in which anything was pressed.</summary>
    public static long LastUse { get; private set; }

    /// <summary>Notches that the wheel was turned, up is positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Letters typed in this frame.</summary>
    public static string Typed { get; private set; } = "";

    /// <summary>The stick of a pad, or the one under a held pointer; each axis from -1 to 1.</summary>
    public static Vector2 Stick { get; private set; }

    /// <summary>Whether a pointer that is held beside all elements works as a stick.</summary>
    public static bool PointerSteers { get; set; } = true;

    /// <summary>Where the stick under the pointer has its middle, while there is one.</summary>
    public static Vector2? StickCentre { get; private set; }

    public static bool IsDown(Key key) => Down.Contains(key);

    public static bool WasPressed(Key key) => Pressed.Contains(key);

    public static bool WasReleased(Key key) => Released.Contains(key);

    /// <summary>Whether the key was pressed; nobody else hears of it then.</summary>
    public static bool TakePress(Key key) => Pressed.Remove(key);

    /// <summary>
    /// "Horizontal" or "Vertical", from -1 to 1, out of keys and sticks alike. Of two keys that contradict each other the later
    /// one counts, so that a quick hand need not let go first.
    /// </summary>
    public static float Axis(string name)
    {
        var (less, lessToo, more, moreToo, stick) = name switch
        {
            "Horizontal" => (Key.Left, Key.A, Key.Right, Key.D, Stick.X),
            "Vertical" => (Key.Down, Key.S, Key.Up, Key.W, Stick.Y),
            _ => throw new ArgumentException($"There is no axis '{name}'", nameof(name)),
        };
        var keys = Math.Sign(LastPress(more, moreToo) - LastPress(less, lessToo));
        return Math.Clamp(keys + stick, -1, 1);
    }

    /// <summary>Says where the pointer is; counts from the next frame on. A tap within one frame lasts for the next one.</summary>
    public static void FeedPointer(Vector2 position, bool isDown, float wheel = 0)
    {
        _wasTapped |= isDown;
        if (isDown && !_nextPointerDown)
            _pressPlace ??= position;
        if (!isDown && _nextPointerDown)
            _releasePlace = position;
        (_nextPointer, _nextPointerDown) = (position, isDown);
        _nextWheel += wheel;
    }

    public static void FeedStick(Vector2 stick)
    {
        _nextStick = stick;
        if (stick == Vector2.Zero)
            return;
        Rumble.FindHand();
        NotePad();
    }

    public static void FeedText(string typed) => _nextText += typed;

    /// <summary>
    /// Says that a key went down or up; counts from the next frame on. A key that is down already counts as pressed once more.
    /// </summary>
    public static void FeedKey(Key key, bool isDown) => Waiting.Add((key, isDown));

    internal static void NotePad() => _wasPadUsed = true;

    /// <summary>Lets go of everything, as when the player has turned to another window.</summary>
    internal static void LetGo()
    {
        Waiting.Clear();
        foreach (var key in Down)
            Waiting.Add((key, false));
        (_nextPointerDown, _nextStick) = (false, default);
    }

    /// <summary>The canvas has moved under the pointer, which the hand did not mean.</summary>
    internal static void MoveStick(Vector2 by) => StickCentre += by;

    internal static void BeginFrame()
    {
        Pressed.Clear();
        Released.Clear();
        foreach (var (key, isDown) in Waiting)
            Change(key, isDown);
        Waiting.Clear();
        var isHeld = _nextPointerDown || (_wasTapped && !IsPointerDown);
        WasPointerPressed = isHeld && !IsPointerDown;
        WasPointerReleased = !isHeld && IsPointerDown;
        if (WasPointerPressed || Pressed.Count > 0)
            LastUse = Clock.Frame;
        Hand =
            WasPointerPressed ? Hand.Pointer
            : _wasPadUsed ? Hand.Pad
            : Pressed.Count > 0 ? Hand.Keys
            : Hand;
        _wasPadUsed = false;
        (Pointer, IsPointerDown, _wasTapped) = (FindPointer(), isHeld, false);
        (Wheel, _nextWheel) = (_nextWheel, 0);
        (Typed, _nextText) = (_nextText, "");
        var stick = _nextStick + FollowPointer();
        Stick = Vector2.Clamp(stick, -Vector2.One, Vector2.One);
    }

    /// <summary>A press and a release count where they happened.</summary>
    static Vector2 FindPointer()
    {
        var place =
            WasPointerPressed ? _pressPlace
            : WasPointerReleased ? _releasePlace
            : null;
        _pressPlace = null;
        if (WasPointerReleased)
            _releasePlace = null;
        return place ?? _nextPointer;
    }

    /// <summary>The later one's place in the order of presses; -1 where neither key is held.</summary>
    static int LastPress(Key key, Key other) => Math.Max(PlaceOf(key), PlaceOf(other));

    /// <summary>A tap that is shorter than a frame counts, too.</summary>
    static int PlaceOf(Key key) =>
        Pressed.Contains(key) && !IsDown(key) ? Down.Count : Down.IndexOf(key);

    static void Change(Key key, bool isDown)
    {
        if (isDown)
        {
            if (!IsDown(key))
                Down.Add(key);
            Pressed.Add(key);
        }
        else if (Down.Remove(key))
            Released.Add(key);
    }

    static Vector2 FollowPointer()
    {
        if (!PointerSteers || !IsPointerDown || PointerRouter.PressedElement is not null)
        {
            StickCentre = null;
            return Vector2.Zero;
        }
        var way = Pointer - (StickCentre ?? Pointer);
        if (way.Length() > StickRadius)
            way = Vector2.Normalize(way) * StickRadius;
        // The middle is pulled along, so that turning back answers at once.
        StickCentre = Pointer - way;
        return way.Length() < StickRest ? Vector2.Zero : way / StickRadius;
    }

    internal static void Reset()
    {
        Down.Clear();
        Pressed.Clear();
        Released.Clear();
        Waiting.Clear();
        PointerSteers = true;
        (_nextPointer, _nextPointerDown, _nextWheel, _nextStick, _nextText) = (
            default,
            false,
            0,
            default,
            ""
        );
        BeginFrame();
        (LastUse, Hand) = (0, Hand.Pointer);
    }
}
