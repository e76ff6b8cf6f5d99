using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Popup that appears if a save was damaged or did not come from this game. Says to which folder it was moved.</summary>
public sealed class SaveMovedPopupView : UIPopupView
{
    const char ZeroWidthSpace = '\u200B';

    readonly RaisedButton _continueButton;

    public SaveMovedPopupView()
    {
        var kit = new UiKit();
        var folder = kit.Paragraph("");
        folder.ParsesMarkup = false;
        folder.Text = (Preferences.QuarantineFolder ?? "").Replace(
            $"{Path.DirectorySeparatorChar}",
            $"{Path.DirectorySeparatorChar}{ZeroWidthSpace}"
        );
        SetContent(
            kit.Popup(
                "SaveKept",
                close: null,
                kit.Paragraph("SaveKeptReason"),
                folder,
                _continueButton = kit.Button("LetsGo", Palette.Amber, GoBack, 460)
            )
        );
    }

    protected override Element DefaultFocus => _continueButton;

    public override void GoBack()
    {
        Preferences.AcknowledgeQuarantine();
        base.GoBack();
    }
}
