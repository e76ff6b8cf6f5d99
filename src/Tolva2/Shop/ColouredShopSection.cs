using Tolva2.CharacterUi;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;

namespace Tolva2.Shop;

/// <summary>Base class for sections of the shop with a coloured headline, such as gifts.</summary>
public abstract class ColouredShopSection : ShopSection
{
    const float HeaderHeight = 110;

    /// <summary>Creates a section with empty slots.</summary>
    /// <param name="slotNames">Name of each slot. All slots have the same width.</param>
    protected ColouredShopSection(
        UiKit kit,
        string translationKey,
        BackgroundType background,
        AnimationType animation,
        params ReadOnlySpan<string> slotNames
    )
        : base(
            kit,
            translationKey,
            SectionSize,
            new CharacterHeaderBackground(kit, translationKey, SectionSize.X),
            slotMargin: new(0, HeaderHeight + Gap, 0, 0),
            slotNames
        )
    {
        TitleBand.SetBackground(background);
        TitleBand.SetAnimation(animation);
    }

    protected CharacterHeaderBackground TitleBand => (CharacterHeaderBackground)Header;
}
