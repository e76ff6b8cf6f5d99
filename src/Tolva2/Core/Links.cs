using System.ComponentModel;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Core;

/// <summary>Opens pages in the player's browser.</summary>
public static class Links
{
    /// <summary>Hands an address to the system; runs without a person put something harmless here.</summary>
    public static Action<Uri> Browser { get; set; } = OpenInBrowser;

    /// <summary>
    /// Opens an absolute web address. Anything else is refused, since the system would start a program or open a file as
    /// readily as a page.
    /// </summary>
    public static void Open(string? address)
    {
        if (string.IsNullOrWhiteSpace(address))
            return;
        if (!TryParse(address, out var uri))
        {
            Log.Warning($"'{address}' is no web address and was not opened");
            return;
        }
        Browser(uri);
    }

    public static bool TryParse(string? address, [NotNullWhen(true)] out Uri? uri) =>
        Uri.TryCreate(address, UriKind.Absolute, out uri)
        && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);

    static void OpenInBrowser(Uri uri)
    {
        try
        {
            Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true });
        }
        catch (Exception e) when (e is Win32Exception or InvalidOperationException)
        {
            Log.Warning($"No browser opened {uri}: {e.Message}");
        }
    }
}
