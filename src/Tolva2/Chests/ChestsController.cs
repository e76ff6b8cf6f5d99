using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>
/// Saves the chests that the player wins, and opens them one after the other. The player gets the contents of each chest only
/// once, even if the chest is shown again.
/// </summary>
public sealed partial class ChestsController : IHomeScreenInterrupter, IDebuggable
{
    const string PendingKey = "ChestsPending";

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<EconomyController> _economy = new();
    readonly CachedService<PowersChestController> _powersChests = new();

    /// <summary>All chests whose contents the player has not got yet, including the open one. This list is saved.</summary>
    readonly List<Prize> _prizesToSave = [];
    readonly Queue<Opening> _openings = new();

    Opening? _current;

    /// <summary>Skin that the player got from the open chest, or null. A popup shows the skin after the chest.</summary>
    SkinModel? _newSkin;

    /// <summary>Hero that the player got from the open chest, or null. A popup shows the hero after the chest.</summary>
    CharacterModel? _newCharacter;
    int _lastId;

    public bool IsOpen => _current is not null;

    public Prize? CurrentPrize => _current?.Prize;

    /// <summary>
    /// The service that fills chests with cards for heroes. Null if heroes are disabled: chests then hold coins, gems or a skin.
    /// </summary>
    PowersChestController? PowersChests =>
        _powersChests.Get() is { ChestsHoldCards: true } chests ? chests : null;

    static Feature<ChestsConfig> Feature => FeatureManager.Configuration.Chests;

    public void OnServiceInitialize()
    {
        _prizesToSave.AddRange(TolvaStorage.GetJson<List<Prize>>(PendingKey) ?? []);
        _lastId = _prizesToSave.Select(prize => prize.Id).DefaultIfEmpty().Max();
        ServiceController.Get<TolvaDebugger>().Add(this, "Chests");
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

    /// <summary>Saves a new chest for later. Pass the result to Open, or else the home screen opens the chest.</summary>
    public Prize PreSave(ChestType type)
    {
        var prize = GeneratePrize(type);
        _prizesToSave.Add(prize);
        Save();
        return prize;
    }

    /// <summary>
    /// Saves a new chest that the home screen will open. It counts for the missions that the player has in the next frame: a new
    /// week may just be starting.
    /// </summary>
    public void SaveForHomeScreen(ChestType type, string source)
    {
        PreSave(type);
        DelayedCall.NextFrame(() => Count(type, source));
    }

    /// <summary>
    /// Opens a chest, after those that are open or waiting. If the amount is not a chest, only calls onCompleted.
    /// </summary>
    /// <param name="source">Where the player got the chest, for analytics.</param>
    /// <param name="onCompleted">Called once, when this chest is closed.</param>
    /// <param name="forcePrize">Result of <see cref="PreSave"/> if the chest was saved before, or null for a new chest.</param>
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

    /// <summary>Opens several chests one after the other, and then calls onCompleted. Missions count them as one chest.</summary>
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

    /// <summary>Opens a chest. The task ends when the chest is closed.</summary>
    public async Task OpenAsync(CurrencyAmount amount, string source, Prize? forcePrize = null)
    {
        var isClosed = false;
        Open(amount, source, () => isClosed = true, forcePrize);
        if (!isClosed)
            await Wait.Until(() => isClosed);
    }

    /// <summary>Saves that the player has seen the contents. If the chest is shown again, all its cards are visible.</summary>
    internal void MarkContentsSeen()
    {
        if (_current is { } opening)
            SetCurrentPrize(opening, opening.Prize with { State = 1 });
    }

    /// <summary>Gives the player the contents of the open chest, unless the player already got them.</summary>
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
                .Get<SkinController>()
                .UnlockSkinById(prize.Skin, "chests_skin", ignoreNotification: true);
    }

    /// <summary>Ends the open chest, shows the skin or hero that was in it, and then opens the next chest.</summary>
    internal void Close()
    {
        if (_current is not { } opening)
            return;
        var (skin, character) = (_newSkin, _newCharacter);
        _current = null;
        _newSkin = null;
        _newCharacter = null;
        if (skin is not null)
            ServiceController
                .Get<SkinNotificationController>()
                .ShowSkinUnlockedPopup(skin, () => Finish(opening));
        else if (character is not null)
            ShowDiscoveredCharacter(character, () => Finish(opening));
        else
            Finish(opening);
    }

    /// <summary>Shows a new hero in a popup, and calls onComplete when that popup is closed.</summary>
    internal void ShowDiscoveredCharacter(CharacterModel character, Action? onComplete = null)
    {
        if (_ui.Get().OpenPopup<CharacterDiscoveryScreenView>() is { } popup)
            popup.StartReveal(character, onComplete);
        else
            onComplete?.Invoke();
    }

    void Finish(Opening opening)
    {
        Safely.Run(opening.Completed, "The callback for a closed chest");
        ShowNextChest();
    }

    /// <summary>Stops showing chests, because their popup has closed. The home screen will open the saved ones again.</summary>
    internal void PostponeChests()
    {
        Opening[] left = [.. _current is null ? [] : (Opening[])[_current], .. _openings];
        _current = null;
        _newSkin = null;
        _newCharacter = null;
        _openings.Clear();
        foreach (var opening in left)
            Safely.Run(opening.Completed, "The callback for a closed chest");
    }

    /// <summary>Called on the home screen. Opens all saved chests, and returns true if there are any.</summary>
    public bool CheckAndShow()
    {
        if (!Feature.IsEnabled || _prizesToSave.Count == 0)
            return false;
        foreach (var prize in _prizesToSave)
            Enqueue(prize, onCompleted: null);
        ShowNextChest();
        return true;
    }

    /// <summary>Returns a new chest. Coins, gems and skin are chosen now, but cards only when the chest opens.</summary>
    Prize GeneratePrize(ChestType type) =>
        PowersChests is null
            ? Fill(++_lastId, type)
            : new(++_lastId, GetSavedName(type), Coins: 0, Gems: 0, Skin: "", State: 0);

    /// <summary>Chooses coins, gems or a skin for a chest that was saved without contents while chests held cards.</summary>
    Prize FillChestIfEmpty(Prize prize) =>
        PowersChests is null && prize is { Coins: 0, Gems: 0, Skin: "" }
            ? Fill(prize.Id, ChestsAdapter.ResolvePrize(prize.Chest))
            : prize;

    Prize Fill(int id, ChestType type)
    {
        var amounts = _economy.Get().GetTaps(GetContentAmountIds(type));
        var skin = type == ChestType.Skin ? PickSkinId(amounts) : "";
        // If the player already has all skins, the chest becomes one with gems.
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
            ? ServiceController.Get<SkinController>().GetRandomSkinByToken(token.Currency)?.Id ?? ""
            : "";

    static string[] GetContentAmountIds(ChestType type) =>
        type switch
        {
            ChestType.Skin => Feature.Config.Chest03Taps,
            ChestType.Gems => Feature.Config.Chest02Taps,
            _ => Feature.Config.Chest01Taps,
        };

    /// <summary>
    /// Counts a chest for missions and analytics. Open does this by itself. Call this method only for chests that the home screen
    /// will open, because <see cref="CheckAndShow"/> does not count them.
    /// </summary>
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
        var missions = ServiceController.Get<MissionProgressController>();
        missions.RegisterProgress(MissionMetrics.ChestOpens, 1);
        if (type is < ChestType.Common or > ChestType.LegendaryNewChar)
            return;
        missions.RegisterProgress(MissionMetrics.CharacterChests, 1);
        EventBus.FireCharacterChestOpened();
    }

    /// <summary>Adds a saved chest to the queue. If the chest is already open or in the queue, only adds the callback.</summary>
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

    /// <summary>Returns the popup of the previous chest or, if it is closed, a new one. Null if none can open.</summary>
    T? Popup<T>()
        where T : UIPopupView => _ui.Get().CurrentPopup as T ?? _ui.Get().OpenPopup<T>();

    /// <summary>Replaces a skin that the player has got elsewhere. If none is left, the chest becomes one with gems.</summary>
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

    /// <summary>Stores the open chest and its contents, which may have changed, and saves them.</summary>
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

    sealed record Opening(Prize Prize)
    {
        public Action? Completed { get; set; }
    }
}
