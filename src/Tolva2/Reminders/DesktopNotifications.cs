using System.ComponentModel;
using System.Diagnostics;

namespace Tolva2.Reminders;

/// <summary>The messages that a desktop shows at its edge.</summary>
public static class DesktopNotifications
{
    const string Program = "notify-send";

    /// <summary>Shows one; null where the desktop has none. Runs without a person put something harmless here.</summary>
    public static Action<Reminder>? Send { get; set; } =
        IsNotifySendInstalled() ? SendWithNotifySend : null;

    static bool IsNotifySendInstalled() =>
        OperatingSystem.IsLinux()
        && (Environment.GetEnvironmentVariable("PATH") ?? "")
            .Split(Path.PathSeparator)
            .Any(folder => File.Exists(Path.Combine(folder, Program)));

    /// <summary>The words are arguments, so that nothing in them is taken for a command.</summary>
    static void SendWithNotifySend(Reminder reminder)
    {
        try
        {
            Process
                .Start(Program, ["--app-name=Tolva 2", "--", reminder.Title, reminder.Body])
                .Dispose();
        }
        catch (Exception e) when (e is Win32Exception or InvalidOperationException)
        {
            Log.Warning($"The desktop does not show '{reminder.Title}': {e.Message}");
        }
    }
}
