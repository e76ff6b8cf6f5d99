using Tolva2.Characters;
using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Shop;

/// <summary>Offers a character to players who know characters with powers, and a skin to others.</summary>
public sealed class DynamicSpecialOfferController
    : AbstractSpecialOfferController,
        IDebuggable,
        IHomeScreenInterrupter
{
    protected override bool IsOfferEnabled => Config.IsEnabled;

    protected override bool CanShowImmediately => Config.CanShowImmediately;

    protected override EventId Button => EventId.DynamicSpecialOffer;

    protected override Keys StorageKeys =>
        new(
            "Zandor_DynamicSpecialOffer_LastOfferShownDate",
            "Zandor_DynamicSpecialOffer_LastOfferShowValueCount",
            "Zandor_DynamicSpecialOffer_Counter",
            "Zandor_DynamicSpecialOffer_Purchased"
        );

    protected override OfferRules Rules =>
        new(
            GetPlayerProgress(Config.FTAType),
            Config.FirstTimeAppearance,
            GetPlayerProgress(Config.IntervalType),
            Config.Interval,
            Config.Duration,
            Config.Taps
        );

    static DynamicSpecialOfferConfig Config =>
        FeatureManager.Configuration.DynamicSpecialOffer.Config;

    public override void OnServiceInitialize()
    {
        base.OnServiceInitialize();
        ServiceController.Get<TolvaDebugger>().Add(this, "Dynamic Special Offer");
    }

    public override void Dispose()
    {
        base.Dispose();
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Clear Offer Data", Clear);
        group.ButtonField("Generate New Offer", StartOffer);
        group.ButtonField("Generate and Force Show", () =>
        {
            StartOffer();
            Show(isOpenedByUser: true);
        });
    }

    protected override (CharacterModel? Character, SkinModel? Skin) ChooseOfferedCharacterOrSkin()
    {
        ZandorHalvex.LogCrashReportingMessage($"Offer {Counter} of {Config.EconomyPlacementId}");
        var characters = ServiceController.Get<CharactersManager>();
        if (!characters.CanShowPowers)
            return (null, ChooseNextLockedSkin(Config.Skins));
        var character = AdvanceToNextUnowned(
            Config.CharacterIds,
            characters.GetCharacterById,
            static character => character is { IsUnlocked: false }
        );
        return (character, character?.Skin);
    }

    void Clear()
    {
        var keys = StorageKeys;
        foreach (var key in (string[])[keys.StartDate, keys.Count, keys.Counter, keys.Purchased])
            TolvaStorage.DeleteKey(key);
    }

    static int GetPlayerProgress(int progressType) =>
        progressType switch
        {
            1 => ServiceController.Get<WorldJourneyAdapter>().TotalCountriesConqueredCount,
            2 => AnalyticsHelper.GetSessionCount(),
            _ => AnalyticsHelper.GetGameCount(),
        };
}
