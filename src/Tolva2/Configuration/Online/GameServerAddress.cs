using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Tolva2.Configuration;

public enum NakamaEnvironmentType
{
    Local = 0,
    Dev = 1,
    Staging = 2,
    Prod = 3,
}

/// <summary>Address of a game server, which stores accounts and the progress of players.</summary>
/// <param name="Address">URL of the server, such as "https://saves.example:7350".</param>
public sealed record GameServerAddress(
    NakamaEnvironmentType Type,
    [property: HttpsOrLocal, JsonRequired] string Address
)
{
    /// <summary>Tells the server which game is connecting. This key is not a secret.</summary>
    public string ServerKey { get; init; } = "defaultkey";
}

/// <summary>Requires a URL with HTTPS, or one on this computer, because the game sends login data there.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class HttpsOrLocalAttribute : ValidationAttribute
{
    public override bool IsValid(object? value) =>
        ExternalLinks.TryParse(value as string, out var uri)
        && (uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback);
}
