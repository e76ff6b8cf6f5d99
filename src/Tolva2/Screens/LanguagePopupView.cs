using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>All languages of the game. Choosing one, or none, leads back to the settings.</summary>
public sealed class LanguagePopupView : UIPopupView
{
    protected override bool ClosesBeside => true;

    protected override bool HoldsTime => true;

    internal Element? Current { get; set; }

    protected override Element? FirstChoice => Current;

    public override void GoBack()
    {
        if (UIController.OpenPopup<SettingsPopupViewV2>() is { } settings)
            MenuFocus.Prefer(settings.Language);
    }

    internal void Choose(SupportedLanguage language)
    {
        LanguageManager.Choose(language);
        GoBack();
    }
}

static class LanguagePopupTemplate
{
    static readonly Vector2 Size = new(250, 110);

    public static Element Build(LanguagePopupView view, Kit kit) =>
        kit.Popup(
            "Languages",
            view.GoBack,
            kit.Grid(
                columns: 3,
                Size,
                [
                    .. Enum.GetValues<SupportedLanguage>()
                        .Select(language => MakeChoice(language, view, kit)),
                ]
            )
        );

    /// <summary>Each name keeps the letters that its own language gives it.</summary>
    static PressButton MakeChoice(SupportedLanguage language, LanguagePopupView view, Kit kit)
    {
        var isCurrent = language == LocalizationManager.CurrentLanguage;
        var name = language.OwnName;
        var choice = PressButton
            .Make<PressButton>(name, Size, isCurrent ? Palette.You : "#93A3CC", () =>
                view.Choose(language)
            )
            .With(kit.Plain(name, Lettering.Strong with { Size = 42 }));
        if (isCurrent)
            view.Current = choice;
        return choice;
    }
}
