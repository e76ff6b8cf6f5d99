using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>Animations that show how a new level of the hero changes this power.</summary>
public sealed partial class CharacterPowerGauge
{
    const float UnlockAnimationDuration = 0.25f;
    const float PulseSeconds = 0.15f;

    /// <summary>How long the icon of a newly unlocked power grows, before it flies to the hero.</summary>
    const float SwellSeconds = 0.5f;

    /// <summary>How long the icon of a newly unlocked power flies to the hero.</summary>
    const float FlightSeconds = 0.8f;

    /// <summary>Seconds from the start of the animation until a newly unlocked power appears in its place.</summary>
    const float IconReturnTime = 2.35f;

    const float PopSeconds = 0.3f;

    /// <summary>Updates the card in an animation after the hero has reached a new level.</summary>
    /// <param name="power">The power with its new level.</param>
    /// <param name="newPowerTarget">Element to which the icon of a newly unlocked power flies: the picture of the hero.</param>
    public void UpgradeTo(
        CharacterPowerModel power,
        int newPlayerLevel,
        bool canAffordUpgrade,
        Element newPowerTarget
    )
    {
        if (newPlayerLevel < _evolutionLevel - 1 || State == GaugeState.Maxed)
            return;
        StopLevelUpAnimation();
        _power = power;
        if (newPlayerLevel == _evolutionLevel - 1)
            PlayLockOpening();
        else if (newPlayerLevel == _evolutionLevel)
            Unlock(canAffordUpgrade, newPowerTarget);
        else if (power.Level > 0)
            PlayPowerLevelUp(canAffordUpgrade);
    }

    /// <summary>Opens the lock, because the hero's next level unlocks the power.</summary>
    void PlayLockOpening()
    {
        Feedback.Play("CharacterPowerLockOpen");
        ShowLockedState(isUnlockedByNextLevel: true);
        SetShown(_lock, true);
        _lock.GlideTo(new(40, -50), UnlockAnimationDuration).Ease(Ease.InCubic);
        _lock.GrowTo(1.2f, UnlockAnimationDuration);
        _lock.RotateTo(-45, UnlockAnimationDuration).On(TimeSource.Unscaled);
        _lock
            .FadeTo(0, UnlockAnimationDuration)
            .Ease(Ease.InCubic)
            .OnComplete(() => SetShown(_lock, false));
        _upgradeArrow.PopIn();
    }

    void PlayPowerLevelUp(bool canAffordUpgrade)
    {
        State = _power.IsMaxLevel ? GaugeState.Maxed : GaugeState.Upgradable;
        SetShown(_upgradeArrow, canAffordUpgrade && !_power.IsMaxLevel);
        _bar.AnimateLevelUp(_power);
        ShowGain();
        _gain.PulseValue();
        _icon.ThrowConfetti();
        this.Shine(ControlPictures.Panel(Colour.White, 38));
        if (_power.IsMaxLevel)
            _maxLabel.PopIn();
    }

    void Unlock(bool canAffordUpgrade, Element newPowerTarget)
    {
        _icon.Order = 1;
        SetShown(_upgradeArrow, false);
        _tile.FadeTo(0, PulseSeconds);
        _evolveGlow.FadeTo(0, PulseSeconds);
        Tweens
            .Sequence()
            .Append(_icon.GrowTo(1.8f, SwellSeconds, Ease.OutSine))
            .Append(_icon.FlyTo(newPowerTarget, -0.2f, FlightSeconds).Ease(Ease.InQuart))
            .Join(_icon.GrowTo(0.2f, FlightSeconds, Ease.InQuint))
            .AppendCallback(() => _icon.Alpha = 0)
            .InsertCallback(IconReturnTime, () =>
            {
                StopLevelUpAnimation();
                ShowUnlockedState(canAffordUpgrade);
                _icon.Object.LocalScale = new(1.5f);
                _icon.GrowTo(1, PopSeconds, Ease.OutBack);
                _icon.ThrowConfetti();
                this.Shine(ControlPictures.Panel(Colour.White, 38));
            })
            .On(TimeSource.Unscaled)
            .WithTarget(this);
    }

    /// <summary>Stops all animations, and moves everything back to its place.</summary>
    void StopLevelUpAnimation()
    {
        foreach (
            var element in (Element[])
                [this, _icon, _tile, _lock, _evolveGlow, _maxLabel, _upgradeArrow]
        )
        {
            Tweens.Kill(element);
            element.Alpha = 1;
            element.Object.LocalScale = Vector3.One;
            element.Object.LocalDegreesAboutZ = 0;
        }
        _icon.Order = null;
        PlaceFromLeadingEdge(_icon, IconStart, IconOffsetY);
        _lock.On(BottomRight, -22, 24);
    }
}
