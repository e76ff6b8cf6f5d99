using Tolva2.Skins;

namespace Tolva2.Ladder;

/// <summary>Which skins are promised on the steps that are still to be taken. No skin is promised twice.</summary>
sealed class LadderSkins(EndlessRewardsController ladder)
{
    readonly CachedService<SkinController> _skins = new();

    /// <summary>Every prize that is a skin, by its step and its place there.</summary>
    IEnumerable<(int Step, int Prize, Currency Token)> Places =>
        from step in Enumerable.Range(ladder.LastRedeemedStep, ladder.StepsLeft)
        from prize in ladder.GetAmounts(step).Select((amount, index) => (amount, index))
        where prize.amount.IsSkin()
        select (step, prize.index, prize.amount.Currency);

    /// <summary>Nothing where there was none left to promise.</summary>
    public SkinModel? Get(int step, int prize) =>
        TolvaStorage.GetString(KeyOf(step, prize)) is not "" and var id
            ? _skins.Get().GetSkinById(id)
            : null;

    /// <summary>Promises a skin at each place that asks for one.</summary>
    public void Draw()
    {
        foreach (var (step, prize, _) in Places)
            TolvaStorage.DeleteKey(KeyOf(step, prize));
        foreach (var place in Places)
            TryDraw(place);
    }

    /// <summary>What the player got elsewhere meanwhile is replaced; where nothing is left for that, all are drawn anew.</summary>
    public void ReplaceKnown()
    {
        foreach (var place in Places)
            if (Get(place.Step, place.Prize) is { IsLocked: false } && !TryDraw(place))
            {
                Draw();
                return;
            }
    }

    bool TryDraw((int Step, int Prize, Currency Token) place)
    {
        var promised = Places.Select(other => Get(other.Step, other.Prize)?.Id).OfType<string>();
        if (
            _skins.Get().GetRandomSkinByToken(place.Token, excludedSkinIds: [.. promised])
            is not { } skin
        )
            return false;
        TolvaStorage.SetString(KeyOf(place.Step, place.Prize), skin.Id);
        return true;
    }

    static string KeyOf(int step, int prize) => $"Opti.ER.Skin_{step}_{prize}";
}
