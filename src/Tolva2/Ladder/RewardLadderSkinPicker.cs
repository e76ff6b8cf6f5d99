using Tolva2.Skins;

namespace Tolva2.Ladder;

/// <summary>Picks the random skins among the rewards of the ladder. No skin occurs twice on the remaining steps.</summary>
sealed class RewardLadderSkinPicker(EndlessRewardsController ladder)
{
    readonly CachedService<SkinController> _skins = new();

    /// <summary>The rewards that are skins: index of the step, index of the reward, and token for the skin's category.</summary>
    IEnumerable<(int Step, int Prize, Currency Token)> SkinPrizes =>
        from step in Enumerable.Range(ladder.LastRedeemedStep, ladder.RemainingStepCount)
        from prize in ladder.GetPrizeAmounts(step).Select((amount, index) => (amount, index))
        where prize.amount.IsSkin()
        select (step, prize.index, prize.amount.Currency);

    /// <summary>Returns the skin that was picked for a reward, or null if no skin was left.</summary>
    public SkinModel? Get(int stepIndex, int prizeIndex) =>
        TolvaStorage.GetString(GetStorageKey(stepIndex, prizeIndex)) is not "" and var id
            ? _skins.Get().GetSkinById(id)
            : null;

    /// <summary>Picks a new random skin for each reward that is a skin.</summary>
    public void Draw()
    {
        foreach (var (step, prize, _) in SkinPrizes)
            TolvaStorage.DeleteKey(GetStorageKey(step, prize));
        foreach (var skinPrize in SkinPrizes)
            TryPickSkin(skinPrize);
    }

    /// <summary>Replaces skins that the player has got elsewhere. If there are too few others, picks all of them again.</summary>
    public void ReplaceOwnedSkins()
    {
        foreach (var skinPrize in SkinPrizes)
            if (
                Get(skinPrize.Step, skinPrize.Prize) is { IsLocked: false }
                && !TryPickSkin(skinPrize)
            )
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
