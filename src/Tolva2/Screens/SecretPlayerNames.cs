using Tolva2.Match;
using Tolva2.Skins;

namespace Tolva2.Screens;

/// <summary>Names that some players come upon, and the skins that they bring.</summary>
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

    /// <summary>Capitals, blanks and strokes make no difference.</summary>
    public static string? FindSecretSkinId(string playerName) =>
        Skins.GetValueOrDefault(
            string.Concat(playerName.Where(letter => !" ._-".Contains(letter))).ToLowerInvariant()
        );

    /// <summary>Whoever finds one in the middle of a match sees his skin at home.</summary>
    public static void UnlockSkinBySecretName(string playerName)
    {
        if (FindSecretSkinId(playerName) is { } skin)
            ServiceController
                .TryGet<SkinController>()
                ?.UnlockSkinById(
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
