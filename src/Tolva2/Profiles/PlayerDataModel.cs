using Tolva2.Sdk;

namespace Tolva2.Profiles;

/// <summary>How the player appears in the game.</summary>
public sealed class PlayerDataModel : AbstractDataModel<PlayerDataModel>
{
    public const string PLAYER_NAME_KEY = "PLAYER_PREFS_PLAYER_NAME";
    const string PictureKey = "WorldV3.picPath";

    protected override string KeyPrefix => "PlayerProfile";

    /// <summary>Never blank: who gives no name is "You", in whatever language the game speaks.</summary>
    public string LocalPlayerName
    {
        get => GetString(PLAYER_NAME_KEY) is { Length: > 0 } name ? name : DefaultPlayerName;
        set => SetString(PLAYER_NAME_KEY, string.IsNullOrWhiteSpace(value) ? "" : value);
    }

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
