using Tolva2.EconomyUi;
using Tolva2.Events;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.TeamBattle;

/// <summary>The prizes of the event. A random skin is picked only once, so that the player gets the one that was shown.</summary>
static class TeamBattlePrizes
{
    const string SkinKey = "TeamBattle.SkinRewardId";

    static SkinController Skins => ServiceController.Get<SkinController>();

    /// <summary>Returns the prizes. A skin is left out if the player already has all skins of its kind.</summary>
    public static Reward[] Get()
    {
        var taps = FeatureManager.Configuration.TeamBattle.Config.Taps;
        return
        [
            .. taps.Select(GrantedPrizes.ResolvePrize)
                .Select(amount => new Reward(amount, amount.IsSkin() ? GetSkin(amount) : null))
                .Where(reward => !reward.Amount.IsSkin() || reward.Skin is not null),
        ];
    }

    public static GrantedPrizes GrantPrizes()
    {
        var prizes = Get();
        foreach (var prize in prizes)
            if (prize.Skin is { } skin)
                Skins.UnlockSkinById(skin.Id, $"{Placement.team_battle}");
        return GrantedPrizes.Grant(
            prizes.Where(prize => prize.Skin is null).Select(prize => prize.Amount),
            Placement.team_battle
        );
    }

    static SkinModel? GetSkin(CurrencyAmount token)
    {
        var id = Preferences.GetString(SkinKey);
        if (id != "" && Skins.GetSkinById(id) is { IsLocked: true } promised)
            return promised;
        var skin = Skins.GetRandomSkinByToken(token.Currency);
        Preferences.Set(SkinKey, skin?.Id ?? "");
        TolvaStorage.Save();
        return skin;
    }
}
