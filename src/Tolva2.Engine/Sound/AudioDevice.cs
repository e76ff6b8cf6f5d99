using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>The sound device, if there is one; it asks the mixer for samples on a thread of its own.</summary>
static unsafe partial class AudioDevice
{
    const int BitsPerSample = 32;

    static readonly TimeSpan MaxCloseTime = TimeSpan.FromSeconds(1);

    static Task _opening = Task.CompletedTask;
    static AudioStream _stream;
    static volatile bool _isOpen;

    /// <summary>Opens the device beside the game, which need not wait for it.</summary>
    public static void Open() => _opening = Task.Run(OpenDevice);

    /// <summary>A sound server that does not answer holds nobody up.</summary>
    public static void Close() => _opening.ContinueWith(CloseDevice).Wait(MaxCloseTime);

    /// <summary>Without a device, sounds last as long as they would.</summary>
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

    /// <summary>Where there is no sound card, its library would fill the terminal.</summary>
    static void SilenceAlsaErrors()
    {
        try
        {
            snd_lib_error_set_handler(&IgnoreAlsaError);
        }
        catch (DllNotFoundException)
        {
            // Then nobody talks.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void IgnoreAlsaError(byte* file, int line, byte* function, int error, byte* format) { }

    [LibraryImport("libasound.so.2")]
    private static partial int snd_lib_error_set_handler(
        delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler
    );
}
