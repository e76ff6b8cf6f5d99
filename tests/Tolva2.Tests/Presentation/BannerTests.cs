using Tolva2.Presentation;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Presentation;

public sealed class BannerTests : GameTest
{
    [Fact]
    public void Banners_leave_together_and_some_stay()
    {
        var (skin, chest, quest) = (Make(), Make(), Make(stays: true));
        var banners = GameplayNotificationController.Make(new Kit(), skin, chest, quest);
        foreach (var banner in (Banner[])[quest, skin, chest])
            banners.Enqueue(banner);
        Assert.Equal([chest, skin, quest], Shown(banners));

        skin.End();
        Assert.Equal([chest, skin, quest], Shown(banners));
        chest.End();
        Assert.Equal([quest], Shown(banners));
    }

    static Banner Make(bool stays = false)
    {
        var banner = Element.New<Banner>("Banner");
        banner.Stay(stays);
        return banner;
    }

    static List<Banner> Shown(GameplayNotificationController banners) =>
        banners.Object.GetAll<Banner>();

    sealed class Banner : GameplayNotificationView
    {
        public void Stay(bool stays) => ShouldStayOnScreen = stays;

        public void End() => OnComplete();
    }
}
