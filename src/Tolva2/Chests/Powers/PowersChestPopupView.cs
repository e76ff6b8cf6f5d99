using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>
/// A chest with cards of characters. Each tap brings what <see cref="PowersChestOpenModel.Upgrades"/> says, the next one opens
/// it, and the last one hands everything out.
/// </summary>
public sealed partial class PowersChestPopupView : ChestPopupView
{
    const float AppearSeconds = 0.4f;

    // A tap that brings cards
    const float HopSeconds = 0.28f;
    const float CountSeconds = 0.3f;

    // A tap that makes the chest rarer
    const float ShrinkSeconds = 0.7f;
    const float PauseBeforeBurstSeconds = 0.22f;
    const float BurstSeconds = 0.45f;
    const float ShrunkenScale = 0.78f;
    const float DarkOverlayAlpha = 0.7f;

    // The chest opens
    const float RattleSeconds = 0.8f;
    const float NewCharacterRattleSeconds = 1.7f;
    const float OpenSeconds = 0.35f;
    const float SecondsBetweenDeals = 0.09f;
    const float ChestExitSeconds = 0.4f;
    const float SecondsBetweenFlips = 0.12f;

    // The cards are handed out
    const float SecondsBetweenFlights = 0.3f;
    const float LastFlightSeconds = 1.1f;

    /// <summary>Grows with every tap.</summary>
    const float MinChestScale = 1.1f;
    const float MaxChestScale = 1.5f;

    /// <summary>Each tap sounds higher than the last, in semitones.</summary>
    static readonly int[] TapSemitones = [0, 2, 4, 7, 9, 12];

    PowersChestOpenModel _data = null!;

    /// <summary>How many taps the chest has taken.</summary>
    int _tapsTaken;

    /// <summary>What the next tap does, once all that the last one began was seen.</summary>
    Action _onNextTap = static () => { };

    float ChestScale =>
        Maths.Lerp(MinChestScale, MaxChestScale, _tapsTaken / (float)_data.Upgrades.Count);

    CharacterRarityType Rarity => _data.GetRarityAfterTaps(_tapsTaken);

    /// <param name="sequence">Where the story begins.</param>
    public void ShowChest(PowersChestOpenModel data, FtueChestSequenceType sequence)
    {
        _data = data;
        _tapsTaken =
            sequence == FtueChestSequenceType.SkipToTapToOpen ? data.Upgrades.Count - 1 : 0;
        ResetPopup();
        SetRarity(Rarity);
        _onNextTap = Fill;
        _chest.SetIdleHopping(true);
        Feedback.Play("CharChestAppear");
        _chest.Object.LocalScale = Vector3.Zero;
        _ = _chest.GrowTo(ChestScale, AppearSeconds, Ease.OutBack);
        if (_tapsTaken > 0)
            Fill();
    }

    public override void GoBack() => Tap();

    void Tap()
    {
        Feedback.Play(HapticGroups.Impact);
        if (!Show.TrySkip())
            _onNextTap();
    }

    /// <summary>One more tap for the chest: cards fall in at once, a rarer chest takes a breath.</summary>
    void Fill()
    {
        var (before, brought) = (Rarity, _data.Upgrades[_tapsTaken]);
        _tapsTaken++;
        _progress.Show(_tapsTaken, isAnimated: true);
        Feedback.Play("CharChestTap", TapSemitones.GetClamped(_tapsTaken - 1));
        if (_tapsTaken == _data.Upgrades.Count)
        {
            _onNextTap = Open;
            _hint.TranslationKey = "TapToOpen";
        }
        if (Rarity != before)
            Show.Play(PlayRarityUpgrade);
        else
            AnimateAddedCards(brought.CardCount);
    }

    void AnimateAddedCards(int count)
    {
        _ = _chest.Hop(HopSeconds, _tapsTaken / (float)_data.Upgrades.Count);
        _ = _chest.GrowTo(ChestScale, HopSeconds, Ease.OutBack);
        if (count == 0)
            return;
        ShowAddedCardsText(count);
        _counter.CountTo(_data.GetCardCountAfterTaps(_tapsTaken), CountSeconds);
        _counter.PulseIcon();
    }

    /// <summary>It draws itself in and trembles, everything is still, and then it bursts into its new colours.</summary>
    async Task PlayRarityUpgrade()
    {
        _hint.Object.IsActive = false;
        _chest.SetIdleHopping(false);
        Feedback.Play("CharChestUpgrade");
        Feedback.Vibrate(ShrinkSeconds);
        _ = _darkOverlay.FadeTo(DarkOverlayAlpha, ShrinkSeconds);
        _ = _chest.GrowTo(ChestScale * ShrunkenScale, ShrinkSeconds, Ease.InOutSine);
        await Show.WaitFor(_chest.Rattle(ShrinkSeconds));
        await Show.Pause(PauseBeforeBurstSeconds);
        _ = _darkOverlay.FadeTo(0, BurstSeconds);
        _ = _chest.GrowTo(ChestScale, BurstSeconds, Ease.OutBack);
        SetRarity(Rarity, BurstSeconds);
        PlaySparkBurst();
        Feedback.Play("Chest_Reveal");
        Feedback.Play(HapticGroups.Impact);
        _ = _title.PopIn(BurstSeconds);
        _hint.Object.IsActive = true;
        _chest.SetIdleHopping(true);
    }

    void Open() => Show.Play(OpenChest);

    async Task OpenChest()
    {
        _onNextTap = ClaimChest;
        _chest.SetIdleHopping(false);
        foreach (var part in (Element[])[_title, _hint, _progress, _counter])
            part.Object.IsActive = false;
        Feedback.Play(_data.HasNewCharacter ? "CharChestOpenNew" : "CharChestOpen");
        await Show.WaitFor(
            _chest.Rattle(_data.HasNewCharacter ? NewCharacterRattleSeconds : RattleSeconds)
        );
        _chest.Open();
        PlaySparkBurst();
        await Show.Pause(OpenSeconds);
        await DealCards();
        _ = _title.PopIn();
        foreach (var card in _cards.Cards.Where(card => !card.Data.IsNew))
        {
            await Show.WaitFor(card.FlipFaceUp());
            await Show.Pause(SecondsBetweenFlips);
        }
        _hint.TranslationKey = "TapToContinue";
        _ = _hint.PopIn();
    }

    /// <summary>The chest falls away as soon as the last one has leapt out of it.</summary>
    async Task DealCards()
    {
        for (var i = 0; i < _cards.Cards.Count; i++)
        {
            _cards.Cards[i].FlyFromChest(_chest, _cards.GetLayoutItem(i), _cards.Scale);
            Feedback.Play("CardsTick");
            await Show.Pause(SecondsBetweenDeals);
        }
        _ = _chest.GlideTo(new(0, -Height), ChestExitSeconds).Ease(Ease.InBack);
        await Show.Pause(ChestExitSeconds);
    }

    void ClaimChest() => Show.Play(Chests.Claim, AnimateClaimAndClose);

    async Task AnimateClaimAndClose()
    {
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
