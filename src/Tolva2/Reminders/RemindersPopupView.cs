using Tolva2.Ui;

namespace Tolva2.Reminders;

/// <summary>Popup that asks whether the player wants reminders while the game is in the background.</summary>
public sealed class RemindersPopupView : UIPopupView
{
    const float BellSize = 260;

    public RemindersPopupView()
    {
        var kit = new UiKit();
        SetContent(
            kit.Popup(
                kit.PopupTitle("Reminders"),
                close: null,
                kit.PopupPicture(kit.Icon(BellIcon, BellSize)),
                kit.Paragraph("RemindersQuestion"),
                kit.MainButton("RemindMe", () => SavePermissionAndClose(isAllowed: true)),
                kit.NoThanks(GoBack)
            )
        );
    }

    public override void GoBack() => SavePermissionAndClose(isAllowed: false);

    void SavePermissionAndClose(bool isAllowed)
    {
        ServiceController.Get<LocalNotificationManager>().SetPermission(isAllowed);
        Close();
    }

    static Picture BellIcon => Picture.GetOrMake("Bell", 100, 100, drawing =>
        {
            var bell = Shape.Parse(
                "M 50 10 C 72 10 78 30 78 50 C 78 62 84 68 90 74 L 10 74 C 16 68 22 62 22 50 C 22 30 28 10 50 10 Z"
            );
            drawing.Fill(Shape.Circle(50, 80, 12), "#B26A00");
            drawing.Fill(bell.Transformed(0, 5), "#D98A00");
            drawing.Fill(bell, "#FFE27A", Palette.Gold);
            drawing.Fill(Shape.Ellipse(38, 32, 7, 13), Colour.White.WithAlpha(0.6f));
        });
}
