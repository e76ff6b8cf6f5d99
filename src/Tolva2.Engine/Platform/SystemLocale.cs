using System.Runtime.InteropServices;
using System.Text;

namespace Tolva2.Engine;

/// <summary>
/// The language and country set in the operating system. CultureInfo does not know them, because the game runs with the invariant
/// culture.
/// </summary>
public static partial class SystemLocale
{
    const int MaxNameLength = 128;
    const uint Utf8 = 0x08000100;

    /// <summary>Code of two or three small letters, such as "de", or an empty string if the language is unknown.</summary>
    public static string Language { get; }

    /// <summary>Code of two capital letters, such as "AT", or an empty string if the country is unknown.</summary>
    public static string Country { get; }

    static SystemLocale() => (Language, Country) = Parse(ReadLocaleName());

    /// <summary>Reads language and country from names such as "de_AT.UTF-8" and "zh-Hans-CN".</summary>
    internal static (string Language, string Country) Parse(string name)
    {
        var parts = name.Split('.', '@')[0].Split('_', '-');
        if (parts[0].Length is not (2 or 3))
            return ("", "");
        var country = parts.Skip(1).FirstOrDefault(part => part.Length == 2) ?? "";
        return (parts[0].ToLowerInvariant(), country.ToUpperInvariant());
    }

    static string ReadLocaleName()
    {
        try
        {
            return OperatingSystem.IsWindows() ? ReadFromWindows()
                : OperatingSystem.IsMacOS() ? ReadFromMac()
                : ReadFromEnvironment();
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Warning($"The system does not tell its language: {e.Message}");
            return "";
        }
    }

    static string ReadFromEnvironment() =>
        new[] { "LC_ALL", "LC_MESSAGES", "LANG" }
            .Select(Environment.GetEnvironmentVariable)
            .FirstOrDefault(value => !string.IsNullOrEmpty(value))
        ?? "";

    /// <summary>Combines the display language of Windows with the region for dates and numbers, which often differ.</summary>
    static string ReadFromWindows()
    {
        var spoken = new char[MaxNameLength];
        var region = new char[MaxNameLength];
        if (
            LCIDToLocaleName(GetUserDefaultUILanguage(), spoken, MaxNameLength, 0) == 0
            || GetUserDefaultLocaleName(region, MaxNameLength) == 0
        )
            return "";
        return $"{Parse(TrimNullCharacters(spoken)).Language}-{Parse(TrimNullCharacters(region)).Country}";

        static string TrimNullCharacters(char[] name) => new string(name).TrimEnd('\0');
    }

    static string ReadFromMac()
    {
        var locale = CFLocaleCopyCurrent();
        var name = new byte[MaxNameLength];
        var isRead = CFStringGetCString(CFLocaleGetIdentifier(locale), name, MaxNameLength, Utf8);
        CFRelease(locale);
        return isRead ? Encoding.UTF8.GetString(name).TrimEnd('\0') : "";
    }

    [LibraryImport("kernel32")]
    private static partial ushort GetUserDefaultUILanguage();

    [LibraryImport("kernel32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int LCIDToLocaleName(
        uint locale,
        [Out] char[] name,
        int length,
        uint options
    );

    [LibraryImport("kernel32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int GetUserDefaultLocaleName([Out] char[] name, int length);

    [LibraryImport("/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation")]
    private static partial nint CFLocaleCopyCurrent();

    [LibraryImport("/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation")]
    private static partial nint CFLocaleGetIdentifier(nint locale);

    [LibraryImport("/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation")]
    [return: MarshalAs(UnmanagedType.U1)]
    private static partial bool CFStringGetCString(
        nint text,
        [Out] byte[] buffer,
        nint length,
        uint encoding
    );

    [LibraryImport("/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation")]
    private static partial void CFRelease(nint thing);
}
