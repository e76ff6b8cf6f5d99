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
    const double SecondsUntilIdle = 10;

    static Vector2 _continuousStrength;
    static Vector2 _pulseStrength;
    static double _pulseEndTime;
    static double _idleStartTime;

    /// <summary>How the motors turn now: X is the deep one, Y the light one.</summary>
    public static Vector2 Strength { get; private set; }

    public static bool IsSupported { get; private set; } = OperatingSystem.IsWindows();

    /// <summary>Shakes the pad for a moment.</summary>
    public static void Pulse(Vector2 motorStrengths, float seconds) =>
        (_pulseStrength, _pulseEndTime) = (motorStrengths, Clock.RealTime + seconds);

    /// <summary>Lets the pad tremble between the pulses, until it is told 0, but not while the game is held.</summary>
    public static void SetContinuousStrength(Vector2 motorStrengths) =>
        _continuousStrength = motorStrengths;

    public static void Stop()
    {
        (_continuousStrength, _pulseEndTime, _idleStartTime) = (default, 0, 0);
        SetMotors(default);
    }

    /// <summary>Notes that the stick was moved.</summary>
    internal static void RestartPadIdleTimer() =>
        _idleStartTime = Clock.RealTime + SecondsUntilIdle;

    /// <summary>A pad that lies on the table stays quiet.</summary>
    internal static void Update() =>
        SetMotors(
            Clock.RealTime > _idleStartTime ? default
            : Clock.RealTime < _pulseEndTime ? _pulseStrength
            : Clock.IsPaused ? default
            : _continuousStrength
        );

    /// <summary>Holds the motors until the next frame, which may be long in coming.</summary>
    internal static void StopUntilNextFrame() => SetMotors(default);

    static void SetMotors(Vector2 motorStrengths)
    {
        if (motorStrengths == Strength)
            return;
        Strength = motorStrengths;
        if (!IsSupported)
            return;
        try
        {
            XInputSetState(
                Pad,
                new(ToMotorSpeed(motorStrengths.X), ToMotorSpeed(motorStrengths.Y))
            );
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            IsSupported = false;
        }
    }

    static ushort ToMotorSpeed(float strength) =>
        (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);

    [LibraryImport("xinput1_4.dll")]
    private static partial uint XInputSetState(uint pad, in MotorSpeeds motors);

    readonly record struct MotorSpeeds(ushort Deep, ushort Light);
}
