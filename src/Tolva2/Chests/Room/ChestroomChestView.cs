using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>A chest in the chest room. The player opens it with a key, and the prize then stays visible.</summary>
public sealed class ChestroomChestView : Button
{
    public static readonly Vector2 CellSize = new(300, 310);

    /// <summary>Seconds from the click on a chest until its prize appears.</summary>
    public const float OpeningSeconds = ChestroomKeyView.FlightSeconds + RattleSeconds;

    const float RattleSeconds = 0.3f;
    const float ChestScale = 0.54f;
    const float PrizeSize = 250;
    const float NudgeDegrees = 10;
    const float NudgeSeconds = 0.4f;

    /// <summary>Unlike all chests that are prizes, and easy to see on the purple background.</summary>
    static readonly Colour ChestColour = "#2C9BE8";

    readonly ChestView _chest;
    readonly RewardView _prize;

    public ChestroomChestView(UiKit kit, int oneBasedIndex)
        : base($"Chest{oneBasedIndex}")
    {
        SetSize(CellSize);
        Add(_chest = new ChestView(kit).On(Middle, y: -68));
        _chest.Init(ChestColour);
        _chest.Object.LocalScale = new(ChestScale);
        Add(_prize = new RewardView(kit, PrizeSize).On(Middle, y: 16));
        _prize.Object.IsActive = false;
        Object.Add(new UIButtonView());
    }

    public bool IsUnlocked { get; private set; }

    /// <summary>Swings the chest for a moment, as a hint that the player can open it.</summary>
    public void WiggleChest()
    {
        Tweens.Kill(_chest, complete: true);
        _chest.Swing(NudgeDegrees, NudgeSeconds);
    }

    public async Task Unlock(ChestroomKeyView key, Reward prize)
    {
        IsUnlocked = true;
        await key.FlyToChest(_chest);
        Feedback.Play("Chest_Reveal");
        await _chest.Rattle(RattleSeconds, intensity: 0);
        _chest.Open();
        ShowPrize(prize);
    }

    void ShowPrize(Reward prize)
    {
        _prize.Show(prize);
        _prize.PopIn();
        this.ThrowConfetti();
        Feedback.Play("ConfettiSmall");
        if (prize.Amount.Currency == Currency.GE)
            Feedback.Play("Gems_Buy");
        Feedback.Play(HapticGroups.Confetti);
    }
}
