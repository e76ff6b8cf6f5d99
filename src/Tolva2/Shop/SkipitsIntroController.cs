using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>Gives the player their first tickets after some matches. A ticket replaces a wait of a few seconds.</summary>
public sealed class SkipitsIntroController : IHomeScreenInterrupter, ISaveStateDelegate
{
    const string RedeemedKey = "SK_Intro";
    const string StateName = "SkipItIntroState";

    public static bool HasBeenRedeemed
    {
        get => TolvaStorage.GetInt(RedeemedKey) == 1;
        set => TolvaStorage.SetInt(RedeemedKey, value ? 1 : 0);
    }

    static Feature<SkipItsConfig> Feature => FeatureManager.Configuration.SkipItsConfig;

    public void OnServiceInitialize() =>
        ServiceController
            .Get<SaveStateController>()
            .AddDelegate(nameof(SkipitsIntroController), this);

    /// <summary>Called on the home screen. Opens the popup with the tickets, unless the player already has some.</summary>
    public bool CheckAndShow()
    {
        if (
            !Feature.IsEnabled
            || HasBeenRedeemed
            || CurrenciesController.GetCurrency(Currency.SK) != 0
            || AnalyticsHelper.GetGameCount() < Feature.Config.FreeSkipItsAppearance
            || ServiceController.Get<UIController>().OpenPopup<SkipitsIntroPopupViewV2>()
                is not { } popup
        )
            return false;
        popup.ShowGift(ServiceController.Get<EconomyController>().GetTap(Feature.Config.IntroTap));
        return true;
    }

    /// <summary>Gives the tickets to the player, unless they have received them before.</summary>
    /// <param name="source">Object from which the tickets fly to the header.</param>
    public static void Claim(CurrencyAmount gift, SceneObject source)
    {
        if (HasBeenRedeemed)
            return;
        HasBeenRedeemed = TicketHint.AreTicketsExplained = true;
        CurrenciesController.AddCurrency(
            gift,
            Placement.skipits_introduction,
            hudOptions: CurrencyHudOptions.BurstParticles(source)
        );
    }

    public void ApplySaveState(SaveStateIds id) =>
        HasBeenRedeemed = id >= SaveStateIds.MediumProgression;

    public IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState() =>
        [new(StateName, HasBeenRedeemed)];

    public void ResetToValue(IReadOnlyDictionary<string, object> state)
    {
        if (state.TryGetValue(StateName, out var hasBeen))
            HasBeenRedeemed = Convert.ToBoolean(hasBeen);
    }
}
