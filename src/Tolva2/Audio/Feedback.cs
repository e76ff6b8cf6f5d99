namespace Tolva2.Audio;

/// <summary>Plays sounds and makes the gamepad vibrate. Does nothing while the services for that do not exist.</summary>
public static class Feedback
{
    static HapticController? Haptics => ServiceController.TryGet<HapticController>();

    /// <summary>Plays the sound and vibration of a clicked button.</summary>
    public static void Tap()
    {
        Play("Tap");
        Play(HapticGroups.UiDefaultClick);
    }

    /// <summary>Plays a sound effect, or returns null if sounds are off.</summary>
    /// <param name="semitones">How much higher than normal the sound is played, in semitones.</param>
    public static PlayingSound? Play(string soundName, int semitones = 0) =>
        ServiceController.TryGet<AudioManager>()?.Play(soundName, MathF.Pow(2, semitones / 12f));

    public static void Play(HapticGroups hapticGroup) => Haptics?.Play(hapticGroup);

    public static void Stop(string soundName) =>
        ServiceController.TryGet<AudioManager>()?.Stop(soundName);

    public static void Stop(HapticGroups hapticGroup) => Haptics?.Stop(hapticGroup);

    /// <summary>Makes the gamepad vibrate softly.</summary>
    public static void Vibrate(float seconds) => Haptics?.PlayDuration(seconds);
}
