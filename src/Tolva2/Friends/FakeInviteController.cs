using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Friends;

/// <summary>
/// Gives a prize to players who invite five friends. The game cannot know whether an invitation arrives, so it counts each one
/// that the player copies or opens as a mail.
/// </summary>
public sealed class FakeInviteController : IHomeScreenInterrupter, IDisposable
{
    public const int RequiredInvites = 5;

    const string SkinKey = "FakeInviteSkin";

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<SkinController> _skins = new();

    /// <summary>Whether invitations are enabled and the player has not won the prize yet.</summary>
    public static bool IsRewardAvailable => Config.IsEnabled && !Data.HasBeenClaimed;

    public static FakeInviteDataModel Data => FakeInviteDataModel.Instance;

    /// <summary>Text of the invitation, with a link to the game.</summary>
    public static string InviteMessage =>
        $"{LocalizationManager.GetTranslation("InviteMessage")} {Config.Link}".TrimEnd();

    static FakeInviteConfig Config => FeatureManager.Configuration.FakeInvite.Config;

    public void OnServiceInitialize() => EventBus.GameStartedAllModes += AddGameCount;

    public void Dispose() => EventBus.GameStartedAllModes -= AddGameCount;

    /// <summary>Opens the popup for invitations, unless the player has already won the prize.</summary>
    /// <param name="autoOpened">Whether the game opens the popup without a click by the player.</param>
    public void ShowInvitePopup(bool autoOpened)
    {
        if (!IsRewardAvailable || _ui.Get().OpenPopup<FakeInvitePopupView>() is not { } popup)
            return;
        popup.WasOpenedAutomatically = autoOpened;
        TrackingHelper.TrackShow("fake_invite_popup");
    }

    /// <summary>Called on the home screen. Opens the popup once, after some matches, and returns whether it did so.</summary>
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

    /// <summary>Returns the prize for five invitations. If it is a skin, it stays the same until the player owns it.</summary>
    public Reward GetReward()
    {
        var amount = ChestsAdapter.ResolvePrize(Config.Tap);
        return new(amount, amount.IsSkin() ? GetOrPickRewardSkin(amount.Currency) : null);
    }

    /// <summary>Counts an invitation. After the fifth one, gives the prize to the player.</summary>
    /// <param name="hudOptions">How the header shows that the player has received the prize.</param>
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
