using System.ComponentModel;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Core;

/// <summary>Opens web pages in the player's browser, and new mails in the mail program.</summary>
public static class ExternalLinks
{
    /// <summary>Schemes of addresses that may be opened. Others could start a program or open a file.</summary>
    static readonly string[] AllowedSchemes =
    [
        Uri.UriSchemeHttp,
        Uri.UriSchemeHttps,
        Uri.UriSchemeMailto,
    ];

    /// <summary>How long to wait for an error after an address was opened. Without one, it counts as opened.</summary>
    const float SecondsToFail = 0.5f;

    /// <summary>Opens an address in the default program, or throws if there is none. Tests replace this function.</summary>
    public static Func<Uri, Task> UriOpener { get; set; } = OpenWithDefaultApp;

    /// <summary>Opens a web or mail address in the default program. Returns false if this fails.</summary>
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

    /// <summary>Opens a new mail without a recipient in the mail program. Returns false if this fails.</summary>
    public static Task<bool> ComposeMail(string subject, string body) =>
        Open(
            $"{Uri.UriSchemeMailto}:?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}"
        );

    /// <summary>Parses the address of a web page. Returns false for any other text.</summary>
    public static bool TryParse(string? address, [NotNullWhen(true)] out Uri? uri) =>
        Uri.TryCreate(address, UriKind.Absolute, out uri)
        && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);

    /// <summary>Starts the program directly and not through a shell, which could run commands from the address.</summary>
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
