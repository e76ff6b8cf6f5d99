using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Popup with all languages for which this computer has a font. Closing it leads back to the settings.</summary>
public sealed class LanguagePopupView : UIPopupView
{
    const int Columns = 3;

    static readonly Vector2 ButtonSize = new(250, 110);

    Element? _current;

    public LanguagePopupView()
    {
        var kit = new UiKit();
        RaisedButton[] choices =
        [
            .. Enum.GetValues<SupportedLanguage>()
                .Where(language => language.HasFont)
                .Select(language => MakeLanguageButton(language, kit)),
        ];
        SetContent(kit.Popup("Languages", GoBack, kit.Grid(Columns, ButtonSize, choices)));
    }

    protected override bool ClosesOnOutsideClick => true;

    protected override bool PausesGame => true;

    protected override Element? DefaultFocus => _current;

    public override void GoBack() =>
        SettingsPopupViewV2.ReopenWithFocus(UIController, static settings =>
            settings.LanguageButton
        );

    RaisedButton MakeLanguageButton(SupportedLanguage language, UiKit kit)
    {
        var isCurrent = language == LocalizationManager.CurrentLanguage;
        var name = language.NativeName;
        var colour = isCurrent ? Palette.PlayerBlue : Palette.Quiet;
        var choice = new RaisedButton(name, ButtonSize, colour, () => Choose(language)).With(
            kit.PlainText(name, TextStyles.Strong with { Size = 42 })
        );
        if (isCurrent)
            _current = choice;
        return choice;
    }

    void Choose(SupportedLanguage language)
    {
        LanguageManager.Choose(language);
        GoBack();
    }
}
