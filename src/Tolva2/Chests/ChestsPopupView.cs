using Tolva2.Audio;
using Tolva2.LevelEnd;
using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>Popup for a chest with coins, gems or a skin. Each tap on the chest brings out a card with a prize.</summary>
public sealed class ChestsPopupView : ChestPopupView
{
    const float RattleSeconds = 0.7f;
    const float CardFlightSeconds = 0.7f;
    const float PrizeFlightSeconds = 1.2f;
    const float ChipSize = 34;
    const float MaxScale = 1.3f;
    const float IslandScale = 0.87f;

    static readonly string[] OpeningSounds = ["Chests_Coin", "Chests_Gems", "Chests_Skin"];

    readonly ThemedBackground _sky;
    readonly IslandView _island = new();
    readonly ChestView _chest;
    readonly GameplayMilestonesPrizeLayoutView _cards;

    /// <summary>One dot for each tap that is left.</summary>
    readonly Element _chips;
    readonly Label _hint;
    readonly Element _claimButton;

    ChestsController.Prize _prize = null!;
    int _steps;

    public ChestsPopupView()
    {
        var kit = new UiKit();
        _cards = new GameplayMilestonesPrizeLayoutView("Cards");
        _cards.SetSize(new(1000, 300));
        var screen = kit.SkyScreen(
            "OpenChest",
            OpenChest,
            kit.ScalingLayers(
                MaxScale,
                Middle,
                _island.On(Middle, y: -265),
                _chest = new ChestView(kit).On(Middle, y: -190),
                _cards.On(Middle, y: 440),
                _chips = kit.Row().On(Middle, y: -545),
                _hint = kit.Text(
                        "TapToOpen",
                        TextStyles.BodyText with
                        {
                            Colour = Colour.White,
                        },
                        900
                    )
                    .On(Middle, y: -620),
                _claimButton = kit.Button("Collect", Palette.Green, Claim, 500, 164)
                    .On(Middle, y: -620)
            )
        );
        _sky = screen.Sky;
        _island.Object.LocalScale = new(IslandScale);
        SetContent(screen);
    }

    /// <summary>Number of cards, and of taps to open the chest: 1 for a chest with coins, 2 with gems, 3 with a skin.</summary>
    int TotalCardCount =>
        _prize.Chest is ChestType.Gems or ChestType.Skin ? (int)_prize.Chest + 1 : 1;

    public void ShowChest(ChestsController.Prize prize)
    {
        _prize = prize;
        _steps = 0;
        _cards.Reset();
        _chest.Init(prize.Chest);
        var colour = ChestPictures.GetColour(prize.Chest);
        _island.Show(colour);
        _sky.Theme = ScreenTheme.GetContrastWith(colour);
        _claimButton.Object.IsActive = false;
        ShowRemainingTaps(TotalCardCount);
        if (prize.State > 0)
        {
            for (; _steps < TotalCardCount; _steps++)
                ShowNextCard();
            ShowClaimButton();
            return;
        }
        SetWaitingForTap(true);
        Feedback.Play("Chest_Appear");
        _ = _chest.PopIn();
    }

    public override void GoBack()
    {
        if (_claimButton.Object.IsActive)
            Claim();
        else
            OpenChest();
    }

    void OpenChest()
    {
        if (!Show.TrySkip() && _steps < TotalCardCount)
            Show.Play(RevealNextCard);
    }

    async Task RevealNextCard()
    {
        SetWaitingForTap(false);
        ShowRemainingTaps(TotalCardCount - _steps - 1);
        Feedback.Play(HapticGroups.UiCtaClick);
        Feedback.Play(OpeningSounds[_steps]);
        await Show.WaitFor(_chest.Rattle(RattleSeconds, (_steps + 1f) / TotalCardCount));
        _chest.Open();
        ShowNextCard();
        await Show.Pause(CardFlightSeconds);
        _steps++;
        if (_steps < TotalCardCount)
        {
            _chest.Close();
            Feedback.Play("Chest_Close");
            SetWaitingForTap(true);
            return;
        }
        Chests.MarkContentsSeen();
        ShowClaimButton();
    }

    void SetWaitingForTap(bool isWaiting)
    {
        _chest.SetIdleHopping(isWaiting);
        _hint.Object.IsActive = isWaiting;
    }

    void ShowNextCard() =>
        _cards.CreateCard(
            _chest,
            _steps switch
            {
                0 => new(Currency.CO, _prize.Coins),
                1 => new(Currency.GE, _prize.Gems),
                _ => new(Currency.SKIN_SPECIAL_TOKEN, 1),
            }
        );

    void ShowClaimButton()
    {
        SetWaitingForTap(false);
        Feedback.Play("Chest_Disappear");
        _ = _claimButton.PopIn();
    }

    void Claim()
    {
        if (!Show.TrySkip())
            Show.Play(Chests.Claim, AnimateClaimAndClose);
    }

    async Task AnimateClaimAndClose()
    {
        _ = _claimButton.ShrinkAndHide();
        ShowHeader();
        foreach (var card in _cards.Cards)
            card.FlyToHeader();
        await Show.Pause(PrizeFlightSeconds);
        Chests.Close();
    }

    static Picture TapDotPicture =>
        Picture.GetOrMake("Chip of a chest", ChipSize, ChipSize, drawing =>
            drawing.Fill(Shape.Circle(ChipSize / 2, ChipSize / 2, ChipSize / 2), Palette.Gold)
        );

    /// <summary>Shows a dot for each tap that is left. A chest that opens with a single tap has no dots.</summary>
    void ShowRemainingTaps(int tapsLeft)
    {
        _chips.Object.DestroyChildren();
        var kit = new UiKit();
        for (var i = 0; i < tapsLeft && TotalCardCount > 1; i++)
            _chips.Add(kit.Icon(TapDotPicture, ChipSize));
    }
}
