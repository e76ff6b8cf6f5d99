using Tolva2.Characters;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Shop;

/// <summary>Offers a classic skin, as long as <see cref="DynamicSpecialOfferController"/> does not.</summary>
public sealed class SpecialOfferController : AbstractSpecialOfferController, IHomeScreenChecker
{
    protected override bool IsInUse =>
        Config.IsEnabled && !FeatureManager.Configuration.DynamicSpecialOffer.Config.IsEnabled;

    protected override EventId Button => EventId.SpecialOffer;

    protected override Keys Stored =>
        new(
            "SpecialOffer.LastShowDate",
            "SpecialOffer.LastShowGameCount",
            "SpecialOffer.Counter",
            "SpecialOffer.Purchased"
        );

    protected override Rules Terms =>
        new(
            AnalyticsHelper.GetGameCount(),
            Config.FirstTimeAppearance,
            AnalyticsHelper.GetGameCount(),
            Config.GameInterval,
            Config.Duration,
            Config.Taps
        );

    static SpecialOfferConfig Config => FeatureManager.Configuration.SpecialOffer.Config;

    protected override (CharacterModel? Character, SkinModel? Skin) FindTreasure() =>
        (null, FindSkin(Config.Skins));
}
