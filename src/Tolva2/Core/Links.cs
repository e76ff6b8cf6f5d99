using System.ComponentModel;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Core;

/// <summary>Opens pages in the player's browser, and new mails where the player writes them.</summary>
public static class Links
{
    /// <summary>Anything else could start a program or open a file as readily as a page.</summary>
    static readonly string[] Schemes = [Uri.UriSchemeHttp, Uri.UriSchemeHttps, Uri.UriSchemeMailto];

    /// <summary>Hands an address to the system; runs without a person put something harmless here.</summary>
    public static Action<Uri> Browser { get; set; } = OpenOutside;

    public static void Open(string? address)
    {
        if (string.IsNullOrWhiteSpace(address))
            return;
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && Schemes.Contains(uri.Scheme))
            Browser(uri);
        else
            Log.Warning($"'{address}' is no web address and was not opened");
    }

    /// <summary>Begins a mail; the player chooses who gets it.</summary>
    public static void WriteMail(string subject, string text) =>
        Open(
            $"{Uri.UriSchemeMailto}:?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(text)}"
        );

    /// <summary>Whether this is the address of a page.</summary>
    public static bool TryParse(string? address, [NotNullWhen(true)] out Uri? uri) =>
        Uri.TryCreate(address, UriKind.Absolute, out uri)
        && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);

    /// <summary>The address is an argument of a program that we know; no shell reads it.</summary>
    static void OpenOutside(Uri uri)
    {
        string[] opener =
            OperatingSystem.IsWindows() ? ["rundll32.exe", "url.dll,FileProtocolHandler"]
            : OperatingSystem.IsMacOS() ? ["open"]
            : ["xdg-open"];
        try
        {
            Process.Start(opener[0], [.. opener[1..], uri.AbsoluteUri]).Dispose();
        }
        catch (Exception e) when (e is Win32Exception or InvalidOperationException)
        {
            Log.Warning($"Nothing opened {uri}: {e.Message}");
        }
    }
}
