using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Friends;

/// <summary>
/// Gives a prize to whoever invites five friends. Nobody can tell whether an invitation arrives, so each one that is copied or
/// written counts.
/// </summary>
public sealed class FakeInviteController : IHomeScreenInterrupter, IDisposable
{
    public const int RequiredInvites = 5;

    const string SkinKey = "FakeInviteSkin";

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<SkinController> _skins = new();

    /// <summary>There is a prize to be had.</summary>
    public static bool IsRewardAvailable => Config.IsEnabled && !Data.HasBeenClaimed;

    public static FakeInviteDataModel Data => FakeInviteDataModel.Instance;

    /// <summary>What a friend reads.</summary>
    public static string InviteMessage =>
        $"{LocalizationManager.GetTranslation("InviteMessage")} {Config.Link}".TrimEnd();

    static FakeInviteConfig Config => FeatureManager.Configuration.FakeInvite.Config;

    public void OnServiceInitialize() => EventBus.GameStartedAllModes += AddGameCount;

    public void Dispose() => EventBus.GameStartedAllModes -= AddGameCount;

    /// <param name="autoOpened">The player did not ask for it.</param>
    public void ShowInvitePopup(bool autoOpened)
    {
        if (!IsRewardAvailable || _ui.Get().OpenPopup<FakeInvitePopupView>() is not { } popup)
            return;
        popup.WasOpenedAutomatically = autoOpened;
        TrackingHelper.TrackShow("fake_invite_popup");
    }

    /// <summary>Asks for friends once, after some matches; answers whether it did.</summary>
    public bool CheckAndShow()
    {
        if (
            !IsRewardAvailable
            || Data.HasShownAutomaticPrompt
            || Config.AutoShowAfterGames < 0
            || Data.GameCount < Config.AutoShowAfterGames
        )
            return false;
        Data.HasShownAutomaticPrompt = true;
        ShowInvitePopup(autoOpened: true);
        return true;
    }

    /// <summary>What five invitations bring: a skin stays the same until the player has it.</summary>
    public Reward GetReward()
    {
        var amount = ChestsAdapter.ResolvePrize(Config.Tap);
        return new(amount, amount.IsSkin() ? GetOrPickRewardSkin(amount.Currency) : null);
    }

    /// <summary>Counts an invitation. With the last one the prize belongs to the player.</summary>
    /// <param name="hudOptions">How it comes into the wallet.</param>
    public void AddInviteSentCount(CurrencyHudOptions hudOptions)
    {
        if (!IsRewardAvailable)
            return;
        TrackingHelper.TrackClick("fake_invite_share");
        Data.InviteSentCount++;
        if (Data.InviteSentCount < RequiredInvites)
            return;
        var reward = GetReward();
        Data.HasBeenClaimed = true;
        if (reward.Skin is { } skin)
            _skins.Get().UnlockSkinById(skin.Id, "FakeInvite", setAsCurrent: true);
        else
            CurrenciesController.AddCurrency(
                reward.Amount,
                Placement.invite_friends,
                hudOptions: hudOptions
            );
    }

    static void AddGameCount(GameMode mode)
    {
        if (IsRewardAvailable && !Data.HasShownAutomaticPrompt)
            Data.GameCount++;
    }

    SkinModel? GetOrPickRewardSkin(Currency skinToken)
    {
        var id = TolvaStorage.GetString(SkinKey);
        if (id != "" && _skins.Get().GetSkinById(id) is { IsLocked: true } known)
            return known;
        var skin = _skins.Get().GetRandomSkinByToken(skinToken);
        TolvaStorage.SetString(SkinKey, skin?.Id ?? "");
        return skin;
    }
}
