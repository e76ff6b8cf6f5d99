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
    const float BreathSeconds = 0.7f;
    const float SilenceSeconds = 0.22f;
    const float BurstSeconds = 0.45f;
    const float Breath = 0.78f;
    const float Darkness = 0.7f;

    // The chest opens
    const float RattleSeconds = 0.8f;
    const float LongRattleSeconds = 1.7f;
    const float OpenSeconds = 0.35f;
    const float DealSeconds = 0.09f;
    const float LeaveSeconds = 0.4f;
    const float BetweenCards = 0.12f;

    // The cards are handed out
    const float BetweenGains = 0.3f;
    const float GainSeconds = 1.1f;

    /// <summary>Grows with every tap.</summary>
    const float SmallestChest = 1.1f;
    const float LargestChest = 1.5f;

    /// <summary>Each tap sounds higher than the last, in semitones.</summary>
    static readonly int[] Climb = [0, 2, 4, 7, 9, 12];

    PowersChestOpenModel _data = null!;

    /// <summary>How many taps the chest has taken.</summary>
    int _taps;

    /// <summary>What the next tap does, once all that the last one began was seen.</summary>
    Action _next = static () => { };

    float ChestScale =>
        Maths.Lerp(SmallestChest, LargestChest, _taps / (float)_data.Upgrades.Count);

    CharacterRarityType Rarity => _data.GetRarity(_taps);

    /// <param name="sequence">Where the story begins.</param>
    public void Begin(PowersChestOpenModel data, FtueChestSequenceType sequence)
    {
        _data = data;
        _taps = sequence == FtueChestSequenceType.SkipToTapToOpen ? data.Upgrades.Count - 1 : 0;
        LayOut();
        SetRarity(Rarity);
        _next = Fill;
        _chest.SetIdleHopping(true);
        Feedback.Play("CharChestAppear");
        _chest.Object.LocalScale = Vector3.Zero;
        _ = _chest.GrowTo(ChestScale, AppearSeconds, Ease.OutBack);
        if (_taps > 0)
            Fill();
    }

    public override void GoBack() => Tap();

    void Tap()
    {
        Feedback.Play(HapticGroups.Impact);
        if (!Show.TrySkip())
            _next();
    }

    /// <summary>One more tap for the chest: cards fall in at once, a rarer chest takes a breath.</summary>
    void Fill()
    {
        var (before, brought) = (Rarity, _data.Upgrades[_taps]);
        _taps++;
        _progress.Show(_taps, isAnimated: true);
        Feedback.Play("CharChestTap", Climb.GetClamped(_taps - 1));
        if (_taps == _data.Upgrades.Count)
        {
            _next = Open;
            _hint.TranslationKey = "TapToOpen";
        }
        if (Rarity != before)
            Show.Play(BecomeRarer);
        else
            AddCards(brought.CardCount);
    }

    void AddCards(int count)
    {
        _ = _chest.Hop(HopSeconds, _taps / (float)_data.Upgrades.Count);
        _ = _chest.GrowTo(ChestScale, HopSeconds, Ease.OutBack);
        if (count == 0)
            return;
        ShowAdded(count);
        _counter.CountTo(_data.GetCards(_taps), CountSeconds);
        _counter.BumpIcon();
    }

    /// <summary>It draws itself in and trembles, everything is still, and then it bursts into its new colours.</summary>
    async Task BecomeRarer()
    {
        _hint.Object.IsActive = false;
        _chest.SetIdleHopping(false);
        Feedback.Play("CharChestUpgrade");
        Feedback.Vibrate(BreathSeconds);
        _ = _veil.FadeTo(Darkness, BreathSeconds);
        _ = _chest.GrowTo(ChestScale * Breath, BreathSeconds, Ease.InOutSine);
        await Show.WaitFor(_chest.Rattle(BreathSeconds));
        await Show.Pause(SilenceSeconds);
        _ = _veil.FadeTo(0, BurstSeconds);
        _ = _chest.GrowTo(ChestScale, BurstSeconds, Ease.OutBack);
        SetRarity(Rarity, BurstSeconds);
        Burst();
        Feedback.Play("Chest_Reveal");
        Feedback.Play(HapticGroups.Impact);
        _ = _title.PopIn(BurstSeconds);
        _hint.Object.IsActive = true;
        _chest.SetIdleHopping(true);
    }

    void Open() => Show.Play(OpenChest);

    async Task OpenChest()
    {
        _next = Collect;
        _chest.SetIdleHopping(false);
        foreach (var part in (Element[])[_title, _hint, _progress, _counter])
            part.Object.IsActive = false;
        Feedback.Play(_data.HasNewCharacter ? "CharChestOpenNew" : "CharChestOpen");
        await Show.WaitFor(
            _chest.Rattle(_data.HasNewCharacter ? LongRattleSeconds : RattleSeconds)
        );
        _chest.Open();
        Burst();
        await Show.Pause(OpenSeconds);
        await DealCards();
        _ = _title.PopIn();
        foreach (var card in _cards.Cards.Where(card => !card.Data.IsNew))
        {
            await Show.WaitFor(card.TurnOver());
            await Show.Pause(BetweenCards);
        }
        _hint.TranslationKey = "TapToContinue";
        _ = _hint.PopIn();
    }

    /// <summary>The chest falls away as soon as the last one has leapt out of it.</summary>
    async Task DealCards()
    {
        for (var i = 0; i < _cards.Cards.Count; i++)
        {
            _cards.Cards[i].Deal(_chest, _cards.GetLayoutItem(i), _cards.Scale);
            Feedback.Play("CardsTick");
            await Show.Pause(DealSeconds);
        }
        _ = _chest.GlideTo(new(0, -Height), LeaveSeconds).Ease(Ease.InBack);
        await Show.Pause(LeaveSeconds);
    }

    void Collect() => Show.Play(Chests.Claim, HandOut);

    async Task HandOut()
    {
        var gains = _cards.Cards.Where(card => card.Data.IsCurrency).ToArray();
        if (gains.Length > 0)
            ShowHeader();
        foreach (var card in gains)
        {
            card.ShowGain();
            await Show.Pause(BetweenGains);
        }
        if (gains.Length > 0)
            await Show.Pause(GainSeconds);
        if (_data.HasNewCharacter)
            await Reveal();
        Chests.Close();
    }
}
