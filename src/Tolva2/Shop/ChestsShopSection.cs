using Tolva2.Characters;
using Tolva2.CharacterUi;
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
    /// <summary>Width of a chest as a fraction of the space for it.</summary>
    const float ChestWidthFraction = 0.76f;
    const float LegendaryChestWidthFraction = 0.56f;
    const float MaxLegendaryChestWidth = 485;

    /// <summary>How far a chest is below the middle of the space for it, as a fraction of its height.</summary>
    const float ChestDrop = 0.23f;
    const float LegendaryChestDrop = 0.17f;

    /// <summary>How far the legendary chest is ajar, from 0 to 1, so that light shines out of it.</summary>
    const float LegendaryChestGap = 0.45f;

    /// <summary>How much lighter than the colour of its rarity the ground behind a chest is.</summary>
    const float CellPaleness = 0.25f;
    const float NameFontSize = 50;
    const float LegendaryNameFontSize = 100;
    const float NameMargin = 30;
    const float HelpButtonSize = 72;

    /// <summary>
    /// Size of the legendary heroes on both sides of the legendary chest, and their distance from it, as fractions of the width
    /// of the space for the chest.
    /// </summary>
    const float HeroSize = 0.4f;
    const float MaxHeroSize = 370;
    const float HeroDistance = 0.345f;
    const float HeroY = -14;

    /// <summary>Only the legendary chest has a frame.</summary>
    static readonly Colour FrameColour = Palette.Amber;

    readonly CachedService<CharactersManager> _characters = new();
    readonly List<Label> _nameLabels = [];
    readonly List<ChestView> _chests = [];
    readonly Image[] _heroes;

    public ChestsShopSection(UiKit kit)
        : base(
            kit,
            "Shop/Chests",
            Icons.Chest(Palette.Danger),
            "#FF8A3D",
            AnimationType.Flare,
            [.. Enum.GetNames<CharacterRarityType>().Select(name => $"{name}Chest")]
        )
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            var (slot, rarity) = (Slots[i], (CharacterRarityType)i);
            slot.IsFrameless = !IsLegendary(i);
            var chest = new ChestView(kit);
            chest.Init(rarity.Chest);
            slot.Content.Add(chest);
            _chests.Add(chest);
            var style = IsLegendary(i)
                ? TextStyles.OnPicture(LegendaryNameFontSize)
                : TextStyles.PlainOn(Colour.White, NameFontSize);
            var name = kit.Text("", style, slot.Width);
            slot.ContentPanel.Add(name);
            _nameLabels.Add(name);
        }
        var help = kit.Button("", Palette.PlayerBlue, ShowHelp, HelpButtonSize, HelpButtonSize);
        help.Object.Name = "AboutChests";
        Header.Add(
            help.With(kit.PlainText("?", TextStyles.On(Palette.PlayerBlue, 42)))
                .On(new(1, 0.5f), x: -62)
        );
        _heroes = [kit.Icon(Icons.Gift, MaxHeroSize), kit.Icon(Icons.Gift, MaxHeroSize)];
        Slots[^1].ShowRays(_heroes);
        _chests[^1].SetIdleHopping(true);
        _chests[^1].SetAjar(LegendaryChestGap);
        OnResized();
    }

    /// <summary>The legendary chest is the largest offer of the shop.</summary>
    public override float LargeSlotHeight => 640;

    /// <summary>Whether the section is hidden, because no character needs cards.</summary>
    public override bool IsEmpty =>
        !_characters.Get().CanShowPowers
        || _characters.Get().GetAllCharacters().All(character => character.CardsUntilMaxLevel == 0);

    protected override void Fill()
    {
        ShowHeroes();
        for (var i = 0; i < Slots.Count; i++)
        {
            var rarity = (CharacterRarityType)i;
            var price = GetChestPrice(rarity);
            _nameLabels[i].SetRarityText(rarity);
            Slots[i]
                .Show(
                    IsLegendary(i) ? FrameColour : rarity.Colour.Lighter(CellPaleness),
                    CharacterCardsSlot.FormatCardCount(GetMinCardsInChest(rarity))
                );
            Slots[i].ShowPrice(price, _ => Buy(rarity, price));
        }
    }

    protected override void OnResized()
    {
        base.OnResized();
        for (var i = 0; i < _chests?.Count; i++)
        {
            var (slot, chest, name) = (Slots[i], _chests[i], _nameLabels[i]);
            var width = IsLegendary(i)
                ? Math.Min(slot.Content.Width * LegendaryChestWidthFraction, MaxLegendaryChestWidth)
                : slot.Content.Width * ChestWidthFraction;
            chest.Object.LocalScale = new(width / chest.Width);
            var drop = IsLegendary(i) ? LegendaryChestDrop : ChestDrop;
            chest.On(Middle, y: -chest.Height * width / chest.Width * drop);
            name.Width = slot.Width - 2 * (NameMargin + slot.TextX);
            name.On(Top, slot.TextX, IsLegendary(i) ? -130 : -36);
        }
        for (var i = 0; i < _heroes?.Length; i++)
        {
            var room = Slots[^1].Content.Width;
            _heroes[i].SetSize(new(Math.Min(room * HeroSize, MaxHeroSize)));
            var x = room * (i == 0 ? -HeroDistance : HeroDistance);
            _heroes[i].On(Middle, Slots[^1].Content.AnchoredPosition.X + x, HeroY);
        }
    }

    /// <summary>Shows two legendary heroes beside the legendary chest.</summary>
    void ShowHeroes()
    {
        var legendary = _characters
            .Get()
            .GetAllCharacters()
            .Where(character => character.Rarity == CharacterRarityType.Legendary)
            .ToArray();
        for (var i = 0; i < _heroes.Length; i++)
        {
            _heroes[i].Object.IsActive = i < legendary.Length;
            if (i < legendary.Length)
                _heroes[i].Picture = legendary[i].Skin.Icon;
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
