namespace Tolva2.Presentation;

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

    public static PlayingSound? Play(string soundName) =>
        ServiceController.TryGet<AudioManager>()?.Play(soundName);

    public static void Play(HapticGroups hapticGroup) => Haptics?.Play(hapticGroup);

    /// <summary>Trembles for so many seconds.</summary>
    public static void Tremble(float seconds) => Haptics?.PlayDuration(seconds);
}
