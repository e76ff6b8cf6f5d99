using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Events;

/// <summary>
/// Prizes that the player already owns: amounts are in the wallet, and chests are saved until they are opened. This class only
/// shows them, so nothing is lost if the game closes before that.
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

    /// <summary>The skin that was unlocked, or null if there was none. The home screen presents it in a popup.</summary>
    public SkinModel? Skin { get; private init; }

    public Placement Placement { get; }

    static HeaderView Header => ServiceController.Get<HeaderView>();

    static SkinController Skins => ServiceController.Get<SkinController>();

    /// <summary>Gives the prizes to the player. Chests are saved, but not opened yet.</summary>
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

    /// <summary>Combines prizes that were granted one by one: the total of each currency, then all chests.</summary>
    public static GrantedPrizes Combine(
        IReadOnlyCollection<GrantedPrizes> grantedPrizes,
        Placement placement
    )
    {
        var prizes = grantedPrizes
            .SelectMany(granted => granted.All)
            .ToLookup(prize => prize.IsChest());
        return new(
            [
                .. prizes[false]
                    .GroupBy(prize => prize.Currency, prize => prize.Quantity)
                    .OrderBy(group => group.Key)
                    .Select(group => new CurrencyAmount(group.Key, group.Sum())),
                .. prizes[true].OrderBy(chest => chest.ChestType),
            ],
            [.. grantedPrizes.SelectMany(granted => granted._chests).OrderBy(chest => chest.Type)],
            placement
        );
    }

    /// <summary>Returns the amount with this id. If it is a skin and the player owns all of that kind, returns a chest.</summary>
    public static CurrencyAmount ResolvePrize(string currencyAmountId)
    {
        var prize = ChestsAdapter.ResolvePrize(currencyAmountId);
        return prize.IsSkin() && !Skins.IsSkinAvailable(prize.Currency)
            ? ResolvePrize(BestChestTapId)
            : prize;
    }

    /// <summary>Shows the balances in the header as they were before the player received the prizes.</summary>
    public void ShowPreviousBalances()
    {
        Header.Show(showPlus: false);
        Header.FreezeShownBalances(_gains);
    }

    /// <summary>Makes coins, gems and tickets fly from their cards to the header, where they are added to the balances.</summary>
    /// <param name="prizeCards">One card for each prize, in the same order.</param>
    public void FlyToHeader(IEnumerable<Element> prizeCards)
    {
        foreach (var (card, prize) in prizeCards.Zip(All))
            if (prize.IsNormalCurrency())
                Header?.AnimateGain(prize, card.Position);
    }

    /// <summary>
    /// Counts the chests for missions and analytics. Call this if the home screen opens them, because it does not count them.
    /// </summary>
    public void RecordChestsToOpenAtHome()
    {
        foreach (var (chest, _) in _chests)
            ChestsController.Count(chest, GetTrackingSources(Placement).Chest);
    }

    /// <summary>Opens the chests one after the other.</summary>
    /// <param name="onClosed">Called when the last chest is closed, or at once if there are no chests.</param>
    public void OpenChests(Action onClosed) =>
        ServiceController
            .Get<ChestsController>()
            .OpenInSequence(_chests, GetTrackingSources(Placement).Chest, onClosed);

    /// <summary>Opens the chests one after the other. The task ends when the last one is closed.</summary>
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

    /// <summary>Returns the names by which analytics know the source of a chest and of a skin.</summary>
    static (string Chest, string Skin) GetTrackingSources(Placement placement) =>
        placement switch
        {
            Placement.killtowin_event => ("kill_to_win", "KillToWin"),
            Placement.collect_to_win_prize => ("collect_to_win", "collect_to_win"),
            _ => ($"{placement}", $"{placement}"),
        };
}
