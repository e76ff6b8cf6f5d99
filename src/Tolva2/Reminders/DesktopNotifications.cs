using System.ComponentModel;
using System.Diagnostics;

namespace Tolva2.Reminders;

/// <summary>Shows notifications of the operating system, outside the window of the game.</summary>
public static class DesktopNotifications
{
    const string NotifySendProgram = "notify-send";

    /// <summary>Shows a notification. Null if the operating system cannot show any. Tests replace this.</summary>
    public static Action<Reminder>? Send { get; set; } =
        IsNotifySendInstalled() ? SendWithNotifySend : null;

    static bool IsNotifySendInstalled() =>
        OperatingSystem.IsLinux()
        && (Environment.GetEnvironmentVariable("PATH") ?? "")
            .Split(Path.PathSeparator)
            .Any(folder => File.Exists(Path.Combine(folder, NotifySendProgram)));

    /// <summary>
    /// Shows a notification with the program notify-send. The texts are separate arguments, so that no part of them can run as a
    /// command.
    /// </summary>
    static void SendWithNotifySend(Reminder reminder)
    {
        try
        {
            Process
                .Start(
                    NotifySendProgram,
                    ["--app-name=Tolva 2", "--", reminder.Title, reminder.Body]
                )
                .Dispose();
        }
        catch (Exception e) when (e is Win32Exception or InvalidOperationException)
        {
            Log.Warning(
                $"The reminder '{reminder.Title}' cannot be shown on the desktop: {e.Message}"
            );
        }
    }
}
