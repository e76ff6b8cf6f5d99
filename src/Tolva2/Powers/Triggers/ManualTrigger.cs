using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Base class for triggers with which the player activates powers: by mouse, space bar or gamepad.</summary>
public abstract class ManualTrigger(PlayerBase player) : IPowersTrigger
{
    static readonly Key[] Keys = [Key.Space, Key.PadA, Key.PadX];

    public abstract PowersTriggerType TriggerType { get; }

    /// <summary>Translation key of the text that explains how to activate powers with the last used device.</summary>
    public string ActivationHintTranslationKey =>
        Input.LastDevice switch
        {
            InputDevice.Pad => "CharacterPowers/cp_hint_pad",
            InputDevice.Keys => "CharacterPowers/cp_hint_space",
            _ => $"CharacterPowers/cp_hint_{$"{TriggerType}".ToLowerInvariant()}",
        };

    protected bool CanUsePowers =>
        player is { Object.IsActive: true, IsDead: false, IsPumping: false };

    public bool IsActivated() =>
        (DetectGesture() | Array.Exists(Keys, Input.WasPressed)) && CanUsePowers;

    public virtual void Dispose() { }

    /// <summary>Returns whether the player has completed the mouse gesture in this frame.</summary>
    protected abstract bool DetectGesture();
}

/// <summary>Activates the powers when the player clicks twice into the arena within half a second.</summary>
public sealed class DoubleTapTrigger(PlayerBase player) : ManualTrigger(player)
{
    const float MaxSecondsBetweenTaps = 0.5f;

    float _lastTap = float.NegativeInfinity;

    public override PowersTriggerType TriggerType => PowersTriggerType.DoubleTap;

    protected override bool DetectGesture()
    {
        if (!Input.WasPointerPressed || PointerRouter.PressedElement is not null)
            return false;
        var isSecond = CanUsePowers && Clock.UnscaledTime - _lastTap < MaxSecondsBetweenTaps;
        _lastTap = isSecond ? float.NegativeInfinity : Clock.UnscaledTime;
        return isSecond;
    }
}

/// <summary>Activates the powers when the player releases the mouse button.</summary>
public sealed class ReleaseTrigger : ManualTrigger
{
    bool _isFirstCheckAfterPause;

    public ReleaseTrigger(PlayerBase player)
        : base(player) => EventBus.GamePausedResumedAllModes += OnPausedOrResumed;

    public override PowersTriggerType TriggerType => PowersTriggerType.Release;

    public override void Dispose() => EventBus.GamePausedResumedAllModes -= OnPausedOrResumed;

    /// <summary>Ignores the first check after a pause: the click that ended the pause is not meant for the powers.</summary>
    protected override bool DetectGesture()
    {
        var counts = !_isFirstCheckAfterPause;
        _isFirstCheckAfterPause = false;
        return counts && Input.WasPointerReleased;
    }

    void OnPausedOrResumed(bool isPaused) => _isFirstCheckAfterPause |= !isPaused;
}
