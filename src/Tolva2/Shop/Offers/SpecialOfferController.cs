using Tolva2.Characters;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Shop;

/// <summary>Offers a skin, unless <see cref="DynamicSpecialOfferController"/> is enabled.</summary>
public sealed class SpecialOfferController : AbstractSpecialOfferController, IHomeScreenInterrupter
{
    protected override bool IsOfferEnabled =>
        Config.IsEnabled && !FeatureManager.Configuration.DynamicSpecialOffer.Config.IsEnabled;

    protected override EventId Button => EventId.SpecialOffer;

    protected override Keys StorageKeys =>
        new(
            "SpecialOffer.LastShowDate",
            "SpecialOffer.LastShowGameCount",
            "SpecialOffer.Counter",
            "SpecialOffer.Purchased"
        );

    protected override OfferRules Rules =>
        new(
            AnalyticsHelper.GetGameCount(),
            Config.FirstTimeAppearance,
            AnalyticsHelper.GetGameCount(),
            Config.GameInterval,
            Config.Duration,
            Config.Taps
        );

    static SpecialOfferConfig Config => FeatureManager.Configuration.SpecialOffer.Config;

    protected override (
        CharacterModel? Character,
        SkinModel? Skin
    ) ChooseOfferedCharacterOrSkin() => (null, ChooseNextLockedSkin(Config.Skins));
}
