using Tolva2.Presentation;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Presentation;

public sealed class MatchNotificationTests : GameTest
{
    [Fact]
    public void Notifications_of_a_match_disappear_together_after_the_last_one_has_finished()
    {
        var (skin, chest, quest) = (
            MakeNotification(),
            MakeNotification(),
            MakeNotification(staysOnScreen: true)
        );
        var banners = new GameplayNotificationController(new UiKit(), skin, chest, quest);
        UserInterface.AddCanvas("Interface").Add(banners);
        foreach (var banner in (TestNotification[])[quest, skin, chest])
            banners.Enqueue(banner);
        Assert.Equal([chest, skin, quest], FindShownNotifications(banners));

        skin.EndNotification();
        Assert.Equal([chest, skin, quest], FindShownNotifications(banners));
        chest.EndNotification();
        Assert.Equal([quest], FindShownNotifications(banners));
    }

    static TestNotification MakeNotification(bool staysOnScreen = false)
    {
        var banner = new TestNotification();
        banner.SetStaysOnScreen(staysOnScreen);
        return banner;
    }

    static List<TestNotification> FindShownNotifications(
        GameplayNotificationController notifications
    ) => notifications.Object.GetAll<TestNotification>();

    sealed class TestNotification : GameplayNotificationView
    {
        public void SetStaysOnScreen(bool staysOnScreen) => ShouldStayOnScreen = staysOnScreen;

        public void EndNotification() => OnComplete();
    }
}
