namespace Tolva2.Audio;

/// <summary>What the player hears and feels, for those who do not care who plays it.</summary>
public static class Feedback
{
    static HapticController? Haptics => ServiceController.TryGet<HapticController>();

    /// <summary>The answer to a tap.</summary>
    public static void Tap()
    {
        Play("Tap");
        Play(HapticGroups.UiDefaultClick);
    }

    /// <param name="semitones">So much higher than it is written.</param>
    public static PlayingSound? Play(string soundName, int semitones = 0) =>
        ServiceController.TryGet<AudioManager>()?.Play(soundName, MathF.Pow(2, semitones / 12f));

    public static void Play(HapticGroups hapticGroup) => Haptics?.Play(hapticGroup);

    /// <summary>Trembles for so many seconds.</summary>
    public static void Vibrate(float seconds) => Haptics?.PlayDuration(seconds);
}
