using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Popup that tells the player that their progress cannot be saved. They can free disk space and try again.</summary>
public sealed class SaveFailedPopupView : UIPopupView
{
    readonly Label _reason;

    public SaveFailedPopupView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Danger };
        SetContent(
            kit.Popup(
                "NotSaved",
                close: null,
                _reason = kit.Paragraph("NotSavedReason"),
                kit.MainButton("TryAgain", RetrySave),
                kit.QuietButton("Later", Close)
            )
        );
    }

    void RetrySave()
    {
        if (Preferences.SaveAndWait())
            Close();
        else
            _reason.PunchScale(0.1f, 0.3f);
    }
}
