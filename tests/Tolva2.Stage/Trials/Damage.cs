using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>Random damage to a saved state or its configuration file.</summary>
sealed class Damage
{
    public const string Configuration = "configuration.json";

    const string State = "preferences";
    const string PreviousState = "preferences.previous";

    /// <summary>Values that the game reads later than at its start, or whose damage does not matter.</summary>
    static readonly string[] KeyPrefixesReadLater =
    [
        "Shop.Taken.",
        "SkinShopV2_unlockTime_",
        "Tolva2.XPRoad.CachedTopPlayers",
        "Zandor_BattleRoyale_CachedTopPlayers",
        "Zandor_DynamicSpecialOffer_LastOfferShownDate",
        "Zandor_UserQuality_UserQuality.DayTierSent",
        "cp_deal_nt_",
        "cp_offer_time",
        "spm_daily_prev_picks",
        "spm_season_prev_picks",
        "spm_weekly_prev_picks",
    ];

    const string Country = "Zandor_WorldV3_CurrentCountryCode";
    const int MaxChangedBytes = 5;

    readonly string _folder;
    readonly Random _random;
    readonly string _text;

    public Damage(string folder, Random random)
    {
        (_folder, _random) = (folder, random);
        _text = random.Next(10) switch
        {
            0 => DamageFile(State),
            1 => $"{DamageFile(State)} and {DamageFile(PreviousState)}",
            2 => DamageFile(Configuration),
            3 => DamageSavedNumberAndDescribe(),
            _ => DamageSavedTextAndDescribe(),
        };
        IsWholeSaveLost = _text.Contains(PreviousState);
        MustBeLogged |= _text.StartsWith(State);
    }

    /// <summary>Key of the damaged value, or null if a whole file is damaged.</summary>
    public string? Key { get; private set; }

    public bool IsWholeSaveLost { get; }

    /// <summary>Whether the game must log the damage. Some damage looks like a valid value, which nobody can notice.</summary>
    public bool MustBeLogged { get; private set; }

    public override string ToString() => _text;

    string DamageFile(string fileName)
    {
        var path = Path.Combine(_folder, fileName);
        File.WriteAllBytes(path, DamageBytes(File.ReadAllBytes(path)));
        return fileName;
    }

    /// <summary>Damages a random text within the saved state, and saves it in a valid file. Returns a description.</summary>
    string DamageSavedTextAndDescribe()
    {
        Preferences.Open(_folder);
        var keys = Preferences.Keys.Where(key => Preferences.GetString(key).Length > 1).ToArray();
        Key = keys[_random.Next(keys.Length)];
        var original = Preferences.GetString(Key);
        var damaged = Encoding.UTF8.GetString(DamageBytes(Encoding.UTF8.GetBytes(original)));
        MustBeLogged =
            damaged != ""
            && !KeyPrefixesReadLater.Any(Key.StartsWith)
            && (
                (IsJsonDocument(original) && !IsJsonDocument(damaged))
                || (long.TryParse(original, out _) && !long.TryParse(damaged, out _))
                || (Key == Country && !IsCountryCode(damaged))
            );
        Preferences.Set(Key, damaged);
        Preferences.SaveAndWait();
        return $"{Key} as '{damaged}'";
    }

    string DamageSavedNumberAndDescribe()
    {
        Preferences.Open(_folder);
        var keys = Preferences.Keys.Where(key => Preferences.GetInt(key) != 0).ToArray();
        Key = keys[_random.Next(keys.Length)];
        var damaged = Preferences.GetInt(Key) ^ (1 << _random.Next(32));
        Preferences.Set(Key, damaged);
        Preferences.SaveAndWait();
        return $"{Key} as {damaged}";
    }

    /// <summary>Cuts off the end, or changes up to five bytes.</summary>
    byte[] DamageBytes(byte[] bytes)
    {
        if (_random.Next(2) == 0)
            return bytes[.._random.Next(bytes.Length)];
        for (var i = _random.Next(MaxChangedBytes); i >= 0; i--)
            bytes[_random.Next(bytes.Length)] ^= (byte)_random.Next(1, 256);
        return bytes;
    }

    static bool IsCountryCode(string code) =>
        WorldAssets.Countries.Any(country =>
            country.Code.Equals(code, StringComparison.OrdinalIgnoreCase)
        );

    static bool IsJsonDocument(string text)
    {
        try
        {
            return JToken.Parse(text) is JContainer;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
