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

/// <summary>Where a game server answers.</summary>
/// <param name="Address">Such as "https://saves.example:7350".</param>
public sealed record GameServerAddress(
    NakamaEnvironmentType Type,
    [property: HttpsOrLocal, JsonRequired] string Address
)
{
    /// <summary>Tells the server which game asks; no secret.</summary>
    public string ServerKey { get; init; } = "defaultkey";
}

/// <summary>What goes there opens accounts, so it is either written in cipher or does not leave this machine.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class HttpsOrLocalAttribute : ValidationAttribute
{
    public override bool IsValid(object? value) =>
        ExternalLinks.TryParse(value as string, out var uri)
        && (uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback);
}
