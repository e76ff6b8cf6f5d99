using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>All languages of the game. Choosing one, or none, leads back to the settings.</summary>
public sealed class LanguagePopupView : UIPopupView
{
    /// <summary>How each language calls itself, by its number.</summary>
    static readonly string[] Names =
    [
        "English",
        "中文",
        "Indonesia",
        "日本語",
        "Português",
        "Русский",
        "Tiếng Việt",
        "हिन्दी",
        "Español",
        "Türkçe",
        "العربية",
        "Deutsch",
        "Français",
        "ไทย",
        "Italiano",
        "한국어",
        "Nederlands",
        "Polski",
    ];

    public static string NameOf(SupportedLanguage language) => Names[(int)language];

    protected override bool ClosesBeside => true;

    protected override bool HoldsTime => true;

    public override void GoBack() => UIController.OpenPopup<SettingsPopupViewV2>();

    internal void Choose(SupportedLanguage language)
    {
        LanguageManager.Choose(language);
        GoBack();
    }
}

static class LanguagePopupTemplate
{
    static readonly Vector2 Size = new(250, 110);

    public static Element Build(LanguagePopupView view, Kit kit)
    {
        var current = LocalizationManager.CurrentLanguage;
        return kit.Popup(
            "Languages",
            view.GoBack,
            kit.Grid(
                columns: 3,
                Size,
                [
                    .. Enum.GetValues<SupportedLanguage>()
                        .Select(language =>
                            kit.Button(
                                LanguagePopupView.NameOf(language),
                                language == current ? Palette.You : "#93A3CC",
                                () => view.Choose(language),
                                Size.X,
                                Size.Y
                            )
                        ),
                ]
            )
        );
    }
}
