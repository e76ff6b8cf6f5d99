using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>
/// Popup for a chest with cards for heroes. The first taps add cards or raise the rarity, as
/// <see cref="PowersChestOpenModel.Upgrades"/> says. The next tap opens the chest, and the last one gives the player the
/// contents.
/// </summary>
public sealed partial class PowersChestPopupView : ChestPopupView
{
    const float AppearSeconds = 0.4f;

    // Values for the animation of a tap that adds cards to the chest:
    const float HopSeconds = 0.28f;
    const float CountSeconds = 0.3f;

    // Values for the animation of a tap that raises the rarity of the chest:
    const float ShrinkSeconds = 0.7f;
    const float BurstSeconds = 0.45f;
    const float ShrunkenScale = 0.78f;

    // Values for the animation of the chest when it opens:
    const float RattleSeconds = 0.8f;
    const float NewCharacterRattleSeconds = 1.7f;
    const float OpenSeconds = 0.35f;
    const float SecondsBetweenCards = 0.09f;
    const float ChestExitSeconds = 0.4f;

    // Values for the animation of coins and gems that fly to the balances at the top:
    const float SecondsBetweenFlights = 0.3f;
    const float LastFlightSeconds = 1.1f;

    // Values for the animation that reveals a new hero:
    const float ComeForwardSeconds = 0.9f;
    const float SpinSeconds = 1.4f;
    const float RevealedCardSeconds = 0.7f;
    const float RevealedScale = 2.1f;
    const int SpinCount = 3;

    /// <summary>Scale of the chest after the last tap. Each tap enlarges the chest.</summary>
    const float MaxChestScale = 1.2f;

    /// <summary>Pitch of the sound of each tap, in semitones above the first one.</summary>
    static readonly int[] TapSemitones = [0, 2, 4, 7, 9, 12];

    PowersChestOpenModel _data = null!;

    /// <summary>How many of the taps in <see cref="PowersChestOpenModel.Upgrades"/> are done.</summary>
    int _tapsTaken;

    /// <summary>Called on the next tap. During an animation, a tap only skips the animation.</summary>
    Action _onNextTap = static () => { };

    float ShareOfTapsTaken => _tapsTaken / (float)_data.Upgrades.Count;

    float ChestScale => Maths.Lerp(1, MaxChestScale, ShareOfTapsTaken);

    CharacterRarityType Rarity => _data.GetRarityAfterTaps(_tapsTaken);

    /// <summary>Shows a new chest, which then waits for the first tap.</summary>
    /// <param name="sequence">How much to skip if this is the chest with the player's first hero.</param>
    public void ShowChest(PowersChestOpenModel data, FtueChestSequenceType sequence)
    {
        _data = data;
        _tapsTaken =
            sequence == FtueChestSequenceType.SkipToTapToOpen ? data.Upgrades.Count - 1 : 0;
        ResetPopup();
        _onNextTap = Fill;
        _chest.SetIdleHopping(true);
        Feedback.Play("CharChestAppear");
        Tweens.Kill(_chest);
        _chest.Object.LocalScale = Vector3.Zero;
        _ = _chest.GrowTo(ChestScale, AppearSeconds, Ease.OutBack);
        if (_tapsTaken > 0)
            Fill();
    }

    /// <summary>Reveals a new hero without a chest, because the player has bought the hero.</summary>
    public void RevealNewCharacter(CharacterModel character)
    {
        _data = new()
        {
            IsCardReveal = true,
            HasNewCharacter = true,
            Rarity = character.Rarity,
            Characters = [new() { CharacterId = character.Id, IsNew = true }],
        };
        _tapsTaken = 0;
        ResetPopup();
        foreach (var element in (Element[])[_title, _counter, _stage, _progress])
            element.Object.IsActive = false;
        Show.Play(async () =>
        {
            _ = _cards.Cards[0].PopIn();
            await RevealNewCharacter();
            ClaimChestAndContinue();
        });
    }

    public override void GoBack() => Tap();

    /// <summary>Without a chest, there is nothing to give to the player, so only the popup about the new hero opens.</summary>
    protected override void ClaimChestAndContinue()
    {
        if (_data.IsCardReveal)
            Chests.ShowDiscoveredCharacter(_data.Characters[0].Character);
        else
            base.ClaimChestAndContinue();
    }

    void Tap()
    {
        Feedback.Play(HapticGroups.Impact);
        if (!Show.TrySkip())
            _onNextTap();
    }

    /// <summary>Shows what the next tap adds to the chest: cards or a higher rarity.</summary>
    void Fill()
    {
        var (rarityBefore, upgrade) = (Rarity, _data.Upgrades[_tapsTaken]);
        _tapsTaken++;
        _progress.Show(_tapsTaken, isAnimated: true);
        Feedback.Play("CharChestTap", TapSemitones.GetClamped(_tapsTaken - 1));
        if (_tapsTaken == _data.Upgrades.Count)
        {
            _onNextTap = Open;
            _hint.TranslationKey = "TapToOpen";
        }
        if (Rarity != rarityBefore)
            Show.Play(PlayRarityUpgrade);
        else
            AnimateAddedCards(upgrade.CardCount);
    }

    void AnimateAddedCards(int count)
    {
        _chest.Rattle(HopSeconds, ShareOfTapsTaken);
        GrowChest(HopSeconds);
        _chest.ThrowConfetti();
        if (count == 0)
            return;
        ShowAddedCardsText(count);
        _counter.CountTo(_data.GetCardCountAfterTaps(_tapsTaken), CountSeconds);
        _counter.Pulse();
    }

    /// <summary>Makes the chest shrink and shake, and then burst into its new colours.</summary>
    async Task PlayRarityUpgrade()
    {
        _ = _hint.ShrinkAndHide();
        _chest.SetIdleHopping(false);
        Feedback.Play("CharChestUpgrade");
        Feedback.Vibrate(ShrinkSeconds);
        _ = _chest.GrowTo(ChestScale * ShrunkenScale, ShrinkSeconds, Ease.InOutSine);
        await Show.WaitFor(_chest.Rattle(ShrinkSeconds));
        SetRarity(Rarity);
        GrowChest(BurstSeconds);
        _chest.ThrowConfetti();
        Feedback.Play("Chest_Reveal");
        Feedback.Play(HapticGroups.Impact);
        _ = _title.PopIn(BurstSeconds);
        _ = _hint.PopIn();
        _chest.SetIdleHopping(true);
    }

    /// <summary>Makes the chest as large as it should be after this tap, even if it is still growing or shrinking.</summary>
    void GrowChest(float seconds)
    {
        Tweens.Kill(_chest);
        _ = _chest.GrowTo(ChestScale, seconds, Ease.OutBack);
    }

    void Open() => Show.Play(OpenChest);

    async Task OpenChest()
    {
        _onNextTap = ClaimChest;
        _chest.SetIdleHopping(false);
        foreach (var element in (Element[])[_title, _hint, _progress, _counter])
            _ = element.ShrinkAndHide();
        Feedback.Play(_data.HasNewCharacter ? "CharChestOpenNew" : "CharChestOpen");
        await Show.WaitFor(
            _chest.Rattle(_data.HasNewCharacter ? NewCharacterRattleSeconds : RattleSeconds)
        );
        _chest.Open();
        _chest.ThrowConfetti();
        await Show.Pause(OpenSeconds);
        await DealCards();
        // The player sees a new hero after the next tap.
        foreach (var card in _cards.Cards.Where(card => !card.Data.IsNew))
        {
            card.FlipFaceUp();
            await Show.Pause(SecondsBetweenCards);
        }
        // Cards rise while they flip, and would cover the title.
        await Show.Pause(PowersChestCardView.FlipSeconds);
        _ = _title.PopIn();
        _hint.TranslationKey = "TapToContinue";
        _ = _hint.PopIn();
    }

    /// <summary>Makes all cards fly out of the chest, one after the other. Then the chest and its island drop off-screen.</summary>
    async Task DealCards()
    {
        foreach (var card in _cards.Cards)
        {
            var (position, scale) = _cards.GetLayoutItem(card);
            card.FlyFromChest(_chest, position, scale);
            Feedback.Play("CardsTick");
            await Show.Pause(SecondsBetweenCards);
        }
        _ = _stage.GlideTo(new(0, -Height), ChestExitSeconds).Ease(Ease.InBack);
        await Show.Pause(ChestExitSeconds);
    }

    void ClaimChest() => Show.Play(Chests.Claim, AnimateClaimAndClose);

    async Task AnimateClaimAndClose()
    {
        _ = _hint.ShrinkAndHide();
        var gains = _cards.Cards.Where(card => card.Data.IsCurrency).ToArray();
        if (gains.Length > 0)
            ShowHeader();
        foreach (var card in gains)
        {
            card.FlyToHeader();
            await Show.Pause(SecondsBetweenFlights);
        }
        if (gains.Length > 0)
            await Show.Pause(LastFlightSeconds);
        if (_data.HasNewCharacter)
            await RevealNewCharacter();
        Chests.Close();
    }

    /// <summary>Moves the card of a new hero, which is the last one, to the middle, and spins it until it is face up.</summary>
    async Task RevealNewCharacter()
    {
        Feedback.Play("CharChestCardReveal");
        _hint.Object.IsActive = false;
        _ = _title.ShrinkAndHide();
        var card = _cards.CardInFront = _cards.Cards[^1];
        foreach (var other in _cards.Cards.SkipLast(1))
            _ = other.ShrinkAndHide();
        _ = card.GrowTo(RevealedScale, ComeForwardSeconds, Ease.InOutCubic);
        await Show.WaitFor(card.GlideTo(Vector2.Zero, ComeForwardSeconds).Ease(Ease.InOutCubic));
        await Show.WaitFor(card.FlipTo(-SpinCount * 360, SpinSeconds, Ease.InOutQuad));
        card.ThrowConfetti();
        Feedback.Play(HapticGroups.Impact);
        await Show.Pause(RevealedCardSeconds);
    }
}
