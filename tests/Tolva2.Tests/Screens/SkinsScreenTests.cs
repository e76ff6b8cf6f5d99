using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.Wardrobe;

namespace Tolva2.Tests.Screens;

public sealed class SkinsScreenTests : FullGameTest
{
    [Fact]
    public void In_a_tall_window_a_long_skin_name_and_its_check_mark_fit_beside_the_button_that_buys_a_skin()
    {
        var skins = ServiceController.Get<SkinController>();
        skins.SetCurrentSkin(skins.GetSkinById("STRAWBERRY"));

        Ui!.OpenScreenSync<SkinsScreenView>();
        RunFrames(Second);

        var checkMark = Ui.CurrentScreen!.Object.GetAll<Image>()
            .First(image => image.Picture == Icons.CheckBadge && image.ParentElement is Label);
        var buyButton = UserInterface.Find("BuySkin")!;
        Assert.InRange(checkMark.CanvasArea.Right, 0, buyButton.CanvasArea.X);
    }
}
