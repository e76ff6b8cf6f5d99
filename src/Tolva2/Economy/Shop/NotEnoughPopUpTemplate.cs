using Tolva2.Ui;

namespace Tolva2.Economy;

static class NotEnoughPopUpTemplate
{
    public static Element Build(NotEnoughPopUpView view, Kit kit)
    {
        view.Slots = [ShopSlotView.Make(kit, "FirstPack"), ShopSlotView.Make(kit, "SecondPack")];
        return kit.Popup(
            "NotEnough",
            close: null,
            view.Subtitle = kit.Text("", Lettering.Reading, 760, 110),
            kit.Row([.. view.Slots]),
            view.NoThanks = kit.NoThanks(view.GoBack, Palette.You)
        );
    }
}
