using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Popup that appears if a save was damaged or did not come from this game. Says to which folder it was moved.</summary>
public sealed class SaveMovedPopupView : UIPopupView
{
    const char ZeroWidthSpace = '\u200B';

    RaisedButton _continueButton = null!;

    protected override Element DefaultFocus => _continueButton;

    protected internal override Element Build(UiKit kit)
    {
        var folder = kit.Paragraph("");
        folder.ParsesMarkup = false;
        folder.Text = (Preferences.QuarantineFolder ?? "").Replace(
            $"{Path.DirectorySeparatorChar}",
            $"{Path.DirectorySeparatorChar}{ZeroWidthSpace}"
        );
        return kit.Popup(
            "SaveKept",
            close: null,
            kit.Paragraph("SaveKeptReason"),
            folder,
            _continueButton = kit.Button("LetsGo", Palette.Amber, GoBack, 460)
        );
    }

    public override void GoBack()
    {
        Preferences.AcknowledgeQuarantine();
        base.GoBack();
    }
}
