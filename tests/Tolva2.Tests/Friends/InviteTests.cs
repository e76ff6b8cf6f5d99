using Tolva2.Economy;
using Tolva2.Friends;
using Tolva2.Screens;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Friends;

public sealed class InviteTests : MenuTest
{
    readonly Func<Uri, Task> _browser = ExternalLinks.UriOpener;
    readonly List<Uri> _opened = [];

    public InviteTests()
    {
        ExternalLinks.UriOpener = uri =>
        {
            _opened.Add(uri);
            return Task.CompletedTask;
        };
        FeatureManager.Configuration.FakeInvite.Config.Tap = "ge_01";
        FeatureManager.Configuration.FakeInvite.Config.Link = "https://tolva.example/?a=1&b=2";
    }

    static FakeInviteDataModel Data => FakeInviteDataModel.Instance;

    static long Gems => CurrenciesController.GetCurrency(Currency.GE);

    [Fact]
    public void Five_invitations_pay_once_and_nobody_is_asked_any_more()
    {
        OpenFromSettings();
        for (var i = 0; i < 4; i++)
            Tap("CopyInvitation");
        Assert.EndsWith(" https://tolva.example/?a=1&b=2", Clipboard.Text);
        Assert.Equal((4, 0), (Data.InviteSentCount, Gems));

        RestartProgram();
        Start();
        FeatureManager.Configuration.FakeInvite.Config.Tap = "ge_01";
        OpenFromSettings();
        Tap("MailInvitation");
        Assert.Equal("mailto", Assert.Single(_opened).Scheme);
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
    public void An_e_mail_does_not_count_if_no_mail_program_opens()
    {
        ExternalLinks.UriOpener = _ =>
            throw new InvalidOperationException("there is no mail program");
        OpenFromSettings();

        Tap("MailInvitation");

        Assert.Equal(0, Data.InviteSentCount);
    }

    [Fact]
    public void The_game_asks_once_after_ten_matches_and_leads_back_to_where_the_player_was()
    {
        OpenFromSettings();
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
        ExternalLinks.UriOpener = _browser;
        base.Dispose();
    }

    void OpenFromSettings()
    {
        PressEscape();
        RunFrames(Second);
        Tap("InviteFriends");
        RunFrames(Second);
        Assert.IsType<FakeInvitePopupView>(Ui!.CurrentPopup);
    }
}
