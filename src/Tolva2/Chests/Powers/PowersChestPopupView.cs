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
    // Values for the animation of a new chest, which drops onto the island:
    const float DropHeight = 1500;
    const float DropSeconds = 0.38f;
    const float IslandDip = 34;
    const float IslandDipSeconds = 0.5f;

    // Values for the animation of a tap that adds cards to the chest:
    const float HopSeconds = 0.28f;
    const float CountSeconds = 0.3f;

    // Values for the animation of a tap that raises the rarity of the chest:
    const float ShrinkSeconds = 0.7f;
    const float PauseBeforeBurstSeconds = 0.22f;
    const float BurstSeconds = 0.45f;
    const float ShrunkenScale = 0.78f;
    const float DarkOverlayAlpha = 0.7f;

    /// <summary>Darkness while the chest swells, so that the light behind it looks brighter.</summary>
    const float DimOverlayAlpha = 0.34f;

    // Values for the animation of the chest when it opens:
    const float RattleSeconds = 0.8f;
    const float NewCharacterRattleSeconds = 1.7f;
    const float RattleSecondsPerRarity = 0.15f;

    /// <summary>How much the chest swells before it opens.</summary>
    const float SwollenScale = 1.14f;
    const float SwollenRaysScale = 1.3f;
    const float OpenSeconds = 0.45f;
    const float FlashStrength = 0.55f;
    const float FlashStrengthPerRarity = 0.13f;
    const float SecondsBetweenDeals = 0.07f;
    const float ChestExitSeconds = 0.4f;
    const float SecondsBetweenFlips = 0.07f;

    // Values for the animation of coins and gems that fly to the balances at the top:
    const float SecondsBetweenFlights = 0.3f;
    const float LastFlightSeconds = 1.1f;

    /// <summary>Scale of the chest before the first tap. Each tap enlarges the chest.</summary>
    const float MinChestScale = 1;

    /// <summary>Scale after the last tap, at which the lid stays below the texts when the chest hops.</summary>
    const float MaxChestScale = 1.2f;

    /// <summary>Pitch of the sound of each tap, in semitones above the first one.</summary>
    static readonly int[] TapSemitones = [0, 2, 4, 7, 9, 12];

    PowersChestOpenModel _data = null!;
    Tween? _drop;

    /// <summary>How many of the taps in <see cref="PowersChestOpenModel.Upgrades"/> are done.</summary>
    int _tapsTaken;

    /// <summary>Called on the next tap. During an animation, a tap only skips the animation.</summary>
    Action _onNextTap = static () => { };

    float RarityFlashStrength => FlashStrength + (int)Rarity * FlashStrengthPerRarity;

    float ShareOfTapsTaken => _tapsTaken / (float)Math.Max(1, _data.Upgrades.Count);

    float ChestScale => Maths.Lerp(MinChestScale, MaxChestScale, ShareOfTapsTaken);

    CharacterRarityType Rarity => _data.GetRarityAfterTaps(_tapsTaken);

    /// <summary>Shows a new chest, which then waits for the first tap.</summary>
    /// <param name="sequence">How much to skip if this is the chest with the player's first hero.</param>
    public void ShowChest(PowersChestOpenModel data, FtueChestSequenceType sequence)
    {
        _data = data;
        _tapsTaken =
            sequence == FtueChestSequenceType.SkipToTapToOpen ? data.Upgrades.Count - 1 : 0;
        ResetPopup();
        SetRarity(Rarity);
        _onNextTap = Fill;
        _chest.SetIdleHopping(false);
        Feedback.Play("CharChestAppear");
        DropChest();
    }

    public override void GoBack() => Tap();

    void Tap()
    {
        Feedback.Play(HapticGroups.Impact);
        _drop?.Kill(complete: true);
        if (!Show.TrySkip())
            _onNextTap();
    }

    /// <summary>Drops the chest onto the island, which dips into the water under its weight.</summary>
    void DropChest()
    {
        _chest.Object.LocalScale = new(ChestScale);
        _chest.AnchoredPosition = ChestPosition + new Vector2(0, DropHeight);
        _drop = _chest.GlideTo(ChestPosition, DropSeconds).Ease(Ease.InQuad).OnComplete(Land);

        void Land()
        {
            Feedback.Play(HapticGroups.Impact);
            GrowRays();
            PlayBurst(_chest, flashStrength: 0);
            _chest.Hop(HopSeconds, ShareOfTapsTaken, lidSeconds: HopSeconds);
            _chest.SetIdleHopping(true);
            _island.AnchoredPosition = IslandPosition - new Vector2(0, IslandDip);
            _ = _island.GlideTo(IslandPosition, IslandDipSeconds).Ease(Ease.OutBack);
            if (_tapsTaken > 0)
                Fill();
        }
    }

    /// <summary>Shows what the next tap adds to the chest: cards or a higher rarity.</summary>
    void Fill()
    {
        var (rarityBefore, upgrade) = (Rarity, _data.Upgrades[_tapsTaken]);
        _tapsTaken++;
        _progress.Show(_tapsTaken, isAnimated: true);
        GrowRays();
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
        _chest.Hop(HopSeconds, ShareOfTapsTaken, GetFlyingCardsSeconds(count));
        _ = _chest.GrowTo(ChestScale, HopSeconds, Ease.OutBack);
        PlaySparks((int)(SparkCount * ShareOfTapsTaken));
        if (count == 0)
            return;
        ShowAddedCardsText(count);
        ThrowCardsIntoChest(count);
        _counter.CountTo(_data.GetCardCountAfterTaps(_tapsTaken), CountSeconds);
        _counter.Pulse();
    }

    /// <summary>Makes the chest shrink and shake while the screen gets dark, and then burst into its new colours.</summary>
    async Task PlayRarityUpgrade()
    {
        _ = _hint.ShrinkAndHide();
        _chest.SetIdleHopping(false);
        Feedback.Play("CharChestUpgrade");
        Feedback.Vibrate(ShrinkSeconds);
        _ = _darkOverlay.FadeTo(DarkOverlayAlpha, ShrinkSeconds);
        _ = _chest.GrowTo(ChestScale * ShrunkenScale, ShrinkSeconds, Ease.InOutSine);
        await Show.WaitFor(_chest.Rattle(ShrinkSeconds));
        await Show.Pause(PauseBeforeBurstSeconds);
        // If the player has skipped the wait, the screen is still getting dark, and the chest is shrinking.
        Tweens.Kill(_darkOverlay);
        Tweens.Kill(_chest, complete: true);
        _ = _darkOverlay.FadeTo(0, BurstSeconds);
        _ = _chest.GrowTo(ChestScale, BurstSeconds, Ease.OutBack);
        SetRarity(Rarity);
        GrowRays();
        PlayBurst(_chest, RarityFlashStrength);
        Feedback.Play("Chest_Reveal");
        Feedback.Play(HapticGroups.Impact);
        _ = _title.PopIn(BurstSeconds);
        _ = _hint.PopIn();
        _chest.SetIdleHopping(true);
    }

    void Open() => Show.Play(OpenChest);

    async Task OpenChest()
    {
        _onNextTap = ClaimChest;
        _chest.SetIdleHopping(false);
        foreach (var element in (Element[])[_title, _hint, _progress, _counter])
            _ = element.ShrinkAndHide();
        Feedback.Play(_data.HasNewCharacter ? "CharChestOpenNew" : "CharChestOpen");
        await SwellChest();
        _chest.Open();
        PlayBurst(_chest, RarityFlashStrength);
        await Show.Pause(OpenSeconds);
        await DealCards();
        await FlipCardsFaceUp();
        // Cards rise while they flip, and would cover the title.
        _ = _title.PopIn();
        _hint.TranslationKey = "TapToContinue";
        _ = _hint.PopIn();
    }

    /// <summary>Makes the chest shake and swell in the dark, while the light behind it gets stronger. Rare chests take longer.</summary>
    async Task SwellChest()
    {
        var seconds =
            (_data.HasNewCharacter ? NewCharacterRattleSeconds : RattleSeconds)
            + (int)Rarity * RattleSecondsPerRarity;
        Feedback.Vibrate(seconds);
        _ = _darkOverlay.FadeTo(DimOverlayAlpha, seconds);
        _ = _chest.GrowTo(ChestScale * SwollenScale, seconds, Ease.InQuad);
        _ = _rays.GrowTo(SwollenRaysScale, seconds, Ease.InQuad);
        await Show.WaitFor(_chest.Rattle(seconds));
        Tweens.Kill(_darkOverlay);
        _ = _darkOverlay.FadeTo(0, BurstSeconds);
    }

    /// <summary>Makes all cards fly out of the chest, one after the other. Then the chest and its island drop off-screen.</summary>
    async Task DealCards()
    {
        foreach (var card in _cards.Cards)
        {
            var (position, scale) = _cards.GetLayoutItem(card);
            card.FlyFromChest(_chest, position, scale);
            Feedback.Play("CardsTick");
            await Show.Pause(SecondsBetweenDeals);
        }
        _ = _chest.GlideTo(new(0, -Height), ChestExitSeconds).Ease(Ease.InBack);
        _ = _island.GlideTo(new(0, -Height), ChestExitSeconds).Ease(Ease.InBack);
        _ = _rays.FadeTo(0, ChestExitSeconds);
        await Show.Pause(ChestExitSeconds);
    }

    /// <summary>Flips the cards in quick succession. The best one waits for the others, and then gets all the light.</summary>
    async Task FlipCardsFaceUp()
    {
        if (_cards.BestCard is not { } best)
            return;
        var flips = new List<Tween>();
        foreach (var card in _cards.Cards.Where(card => card != best))
        {
            flips.Add(card.FlipFaceUp());
            await Show.Pause(SecondsBetweenFlips);
        }
        foreach (var flip in flips)
            await Show.WaitFor(flip);
        // If the player has skipped the animations, the card may still be on its way.
        Tweens.Kill(best, complete: true);
        LightUp(best);
        best.Enlarge(LightUpSeconds);
        await Show.Pause(LightUpSeconds);
        // The player sees a new hero after the next tap.
        if (best.Data.IsNew)
            return;
        await Show.WaitFor(best.FlipFaceUp(isBest: true));
        PlayBurst(best, flashStrength: 0);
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
}
