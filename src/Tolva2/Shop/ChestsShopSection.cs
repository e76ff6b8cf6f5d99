using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Section of the shop that sells chests with cards for characters, one for each rarity.</summary>
public sealed class ChestsShopSection : CalmShopSection
{
    /// <summary>Smallest size in a wide window, which gives the legendary chest much space.</summary>
    static readonly Vector2 MinSize = new(1300, 790);

    /// <summary>Width of a chest as a fraction of the space for it. The legendary chest leaves room for its crown.</summary>
    const float ChestWidthFraction = 0.94f;
    const float LegendaryChestWidthFraction = 0.82f;

    /// <summary>How far a chest is below the middle of the space for it, as a fraction of its height.</summary>
    const float ChestDrop = 0.16f;
    const float LegendaryChestDrop = 0.28f;

    /// <summary>Font size of the names as a fraction of the slots' width, so that all names fit at the same size.</summary>
    const float NameFontFraction = 0.21f;
    const float NameMargin = 8;
    const float LegendaryNameFontSize = 60;

    /// <summary>Only the legendary chest has a frame.</summary>
    static readonly Colour FrameColour = Palette.Amber;

    readonly CachedService<CharactersManager> _characters = new();
    readonly List<Label> _nameLabels = [];
    readonly List<ChestView> _chests = [];

    public ChestsShopSection(UiKit kit)
        : base(
            kit,
            "Shop/Chests",
            explanation: "Shop/ChestsUse",
            help: "Shop/ChestsHelp",
            [.. Enum.GetNames<CharacterRarityType>().Select(name => $"{name}Chest")]
        )
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            var (slot, rarity) = (Slots[i], (CharacterRarityType)i);
            var chest = new ChestView(kit);
            chest.Init(rarity.Chest);
            slot.Content.Add(chest);
            _chests.Add(chest);
            var style = TextStyles.On(rarity.Colour, LegendaryNameFontSize);
            var name = kit.Text("", style, slot.Width);
            slot.ContentPanel.Add(name.On(Top, y: IsLegendary(i) ? -16 : -30));
            _nameLabels.Add(name);
        }
        Slots[^1].IsFrameless = false;
        Slots[^1].ShowRays();
        _chests[^1].SetIdleHopping(true);
        SetSize(MinSize);
    }

    /// <summary>The legendary chest is the largest offer of the shop.</summary>
    protected override float LastSlotScale => 2.4f;

    /// <summary>Whether the section is hidden, because no character needs cards.</summary>
    public override bool IsEmpty =>
        !_characters.Get().CanShowPowers
        || _characters.Get().GetAllCharacters().All(character => character.CardsUntilMaxLevel == 0);

    public override void Fill()
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            var rarity = (CharacterRarityType)i;
            var price = GetChestPrice(rarity);
            _nameLabels[i].SetRarityText(rarity);
            Slots[i]
                .Show(FrameColour, CharacterCardsSlot.FormatCardCount(GetMinCardsInChest(rarity)));
            Slots[i].ShowPrice(price, _ => Buy(rarity, price));
        }
    }

    protected override void OnResized()
    {
        base.OnResized();
        for (var i = 0; i < _chests?.Count; i++)
        {
            var (widthFraction, drop) = IsLegendary(i)
                ? (LegendaryChestWidthFraction, LegendaryChestDrop)
                : (ChestWidthFraction, ChestDrop);
            var scale = Slots[i].Content.Width * widthFraction / _chests[i].Width;
            _chests[i].Object.LocalScale = new(scale);
            _nameLabels[i].Width = Slots[i].Width - 2 * NameMargin;
            if (!IsLegendary(i))
                _nameLabels[i].Style = TextStyles.On(
                    ((CharacterRarityType)i).Colour,
                    Slots[i].Width * NameFontFraction
                );
            _chests[i].On(Middle, y: -_chests[i].Height * scale * drop);
        }
    }

    static bool IsLegendary(int slotIndex) => slotIndex == (int)CharacterRarityType.Legendary;

    static void Buy(CharacterRarityType rarity, CurrencyAmount price)
    {
        if (!CurrenciesController.CanSpendCurrency(price))
        {
            NotEnoughPopUpController.ShowNotEnoughToast(price.Currency);
            return;
        }
        CurrenciesController.SpendCurrency(price, Placement.shop_buy_chest, $"{rarity}");
        ServiceController.Get<ChestsController>().Open(ChestType.Common + (int)rarity, "iap_store");
    }

    static CurrencyAmount GetChestPrice(CharacterRarityType chestRarity) =>
        ServiceController
            .Get<EconomyController>()
            .GetSink(
                FeatureManager.Configuration.CharacterPowers.Config.ChestBuySinks[(int)chestRarity]
            );

    static int GetMinCardsInChest(CharacterRarityType chestRarity) =>
        ServiceController.Get<PowersChestController>().GetMinimalCardCountForRarity(chestRarity);
}
