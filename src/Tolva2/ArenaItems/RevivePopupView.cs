using System.Globalization;
using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A beating heart that empties within five seconds, and the way back into the match.</summary>
public sealed class RevivePopupView : UIPopupView
{
    const int Seconds = 5;
    const float BeatSeconds = 0.3f;
    const float BeatSize = 0.1f;

    const int OrderOfBarOnTop = 22;

    Label _title = null!;
    Ring _ring = null!;
    Image _heart = null!;
    Label _count = null!;
    Stack _killer = null!;
    PressButton _breakButton = null!;
    PressButton _gemButton = null!;
    Amount _price = null!;
    Button _noThanks = null!;
    Routine? _countDown;

    static LevelProgressController? LevelProgress =>
        ServiceController.TryGet<LevelProgressController>();

    static RevivePopupController Controller => ServiceController.Get<RevivePopupController>()!;

    internal static Element Build(RevivePopupView view, Kit kit)
    {
        view._count = kit.Plain("", Lettering.On(Palette.Danger, 110), 200);
        view._heart = kit.Icon(Icons.Heart, 250);
        view._heart.Add(view._count);
        view._price = kit.Amount(58);
        var popup = kit.Popup(
            view._title = kit.PopupTitle("SecondChance"),
            close: null,
            view._killer = kit.Row(),
            view._ring = kit.Ring(360, Palette.Danger, view._heart),
            view._breakButton = kit.Button("Free", Palette.Go, TryToRevive, 460)
                .With(RvOrSkipitIconView.Make(kit, 80)),
            view._gemButton = PressButton
                .Make<PressButton>("ReviveForGems", new(460, 142), Palette.Go, TryToRevive)
                .With(view._price)
        );
        return kit.Column(popup, view._noThanks = kit.TextButton("NoThanks", view.GoBack));
    }

    /// <summary>Starts the five seconds, also when the player comes back from a break or from buying gems.</summary>
    public void Begin(ReviveOffer offer, CurrencyAmount cost)
    {
        Popup.IsInteractive = true;
        _title.Term = offer.Title;
        ShowKiller(offer.KilledBy);
        _breakButton.Object.IsActive = cost.Currency == Currency.RV;
        _gemButton.Object.IsActive = !_breakButton.Object.IsActive;
        _price.Show(cost);
        _noThanks.PopIn().Delay(FeatureManager.Configuration.UnifyingNoThanks.Config.NoThanksDelay);
        _ring.Share = 1;
        _ring.FillTo(0, Seconds);
        _countDown?.Stop();
        _countDown = StartRoutine(CountDown());
    }

    /// <summary>The player pays: the time stands still, and nothing else can be pressed.</summary>
    public void Hold()
    {
        Popup.IsInteractive = false;
        _ = _noThanks.PopOut();
        _countDown?.Stop();
        Tweens.Kill(_ring);
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        Feedback.Play("IngamePopup");
        ShowWhatIsLost();
    }

    /// <summary>Another popup may have taken the place of this one; the match must not wait for an answer then.</summary>
    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        Hold();
        base.Close(useTransition, transitionParams);
        LevelProgress?.View.SetSortingOrder(null);
        Controller.TryDecline();
    }

    public override void GoBack() => Controller.TryDecline();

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

    static void TryToRevive() => Controller.TryToRevive();

    void ShowKiller(Player? killer)
    {
        _killer.Object.IsActive = killer is { IsLocalPlayer: false };
        if (!_killer.Object.IsActive)
            return;
        foreach (var old in _killer.Object.Children.ToArray())
            old.Destroy();
        var kit = new Kit();
        _killer.Add(kit.Icon(Icons.Cube(killer!.SkinModel?.ZoneColor ?? Palette.Danger), 84));
        _killer.Add(kit.Plain(killer.PlayerName, Lettering.Strong with { Size = 52 }));
    }

    IEnumerator<Wait> CountDown()
    {
        for (var left = Seconds; left > 0; left--)
        {
            _count.Text = left.ToString(CultureInfo.InvariantCulture);
            Beat();
            yield return Wait.Seconds(1, Pace.Unscaled);
        }
        Controller.TryDecline();
    }

    void Beat()
    {
        Feedback.Play("GameOver_Timer");
        Feedback.Play(HapticGroups.Heartbeat);
        _heart.Punch(BeatSize, BeatSeconds).On(Pace.Unscaled);
    }
}
