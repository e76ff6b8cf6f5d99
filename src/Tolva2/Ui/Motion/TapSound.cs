using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>Lets every button answer to its press, and say no while it is locked.</summary>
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
