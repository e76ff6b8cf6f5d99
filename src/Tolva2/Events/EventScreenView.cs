using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>
/// Base class for the screens of events. It shows the event's name and remaining time above a picture, and animates how the player
/// receives rewards.
/// </summary>
public abstract class EventScreenView : UIScreenView
{
    const float HeadY = 515;
    const float ViewPrizesSeconds = 0.7f;
    const float FlightSeconds = 1;

    static readonly Vector2 HeadSize = new(1000, 600);

    readonly Show _show;

    readonly Label _title;
    readonly PillLabel _timePill;
    readonly Button _skipButton = new("Anywhere");
    readonly BackButton _backButton;

    protected EventScreenView()
    {
        var kit = new UiKit();
        _show = new(this, onFailure: HideSkipButton);
        _title = kit.Text("", TextStyles.EventTitle, HeadSize.X, 130);
        _timePill = kit.TimePill();
        _backButton = kit.BackButton(GoBack, bottomOffset: new(0, 45));
        _skipButton.FillParent();
        _skipButton.Click += GoBack;
    }

    protected ThemedBackground Background { get; } = new();

    protected override Element DefaultFocus => _backButton.Button;

    /// <summary>Main part of the screen, such as a list of goals or a ranking.</summary>
    protected abstract Element MainContent { get; }

    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.Get<HeaderView>().Show(showPlus: false);
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null) =>
        base.Open(useTransition, new UIEventScreenTransitionParams(MainContent));

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        ServiceController.Get<HeaderView>().Release();
        base.Close(useTransition, transitionParams);
    }

    /// <summary>Skips a running animation. If there is none, leaves the screen.</summary>
    public override void GoBack()
    {
        if (!_show.TrySkip())
            base.GoBack();
    }

    /// <summary>
    /// Arranges the <see cref="MainContent"/> beside or below the event's name, its remaining time and a picture of it.
    /// </summary>
    protected Element BuildSplitLayout(UiKit kit, Element picture)
    {
        var head = kit.Layers(_title.At(Top), _timePill.At(Top, y: -151), picture.At(Bottom));
        head.SetSize(HeadSize);
        var splitView = kit.SplitView(
            new ScaleToFitElement(head),
            HeadY,
            MainContent.At(Bottom, y: 185)
        );
        splitView.List = MainContent;
        splitView.LimitDetailsHeight(MainContent.Height);
        return kit.Layers(Background, splitView, _backButton, _skipButton);
    }

    /// <summary>Sets the texts of the event.</summary>
    /// <param name="end">Local time at which the event ends, or null to hide the remaining time.</param>
    protected void SetEventDetails(string titleTranslationKey, DateTime? end)
    {
        _title.TranslationKey = titleTranslationKey;
        _timePill.Object.IsActive = end is not null;
        _timePill.StartCountdown(end ?? default, showsEndedText: true);
        HideSkipButton();
    }

    /// <summary>Plays animations of what has changed since the player last opened the screen. A click skips them.</summary>
    protected void Play(Func<Task> animations)
    {
        _skipButton.Object.IsActive = true;
        _show.Play(async () =>
        {
            await animations();
            HideSkipButton();
        });
    }

    protected Task Pause(float seconds) => _show.Pause(seconds);

    protected Task WaitFor(Tween tween) => _show.WaitFor(tween);

    /// <summary>Shows that the player has received the prizes. Coins and gems fly to the header, and chests open.</summary>
    /// <param name="prizeCards">One card for each prize, in the same order.</param>
    protected async Task AnimatePrizeClaim(
        GrantedPrizes prizes,
        IReadOnlyList<RewardView> prizeCards
    )
    {
        ServiceController.Get<PersistentConfettiView>().Play();
        prizes.ShowPreviousBalances();
        foreach (var card in prizeCards)
        {
            card.SetState(RewardState.Claimed, animate: true);
            _ = card.PunchScale(0.15f, 0.3f).On(TimeSource.Unscaled);
        }
        await Pause(ViewPrizesSeconds);
        prizes.FlyToHeader(prizeCards);
        if (prizes.All.Any(prize => prize.IsNormalCurrency()))
            await Pause(FlightSeconds);
        await prizes.OpenChests();
    }

    void HideSkipButton() => _skipButton.Object.IsActive = false;
}
