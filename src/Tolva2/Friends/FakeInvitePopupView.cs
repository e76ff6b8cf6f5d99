using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Friends;

/// <summary>Popup in which the player copies an invitation or opens it as a mail, to win a prize for five of them.</summary>
public sealed class FakeInvitePopupView : UIPopupView
{
    const float RewardSize = 340;

    const float FillSeconds = 0.15f;

    /// <summary>How long the bar takes to fill when the popup opens.</summary>
    const float FirstFillSeconds = 0.7f;
    const float BumpSize = 0.2f;

    /// <summary>Name of the button in the settings that opens this popup.</summary>
    const string SettingsButtonName = "InviteFriends";

    /// <summary>Seconds from the last invitation until coins or gems fly to the header.</summary>
    const float FlightDelay = 0.5f;

    /// <summary>Seconds from the last invitation until the chest opens.</summary>
    const float ChestDelay = 1;

    /// <summary>Replaces <see cref="ChestDelay"/> if the feature ReskinnedPopups is enabled.</summary>
    const float ReskinnedChestDelay = 2.4f;

    /// <summary>Seconds that the popup stays open after the last invitation. Longer if the prize needs more time.</summary>
    const float CloseDelay = 2;

    /// <summary>Scale to which the chest grows while it shakes.</summary>
    const float SwellScale = 1.2f;
    const float SwellSeconds = 0.6f;
    const float ShakeDegrees = 20;
    const float SettleSeconds = 0.35f;
    const float SecondsBetweenShakes = 5;

    readonly CachedService<FakeInviteController> _invites = new();
    readonly Show _show;

    readonly RewardView _reward;
    readonly ProgressBar _progress;
    readonly Element _inviteButtons;

    public FakeInvitePopupView()
    {
        _show = new(this, onFailure: Close);
        var kit = new UiKit { PopupColour = PopupColours.Gift };
        SetContent(
            kit.Popup(
                "InviteFriends",
                GoBack,
                kit.Column(
                    kit.Paragraph("InviteHint"),
                    _reward = new RewardView(kit, RewardSize),
                    kit.Column(
                        _progress = kit.ProgressBar("Invitations", Palette.Green, 640, 78),
                        _inviteButtons = kit.SyncFontSizes(
                            kit.Row(
                                kit.Button(
                                    "CopyInvitation",
                                    Palette.PlayerBlue,
                                    CopyInvitationToClipboard
                                ),
                                kit.Button("MailInvitation", Palette.Amber, () =>
                                    _show.Play(OpenInvitationMail)
                                )
                            )
                        )
                    )
                )
            )
        );
    }

    /// <summary>Whether the game has opened the popup by itself. If not, closing it opens the settings again.</summary>
    public bool WasOpenedAutomatically { get; set; }

    public override void PreOpen()
    {
        _reward.Show(_invites.Get().GetReward());
        _reward.SetState(RewardState.Closed, closedColour: Palette.Gold);
        _progress.SetFillFraction(0);
        _progress.FillTo(SentInviteFraction, FirstFillSeconds);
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
        if (buttons?.Find(static button => button.Name == SettingsButtonName) is { } inviteButton)
            MenuFocus.SetDefaultFocus(inviteButton);
    }

    static int SentInviteCount => FakeInviteController.Data.InviteSentCount;

    static float SentInviteFraction =>
        (float)SentInviteCount / FakeInviteController.RequiredInvites;

    static bool IsReskinned => FeatureManager.Configuration.ReskinnedPopups.IsEnabled;

    /// <summary>Seconds from the last invitation until coins or gems fly to the header, or until the chest opens.</summary>
    float SecondsBeforeReward =>
        !_reward.CurrencyAmount.IsChest() ? FlightDelay
        : IsReskinned ? ReskinnedChestDelay
        : ChestDelay;

    /// <summary>If the prize is a chest, makes it grow and shake every few seconds.</summary>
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
        _reward.Object.LocalScale = Vector3.One;
        _reward.Object.LocalDegreesAboutZ = 0;
    }

    void CopyInvitationToClipboard()
    {
        Clipboard.Copy(FakeInviteController.InviteMessage);
        ServiceController
            .Get<ToastController>()
            .ShowLocalizedToast("CopiedClipboardToast", "Copied to clipboard!");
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
                .Get<ToastController>()
                .ShowLocalizedToast("TryAgainLaterToast", "Try again later");
    }

    void Count()
    {
        if (!FakeInviteController.IsRewardAvailable)
            return;
        ServiceController.Get<HeaderView>().Show(showPlus: false);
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
        ServiceController.Get<PersistentConfettiView>().Play();
        await _show.Pause(Math.Max(CloseDelay, SecondsBeforeReward) - FillSeconds);
        // If the prize is a chest, the popup that opens it may have replaced this one.
        if (UIController.CurrentPopup == this)
            Close();
        ServiceController.Get<SkinNotificationController>().CheckAndShow();
    }
}
