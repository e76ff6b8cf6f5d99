using System.Globalization;
using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>A beating heart that empties within five seconds, and the way back into the match.</summary>
public class RevivePopupView : UIPopupView
{
    const int Seconds = 5;
    const float HeartSize = 250;
    const float RingSize = 360;
    const float QuestWidth = 560;
    const float BeatSeconds = 0.3f;
    const float BeatSize = 0.1f;
    const float CountDelay = 0.08f;
    const float WaveSeconds = 0.8f;
    const float WaveSize = 2.2f;
    const float WaveAlpha = 0.5f;
    const float EntrySeconds = 0.3f;

    /// <summary>Below the middle, the prizes on the bar above it stay in sight.</summary>
    const float PlaceBelowMiddle = -45;

    /// <summary>From the last beat until the popup goes, and from then until the match is lost.</summary>
    const float CloseDelay = 0.15f;
    const float DeclineDelay = 0.3f;

    const int OrderOfBarOnTop = 22;

    Label _title = null!;
    Ring _time = null!;
    Image _heart = null!;
    Image _wave = null!;
    Label _count = null!;
    RevivePopupPlayerView _killer = null!;
    QuestTaskView _quest = null!;
    Element _price = null!;
    PressButton _breakButton = null!;
    PressButton _gemButton = null!;
    Amount _gems = null!;
    NoThanksView _noThanks = null!;
    Routine? _countDown;

    bool _isForBreak;

    /// <summary>The only thing on offer cannot be had just now.</summary>
    bool IsWaitingForBreak =>
        _isForBreak
        && FeatureManager.Configuration.RvUxImprovements.IsEnabled
        && ServiceController.TryGet<ZandorHalvexWrapper>() is { IsRVOrSkipItsAvailable: false };

    /// <summary>What is on offer cannot be answered just now.</summary>
    bool IsWaiting =>
        IsWaitingForBreak
        || ServiceController.TryGet<FlightModeController>() is { IsPopupOpen: true };

    static LevelProgressController? LevelProgress =>
        ServiceController.TryGet<LevelProgressController>();

    static RevivePopupController Controller => ServiceController.Get<RevivePopupController>();

    protected internal override Element Build(Kit kit)
    {
        _heart = kit.Icon(Icons.Heart, HeartSize);
        _wave = kit.Icon(Icons.Heart, HeartSize);
        _time = MakeClock(kit, _wave, _heart);
        _heart.Add(_count = kit.Plain("", Lettering.On(Palette.Danger, 110), 200));
        _gems = kit.Amount(58);
        _breakButton = kit.Button("Free", Palette.Go, TryToRevive, 460)
            .With(RvOrSkipitIconView.Make(kit, 80));
        _gemButton = PressButton
            .Make<PressButton>("ReviveForGems", new(460, 142), Palette.Go, TryToRevive)
            .With(_gems);
        _gemButton.IsCostly = true;
        _price = kit.Column(_breakButton, _gemButton);
        _title = kit.PopupTitle("SecondChance");
        _quest = QuestTaskView.Make(kit, QuestWidth);
        _killer = RevivePopupPlayerView.Make(kit);
        _noThanks = kit.NoThanks(Decline);
        var card = FeatureManager.Configuration.GemRevive.Config.ButtonsLayoutB
            ? kit.Column(kit.Popup(_title, close: null, _quest, _killer, _time), _price, _noThanks)
            : kit.Column(kit.Popup(_title, close: null, _quest, _killer, _time, _price), _noThanks);
        return card.On(Placing.Middle, y: PlaceBelowMiddle);
    }

    /// <summary>The beating heart, with what runs empty meanwhile.</summary>
    protected virtual Ring MakeClock(Kit kit, Image wave, Image heart) =>
        kit.Ring(RingSize, Palette.Danger, wave, heart);

    public void Begin(ReviveOffer offer, CurrencyAmount cost)
    {
        _title.Text = offer.Title;
        var quest = FindQuest();
        _quest.Object.IsActive = quest is not null;
        if (quest is not null)
            _quest.Show(quest);
        // What could still be reached says more than who was to blame.
        _killer.SetPlayer(quest is { IsWonAtOnce: false } ? null : offer.KilledBy);
        _isForBreak = cost.IsRV();
        _breakButton.Object.IsActive = _isForBreak;
        _gemButton.Object.IsActive = !_isForBreak;
        _gems.Show(cost);
        MenuFocus.Prefer(
            _isForBreak ? _breakButton
            : CurrenciesController.CanSpendCurrency(cost) ? _gemButton
            : _noThanks
        );
        _heart.PopIn(EntrySeconds).Delay(0.12f);
        _price.PopIn(EntrySeconds).Delay(0.24f);
        ResetTimer();
    }

    /// <summary>Starts the five seconds, also when the player comes back from a break or from buying gems.</summary>
    public void ResetTimer()
    {
        Popup.IsInteractive = true;
        ShowWhatIsLost();
        _noThanks.ShowWithDefaultDelay();
        _time.Share = 1;
        _countDown?.Stop();
        _countDown = StartRoutine(CountDown(_time.FillTo(0, Seconds)));
    }

    /// <summary>The player pays: the time stands still, and nothing else can be pressed.</summary>
    public void StopTimer()
    {
        Popup.IsInteractive = false;
        _noThanks.DisableButtons();
        _countDown?.Stop();
        Tweens.Kill(_time);
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        Feedback.Play("IngamePopup");
    }

    /// <summary>Another popup may have taken the place of this one; the match must not wait for an answer then.</summary>
    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        StopTimer();
        base.Close(useTransition, transitionParams);
        Controller.TryDecline();
    }

    /// <summary>The bar stays above the shade until that is gone.</summary>
    protected override void OnClosed()
    {
        LowerBar();
        base.OnClosed();
    }

    /// <summary>What opens over the popup covers the bar, too.</summary>
    public static void LowerBar() => LevelProgress?.View.SetSortingOrder(null);

    /// <summary>An Escape that was still meant for the match costs nobody the second chance.</summary>
    public override void GoBack() => _noThanks.Press();

    /// <summary>With prizes that are still to be won, the bar stands above the popup.</summary>
    static void ShowWhatIsLost()
    {
        if (
            LevelProgress?.View
            is not GameplayMilestonesLevelProgressView { HasOpenPrizes: true } bar
        )
            return;
        bar.SetSortingOrder(OrderOfBarOnTop);
        bar.BlinkPrizes();
    }

    static WorldV3ActiveQuestModel? FindQuest() =>
        ServiceController.TryGet<WorldQuestController>()
            is {
                IsQuestBeingPlayedNow: true,
                CurrentQuest: { TaskModel.IsVisibleDuringRevive: true } quest
            }
            ? quest
            : null;

    static void TryToRevive() => Controller.TryToRevive();

    static void Decline() => Controller.TryDecline();

    IEnumerator<Wait> CountDown(Tween draining)
    {
        for (var left = Seconds - 1; left >= 0; left--)
        {
            _count.Text = left.ToString(CultureInfo.InvariantCulture);
            for (var passed = 0f; passed < 1; passed += Clock.UnscaledDelta)
            {
                while (IsWaiting)
                {
                    draining.Pause();
                    yield return Wait.NextFrame;
                }
                draining.Play();
                yield return Wait.NextFrame;
            }
            Beat(isLast: left == 0);
        }
        Popup.IsInteractive = false;
        yield return Wait.Seconds(CloseDelay, Pace.Unscaled);
        _ = Popup.PopOut();
        yield return Wait.Seconds(DeclineDelay, Pace.Unscaled);
        Controller.TryDecline();
    }

    void Beat(bool isLast)
    {
        Feedback.Play("GameOver_Timer");
        if (!isLast)
            Feedback.Play(HapticGroups.Heartbeat);
        _heart.Punch(BeatSize, BeatSeconds, vibrato: 1, elasticity: 0.5f).On(Pace.Unscaled);
        _count
            .Punch(BeatSize, BeatSeconds, vibrato: 1, elasticity: 0.5f)
            .Delay(CountDelay)
            .On(Pace.Unscaled);
        SendWave();
    }

    /// <summary>A second heart grows out of the first, and fades.</summary>
    void SendWave()
    {
        Tweens.Kill(_wave);
        (_wave.Alpha, _wave.Object.LocalScale) = (WaveAlpha, Vector3.One);
        _wave.GrowTo(WaveSize, WaveSeconds, Ease.OutSine);
        _wave.FadeTo(0, WaveSeconds).Ease(Ease.OutCubic);
    }
}
