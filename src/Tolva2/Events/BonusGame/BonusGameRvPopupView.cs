using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>Popup that offers extra time in the bonus game if the player agrees to wait a few seconds.</summary>
public sealed class BonusGameRvPopupView : UIPopupView
{
    const float ClockSize = 190;

    readonly ProgressRing _ring;
    readonly Label _time;
    readonly RaisedButton _acceptButton;
    readonly NoThanksView _noThanks;
    readonly AutoNavigateView _autoNavigate;
    bool _isAccepted;

    public BonusGameRvPopupView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Gift };
        var popup = kit.Popup(
            kit.PopupTitle("BonusGame/MoreTime"),
            close: null,
            kit.PopupPicture(
                _ring = kit.ProgressRing(360, Palette.Green, kit.Icon(Icons.Stopwatch, ClockSize))
            ),
            _time = kit.Text("", TextStyles.Strong with { Size = 96 }, 700, 120),
            _acceptButton = kit.MainButton("Free", AcceptOffer)
                .With(RvOrSkipitIconView.MakeIcon(kit, 80)),
            _noThanks = kit.NoThanks(Close)
        );
        _autoNavigate = popup.Object.Add(
            new AutoNavigateView { StartsCountdownWhenEnabled = false, FillImage = _ring.Fill }
        );
        SetContent(popup);
    }

    /// <summary>Raised when the popup has closed, with true if the player gets the extra time.</summary>
    public event Action<bool>? OnBonusGameRV;

    static BonusGameConfig Rules => FeatureManager.Configuration.BonusGame.Config;

    protected override Element DefaultFocus => _noThanks;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        var seconds = LocalizationManager.GetTranslation("Abbreviation_seconds");
        _time.Text = $"<size=80%>+</size>{Rules.AdditionalTimeForRV}{seconds}";
        _autoNavigate.Initialize(Rules.AutoNavigateTimeS, Close);
        base.Open(useTransition, transitionParams);
        Feedback.Play("IngamePopup");
        EnableButtons();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _autoNavigate.Stop();
        Feedback.Play("SettingsTab_Close");
        base.Close(useTransition, transitionParams);
    }

    /// <summary>Declines the offer on Escape, but not before "No thanks" appears: the key may be meant for the match.</summary>
    public override void GoBack() => _noThanks.PerformClick();

    protected override void OnClosed()
    {
        base.OnClosed();
        Safely.Raise(OnBonusGameRV, _isAccepted);
    }

    void EnableButtons()
    {
        Popup.IsInteractive = true;
        _noThanks.ShowWithDefaultDelay();
        if (Rules.IsAutoNavigateEnabled)
            _autoNavigate.Play();
    }

    /// <summary>Makes the player wait a few seconds for the extra time. Until then, the popup ignores clicks.</summary>
    void AcceptOffer()
    {
        Popup.IsInteractive = false;
        _noThanks.DisableButtons();
        _autoNavigate.Stop();
        ServiceController
            .Get<ZandorHalvexWrapper>()
            .ShowRVOrConsumeSkipIts(OnOfferResult, Placement.bonus_game, _acceptButton);
    }

    void OnOfferResult(bool isMoreTimeEarned)
    {
        _isAccepted = isMoreTimeEarned;
        if (isMoreTimeEarned || !FeatureManager.Configuration.RvUxImprovements.IsEnabled)
            Close();
        else
            EnableButtons();
    }
}
