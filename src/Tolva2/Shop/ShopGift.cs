using Tolva2.Breaks;
using Tolva2.Chests;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.Shop;

/// <summary>
/// A gift that the player can claim in the shop again and again, with a cooldown in between. Some gifts are free, others cost a
/// wait of a few seconds.
/// </summary>
public sealed class ShopGift(string key, Currency price, Func<(int Minutes, string Tap)> getRules)
{
    public static readonly ShopGift Gems = new("Zandor_Shop_LastGemReward", Currency.FREE, () =>
        (Shop.FreeGemsCooldownInMinutes, Shop.Free01Tap)
    );

    public static readonly ShopGift Chest = new("Zandor_Shop_LastCoinsReward", Currency.RV, () =>
        (Shop.FreeCoinsCooldownInMinutes, Shop.Free02Tap)
    );

    /// <summary>Replaces the free cards if no character needs cards. Both have the same cooldown.</summary>
    public static readonly ShopGift Coins = new("cp_deal_nt_0", Currency.FREE, () =>
        (Cards.FreeDealsCooldownInMinutes, Cards.FreeDealsTaps[0])
    );

    public static readonly ShopGift CoinsForWaiting = new("cp_deal_nt_1", Currency.RV, () =>
        (Cards.FreeDealsCooldownInMinutes, Cards.FreeDealsTaps[1])
    );

    static IAPStoreConfig Shop => FeatureManager.Configuration.IAPStore.Config;

    static CharacterPowersConfig Cards => FeatureManager.Configuration.CharacterPowers.Config;

    public CurrencyAmount Price => new(price, 1);

    public CurrencyAmount Content => ChestsAdapter.ResolvePrize(getRules().Tap);

    public Cooldown Cooldown => new(key, getRules().Minutes);

    /// <summary>Gives the gift to the player, first making them wait a few seconds if that is its price.</summary>
    /// <param name="shopSlot">Element from which the gift flies to the header.</param>
    /// <param name="onComplete">Called in any case, even if the player has stopped waiting and got nothing.</param>
    public void ClaimGift(Element shopSlot, Action onComplete)
    {
        if (price == Currency.RV)
            ServiceController
                .Get<ZandorHalvexWrapper>()
                .ShowRVOrConsumeSkipIts(FinishClaim, Placement.store_free, shopSlot);
        else
            FinishClaim(isGiftEarned: true);

        void FinishClaim(bool isGiftEarned)
        {
            if (isGiftEarned && Cooldown.IsOver)
            {
                var content = Content;
                Cooldown.Begin();
                CurrenciesController.AddCurrency(
                    content,
                    Placement.store_free,
                    hudOptions: CurrencyHudOptions.BurstParticles(shopSlot.Object)
                );
            }
            onComplete();
        }
    }
}
