using Newtonsoft.Json;

namespace Tolva2.Skins;

/// <summary>Saves which outfits the player has, and which outfit each skin wears.</summary>
public static class CharacterOutfitPersistentData
{
    public const string Key = "co_Outfits";

    /// <summary>Key under which saved outfits are kept if they are damaged and cannot be read.</summary>
    public const string DamagedKey = Key + "_damaged";

    const string Empty = "{}";

    /// <summary>The JSON text of the outfits in <see cref="_savedOutfits"/>.</summary>
    static string _text = Empty;
    static CharacterOutfitJsonModel _savedOutfits = new();

    public static int LastEndedOfferId
    {
        get => SavedOutfits.LastEndedOfferId;
        set
        {
            SavedOutfits.LastEndedOfferId = value;
            Save();
        }
    }

    /// <summary>The saved outfits. They are read again if other code has changed the saved text.</summary>
    static CharacterOutfitJsonModel SavedOutfits
    {
        get
        {
            var text = TolvaStorage.GetString(Key, Empty);
            if (text != _text)
                (_text, _savedOutfits) = (text, ParseOutfits(text));
            return _savedOutfits;
        }
    }

    public static void UnlockOutfit(string outfitId)
    {
        var unlocked = SavedOutfits.UnlockedOutfits ??= [];
        if (!unlocked.Contains(outfitId))
            unlocked.Add(outfitId);
        Save();
    }

    public static void SetCurrentOutfit(string skinId, string outfitId)
    {
        if (HasUnlockedOutfit(outfitId))
            SavedOutfits.CharacterOutfits[skinId] = new(outfitId);
        else
            Log.Warning($"Outfit {outfitId} is not unlocked for character {skinId}");
        Save();
    }

    public static string GetCurrentOutfit(string skinId) =>
        SavedOutfits.CharacterOutfits.GetValueOrDefault(skinId)?.CurrentOutfit
        ?? SkinOutfitData.DefaultId;

    public static bool HasUnlockedOutfit(string? outfitId) =>
        outfitId is null or "" or SkinOutfitData.DefaultId
        || SavedOutfits.UnlockedOutfits?.Contains(outfitId) == true;

    public static string? GetLastOfferedOutfit() => SavedOutfits.LastOfferedOutfitId;

    public static void SetLastOfferedOutfit(string outfitId)
    {
        SavedOutfits.LastOfferedOutfitId = outfitId;
        Save();
    }

    static void Save() => TolvaStorage.SetString(Key, _text = Json.Serialize(_savedOutfits));

    static CharacterOutfitJsonModel ParseOutfits(string json)
    {
        try
        {
            return Json.Parse<CharacterOutfitJsonModel>(json) ?? new();
        }
        catch (JsonException e)
        {
            TolvaStorage.SetString(DamagedKey, json);
            Log.Error(
                $"The saved outfits are damaged and were moved to {DamagedKey}. The player starts without outfits",
                e
            );
            return new();
        }
    }
}
