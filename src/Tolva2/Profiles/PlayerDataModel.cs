using Tolva2.Sdk;

namespace Tolva2.Profiles;

/// <summary>The player's saved name and profile picture.</summary>
public sealed class PlayerDataModel : AbstractDataModel<PlayerDataModel>
{
    public const string PLAYER_NAME_KEY = "PLAYER_PREFS_PLAYER_NAME";
    const string PictureKey = "WorldV3.picPath";

    protected override string KeyPrefix => "PlayerProfile";

    /// <summary>The player's name, or "You" in the language of the game if they have not entered one.</summary>
    public string LocalPlayerName
    {
        get => GetString(PLAYER_NAME_KEY) is { Length: > 0 } name ? name : DefaultPlayerName;
        set => SetString(PLAYER_NAME_KEY, string.IsNullOrWhiteSpace(value) ? "" : value);
    }

    /// <summary>The player's picture as a PNG file in Base64, not its path. Empty if they have none.</summary>
    public string LocalPlayerPicturePath
    {
        get => GetString(PictureKey);
        set => SetString(PictureKey, value);
    }

    static string DefaultPlayerName =>
        LocalizationManager.GetTranslation("You") is var name && string.IsNullOrWhiteSpace(name)
            ? "You"
            : name;
}
