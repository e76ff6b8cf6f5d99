using System.ComponentModel;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Core;

/// <summary>Opens pages in the player's browser, and new mails where the player writes them.</summary>
public static class ExternalLinks
{
    /// <summary>Anything else could start a program or open a file as readily as a page.</summary>
    static readonly string[] AllowedSchemes =
    [
        Uri.UriSchemeHttp,
        Uri.UriSchemeHttps,
        Uri.UriSchemeMailto,
    ];

    /// <summary>How long the system's opener has to fail. If it still runs then, it has found a program.</summary>
    const float SecondsToFail = 0.5f;

    /// <summary>
    /// Hands an address to the system, and throws if no program opens it. Tests replace it, so that no browser opens.
    /// </summary>
    public static Func<Uri, Task> UriOpener { get; set; } = OpenWithDefaultApp;

    /// <summary>Returns whether a program opened the address.</summary>
    public static async Task<bool> Open(string? address)
    {
        if (string.IsNullOrWhiteSpace(address))
            return false;
        if (
            !Uri.TryCreate(address, UriKind.Absolute, out var uri)
            || !AllowedSchemes.Contains(uri.Scheme)
        )
        {
            Log.Warning($"'{address}' is no web address and was not opened");
            return false;
        }
        try
        {
            await UriOpener(uri);
            return true;
        }
        catch (Exception e) when (e is Win32Exception or InvalidOperationException)
        {
            Log.Warning($"Nothing opened {uri}: {e.Message}");
            return false;
        }
    }

    /// <summary>Begins a mail without a recipient. Returns whether a mail program opened.</summary>
    public static Task<bool> ComposeMail(string subject, string body) =>
        Open(
            $"{Uri.UriSchemeMailto}:?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}"
        );

    /// <summary>Whether this is the address of a page.</summary>
    public static bool TryParse(string? address, [NotNullWhen(true)] out Uri? uri) =>
        Uri.TryCreate(address, UriKind.Absolute, out uri)
        && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);

    /// <summary>The address is an argument of a program that we know; no shell reads it.</summary>
    static async Task OpenWithDefaultApp(Uri uri)
    {
        string[] opener =
            OperatingSystem.IsWindows() ? ["rundll32.exe", "url.dll,FileProtocolHandler"]
            : OperatingSystem.IsMacOS() ? ["open"]
            : ["xdg-open"];
        using var process = Process.Start(opener[0], [.. opener[1..], uri.AbsoluteUri]);
        var end = Clock.UnscaledTime + SecondsToFail;
        await Wait.Until(() => process.HasExited || Clock.UnscaledTime >= end);
        if (process.HasExited && process.ExitCode != 0)
            throw new InvalidOperationException($"{opener[0]} ended with {process.ExitCode}");
    }
}
