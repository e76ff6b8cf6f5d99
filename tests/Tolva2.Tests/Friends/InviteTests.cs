using Tolva2.Economy;
using Tolva2.Friends;
using Tolva2.Screens;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Friends;

public sealed class InviteTests : FullGameTest
{
    readonly Func<Uri, Task> _originalBrowser = ExternalLinks.UriOpener;
    readonly List<Uri> _openedLinks = [];

    public InviteTests()
    {
        ExternalLinks.UriOpener = uri =>
        {
            _openedLinks.Add(uri);
            return Task.CompletedTask;
        };
        FeatureManager.Configuration.FakeInvite.Config.Tap = "ge_01";
        FeatureManager.Configuration.FakeInvite.Config.Link = "https://tolva.example/?a=1&b=2";
    }

    static FakeInviteDataModel Data => FakeInviteDataModel.Instance;

    static long Gems => CurrenciesController.GetCurrency(Currency.GE);

    [Fact]
    public void Five_invitations_give_one_prize_and_remove_the_invitation_button_from_the_settings()
    {
        OpenInvitationFromSettings();
        for (var i = 0; i < 4; i++)
            Tap("CopyInvitation");
        Assert.EndsWith(" https://tolva.example/?a=1&b=2", Clipboard.Text);
        Assert.Equal((4, 0), (Data.InviteSentCount, Gems));

        RestartProgram();
        Start();
        FeatureManager.Configuration.FakeInvite.Config.Tap = "ge_01";
        OpenInvitationFromSettings();
        Tap("MailInvitation");
        Assert.Equal("mailto", Assert.Single(_openedLinks).Scheme);
        Assert.Equal(2, Gems);
        Tap("MailInvitation");
        RunFrames(5 * Second);

        Assert.Equal((5, 2), (Data.InviteSentCount, Gems));
        PressEscape();
        RunFrames(Second);
        Assert.IsType<SettingsPopupViewV2>(Ui!.CurrentPopup);
        Assert.Null(UserInterface.Find("InviteFriends"));
    }

    [Fact]
    public void An_invitation_by_e_mail_does_not_count_if_no_mail_program_opens()
    {
        ExternalLinks.UriOpener = _ =>
            throw new InvalidOperationException("there is no mail program");
        OpenInvitationFromSettings();

        Tap("MailInvitation");

        Assert.Equal(0, Data.InviteSentCount);
    }

    [Fact]
    public void The_game_suggests_inviting_friends_after_ten_matches()
    {
        OpenInvitationFromSettings();
        PressEscape();
        RunFrames(Second);
        Assert.IsType<SettingsPopupViewV2>(Ui!.CurrentPopup);
        PressEscape();
        RunFrames(Second);

        for (var match = 1; match <= 10; match++)
        {
            Assert.False(ServiceController.Get<FakeInviteController>().CheckAndShow());
            EventBus.FireGameStartedAllModes(GameMode.TeamBattle);
        }
        Assert.True(ServiceController.Get<FakeInviteController>().CheckAndShow());
        RunFrames(Second);
        PressEscape();
        RunFrames(Second);

        Assert.Null(Ui.CurrentPopup);
    }

    public override void Dispose()
    {
        ExternalLinks.UriOpener = _originalBrowser;
        base.Dispose();
    }

    void OpenInvitationFromSettings()
    {
        PressEscape();
        RunFrames(Second);
        Tap("InviteFriends");
        RunFrames(Second);
        Assert.IsType<FakeInvitePopupView>(Ui!.CurrentPopup);
    }
}
