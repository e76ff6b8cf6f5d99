using Tolva2.Cloud;

namespace Tolva2.Stage;

/// <summary>
/// One of several computers on which a player uses the same account. Each has its own disk and clock, and runs the part of the
/// game that saves. Only one of them can be on at a time.
/// </summary>
sealed class SimulatedComputer(FakeGameServer server, string folder, TimeSpan clockError)
{
    /// <summary>Length of a simulated frame. The game's clock counts no frame as longer than this.</summary>
    const double FrameSeconds = 0.1;

    const float MaxStartSeconds = 60;

    DataSavingController _cloud = null!;
    byte[] _diskSnapshot = [];

    public bool IsOn { get; private set; }

    public bool IsLoggedIn => _cloud.IsLoggedIn;

    /// <summary>How long the game has waited for the server at its last start.</summary>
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

    /// <summary>Presses Enter. Only after a key press does the game count changes as the player's progress.</summary>
    public static void PressEnter()
    {
        Input.FeedKey(Key.Enter, isDown: true);
        Input.FeedKey(Key.Enter, isDown: false);
        GameLoop.RunFrame(FrameSeconds);
    }

    /// <summary>Lets this much time pass within a single frame, as if the computer had slept.</summary>
    public static void AdvanceClock(TimeSpan time) => GameLoop.RunFrame(time.TotalSeconds);

    /// <summary>Remembers the saved state, so that <see cref="Kill"/> can undo everything saved afterwards.</summary>
    public void TakeDiskSnapshot()
    {
        Preferences.SaveAndWait();
        _diskSnapshot = File.ReadAllBytes(PreferencesPath);
    }

    /// <summary>
    /// Simulates that the player returns to the game window. If the server has newer progress, the game asks for a restart, which
    /// switches this computer off.
    /// </summary>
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

    /// <summary>Damages some of the progress that the player has chosen at login and that the next start will load.</summary>
    public void DamageProgressChosenAtLogin() =>
        File.WriteAllText(Path.Combine(folder, "NakamaLocal", "CurrencyServerData.data"), "%");

    /// <summary>Quits the game normally, with some time to finish its last upload.</summary>
    public void Quit()
    {
        App.RaiseQuitting();
        RunGame(2);
        Preferences.SaveAndWait();
        SwitchOff();
    }

    /// <summary>Ends the game without notice, as in a crash or power cut. The latest changes on the disk may be lost.</summary>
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
