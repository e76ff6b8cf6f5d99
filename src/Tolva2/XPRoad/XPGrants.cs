using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.XPRoad;

/// <summary>What brings experience, and how much: each is paid as soon as it is done.</summary>
public sealed class XPGrants : IService, IDisposable
{
    const float SecondsToUpgrade = 0.7f;
    const float SecondsToContinent = 1;

    /// <summary>Of the arena, in percent, that was not paid yet.</summary>
    float _paint;

    /// <summary>For those that are still in their boxes.</summary>
    readonly Dictionary<SkinModel, int> _paidForSkins = [];

    /// <summary>For the one that the map still has to show.</summary>
    int _paidForContinent;

    static XPRoadConfig Config => FeatureManager.Configuration.XPRoad.Config;

    public void OnServiceInitialize()
    {
        EventBus.PlayerSpawned += Follow;
        EventBus.GameStarted += _ => _paint = 0;
        EventBus.TowerUsed += _ => Grant(Config.TowerTap);
        EventBus.PowerupUsed += () => Grant(Config.PowerupUseTap);
        EventBus.PowerupUpgraded += button =>
            Grant(Config.PowerupUpgradeTap, Placement.powerup_upgrade, SecondsToUpgrade, button);
        EventBus.CountryComplete += _ => PayCountry();
        ServiceController.TryGet<SkinController>()?.OnSkinUnlocked += PaySkin;
        ServiceController.TryGet<SkinNotificationController>()?.SkinRevealed += TellOfSkin;
        ServiceController.TryGet<WorldContinentController>()?.ContinentUnlock += PayContinent;
        ServiceController.TryGet<WorldEventBus>()?.ContinentShown += TellOfContinent;
    }

    public void Dispose()
    {
        ServiceController.TryGet<SkinController>()?.OnSkinUnlocked -= PaySkin;
        ServiceController.TryGet<SkinNotificationController>()?.SkinRevealed -= TellOfSkin;
        ServiceController.TryGet<WorldEventBus>()?.ContinentShown -= TellOfContinent;
    }

    void Follow(PlayerBase player)
    {
        if (!player.IsLocalPlayer)
            return;
        player.PercentUpdated += (_, _, gain, isFirst) => CountPaint(isFirst ? 0 : gain);
        player.KilledOtherPlayer += _ => Grant(Config.KillTap);
        if (player is Player classic)
            classic.Winning += _ => Grant(Config.InstantWinTap);
    }

    void CountPaint(float gain)
    {
        if (gain <= 0)
            return;
        _paint += MathF.Round(gain, 2);
        if (XPEconomyHelper.TryAddPaintCollectedXP(_paint, out var rest))
            _paint = rest;
    }

    static void Grant(
        string tap,
        Placement placement = Placement.gameplay,
        float secondsToShow = 0,
        Element? source = null
    ) => XPEconomyHelper.TryAddGenericXP(tap, placement, source, secondsToShow);

    /// <summary>The end of the match shows them.</summary>
    static void PayCountry() =>
        XPEconomyHelper.TryAddGenericXPSilently(Config.CountryTap, Placement.country_completed);

    void PayContinent() =>
        _paidForContinent = XPEconomyHelper.TryAddGenericXPSilently(
            Config.ContinentTap,
            Placement.continent_completed
        );

    void TellOfContinent()
    {
        if (_paidForContinent > 0)
            FlyingTextController.ShowExperienceGain(_paidForContinent, delay: SecondsToContinent);
        _paidForContinent = 0;
    }

    /// <summary>Skins come out of their boxes later, which is when the player hears of it.</summary>
    void PaySkin(SkinModel skin) =>
        _paidForSkins[skin] = XPEconomyHelper.TryAddGenericXPSilently(
            Config.SkinTap,
            Placement.skin_shop_v2
        );

    void TellOfSkin(SkinModel skin, Element place)
    {
        if (_paidForSkins.Remove(skin, out var gain) && gain > 0)
            FlyingTextController.ShowExperienceGain(gain, place);
    }
}
