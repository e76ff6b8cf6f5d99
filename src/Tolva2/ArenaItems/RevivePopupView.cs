using System.Globalization;
using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>Popup that offers to revive the player after dying. A beating heart counts down five seconds.</summary>
public class RevivePopupView : UIPopupView
{
    const int Seconds = 5;
    const float HeartSize = 128;
    const float RingSize = 184;
    const float MaxPlayerSize = 400;

    /// <summary>How far hats and ears may reach above the middle of the picture, so that they do not cover the title.</summary>
    const float MaxHeightAboveMiddle = 255;

    /// <summary>Distance between the countdown and the middle of the picture. The player's character is on the other side.</summary>
    const float TimeX = 170;

    /// <summary>Font size of the seconds in the heart, as a fraction of the heart's width.</summary>
    const float CountSizeFraction = 0.48f;

    const float QuestWidth = 560;
    const float BeatSeconds = 0.3f;
    const float BeatSize = 0.1f;
    const float CountDelay = 0.08f;
    const float WaveSeconds = 0.8f;
    const float WaveSize = 2.2f;
    const float WaveAlpha = 0.5f;
    const float EntrySeconds = 0.3f;

    /// <summary>Vertical offset of the popup from the screen's middle, so that the prizes at the top stay visible.</summary>
    const float PlaceBelowMiddle = -75;

    /// <summary>Seconds from the end of the countdown until the popup starts to close.</summary>
    const float CloseDelay = 0.15f;

    /// <summary>Seconds from the closing of the popup until the match counts as lost.</summary>
    const float DeclineDelay = 0.3f;

    const int OrderOfBarOnTop = 22;

    readonly Label _title;
    readonly ProgressRing _time;
    readonly Image _heart;
    readonly Image _wave;
    readonly Label _count;
    readonly RevivePopupPlayerView _killer;
    readonly CharacterFigure _player = new(MaxPlayerSize);
    readonly QuestProgressView _quest;
    readonly Element _price;
    readonly RaisedButton _breakButton;
    readonly RaisedButton _gemButton;
    readonly CurrencyLabel _gems;
    readonly NoThanksView _noThanks;
    Coroutine? _countDown;

    bool _isForBreak;

    public RevivePopupView()
        : this(MakeCountdown(new())) { }

    /// <param name="countdown">
    /// The gauge that empties, with the beating heart and its pulse inside. The pulse grows out of the heart at each beat.
    /// </param>
    protected RevivePopupView((ProgressRing Gauge, Image Heart, Image Pulse) countdown)
    {
        var kit = new UiKit { PopupColour = PopupColours.Danger };
        (_time, _heart, _wave) = countdown;
        var countStyle = TextStyles.On(Palette.Danger, _heart.Width * CountSizeFraction);
        _heart.Add(_count = kit.PlainText("", countStyle, _heart.Width));
        _gems = kit.CurrencyLabel(58);
        _breakButton = kit.MainButton("Free", TryToRevive)
            .With(RvOrSkipitIconView.MakeIcon(kit, 80));
        _gemButton = new RaisedButton(
            "ReviveForGems",
            new(520, 142),
            UiKit.GetPriceColour(Currency.GE),
            TryToRevive
        ).With(_gems);
        _gemButton.IsCostlyToPress = true;
        var areButtonsBelowCard = FeatureManager.Configuration.GemRevive.Config.ButtonsLayoutB;
        _price = kit.Column(_breakButton, _gemButton);
        _title = kit.PopupTitle("SecondChance");
        _quest = new QuestProgressView(kit, QuestWidth);
        _killer = new RevivePopupPlayerView(kit);
        _noThanks = kit.NoThanks(DeclineRevive, areButtonsBelowCard ? Colour.White : (Colour?)null);
        var characterAndTime = kit.Layers(
            _player.On(ElementLayout.Middle, -TimeX / 2),
            _time.On(ElementLayout.Middle, TimeX)
        );
        characterAndTime.SetSize(new(2 * TimeX + RingSize, MaxPlayerSize));
        var picture = kit.PopupPicture(characterAndTime);
        var card = areButtonsBelowCard
            ? kit.Column(
                kit.Popup(_title, close: null, picture, _killer, _quest),
                _price,
                _noThanks
            )
            : kit.Popup(_title, close: null, picture, _killer, _quest, _price, _noThanks);
        SetContent(card.On(ElementLayout.Middle, y: PlaceBelowMiddle));
    }

    /// <summary>Whether the player must wait a few seconds for the revive, but this is not possible at the moment.</summary>
    bool IsRequiredWaitUnavailable =>
        _isForBreak
        && FeatureManager.Configuration.RvUxImprovements.IsEnabled
        && !ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable;

    /// <summary>Whether the countdown pauses, because the player cannot accept the offer at the moment.</summary>
    bool IsCountdownPaused =>
        IsRequiredWaitUnavailable || ServiceController.Get<FlightModeController>().IsPopupOpen;

    static LevelProgressController LevelProgress =>
        ServiceController.Get<LevelProgressController>();

    static RevivePopupController Controller => ServiceController.Get<RevivePopupController>();

    public void ShowOffer(ReviveOffer offer, CurrencyAmount cost)
    {
        _title.Text = offer.Title;
        var quest = FindQuestToShow();
        _quest.Object.IsActive = quest is not null;
        if (quest is not null)
            _quest.Show(quest);
        // A quest is shown instead of the killer. Only a quest to win the whole country in one match is shown with the killer.
        var killer =
            quest is { IsInstantWin: false } || offer.KilledBy is { IsLocalPlayer: true }
                ? null
                : offer.KilledBy;
        _killer.SetPlayer(killer);
        ShowPlayer(ServiceController.Get<SkinController>().GetCurrentSkin());
        _isForBreak = cost.IsRV();
        _breakButton.Object.IsActive = _isForBreak;
        _gemButton.Object.IsActive = !_isForBreak;
        _gems.ShowPrice(cost);
        MenuFocus.SetDefaultFocus(
            _isForBreak ? _breakButton
            : CurrenciesController.CanSpendCurrency(cost) ? _gemButton
            : _noThanks
        );
        _heart.PopIn(EntrySeconds).Delay(0.12f);
        _price.PopIn(EntrySeconds).Delay(0.24f);
        ResetTimer();
    }

    void ShowPlayer(SkinModel skin)
    {
        var heightAboveMiddle =
            (SkinPictures.CubeWidth / 2 + skin.Pictures.Height) / SkinPictures.Size;
        _player.SetSize(new(Math.Min(MaxPlayerSize, MaxHeightAboveMiddle / heightAboveMiddle)));
        _player.Skin = skin;
    }

    /// <summary>Starts the countdown from the beginning, for example after the player has cancelled the payment.</summary>
    public void ResetTimer()
    {
        Popup.IsInteractive = true;
        BlinkUnreachedPrizes();
        _noThanks.ShowWithDefaultDelay();
        _time.FillFraction = 1;
        _countDown?.Stop();
        _countDown = StartRoutine(RunCountdown(_time.FillTo(0, Seconds)));
    }

    /// <summary>Stops the countdown and disables all buttons, for example while the player pays.</summary>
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

    /// <summary>Also declines the offer, so that the match does not wait forever if another popup replaces this one.</summary>
    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        StopTimer();
        base.Close(useTransition, transitionParams);
        Controller.TryDecline();
    }

    /// <summary>Moves the progress bar behind popups again, now that this popup's dark background is gone.</summary>
    protected override void OnClosed()
    {
        RestoreProgressBarLayer();
        base.OnClosed();
    }

    /// <summary>Moves the match's progress bar back to its usual layer, so that popups cover the bar again.</summary>
    public static void RestoreProgressBarLayer() => LevelProgress.View.SetSortingOrder(null);

    /// <summary>Declines the offer on Escape, but not before "No thanks" appears: the key may be meant for the match.</summary>
    public override void GoBack() => _noThanks.PerformClick();

    /// <summary>Shows what the player would lose: the prizes that can still be won blink in front of the popup.</summary>
    static void BlinkUnreachedPrizes()
    {
        if (
            LevelProgress.View
            is not GameplayMilestonesLevelProgressView { HasUnreachedPrizes: true } bar
        )
            return;
        bar.SetSortingOrder(OrderOfBarOnTop);
        bar.BlinkPrizes();
    }

    static WorldV3ActiveQuestModel? FindQuestToShow() =>
        ServiceController.Get<WorldQuestController>()
            is {
                IsQuestBeingPlayedNow: true,
                LatestQuest: { TaskModel.IsVisibleDuringRevive: true } quest
            }
            ? quest
            : null;

    static (ProgressRing Gauge, Image Heart, Image Pulse) MakeCountdown(UiKit kit)
    {
        var pulse = kit.Icon(Icons.Heart, HeartSize);
        var heart = kit.Icon(Icons.Heart, HeartSize);
        return (kit.ProgressRing(RingSize, Palette.Danger, pulse, heart), heart, pulse);
    }

    static void TryToRevive() => Controller.TryToRevive();

    static void DeclineRevive() => Controller.TryDecline();

    IEnumerator<Wait> RunCountdown(Tween ringTween)
    {
        for (var left = Seconds - 1; left >= 0; left--)
        {
            _count.Text = left.ToString(CultureInfo.InvariantCulture);
            for (var passed = 0f; passed < 1; passed += Clock.UnscaledDelta)
            {
                while (IsCountdownPaused)
                {
                    ringTween.Pause();
                    yield return Wait.NextFrame;
                }
                ringTween.Play();
                yield return Wait.NextFrame;
            }
            PlayHeartbeat(isLast: left == 0);
        }
        Popup.IsInteractive = false;
        yield return Wait.Seconds(CloseDelay, TimeSource.Unscaled);
        _ = Popup.ShrinkAndHide();
        yield return Wait.Seconds(DeclineDelay, TimeSource.Unscaled);
        Controller.TryDecline();
    }

    void PlayHeartbeat(bool isLast)
    {
        Feedback.Play("GameOver_Timer");
        if (!isLast)
            Feedback.Play(HapticGroups.Heartbeat);
        _heart
            .PunchScale(BeatSize, BeatSeconds, swingsPerSecond: 1, elasticity: 0.5f)
            .On(TimeSource.Unscaled);
        _count
            .PunchScale(BeatSize, BeatSeconds, swingsPerSecond: 1, elasticity: 0.5f)
            .Delay(CountDelay)
            .On(TimeSource.Unscaled);
        PlayHeartPulse();
    }

    /// <summary>Animates a second heart, which grows out of the first one and fades.</summary>
    void PlayHeartPulse()
    {
        Tweens.Kill(_wave);
        _wave.Alpha = WaveAlpha;
        _wave.Object.LocalScale = Vector3.One;
        _wave.GrowTo(WaveSize, WaveSeconds, Ease.OutSine);
        _wave.FadeTo(0, WaveSeconds).Ease(Ease.OutCubic);
    }
}
