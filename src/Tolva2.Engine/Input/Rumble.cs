using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// Vibration of the gamepad. It has a low-frequency and a high-frequency motor, each with a strength from 0 to 1. This works only
/// on Windows, and does nothing elsewhere.
/// </summary>
public static partial class Rumble
{
    const uint Pad = 0;
    const double SecondsUntilIdle = 10;

    static Vector2 _continuousStrength;
    static Vector2 _pulseStrength;
    static double _pulseEndTime;
    static double _idleStartTime;

    /// <summary>Current strength of the motors: X is the low-frequency one, Y the high-frequency one.</summary>
    public static Vector2 Strength { get; private set; }

    public static bool IsSupported { get; private set; } = OperatingSystem.IsWindows();

    /// <summary>Vibrates for a short time, even while the game is paused.</summary>
    public static void Pulse(Vector2 motorStrengths, float seconds) =>
        (_pulseStrength, _pulseEndTime) = (motorStrengths, Clock.RealTime + seconds);

    /// <summary>Vibrates until this is called with 0. Pulses and pauses of the game interrupt the vibration.</summary>
    public static void SetContinuousStrength(Vector2 motorStrengths) =>
        _continuousStrength = motorStrengths;

    public static void Stop()
    {
        _continuousStrength = default;
        _pulseEndTime = 0;
        _idleStartTime = 0;
        SetMotors(default);
    }

    /// <summary>Called when the stick is moved. Vibration ends after 10 seconds without such a call.</summary>
    internal static void RestartPadIdleTimer() =>
        _idleStartTime = Clock.RealTime + SecondsUntilIdle;

    /// <summary>Sets the motors once per frame. They stay off if the stick was not moved in the last 10 seconds.</summary>
    internal static void Update() =>
        SetMotors(
            Clock.RealTime > _idleStartTime ? default
            : Clock.RealTime < _pulseEndTime ? _pulseStrength
            : Clock.IsPaused ? default
            : _continuousStrength
        );

    /// <summary>Stops the motors until the next frame. Called when the window goes to the background.</summary>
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
