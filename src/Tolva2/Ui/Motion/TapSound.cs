using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>
/// Plays a sound and a vibration for each clicked button, with different ones if the button is locked or the player cannot pay its
/// price.
/// </summary>
public sealed class TapSound : IService, IDisposable
{
    public void OnServiceInitialize() => Button.AnyClicked += PlayFeedback;

    public void Dispose() => Button.AnyClicked -= PlayFeedback;

    static void PlayFeedback(Button button)
    {
        var isDisabled = button.IsLocked || button is RaisedButton { IsTooExpensive: true };
        Feedback.Play(isDisabled ? "Tap_Locked" : "Tap");
        Feedback.Play(
            isDisabled
                ? HapticGroups.UiFail
                : button.Get<UIButtonView>()?.HapticGroup ?? HapticGroups.UiDefaultClick
        );
    }
}
