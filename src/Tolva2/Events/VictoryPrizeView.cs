using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>A prize of the event, large and without a tile. A chest hops, and light shines out of it.</summary>
public sealed class VictoryPrizeView : Element
{
    /// <summary>How far the lid of a chest is open, from 0 to 1.</summary>
    const float Gap = 0.55f;
    const float CheckMarkSize = 0.3f;

    readonly RewardView _reward;
    readonly ChestView _chest;
    readonly Image _checkMark;

    public VictoryPrizeView(UiKit kit, float size)
        : base("Prize")
    {
        SetSize(new(size));
        Add(_reward = new RewardView(kit, size).On(Middle));
        Add(_chest = new ChestView(kit).On(Middle));
        _chest.Object.LocalScale = new(size / _chest.Height);
        Add(
            _checkMark = kit.Icon(Icons.CheckBadge, size * CheckMarkSize)
                .On(TopRight, x: size * -0.1f, y: size * -0.2f)
        );
    }

    public bool IsSkin => _reward.CurrencyAmount.IsSkin();

    public bool HasCheckMark
    {
        set => _checkMark.Object.IsActive = value;
    }

    public void Show(Reward prize)
    {
        var isChest = prize.Amount.IsChest();
        (_chest.Object.IsActive, _reward.Object.IsActive) = (isChest, !isChest);
        HasCheckMark = false;
        _reward.Show(prize);
        if (!isChest)
            return;
        _chest.Init(prize.Amount.ChestType);
        _chest.SetAjar(Gap);
        _chest.SetIdleHopping(true);
    }

    /// <summary>Shows that the player has collected the prize. A chest shakes until it is opened.</summary>
    /// <param name="secondsToOpening">Time until the chest is opened.</param>
    public void ShowAsCollected(float secondsToOpening)
    {
        _ = _checkMark.PopIn();
        Feedback.Play("Checkmark");
        Feedback.Play(HapticGroups.UiSmallImpact);
        _chest.SetIdleHopping(false);
        if (_chest.Object.IsActive)
            _chest.Rattle(secondsToOpening);
    }
}
