using Tolva2.Boot;
using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Economy;
using Tolva2.Outfits;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using TimeProvider = Tolva2.Boot.TimeProvider;

namespace Tolva2.Tests.Outfits;

public sealed class OutfitTests : GameTest
{
    static readonly DateTime Monday = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);

    CharactersManager _characters = null!;
    SkinController _skins = null!;

    static CharacterOutfitsController Outfits =>
        ServiceController.Get<CharacterOutfitsController>();

    SkinModel Cubby => _skins.GetSkinById("CUBBY");

    [Fact]
    public void Every_outfit_has_its_own_name_and_differs_in_colour_from_other_outfits_of_its_hero()
    {
        Start();
        var dressed = _skins
            .AllSkinsIncludingNonPurchasable.Where(skin => skin.SkinOutfits.Count > 1)
            .ToArray();
        var outfits = dressed.SelectMany(skin => skin.SkinOutfits.Skip(1)).ToArray();

        Assert.NotEmpty(outfits);
        Assert.Distinct(outfits.Select(outfit => outfit.Id));
        Assert.Distinct(outfits.Select(outfit => outfit.Name));
        foreach (var skin in dressed)
            Assert.Distinct(skin.SkinOutfits.Select(outfit => outfit.Body));
        foreach (var outfit in outfits)
        foreach (
            var mesh in (Mesh[])
                [
                    outfit.Pictures.Meshes.MeshBehindPupils,
                    outfit.Pictures.Meshes.MeshInFrontOfPupils,
                ]
        )
            Assert.All(mesh.Vertices, point =>
                Assert.True(point.Length() < 1.8f, $"{outfit.Id} reaches {point}")
            );
    }

    [Fact]
    public void A_bought_outfit_is_worn_at_once_and_kept_after_a_restart()
    {
        Start();
        var bee = new SkinOutfitsPair(Cubby, Cubby.GetOutfit("CUBBY_BEE")!);
        var price = Outfits.GetPrice(bee.SkinOutfitData);
        CurrenciesController.SetCurrency(price.Currency, price.Quantity - 1);
        Assert.False(Outfits.Buy(bee, null, "test"));
        CurrenciesController.SetCurrency(price.Currency, price.Quantity);

        Assert.True(Outfits.Buy(bee, null, "test"));
        Assert.False(Outfits.Buy(bee, null, "test"));

        Assert.Equal(0, CurrenciesController.GetCurrency(price.Currency));
        Assert.Equal("cubby_char", _characters.GetSelectedCharacter().Id);
        RestartProgram();
        Start();
        Assert.Equal("CUBBY_BEE", Cubby.WornOutfit.Id);
        Assert.Equal("default", _skins.GetSkinById("PAWS").WornOutfit.Id);
        Cubby.WearOutfit(Cubby.GetOutfit("CUBBY_KNIGHT")!); // the player does not own this outfit, so nothing changes
        Assert.Equal("CUBBY_BEE", Cubby.WornOutfit.Id);
    }

    [Theory]
    [InlineData(150, 128)] // 127.5 is rounded to 128, because halves go to the even number
    [InlineData(250, 212)]
    [InlineData(600, 510)]
    public void An_outfit_on_offer_costs_15_percent_less_rounded_to_whole_coins(
        int fullPrice,
        int reducedPrice
    )
    {
        Start();
        FeatureManager.Configuration.EconomyBase.Config.CurrencyAmountJson =
            $$"""{ "co_62": { "C": "CO", "Q": {{fullPrice}} } }""";
        ServiceController.Get<EconomyController>().ApplyConfiguredOverrides();

        Assert.Equal(
            new(Currency.CO, reducedPrice),
            Outfits.GetDiscountedPrice(Cubby.GetOutfit("CUBBY_BEE")!)
        );
    }

    [Fact]
    public void Each_week_offers_another_outfit_until_it_is_bought()
    {
        Start();
        CurrenciesController.SetCurrency(Currency.CO, 9999);
        CurrenciesController.SetCurrency(Currency.GE, 999);
        var offered = new List<string>();
        for (var week = 0; week < 3; week++)
        {
            ReturnToHomeScreen(Monday.AddDays(7 * week));
            var offer = Outfits.GetOutfitToOffer()!;
            Assert.Same(offer, Outfits.GetOutfitToOffer());
            Assert.NotEqual(offered.LastOrDefault(), offer.SkinOutfitData.Id);
            offered.Add(offer.SkinOutfitData.Id);
        }
        var last = Outfits.GetOutfitToOffer()!;
        RestartProgram();
        Start(Monday.AddDays(15));
        var again = Outfits.GetOutfitToOffer()!;
        Assert.Equal(last.SkinOutfitData.Id, again.SkinOutfitData.Id);

        var before = CurrenciesController.GetCurrency(again.Price.Currency);
        Assert.True(Outfits.Buy(new(again.SkinModel, again.SkinOutfitData), again, "test"));
        Assert.Equal(
            before - again.Price.Quantity,
            CurrenciesController.GetCurrency(again.Price.Currency)
        );
        Assert.Null(Outfits.GetOutfitToOffer(generateNew: true));
        ReturnToHomeScreen(Monday.AddDays(21));
        Assert.NotNull(Outfits.GetOutfitToOffer());
    }

    [Fact]
    public void The_outfits_button_of_a_hero_loses_its_badge_when_the_weekly_offer_ends()
    {
        Start();
        ReturnToHomeScreen(Monday);
        var button = UserInterface
            .AddCanvas("Screen")
            .Add(new OutfitsButton(new UiKit(), () => { }));
        button.Show(Cubby);
        Assert.NotEmpty(button.Object.GetAll<Label>());

        Clock.SetUtc(Monday.AddDays(6.9));
        ServiceController.Get<EventsController>().ForceUpdate();

        Assert.Empty(button.Object.GetAll<Label>());
    }

    [Fact]
    public void Players_with_too_few_matches_for_outfits_do_not_see_them_even_if_they_have_one()
    {
        Start();
        FeatureManager.Configuration.CharacterOutfits.Config.FirstTimeAppearance = 27;
        CharacterOutfitPersistentData.UnlockOutfit("CUBBY_BEE");
        var button = UserInterface
            .AddCanvas("Screen")
            .Add(new OutfitsButton(new UiKit(), () => { }));

        button.Show(Cubby);

        Assert.False(button.Object.IsActive);
    }

    [Theory]
    [InlineData("{ \"o\": ")]
    [InlineData("[1, 2]")]
    public void A_damaged_save_of_outfits_is_moved_aside_and_heroes_wear_their_default_outfits(
        string text
    )
    {
        TolvaStorage.SetString(CharacterOutfitPersistentData.Key, text);

        Start();

        ExpectError("The saved outfits are damaged");
        Assert.Equal("default", Cubby.WornOutfit.Id);
        Assert.Equal(text, TolvaStorage.GetString(CharacterOutfitPersistentData.DamagedKey));
    }

    static void ReturnToHomeScreen(DateTime time)
    {
        Clock.SetUtc(time);
        ServiceController.Get<EventsController>().ForceUpdate();
        Outfits.CheckAndShow();
    }

    /// <summary>Starts the game. Cubby is the only character that the player has.</summary>
    void Start(DateTime? time = null)
    {
        Clock.SetUtc(time ?? Monday);
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = true;
        FeatureManager.Configuration.CharacterOutfits.Config.IsEnabled = true;
        FeatureManager.Configuration.CharacterOutfits.Config.OutfitCostGems = "ge_09"; // the shipped price
        StartServices(
            UserInterface
                .AddCanvas("Interface")
                .Object.Add(new UIController { Configuration = UIConfiguration.Views }),
            new TimeProvider(),
            new EconomyController(),
            _skins = new(),
            _characters = new()
        );
        _characters.SelectCharacter(_characters.GetCharacterById("cubby_char")!);
    }
}
