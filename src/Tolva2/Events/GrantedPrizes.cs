using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Events;

/// <summary>
/// Prizes that are the player's already: in the wallet, or among the chests that wait. All that is left is to show them, and
/// nothing is lost where nobody does.
/// </summary>
public sealed class GrantedPrizes
{
    const string BestChestTapId = "chest_03";

    readonly CurrencyAmount[] _gains;
    readonly (ChestType Type, ChestsController.Prize? Prize)[] _chests;

    GrantedPrizes(
        CurrencyAmount[] prizes,
        (ChestType, ChestsController.Prize?)[] chests,
        Placement placement
    )
    {
        All = prizes;
        Placement = placement;
        _gains = Array.FindAll(prizes, prize => !prize.IsChest());
        _chests = chests;
    }

    public IReadOnlyList<CurrencyAmount> All { get; }

    /// <summary>Where one of them was a skin, which the home screen shows by itself.</summary>
    public SkinModel? Skin { get; private init; }

    public Placement Placement { get; }

    static HeaderView? Header => ServiceController.TryGet<HeaderView>();

    static SkinController Skins => ServiceController.Get<SkinController>();

    public static GrantedPrizes Grant(IEnumerable<CurrencyAmount> prizes, Placement placement)
    {
        CurrencyAmount[] all = [.. prizes.Where(prize => prize.Currency != Currency.None)];
        SkinModel? skin = null;
        foreach (var prize in all)
            if (prize.IsSkin())
                skin = UnlockSkin(prize.Currency, placement);
            else if (!prize.IsChest())
                CurrenciesController.AddCurrency(prize, placement);
        TolvaStorage.Save();
        var chests = ServiceController.Get<ChestsController>();
        return new(
            all,
            [
                .. all.Where(prize => prize.IsChest())
                    .Select(prize =>
                        (prize.ChestType, (ChestsController.Prize?)chests.PreSave(prize.ChestType))
                    ),
            ],
            placement
        )
        {
            Skin = skin,
        };
    }

    /// <summary>What was paid bit by bit, to be shown in one go: each currency once, then every chest.</summary>
    public static GrantedPrizes Combine(
        IReadOnlyCollection<GrantedPrizes> grantedPrizes,
        Placement placement
    )
    {
        var prizes = grantedPrizes
            .SelectMany(payment => payment.All)
            .ToLookup(prize => prize.IsChest());
        return new(
            [
                .. prizes[false]
                    .GroupBy(prize => prize.Currency, prize => prize.Quantity)
                    .OrderBy(group => group.Key)
                    .Select(group => new CurrencyAmount(group.Key, group.Sum())),
                .. prizes[true].OrderBy(chest => chest.ChestType),
            ],
            [.. grantedPrizes.SelectMany(payment => payment._chests).OrderBy(chest => chest.Type)],
            placement
        );
    }

    /// <summary>What the economy calls this. Who has all skins of a kind gets the best chest.</summary>
    public static CurrencyAmount ResolvePrize(string currencyAmountId)
    {
        var prize = ChestsAdapter.ResolvePrize(currencyAmountId);
        return prize.IsSkin() && !Skins.IsSkinAvailable(prize.Currency)
            ? ResolvePrize(BestChestTapId)
            : prize;
    }

    /// <summary>Shows the wallet as it was before.</summary>
    public void ShowPreviousBalances()
    {
        Header?.Show(showPlus: false);
        Header?.FreezeShownBalances(_gains);
    }

    /// <summary>What the wallet holds already flies there.</summary>
    /// <param name="prizeCards">One for each prize, in their order.</param>
    public void FlyToHeader(IEnumerable<Element> prizeCards)
    {
        foreach (var (card, prize) in prizeCards.Zip(All))
            if (prize.IsNormalCurrency())
                Header?.AnimateGain(prize, card.Position);
    }

    /// <summary>Nobody shows them here. The home screen opens the chests, but does not count them.</summary>
    public void RecordChestsToOpenAtHome()
    {
        foreach (var (chest, _) in _chests)
            ChestsController.Count(chest, GetTrackingSources(Placement).Chest);
    }

    /// <param name="onClosed">Called when the last of them is closed.</param>
    public void OpenChests(Action onClosed) =>
        ServiceController
            .Get<ChestsController>()
            .OpenInSequence(_chests, GetTrackingSources(Placement).Chest, onClosed);

    /// <summary>Ends when the last of them is closed.</summary>
    public async Task OpenChests()
    {
        var areClosed = false;
        OpenChests(() => areClosed = true);
        await Wait.Until(() => areClosed);
    }

    static SkinModel? UnlockSkin(Currency token, Placement placement) =>
        Skins.GetFirstLockedSkinByToken(token) is { } skin
            ? Skins.UnlockSkinById(skin.Id, GetTrackingSources(placement).Skin)
            : null;

    /// <summary>What reports call those who give something.</summary>
    static (string Chest, string Skin) GetTrackingSources(Placement placement) =>
        placement switch
        {
            Placement.killtowin_event => ("kill_to_win", "KillToWin"),
            Placement.collect_to_win_prize => ("collect_to_win", "collect_to_win"),
            _ => ($"{placement}", $"{placement}"),
        };
}
