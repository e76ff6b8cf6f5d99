namespace Tolva2.Presentation;

/// <summary>Lets the pad tremble.</summary>
[StandIn("the haptics")]
public abstract class AbstractHapticController : IService
{
    public void SetEnabled(bool isEnabled) { }

    public void Play(HapticGroups hapticGroup) { }

    public void PlayDuration(float duration) { }

    public void OnServiceInitialize() { }
}
