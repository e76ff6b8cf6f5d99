using Tolva2.Skins;

namespace Tolva2.Ladder;

/// <summary>Which skins are promised on the steps that are still to be taken. No skin is promised twice.</summary>
sealed class RewardLadderSkins(EndlessRewardsController ladder)
{
    readonly CachedService<SkinController> _skins = new();

    /// <summary>Every prize that is a skin, by its step and its place there.</summary>
    IEnumerable<(int Step, int Prize, Currency Token)> SkinPrizes =>
        from step in Enumerable.Range(ladder.LastRedeemedStep, ladder.RemainingStepCount)
        from prize in ladder.GetPrizeAmounts(step).Select((amount, index) => (amount, index))
        where prize.amount.IsSkin()
        select (step, prize.index, prize.amount.Currency);

    /// <summary>Nothing where there was none left to promise.</summary>
    public SkinModel? Get(int stepIndex, int prizeIndex) =>
        TolvaStorage.GetString(GetStorageKey(stepIndex, prizeIndex)) is not "" and var id
            ? _skins.Get().GetSkinById(id)
            : null;

    /// <summary>Promises a skin at each place that asks for one.</summary>
    public void Draw()
    {
        foreach (var (step, prize, _) in SkinPrizes)
            TolvaStorage.DeleteKey(GetStorageKey(step, prize));
        foreach (var place in SkinPrizes)
            TryPickSkin(place);
    }

    /// <summary>What the player got elsewhere meanwhile is replaced; where nothing is left for that, all are drawn anew.</summary>
    public void ReplaceOwnedSkins()
    {
        foreach (var place in SkinPrizes)
            if (Get(place.Step, place.Prize) is { IsLocked: false } && !TryPickSkin(place))
            {
                Draw();
                return;
            }
    }

    bool TryPickSkin((int Step, int Prize, Currency Token) skinPrize)
    {
        var promised = SkinPrizes
            .Select(other => Get(other.Step, other.Prize)?.Id)
            .OfType<string>();
        if (
            _skins.Get().GetRandomSkinByToken(skinPrize.Token, excludedSkinIds: [.. promised])
            is not { } skin
        )
            return false;
        TolvaStorage.SetString(GetStorageKey(skinPrize.Step, skinPrize.Prize), skin.Id);
        return true;
    }

    static string GetStorageKey(int stepIndex, int prizeIndex) =>
        $"Opti.ER.Skin_{stepIndex}_{prizeIndex}";
}
