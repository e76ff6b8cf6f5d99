using Tolva2.Characters;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>
/// Keeps the chests that were won until they are claimed, and opens one after the other. Each is paid once, however often it
/// is shown.
/// </summary>
public sealed partial class ChestsController : IHomeScreenInterrupter, IDebuggable
{
    const string PendingKey = "ChestsPending";

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<EconomyController> _economy = new();
    readonly CachedService<PowersChestController> _powersChests = new();

    /// <summary>Won and not claimed yet; this is what is stored.</summary>
    readonly List<Prize> _prizesToSave = [];
    readonly Queue<Opening> _openings = new();

    Opening? _current;

    /// <summary>It came out of the chest on the screen, and is shown after it.</summary>
    SkinModel? _newSkin;

    /// <summary>The same for a character.</summary>
    CharacterModel? _newCharacter;
    int _lastId;

    /// <summary>Shows a character that came out of a chest, and calls back when that was seen.</summary>
    public Action<CharacterModel, Action>? ShowDiscoveredCharacter { get; set; }

    public bool IsOpen => _current is not null;

    public Prize? CurrentPrize => _current?.Prize;

    /// <summary>Once there are characters, every chest is one of cards.</summary>
    PowersChestController? PowersChests =>
        _powersChests.TryGet() is { ChestsHoldCards: true } chests ? chests : null;

    static Feature<ChestsConfig> Feature => FeatureManager.Configuration.Chests;

    public void OnServiceInitialize()
    {
        Load();
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Chests");
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        ChestType[] types = [ChestType.Coins, ChestType.Gems, ChestType.Skin];
        foreach (var type in types)
            group.ButtonField($"Get {type} Chest", () => Open(type, "debug"));
        group.ButtonField("Get 3 Chests in a row", () =>
            OpenInSequence([.. types.Select(type => (type, default(Prize)))], "debug")
        );
    }

    /// <summary>Draws what the chest holds and stores it, to be opened later.</summary>
    public Prize PreSave(ChestType type)
    {
        var prize = GeneratePrize(type);
        _prizesToSave.Add(prize);
        Save();
        return prize;
    }

    /// <summary>Opens a chest, now or after those that were there first.</summary>
    /// <param name="source">Who gives it.</param>
    /// <param name="onCompleted">Called once, when this chest is closed.</param>
    /// <param name="forcePrize">What was drawn for it before.</param>
    public void Open(
        CurrencyAmount amount,
        string source,
        Action? onCompleted = null,
        Prize? forcePrize = null
    )
    {
        if (amount.IsChest())
            Open(amount.ChestType, source, onCompleted, forcePrize);
        else
            onCompleted?.Invoke();
    }

    public void Open(
        ChestType type,
        string source,
        Action? onCompleted = null,
        Prize? forcePrize = null
    )
    {
        Count(type, source);
        Enqueue(forcePrize ?? PreSave(type), onCompleted);
        ShowNextChest();
    }

    /// <summary>Opens several chests in this order.</summary>
    public void OpenInSequence(
        IReadOnlyList<(ChestType Type, Prize? Prize)> chests,
        string source,
        Action? onCompleted = null
    )
    {
        if (chests.Count == 0)
        {
            onCompleted?.Invoke();
            return;
        }
        Count(chests[0].Type, source);
        for (var i = 0; i < chests.Count; i++)
            Enqueue(
                chests[i].Prize ?? PreSave(chests[i].Type),
                i == chests.Count - 1 ? onCompleted : null
            );
        ShowNextChest();
    }

    /// <summary>Ends when the chest is closed.</summary>
    public async Task OpenAsync(CurrencyAmount amount, string source, Prize? forcePrize = null)
    {
        var isClosed = false;
        Open(amount, source, () => isClosed = true, forcePrize);
        if (!isClosed)
            await Wait.Until(() => isClosed);
    }

    /// <summary>Everything in the chest was seen; should the game end now, only the claim is left.</summary>
    internal void MarkContentsSeen()
    {
        if (_current is { } opening)
            SetCurrentPrize(opening, opening.Prize with { State = 1 });
    }

    /// <summary>Gives the player what lies in the chest on the screen, unless that was done before.</summary>
    internal void Claim()
    {
        if (CurrentPrize is not { } prize || _prizesToSave.RemoveAll(p => p.Id == prize.Id) == 0)
            return;
        Save();
        if (PowersChests is not { } chests)
        {
            GrantPrize(prize);
            return;
        }
        var chest = chests.GetOrGenerateChest(prize);
        _newCharacter = chest.Characters.FirstOrDefault(entry => entry.IsNew)?.Character;
        chests.ApplyChest(chest);
    }

    void GrantPrize(Prize prize)
    {
        var placement = prize.Chest switch
        {
            ChestType.Skin => Placement.chests_skin,
            ChestType.Gems => Placement.chests_gem,
            _ => Placement.chests_coin,
        };
        CurrenciesController.AddCurrency(Currency.CO, prize.Coins, placement);
        if (prize.Chest is ChestType.Gems or ChestType.Skin)
            CurrenciesController.AddCurrency(Currency.GE, prize.Gems, placement);
        if (prize.Skin != "")
            _newSkin = ServiceController
                .TryGet<SkinController>()
                ?.UnlockSkinById(prize.Skin, "chests_skin", ignoreNotification: true);
    }

    /// <summary>The chest on the screen is done; the next one follows.</summary>
    internal void Close()
    {
        if (_current is not { } opening)
            return;
        var (skin, character) = (_newSkin, _newCharacter);
        (_current, _newSkin, _newCharacter) = (null, null, null);
        if (skin is not null)
            ServiceController
                .Get<SkinNotificationController>()
                .ShowSkinUnlockedPopup(skin, () => Finish(opening));
        else if (character is not null && ShowDiscoveredCharacter is { } show)
            show(character, () => Finish(opening));
        else
            Finish(opening);
    }

    void Finish(Opening opening)
    {
        Safely.Run(opening.Completed, "What follows a chest");
        ShowNextChest();
    }

    /// <summary>The chests cannot be seen any more. They stay stored and come again with the next home screen.</summary>
    internal void PostponeChests()
    {
        Opening[] left = [.. _current is null ? [] : (Opening[])[_current], .. _openings];
        _current = null;
        _openings.Clear();
        foreach (var opening in left)
            Safely.Run(opening.Completed, "What follows a chest");
    }

    /// <summary>Shows the chests that were won and not claimed; answers whether there are any.</summary>
    public bool CheckAndShow()
    {
        if (!Feature.IsEnabled || _prizesToSave.Count == 0)
            return false;
        foreach (var prize in _prizesToSave)
            Enqueue(prize, onCompleted: null);
        ShowNextChest();
        return true;
    }

    /// <summary>What a chest of cards holds is drawn when it is opened.</summary>
    Prize GeneratePrize(ChestType type) =>
        PowersChests is null
            ? Fill(++_lastId, type)
            : new(++_lastId, GetSavedName(type), Coins: 0, Gems: 0, Skin: "", State: 0);

    /// <summary>It was won for cards, but there are no characters any more; or its skin was all it held, and none is left.</summary>
    Prize FillChestIfEmpty(Prize prize) =>
        PowersChests is null && prize is { Coins: 0, Gems: 0, Skin: "" }
            ? Fill(prize.Id, ChestsAdapter.ResolvePrize(prize.Chest))
            : prize;

    Prize Fill(int id, ChestType type)
    {
        var amounts = _economy.Get().GetTaps(GetContentAmountIds(type));
        var skin = type == ChestType.Skin ? PickSkinId(amounts) : "";
        // Whoever has every skin is given a chest of gems.
        if (type == ChestType.Skin && skin == "")
            type = ChestType.Gems;
        return new(
            id,
            GetSavedName(type),
            Coins: GetQuantityInChest(Currency.CO),
            Gems: GetQuantityInChest(Currency.GE),
            skin,
            State: 0
        );

        int GetQuantityInChest(Currency currency) =>
            amounts.Find(amount => amount.Currency == currency).Quantity;
    }

    static string PickSkinId(List<CurrencyAmount> chestContent) =>
        chestContent.Find(amount => amount.IsSkin()) is { Quantity: > 0 } token
            ? ServiceController.TryGet<SkinController>()?.GetRandomSkinByToken(token.Currency)?.Id
                ?? ""
            : "";

    static string[] GetContentAmountIds(ChestType type) =>
        type switch
        {
            ChestType.Skin => Feature.Config.Chest03Taps,
            ChestType.Gems => Feature.Config.Chest02Taps,
            _ => Feature.Config.Chest01Taps,
        };

    /// <summary>For missions and reports. Who only stores a chest calls this, since the home screen also shows some that were counted.</summary>
    public static void Count(ChestType type, string source)
    {
        var name = type switch
        {
            ChestType.Coins => "chests_coin",
            ChestType.Gems => "chests_gem",
            ChestType.Skin => "chests_skin",
            _ => $"{type}",
        };
        TrackingHelper.TrackNewItem("chest", name, source);
        var missions = ServiceController.TryGet<MissionProgressController>();
        missions?.RegisterProgress(MissionMetrics.ChestOpens, 1);
        if (type is < ChestType.Common or > ChestType.LegendaryNewChar)
            return;
        missions?.RegisterProgress(MissionMetrics.CharacterChests, 1);
        EventBus.FireCharacterChestOpened();
    }

    /// <summary>A chest that is shown or waits already only takes the callback.</summary>
    void Enqueue(Prize prize, Action? onCompleted)
    {
        var known = _openings.Append(_current).FirstOrDefault(o => o?.Prize.Id == prize.Id);
        if (known is not null)
            known.Completed += onCompleted;
        else if (_prizesToSave.Exists(saved => saved.Id == prize.Id))
            _openings.Enqueue(new(prize) { Completed = onCompleted });
        else
            onCompleted?.Invoke();
    }

    void ShowNextChest()
    {
        if (IsOpen)
            return;
        if (!_openings.TryDequeue(out var opening))
        {
            if (_ui.Get().CurrentPopup is ChestPopupView popup)
                popup.Close();
            return;
        }
        SetCurrentPrize(opening, FillChestIfEmpty(ReplaceOwnedSkin(opening.Prize)));
        if (PowersChests is { } chests)
            ShowPowersChest(chests);
        else if (Popup<ChestsPopupView>() is { } popup)
            popup.ShowChest(CurrentPrize!);
        else
            PostponeChests();
    }

    void ShowPowersChest(PowersChestController chests)
    {
        var sequence =
            CurrentPrize!.Chest == ChestType.CommonFtue
                ? chests.FirstChestSequence
                : FtueChestSequenceType.Default;
        if (sequence >= FtueChestSequenceType.SkipToCharInfo)
        {
            Claim();
            if (sequence > FtueChestSequenceType.SkipToCharInfo)
                _newCharacter = null;
            Close();
        }
        else if (Popup<PowersChestPopupView>() is { } popup)
            popup.ShowChest(chests.GetOrGenerateChest(CurrentPrize), sequence);
        else
            PostponeChests();
    }

    /// <summary>The next chest comes into the popup of the one before.</summary>
    T? Popup<T>()
        where T : UIPopupView => _ui.Get().CurrentPopup as T ?? _ui.Get().OpenPopup<T>();

    /// <summary>Whoever got the skin elsewhere since it was drawn finds another one, or at least the gems.</summary>
    static Prize ReplaceOwnedSkin(Prize prize)
    {
        var skins = ServiceController.Get<SkinController>();
        if (prize.Skin == "" || !skins.IsSkinUnlocked(prize.Skin))
            return prize;
        return skins.GetRandomSkinByToken(Currency.SKIN_SPECIAL_TOKEN) is { } other
            ? prize with
            {
                Skin = other.Id,
            }
            : prize with
            {
                Skin = "",
                Type = GetSavedName(ChestType.Gems),
            };
    }

    /// <summary>The chest on the screen holds this.</summary>
    void SetCurrentPrize(Opening opening, Prize prize)
    {
        _current = opening with { Prize = prize };
        _prizesToSave[_prizesToSave.FindIndex(saved => saved.Id == prize.Id)] = prize;
        Save();
    }

    void Save()
    {
        TolvaStorage.SetString(PendingKey, Json.Serialize(_prizesToSave));
        TolvaStorage.Save();
    }

    void Load()
    {
        var text = TolvaStorage.GetString(PendingKey);
        if (text == "")
            return;
        if (!Json.TryParse<List<Prize>>(text, out var prizes))
        {
            Log.Error($"The chests that wait cannot be read: {text}");
            return;
        }
        _prizesToSave.AddRange(prizes);
        _lastId = prizes.Select(prize => prize.Id).DefaultIfEmpty().Max();
    }

    sealed record Opening(Prize Prize)
    {
        public Action? Completed { get; set; }
    }
}
