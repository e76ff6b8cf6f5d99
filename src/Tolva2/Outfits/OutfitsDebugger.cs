using Tolva2.Debugging;
using Tolva2.Skins;

namespace Tolva2.Outfits;

/// <summary>Debug menu that gives outfits to the player.</summary>
public sealed class OutfitsDebugger : IService, IDebuggable
{
    const int OutfitsPerPage = 6;

    readonly CachedService<SkinController> _skins = new();

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Outfits");

    public void DrawDebuggerMenu(FieldGroup group) =>
        group.ListField(
            "Give and put on",
            () => [.. Outfits.Select(MakeListItem)],
            OutfitsPerPage,
            UnlockAndWearOutfit
        );

    IEnumerable<SkinOutfitsPair> Outfits =>
        from skin in _skins.Get().AllSkinsIncludingNonPurchasable
        where skin.SkinOutfits.Count > 1
        from outfit in skin.SkinOutfits.Skip(1)
        select new SkinOutfitsPair(skin, outfit);

    static ListFieldItem MakeListItem(SkinOutfitsPair pair)
    {
        var (skin, outfit) = pair;
        return new(
            $"{skin.Title}: {outfit.Name}{(outfit.IsUnlocked ? " (✓)" : "")}",
            outfit.Id,
            () => outfit.Pictures.FullBody,
            outfit.Id
        );
    }

    void UnlockAndWearOutfit(string id)
    {
        var (skin, outfit) = Outfits.First(pair => pair.SkinOutfitData.Id == id);
        CharacterOutfitPersistentData.UnlockOutfit(id);
        skin.WearOutfit(outfit);
    }
}
