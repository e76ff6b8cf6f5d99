using Tolva2.Cloud;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>
/// Base class for sections of the shop on a white panel, such as coins. Beside the title, a text says what the items are for.
/// </summary>
public abstract class CalmShopSection : ShopSection
{
    const float SectionHeight = 580;
    const float HeaderHeight = 92;

    /// <summary>Distance between the slots and the edges of the white panel.</summary>
    const float PanelMargin = 22;

    /// <summary>Distance between the texts in the headline and the edges of the white panel.</summary>
    const float TextMargin = PanelMargin + 18;
    const float MaxTitleWidth = 560;
    const float GapBetweenTexts = 24;
    const float HelpButtonSize = 72;

    /// <summary>Distance between the explanation and the edge of the white panel.</summary>
    readonly float _explanationMargin = TextMargin;

    /// <summary>Creates a section with empty slots.</summary>
    /// <param name="explanation">Translation key of the text beside the title.</param>
    /// <param name="help">Translation key of the text that a button with a question mark shows, or null for no button.</param>
    /// <param name="slotNames">Name of each slot.</param>
    protected CalmShopSection(
        UiKit kit,
        string title,
        string explanation,
        string? help,
        params ReadOnlySpan<string> slotNames
    )
        : base(
            kit,
            title,
            new(SectionSize.X, SectionHeight),
            new Element("Header"),
            new(PanelMargin, HeaderHeight, PanelMargin, PanelMargin + ControlPictures.PanelDepth),
            slotNames
        )
    {
        this.AddBackground(ControlPictures.Panel(Colour.White, 46)).Object.SiblingIndex = 0;
        foreach (var slot in Slots)
            slot.IsFrameless = true;
        Header.Height = HeaderHeight;
        if (help is not null)
        {
            Header.Add(MakeHelpButton(kit, help).On(new(1, 0.5f), x: -62));
            _explanationMargin += HelpButtonSize + 14;
        }
        var style = TextStyles.Strong with { Size = 50, Align = TextAlign.Start, Wraps = false };
        Title = kit.Text(title, style, MaxTitleWidth, HeaderHeight);
        Header.Add(Title.At(new(0, 0.5f), TextMargin));
        style = TextStyles.BodyText with { Size = 38, Align = TextAlign.End, Wraps = false };
        Explanation = kit.Text(explanation, style, SectionSize.X, HeaderHeight);
        Header.Add(Explanation.At(new(1, 0.5f), -_explanationMargin));
        Header.FollowTextDirection();
    }

    internal Label Title { get; }

    /// <summary>Text beside the title that says what the items are for.</summary>
    internal Label Explanation { get; }

    /// <summary>Gives the explanation the width that the title leaves in the current language.</summary>
    protected override void OnLayout() =>
        Explanation.Width =
            Width - TextMargin - Title.TextSize.X - GapBetweenTexts - _explanationMargin;

    static RaisedButton MakeHelpButton(UiKit kit, string translationKey)
    {
        var help = kit.Button("", Palette.PlayerBlue, ShowHelp, HelpButtonSize, HelpButtonSize);
        help.Object.Name = translationKey;
        return help.With(kit.PlainText("?", TextStyles.On(Palette.PlayerBlue, 42)));

        void ShowHelp() =>
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast(translationKey, fallbackText: "");
    }
}
