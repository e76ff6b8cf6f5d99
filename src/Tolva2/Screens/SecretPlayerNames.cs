using Tolva2.Skins;

namespace Tolva2.Screens;

/// <summary>Secret player names that unlock a skin when a player enters them.</summary>
static class SecretPlayerNames
{
    static readonly Dictionary<string, string> Skins = new()
    {
        ["crumb"] = "CRUMB",
        ["captaincrumb"] = "CRUMB",
        ["pickle"] = "PICKLE",
        ["ladypickle"] = "PICKLE",
        ["bumblewick"] = "BUMBLEWICK",
        ["snorkelmoss"] = "SNORKELMOSS",
    };

    /// <summary>Returns the skin for a secret name, or null. Ignores case, spaces, dots, hyphens and underscores.</summary>
    public static string? FindSecretSkinId(string playerName) =>
        Skins.GetValueOrDefault(
            string.Concat(playerName.Where(letter => !" ._-".Contains(letter))).ToLowerInvariant()
        );

    /// <summary>Unlocks the skin if the name is a secret one. During a match, the player is told only afterwards.</summary>
    public static void UnlockSkinBySecretName(string playerName)
    {
        if (FindSecretSkinId(playerName) is { } skin)
            ServiceController
                .Get<SkinController>()
                .UnlockSkinById(
                    skin,
                    "UA_hack",
                    setAsCurrent: true,
                    forceShowNotification: IGameModeController.Current is not { IsInGame: true },
                    additionalTrackingData: new Dictionary<string, object>
                    {
                        ["input"] = playerName,
                    }
                );
    }
}
