using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Friends;

/// <summary>Lets the player copy an invitation or write it as a mail, and shows what five of them bring.</summary>
public sealed class FakeInvitePopupView : UIPopupView
{
    const float RewardSize = 300;
    const float FillSeconds = 0.15f;
    const float BumpSize = 0.2f;

    /// <summary>The button in the settings.</summary>
    const string SettingsButtonName = "InviteFriends";

    // From the last invitation on
    const float FlightDelay = 0.5f;
    const float ChestDelay = 1;
    const float ReskinnedChestDelay = 2.4f;

    /// <summary>Until the popup leaves the stage to what was won.</summary>
    const float CloseDelay = 2;

    // A chest that is to be won beckons
    const float SwellScale = 1.2f;
    const float SwellSeconds = 0.6f;
    const float ShakeDegrees = 20;
    const float SettleSeconds = 0.35f;
    const float SecondsBetweenShakes = 5;

    readonly CachedService<FakeInviteController> _invites = new();
    readonly Show _show;

    RewardView _reward = null!;
    ProgressBar _progress = null!;
    Element _inviteButtons = null!;

    public FakeInvitePopupView() => _show = new(this, onFailure: Close);

    /// <summary>Otherwise the player came from the settings, and goes back there.</summary>
    public bool WasOpenedAutomatically { get; set; }

    protected internal override Element Build(UiKit kit) =>
        kit.WithReskinnedPopups.Popup(
            "InviteFriends",
            GoBack,
            kit.Paragraph("InviteHint"),
            _reward = RewardView.Make(kit, RewardSize),
            _progress = kit.ProgressBar("Invitations", Palette.Green, 640, 78),
            _inviteButtons = kit.Row(
                kit.Button("CopyInvitation", Palette.PlayerBlue, CopyInvitationToClipboard),
                kit.Button("MailInvitation", Palette.Amber, () => _show.Play(OpenInvitationMail))
            )
        );

    public override void PreOpen()
    {
        _reward.Show(_invites.Get().GetReward());
        _reward.SetState(RewardState.Closed, closedColour: Palette.Gold);
        _progress.SetFillFraction(SentInviteFraction);
        ShowSentInviteCount();
        AnimateChest();
    }

    public override void GoBack()
    {
        if (_show.TrySkip())
            return;
        Close();
        if (WasOpenedAutomatically)
            return;
        EventBus.FireSettingsClick();
        var buttons = UIController.CurrentPopup?.Object.GetAll<RaisedButton>();
        if (buttons?.Find(static button => button.Name == SettingsButtonName) is { } wayHere)
            MenuFocus.SetDefaultFocus(wayHere);
    }

    static int SentInviteCount => FakeInviteController.Data.InviteSentCount;

    static float SentInviteFraction =>
        (float)SentInviteCount / FakeInviteController.RequiredInvites;

    static bool IsReskinned => FeatureManager.Configuration.ReskinnedPopups.IsEnabled;

    /// <summary>Until what was won comes out.</summary>
    float SecondsBeforeReward =>
        !_reward.CurrencyAmount.IsChest() ? FlightDelay
        : IsReskinned ? ReskinnedChestDelay
        : ChestDelay;

    /// <summary>The chest swells and shakes every few seconds.</summary>
    void AnimateChest()
    {
        StopRewardAnimation();
        if (!_reward.CurrencyAmount.IsChest() || !IsReskinned)
            return;
        Tweens
            .Sequence()
            .Append(_reward.GrowTo(SwellScale, SwellSeconds, Ease.OutSine))
            .Join(_reward.Swing(ShakeDegrees, SwellSeconds))
            .Append(_reward.GrowTo(1, SettleSeconds, Ease.OutBack))
            .AppendInterval(SecondsBetweenShakes)
            .Loops(Tween.Endless)
            .On(TimeSource.Unscaled)
            .WithTarget(_reward);
    }

    void StopRewardAnimation()
    {
        Tweens.Kill(_reward);
        (_reward.Object.LocalScale, _reward.Object.LocalDegreesAboutZ) = (Vector3.One, 0);
    }

    void CopyInvitationToClipboard()
    {
        Clipboard.Copy(FakeInviteController.InviteMessage);
        ServiceController
            .TryGet<ToastController>()
            ?.ShowLocalizedToast("CopiedClipboardToast", "Copied to clipboard!");
        Count();
    }

    async Task OpenInvitationMail()
    {
        var subject = LocalizationManager.GetTranslation("InviteSubject");
        _inviteButtons.IsInteractive = false;
        var isOpened = await ExternalLinks.ComposeMail(
            $"Tolva 2 {subject}",
            FakeInviteController.InviteMessage
        );
        _inviteButtons.IsInteractive = true;
        if (isOpened)
            Count();
        else
            ServiceController
                .TryGet<ToastController>()
                ?.ShowLocalizedToast("TryAgainLaterToast", "Try again later");
    }

    void Count()
    {
        if (!FakeInviteController.IsRewardAvailable)
            return;
        ServiceController.TryGet<HeaderView>()?.Show(showPlus: false);
        _invites
            .Get()
            .AddInviteSentCount(
                CurrencyHudOptions.BurstParticles(_reward.Object, SecondsBeforeReward)
            );
        _progress
            .FillTo(SentInviteFraction, FillSeconds)
            .OnComplete(() =>
            {
                ShowSentInviteCount();
                _progress.Label.PunchScale(BumpSize, FillSeconds).On(TimeSource.Unscaled);
            });
        if (!FakeInviteController.IsRewardAvailable)
            _show.Play(CelebrateReward);
    }

    void ShowSentInviteCount()
    {
        var count = $"{SentInviteCount}/{FakeInviteController.RequiredInvites}";
        _progress.Label.Text = IsReskinned
            ? count
            : $"{count} {LocalizationManager.GetTranslation("Invited").ToLowerInvariant()}";
    }

    async Task CelebrateReward()
    {
        _inviteButtons.IsInteractive = false;
        StopRewardAnimation();
        await _show.Pause(FillSeconds);
        _reward.SetState(RewardState.Claimed, animate: true);
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        await _show.Pause(Math.Max(CloseDelay, SecondsBeforeReward) - FillSeconds);
        // A chest that was won may have taken its place already.
        if (UIController.CurrentPopup == this)
            Close();
        ServiceController.TryGet<SkinNotificationController>()?.CheckAndShow();
    }
}
