using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>The sound device, if there is one; it asks the mixer for samples on a thread of its own.</summary>
static unsafe partial class Speakers
{
    const int BitsPerSample = 32;

    static readonly TimeSpan MostForClosing = TimeSpan.FromSeconds(1);

    static Task _opening = Task.CompletedTask;
    static AudioStream _stream;
    static volatile bool _areOn;

    /// <summary>Opens the device beside the game, which need not wait for it.</summary>
    public static void Open() => _opening = Task.Run(OpenDevice);

    /// <summary>A sound server that does not answer holds nobody up.</summary>
    public static void Close() => _opening.ContinueWith(CloseDevice).Wait(MostForClosing);

    /// <summary>Without a device, sounds last as long as they would.</summary>
    public static void Update()
    {
        if (!_areOn)
            Mixer.Skip(Clock.RealDelta);
    }

    static void OpenDevice()
    {
        if (OperatingSystem.IsLinux())
            HushAlsa();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;
        _stream = Raylib.LoadAudioStream(Synthesiser.Rate, BitsPerSample, Recording.Ears);
        Raylib.SetAudioStreamCallback(_stream, &Feed);
        Raylib.PlayAudioStream(_stream);
        _areOn = true;
    }

    static void CloseDevice(Task opening)
    {
        if (!_areOn)
            return;
        _areOn = false;
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(void* buffer, uint frames) =>
        Mixer.Mix(new(buffer, (int)frames * Recording.Ears));

    /// <summary>Where there is no sound card, its library would fill the terminal.</summary>
    static void HushAlsa()
    {
        try
        {
            snd_lib_error_set_handler(&Ignore);
        }
        catch (DllNotFoundException)
        {
            // Then nobody talks.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }

    [LibraryImport("libasound.so.2")]
    private static partial int snd_lib_error_set_handler(
        delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler
    );
}
