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
    const float ChestScale = 0.28f;
    const float NameFontSize = 34;

    readonly CachedService<CharactersManager> _characters = new();
    readonly List<Label> _nameLabels = [];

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
            chest.Object.LocalScale = new(ChestScale);
            slot.Content.Add(chest.On(Middle, y: -37));
            var name = kit.Text("", TextStyles.On(rarity.Colour, NameFontSize), slot.Width - 30);
            slot.ContentPanel.Add(name.On(Top, y: -28));
            _nameLabels.Add(name);
        }
    }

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
                .Show(
                    CalmSlotColour,
                    CharacterCardsSlot.FormatCardCount(GetMinCardsInChest(rarity))
                );
            Slots[i].ShowPrice(price, _ => Buy(rarity, price));
        }
    }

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
