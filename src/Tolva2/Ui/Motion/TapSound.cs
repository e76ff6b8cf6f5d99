using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>Plays a sound and a vibration for each clicked button, with different ones if the button is locked.</summary>
public sealed class TapSound : IService, IDisposable
{
    public void OnServiceInitialize() => Button.AnyClicked += PlayFeedback;

    public void Dispose() => Button.AnyClicked -= PlayFeedback;

    static void PlayFeedback(Button button)
    {
        Feedback.Play(button.IsLocked ? "Tap_Locked" : "Tap");
        Feedback.Play(
            button.IsLocked
                ? HapticGroups.UiFail
                : button.Get<UIButtonView>()?.HapticGroup ?? HapticGroups.UiDefaultClick
        );
    }
}
