using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>
/// Plays the output of the <see cref="Mixer"/> on the sound device, if there is one. The device requests samples on its own
/// thread.
/// </summary>
static unsafe partial class AudioDevice
{
    const int BitsPerSample = 32;

    static readonly TimeSpan MaxCloseTime = TimeSpan.FromSeconds(1);

    static Task _opening = Task.CompletedTask;
    static AudioStream _stream;
    static volatile bool _isOpen;

    /// <summary>Opens the device on another thread, so that the game does not have to wait for it.</summary>
    public static void Open() => _opening = Task.Run(OpenDevice);

    /// <summary>Closes the device. Gives up after one second if the sound server does not respond.</summary>
    public static void Close() => _opening.ContinueWith(CloseDevice).Wait(MaxCloseTime);

    /// <summary>Called once per frame. Without a device, advances the time of all sounds, so that they end as usual.</summary>
    public static void Update()
    {
        if (!_isOpen)
            Mixer.Skip(Clock.RealDelta);
    }

    static void OpenDevice()
    {
        if (OperatingSystem.IsLinux())
            SilenceAlsaErrors();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;
        _stream = Raylib.LoadAudioStream(
            Synthesiser.SampleRate,
            BitsPerSample,
            SoundClip.ChannelCount
        );
        Raylib.SetAudioStreamCallback(_stream, &FillBuffer);
        Raylib.PlayAudioStream(_stream);
        _isOpen = true;
    }

    static void CloseDevice(Task opening)
    {
        if (!_isOpen)
            return;
        _isOpen = false;
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void FillBuffer(void* buffer, uint frameCount) =>
        Mixer.Mix(new(buffer, (int)frameCount * SoundClip.ChannelCount));

    /// <summary>Silences the sound library of Linux. Without a sound card, it would fill the terminal with errors.</summary>
    static void SilenceAlsaErrors()
    {
        try
        {
            snd_lib_error_set_handler(&IgnoreAlsaError);
        }
        catch (DllNotFoundException)
        {
            // Without the library, there are no errors to silence.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void IgnoreAlsaError(byte* file, int line, byte* function, int error, byte* format) { }

    [LibraryImport("libasound.so.2")]
    private static partial int snd_lib_error_set_handler(
        delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler
    );
}
