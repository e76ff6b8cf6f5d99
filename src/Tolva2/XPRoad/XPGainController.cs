using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.XPRoad;

/// <summary>Gives the player experience for land, knockouts, new skins and other successes.</summary>
public sealed class XPGainController : IService
{
    const float UpgradeTextDelay = 0.7f;
    const float ContinentTextDelay = 1;

    /// <summary>Land for which the player has not yet got experience, in percent of the arena.</summary>
    float _unpaidPaintPercent;

    /// <summary>Experience that the player has got for new skins, but will see only when a popup reveals the skin.</summary>
    readonly Dictionary<SkinModel, int> _unshownSkinExperience = [];

    /// <summary>Experience that the player has got for a continent, but will see only when the world map shows it.</summary>
    int _unshownContinentExperience;

    static XPRoadConfig Config => FeatureManager.Configuration.XPRoad.Config;

    public void OnServiceInitialize()
    {
        EventBus.PlayerSpawned += Follow;
        EventBus.GameStarted += _ => _unpaidPaintPercent = 0;
        EventBus.TowerUsed += _ => GrantExperience(Config.TowerTap);
        EventBus.PowerupUsed += () => GrantExperience(Config.PowerupUseTap);
        EventBus.PowerupUpgraded += source =>
            GrantExperience(
                Config.PowerupUpgradeTap,
                Placement.powerup_upgrade,
                UpgradeTextDelay,
                source
            );
        EventBus.CountryComplete += _ => GrantExperienceForCountry();
        ServiceController.Get<SkinController>().OnSkinUnlocked += GrantExperienceForSkin;
        ServiceController.Get<SkinNotificationController>().SkinRevealed += ShowExperienceForSkin;
        ServiceController.Get<WorldContinentController>().ContinentUnlock +=
            GrantExperienceForContinent;
        ServiceController.Get<WorldEventBus>().ContinentShown += ShowExperienceForContinent;
    }

    void Follow(PlayerBase player)
    {
        if (!player.IsLocalPlayer)
            return;
        player.PercentUpdated += (_, _, gain, isFirst) =>
            GrantExperienceForLand(isFirst ? 0 : gain);
        player.KilledOtherPlayer += _ => GrantExperience(Config.KillTap);
        if (player is Player classic)
            classic.Winning += _ => GrantExperience(Config.InstantWinTap);
    }

    void GrantExperienceForLand(float paintedPercent)
    {
        if (paintedPercent <= 0)
            return;
        _unpaidPaintPercent += MathF.Round(paintedPercent, 2);
        if (XPEconomyHelper.TryAddPaintCollectedXP(_unpaidPaintPercent, out var rest))
            _unpaidPaintPercent = rest;
    }

    static void GrantExperience(
        string currencyAmountId,
        Placement placement = Placement.gameplay,
        float textDelay = 0,
        Element? source = null
    ) => XPEconomyHelper.TryAddGenericXP(currencyAmountId, placement, source, textDelay);

    /// <summary>Shows no text, because the screen after the match shows the experience.</summary>
    static void GrantExperienceForCountry() =>
        ServiceController.Get<LevelEndController>().EarnedStars =
            XPEconomyHelper.TryAddGenericXPSilently(Config.CountryTap, Placement.country_completed);

    void GrantExperienceForContinent() =>
        _unshownContinentExperience = XPEconomyHelper.TryAddGenericXPSilently(
            Config.ContinentTap,
            Placement.continent_completed
        );

    void ShowExperienceForContinent()
    {
        if (_unshownContinentExperience > 0)
            FlyingTextController.ShowExperienceGain(
                _unshownContinentExperience,
                delay: ContinentTextDelay
            );
        _unshownContinentExperience = 0;
    }

    /// <summary>Gives the player the experience at once. The text follows when the popup reveals the skin.</summary>
    void GrantExperienceForSkin(SkinModel skin) =>
        _unshownSkinExperience[skin] = XPEconomyHelper.TryAddGenericXPSilently(
            Config.SkinTap,
            Placement.skin_shop_v2
        );

    void ShowExperienceForSkin(SkinModel skin, Element source)
    {
        if (_unshownSkinExperience.Remove(skin, out var gain) && gain > 0)
            FlyingTextController.ShowExperienceGain(gain, source);
    }
}
