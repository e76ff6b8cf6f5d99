using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Section of the shop that sells chests with cards for characters, one for each rarity.</summary>
public sealed class ChestsShopSection : ShopSection
{
    readonly CachedService<CharactersManager> _characters = new();

    public ChestsShopSection(UiKit kit)
        : base(
            kit,
            "Shop/Chests",
            Icons.Chest(Palette.Danger),
            AnimationType.Flare,
            [.. Enum.GetNames<CharacterRarityType>().Select(name => $"{name}Chest")]
        ) =>
        Header.Add(
            new RaisedButton("AboutChests", new(72), Palette.PlayerBlue, ShowHelp)
                .With(kit.PlainText("?", TextStyles.Strong with { Size = 42 }))
                .On(new(1, 0.5f), x: -62)
        );

    /// <summary>Whether the section is hidden, because no character needs cards.</summary>
    public override bool IsEmpty =>
        !_characters.Get().CanShowPowers
        || _characters.Get().GetAllCharacters().All(character => character.CardsUntilMaxLevel == 0);

    protected override void Fill()
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            var rarity = (CharacterRarityType)i;
            var price = GetChestPrice(rarity);
            Slots[i]
                .Show(
                    Icons.Chest(rarity.Chest),
                    rarity.Colour,
                    CharacterCardsSlot.FormatCardCount(GetMinCardsInChest(rarity))
                );
            Slots[i]
                .ShowNote(
                    LocalizationManager.GetTranslation(rarity.NameTranslationKey),
                    isLegendary: rarity == CharacterRarityType.Legendary
                );
            Slots[i].ShowPrice(price, _ => Buy(rarity, price));
        }
    }

    static void Buy(CharacterRarityType rarity, CurrencyAmount price)
    {
        if (CurrenciesController.SpendCurrency(price, Placement.shop_buy_chest, $"{rarity}"))
            ServiceController
                .Get<ChestsController>()
                .Open(ChestType.Common + (int)rarity, "iap_store");
        else
            NotEnoughPopUpController.ShowNotEnoughToast(price.Currency);
    }

    static void ShowHelp() =>
        ServiceController
            .Get<ToastController>()
            .ShowLocalizedToast("Shop/ChestsHelp", "Rarer chests hold rarer cards.");

    static CurrencyAmount GetChestPrice(CharacterRarityType chestRarity) =>
        ServiceController
            .Get<EconomyController>()
            .GetSink(
                FeatureManager.Configuration.CharacterPowers.Config.ChestBuySinks[(int)chestRarity]
            );

    static int GetMinCardsInChest(CharacterRarityType chestRarity) =>
        ServiceController.Get<PowersChestController>().GetMinimalCardCountForRarity(chestRarity);
}
