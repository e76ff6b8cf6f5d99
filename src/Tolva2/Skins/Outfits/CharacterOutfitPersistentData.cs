using Newtonsoft.Json;

namespace Tolva2.Skins;

/// <summary>Which outfits the player has, and what each skin wears.</summary>
public static class CharacterOutfitPersistentData
{
    public const string Key = "co_Outfits";

    /// <summary>Where a document that could not be read is put aside.</summary>
    public const string DamagedKey = Key + "_damaged";

    const string Empty = "{}";

    /// <summary>From which the document was read, or as which it was saved.</summary>
    static string _text = Empty;
    static CharacterOutfitJsonModel _document = new();

    public static int LastEndedOfferId
    {
        get => Document.LastEndedOfferId;
        set
        {
            Document.LastEndedOfferId = value;
            Save();
        }
    }

    /// <summary>What is stored now, whoever has changed it.</summary>
    static CharacterOutfitJsonModel Document
    {
        get
        {
            var text = TolvaStorage.GetString(Key, Empty);
            if (text != _text)
                (_text, _document) = (text, Read(text));
            return _document;
        }
    }

    public static void UnlockOutfit(string outfitId)
    {
        var unlocked = Document.UnlockedOutfits ??= [];
        if (!unlocked.Contains(outfitId))
            unlocked.Add(outfitId);
        Save();
    }

    public static void SetCurrentOutfit(string skinId, string outfitId)
    {
        if (HasUnlockedOutfit(outfitId))
            Document.CharacterOutfits[skinId] = new(outfitId);
        else
            Log.Warning($"Outfit {outfitId} is not unlocked for character {skinId}");
        Save();
    }

    public static string GetCurrentOutfit(string skinId) =>
        Document.CharacterOutfits.GetValueOrDefault(skinId)?.CurrentOutfit
        ?? SkinOutfitData.DefaultId;

    public static bool HasUnlockedOutfit(string? outfitId) =>
        outfitId is null or "" or SkinOutfitData.DefaultId
        || Document.UnlockedOutfits?.Contains(outfitId) == true;

    public static string? GetLastOfferedOutfit() => Document.LastOfferedOutfitId;

    public static void SetLastOfferedOutfit(string outfitId)
    {
        Document.LastOfferedOutfitId = outfitId;
        Save();
    }

    static void Save() => TolvaStorage.SetString(Key, _text = Json.Write(_document));

    static CharacterOutfitJsonModel Read(string text)
    {
        try
        {
            return Json.Read<CharacterOutfitJsonModel>(text) ?? new();
        }
        catch (JsonException e)
        {
            TolvaStorage.SetString(DamagedKey, text);
            Log.Error("The stored outfits are damaged and were put aside", e);
            return new();
        }
    }
}
