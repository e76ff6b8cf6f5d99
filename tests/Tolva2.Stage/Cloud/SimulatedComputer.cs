using Tolva2.Cloud;

namespace Tolva2.Stage;

/// <summary>
/// One of several machines on which somebody plays with the same account: its disk, its clock, and the part of the game that saves.
/// Only one of them is on at a time.
/// </summary>
sealed class SimulatedComputer(FakeGameServer server, string folder, TimeSpan clockError)
{
    /// <summary>The longest that counts as one frame for whoever waits.</summary>
    const double FrameSeconds = 0.1;

    const float MaxStartSeconds = 60;

    DataSavingController _cloud = null!;
    byte[] _diskSnapshot = [];

    public bool IsOn { get; private set; }

    public bool IsLoggedIn => _cloud.IsLoggedIn;

    /// <summary>How long the last start waited for the server.</summary>
    public double StartupWaitSeconds { get; private set; }

    string PreferencesPath => Path.Combine(folder, "preferences");

    public void SwitchOn()
    {
        var now = server.GetUtcNow();
        GameLoop.Reset();
        Clock.SetUtc(now + clockError);
        server.GetUtcNow = () => Clock.UtcNow - clockError;
        Directory.CreateDirectory(folder);
        Preferences.Open(folder);
        TolvaStorage.Initialize();
        FeatureManager.Reset();
        FeatureManager.Configuration.DataSaving.Config.IsEnabled = true;
        PreferencesSaver.RegisterForUpdate();
        EventBus.GameReloadRequested += SaveAndSwitchOff;
        new SceneObject("Clock").Add(new TrustedTime());
        TrustedTime.ServerEndpoint = "the time";
        _cloud = new();
        IsOn = true;
        _cloud.Initialize();
        var begin = Clock.RealTime;
        while (!_cloud.IsReady && !_cloud.IsUnavailable && Clock.RealTime < begin + MaxStartSeconds)
            GameLoop.RunFrame(FrameSeconds);
        StartupWaitSeconds = Clock.RealTime - begin;
    }

    public void RunGame(float seconds)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end && IsOn; )
            GameLoop.RunFrame(FrameSeconds);
    }

    /// <summary>The player does something, so that what changes from now on is progress.</summary>
    public static void PressEnter()
    {
        Input.FeedKey(Key.Enter, isDown: true);
        Input.FeedKey(Key.Enter, isDown: false);
        GameLoop.RunFrame(FrameSeconds);
    }

    /// <summary>Time passes, while the game stands still.</summary>
    public static void AdvanceClock(TimeSpan time) => GameLoop.RunFrame(time.TotalSeconds);

    /// <summary>Remembers what the disk holds, for a loss of power in the moments that follow.</summary>
    public void TakeDiskSnapshot()
    {
        Preferences.SaveAndWait();
        _diskSnapshot = File.ReadAllBytes(PreferencesPath);
    }

    /// <summary>The player comes back to the game, which waited at home, where news are told.</summary>
    public void ReturnToGameWindow()
    {
        App.SetFocus(false);
        App.SetFocus(true);
        RunGame(2);
        _cloud.CheckAndShow();
    }

    public LinkResult LogIn(string email, AccountMergeOption choice)
    {
        _cloud.SetEmailCredentials(email, "the password");
        var login = _cloud.LoginAsync(_ => Task.FromResult(choice));
        while (!login.IsCompleted)
            GameLoop.RunFrame(FrameSeconds);
        return login.Result;
    }

    /// <summary>A part of what waits for the next start after a login cannot be read any more.</summary>
    public void DamageProgressChosenAtLogin() =>
        File.WriteAllText(Path.Combine(folder, "NakamaLocal", "CurrencyServerData.data"), "%");

    /// <summary>Ends the game in order; the last upload may still arrive.</summary>
    public void Quit()
    {
        App.RaiseQuitting();
        RunGame(2);
        Preferences.SaveAndWait();
        SwitchOff();
    }

    /// <summary>The game ends without a word. What was changed last may not be on the disk.</summary>
    public void Kill(bool losesLatestWrites)
    {
        SwitchOff();
        if (losesLatestWrites)
            File.WriteAllBytes(PreferencesPath, _diskSnapshot);
    }

    void SaveAndSwitchOff()
    {
        if (!IsOn)
            return;
        Preferences.SaveAndWait();
        SwitchOff();
    }

    void SwitchOff()
    {
        IsOn = false;
        _cloud.Dispose();
        EventBus.ResetAllEvents();
        Preferences.Close();
    }
}
