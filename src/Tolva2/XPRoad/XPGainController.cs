using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.XPRoad;

/// <summary>What brings experience, and how much: each is paid as soon as it is done.</summary>
public sealed class XPGainController : IService, IDisposable
{
    const float UpgradeTextDelay = 0.7f;
    const float ContinentTextDelay = 1;

    /// <summary>Of the arena, in percent, that was not paid yet.</summary>
    float _unpaidPaintPercent;

    /// <summary>For those that are still in their boxes.</summary>
    readonly Dictionary<SkinModel, int> _unshownSkinExperience = [];

    /// <summary>For the one that the map still has to show.</summary>
    int _unshownContinentExperience;

    static XPRoadConfig Config => FeatureManager.Configuration.XPRoad.Config;

    public void OnServiceInitialize()
    {
        EventBus.PlayerSpawned += Follow;
        EventBus.GameStarted += _ => _unpaidPaintPercent = 0;
        EventBus.TowerUsed += _ => GrantExperience(Config.TowerTap);
        EventBus.PowerupUsed += () => GrantExperience(Config.PowerupUseTap);
        EventBus.PowerupUpgraded += button =>
            GrantExperience(
                Config.PowerupUpgradeTap,
                Placement.powerup_upgrade,
                UpgradeTextDelay,
                button
            );
        EventBus.CountryComplete += _ => GrantCountryExperience();
        ServiceController.TryGet<SkinController>()?.OnSkinUnlocked += GrantSkinExperience;
        ServiceController.TryGet<SkinNotificationController>()?.SkinRevealed += ShowSkinExperience;
        ServiceController
            .TryGet<WorldContinentController>()
            ?.ContinentUnlock += GrantContinentExperience;
        ServiceController.TryGet<WorldEventBus>()?.ContinentShown += ShowContinentExperience;
    }

    public void Dispose()
    {
        ServiceController.TryGet<SkinController>()?.OnSkinUnlocked -= GrantSkinExperience;
        ServiceController.TryGet<SkinNotificationController>()?.SkinRevealed -= ShowSkinExperience;
        ServiceController.TryGet<WorldEventBus>()?.ContinentShown -= ShowContinentExperience;
    }

    void Follow(PlayerBase player)
    {
        if (!player.IsLocalPlayer)
            return;
        player.PercentUpdated += (_, _, gain, isFirst) => GrantPaintExperience(isFirst ? 0 : gain);
        player.KilledOtherPlayer += _ => GrantExperience(Config.KillTap);
        if (player is Player classic)
            classic.Winning += _ => GrantExperience(Config.InstantWinTap);
    }

    void GrantPaintExperience(float gainedPercent)
    {
        if (gainedPercent <= 0)
            return;
        _unpaidPaintPercent += MathF.Round(gainedPercent, 2);
        if (XPEconomyHelper.TryAddPaintCollectedXP(_unpaidPaintPercent, out var rest))
            _unpaidPaintPercent = rest;
    }

    static void GrantExperience(
        string tapId,
        Placement placement = Placement.gameplay,
        float textDelay = 0,
        Element? source = null
    ) => XPEconomyHelper.TryAddGenericXP(tapId, placement, source, textDelay);

    /// <summary>The end of the match shows them.</summary>
    static void GrantCountryExperience() =>
        XPEconomyHelper.TryAddGenericXPSilently(Config.CountryTap, Placement.country_completed);

    void GrantContinentExperience() =>
        _unshownContinentExperience = XPEconomyHelper.TryAddGenericXPSilently(
            Config.ContinentTap,
            Placement.continent_completed
        );

    void ShowContinentExperience()
    {
        if (_unshownContinentExperience > 0)
            FlyingTextController.ShowExperienceGain(
                _unshownContinentExperience,
                delay: ContinentTextDelay
            );
        _unshownContinentExperience = 0;
    }

    /// <summary>Skins come out of their boxes later, which is when the player hears of it.</summary>
    void GrantSkinExperience(SkinModel skin) =>
        _unshownSkinExperience[skin] = XPEconomyHelper.TryAddGenericXPSilently(
            Config.SkinTap,
            Placement.skin_shop_v2
        );

    void ShowSkinExperience(SkinModel skin, Element place)
    {
        if (_unshownSkinExperience.Remove(skin, out var gain) && gain > 0)
            FlyingTextController.ShowExperienceGain(gain, place);
    }
}
