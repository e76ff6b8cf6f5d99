using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// The two motors of the pad, a deep and a light one, each from 0 to 1. Only Windows offers them to us; elsewhere nothing is
/// felt.
/// </summary>
public static partial class Rumble
{
    const uint Pad = 0;
    const double HandStays = 10;

    static Vector2 _hum;
    static Vector2 _pulse;
    static double _pulseEnd;
    static double _handLeaves;

    /// <summary>How the motors turn now: X is the deep one, Y the light one.</summary>
    public static Vector2 Strength { get; private set; }

    public static bool IsOffered { get; private set; } = OperatingSystem.IsWindows();

    /// <summary>Shakes the pad for a moment.</summary>
    public static void Pulse(Vector2 strength, float seconds) =>
        (_pulse, _pulseEnd) = (strength, Clock.RealTime + seconds);

    /// <summary>Lets the pad tremble between the pulses, until it is told 0, but not while the game is held.</summary>
    public static void Hum(Vector2 strength) => _hum = strength;

    public static void Stop()
    {
        (_hum, _pulseEnd, _handLeaves) = (default, 0, 0);
        Turn(default);
    }

    /// <summary>Notes that the stick was moved.</summary>
    internal static void FindHand() => _handLeaves = Clock.RealTime + HandStays;

    /// <summary>A pad that lies on the table stays quiet.</summary>
    internal static void Update() =>
        Turn(
            Clock.RealTime > _handLeaves ? default
            : Clock.RealTime < _pulseEnd ? _pulse
            : Clock.IsHeld ? default
            : _hum
        );

    /// <summary>Holds the motors until the next frame, which may be long in coming.</summary>
    internal static void Rest() => Turn(default);

    static void Turn(Vector2 strength)
    {
        if (strength == Strength)
            return;
        Strength = strength;
        if (!IsOffered)
            return;
        try
        {
            XInputSetState(Pad, new(ToMotor(strength.X), ToMotor(strength.Y)));
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            IsOffered = false;
        }
    }

    static ushort ToMotor(float strength) => (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);

    [LibraryImport("xinput1_4.dll")]
    private static partial uint XInputSetState(uint pad, in Motors motors);

    readonly record struct Motors(ushort Deep, ushort Light);
}
