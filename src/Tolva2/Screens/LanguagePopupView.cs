using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Popup with all languages for which this computer has a font. Closing it leads back to the settings.</summary>
public sealed class LanguagePopupView : UIPopupView
{
    const int Columns = 3;

    /// <summary>Width of the two blocks of languages in a wide window.</summary>
    const float WideContentWidth = 1640;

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
        // Two blocks with whole rows, which are side by side in a wide window.
        var firstRows = (choices.Length + 2 * Columns - 1) / (2 * Columns);
        var blocks = kit.WideRow(
            kit.Grid(Columns, ButtonSize, [.. choices.Take(firstRows * Columns)]),
            kit.Grid(Columns, ButtonSize, [.. choices.Skip(firstRows * Columns)])
        );
        SetContent(kit.Popup("Languages", GoBack, blocks).WithWideContent(WideContentWidth));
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
        var choice = new RaisedButton(name, ButtonSize, Palette.PlayerBlue, () =>
            Choose(language)
        ).With(kit.PlainText(name, TextStyles.Strong with { Size = 42 }));
        choice.IsCalm = !isCurrent;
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
