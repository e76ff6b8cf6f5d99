using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Stage;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.Cloud;

/// <summary>Tests for player accounts, with two computers of one player and a simulated game server.</summary>
[Trait(Program.Length, Program.Long)]
public sealed class AccountTests : FullGameTest
{
    const string EmailAddress = "noor@example.com";
    const string Password = "open sesame";

    /// <summary>Time in which changed progress is uploaded to the game server.</summary>
    const int UploadFrames = 25 * Second;

    readonly FakeGameServer _server = new();

    public AccountTests()
        : base(Path.Combine(AppContext.BaseDirectory, "with-accounts.json")) =>
        NakamaServer.ClientFactory = _server.NewClient;

    static DataSavingController Saving => ServiceController.Get<DataSavingController>();

    static long Coins
    {
        get => CurrenciesController.GetCurrency(Currency.CO);
        set => CurrenciesController.SetCurrency(Currency.CO, value);
    }

    [Fact]
    public void The_settings_have_no_account_button_if_no_game_server_is_configured()
    {
        NakamaServer.ClientFactory = null;
        PressEscape();
        RunFrames(Second);

        Assert.NotNull(UserInterface.Find("Languages"));
        Assert.Null(UserInterface.Find("OpenAccount"));
    }

    [Fact]
    public void Progress_made_on_one_computer_appears_on_another_one_with_the_same_account()
    {
        Coins = 500;
        SignIn();
        Coins = 700;
        RunFrames(UploadFrames);

        SwitchToComputer("home");
        SignIn();
        ChooseProgress("MyAccount");
        Assert.Equal(700, Coins);
        Coins = 900;
        RunFrames(UploadFrames);

        SwitchToComputer("");
        Assert.Equal(900, Coins);
        Assert.True(Saving.IsLoggedIn);
    }

    [Theory]
    [InlineData("MyAccount", true, 700, 700)]
    [InlineData("ThisComputer", true, 30, 30)]
    [InlineData("NoThanks", true, 30, 700)]
    [InlineData("MyAccount", false, 700, 700)]
    [InlineData("ThisComputer", false, 30, 30)]
    [InlineData("NoThanks", false, 30, 700)]
    public void A_player_who_signs_in_can_keep_the_progress_of_the_account_or_of_this_computer(
        string answer,
        bool serverMergesAccounts,
        int coinsHere,
        int coinsThere
    )
    {
        _server.SupportsAccountMerging = serverMergesAccounts;
        Coins = 700;
        SignIn();

        SwitchToComputer("home");
        Coins = 30;
        SignIn();
        ChooseProgress(answer);

        Assert.Equal(coinsHere, Coins);
        Assert.Equal(answer != "NoThanks", Saving.IsLoggedIn);
        Assert.Equal(1, _server.AccountCount);
        SwitchToComputer("home");
        Assert.Equal(coinsHere, Coins);
        SwitchToComputer("");
        Assert.Equal(coinsThere, Coins);
        Assert.True(Saving.IsLoggedIn);
    }

    /// <summary>
    /// Progress must not be mixed: a player who signs in on someone else's computer would take over their rank.
    /// </summary>
    [Fact]
    public void Choosing_the_progress_of_the_account_replaces_all_progress_on_this_computer()
    {
        const string shark = "UNLOCKED_SKIN_SHARK";
        CurrenciesController.SetCurrency(Currency.XP, 20);
        AnalyticsHelper.SetGameCount(5);
        SignIn();
        SwitchToComputer("home");
        CurrenciesController.SetCurrency(Currency.XP, 9000);
        AnalyticsHelper.SetGameCount(300);
        TolvaStorage.SetInt(shark, 1);

        SignIn();
        ChooseProgress("MyAccount");
        RunFrames(UploadFrames);

        for (var computers = 0; computers < 2; computers++)
        {
            Assert.Equal(
                (20, 5, false),
                (
                    CurrenciesController.GetCurrency(Currency.XP),
                    AnalyticsHelper.GetGameCount(),
                    TolvaStorage.HasKey(shark)
                )
            );
            SwitchToComputer("");
        }
    }

    [Theory]
    [InlineData("Link", "MyAccount", 700)]
    [InlineData("Link", "ThisComputer", 30)]
    [InlineData("MergeAccount", "MyAccount", 700)]
    [InlineData("MergeAccount", "ThisComputer", 30)]
    [InlineData(nameof(IGameServerClient.WriteStorageObjects), "ThisComputer", 30)]
    public void No_progress_is_lost_if_a_server_response_gets_lost_during_the_login(
        string callWithLostResponse,
        string answer,
        int coins
    )
    {
        Coins = 700;
        SignIn();
        SwitchToComputer("home");
        Coins = 30;
        var isLost = false;
        _server.GetCallOutcome = () =>
        {
            if (isLost || _server.CallNames[^1] != callWithLostResponse)
                return CallOutcome.Succeeds;
            isLost = true;
            return CallOutcome.ResponseLost;
        };

        for (var tries = 0; tries < 3 && !Saving.IsLoggedIn; tries++)
        {
            SignIn();
            if (UserInterface.Find(answer) is not null)
                ChooseProgress(answer);
            PressEscape();
            PressEscape();
        }

        Assert.True(isLost);
        Assert.Equal(coins, Coins);
        SwitchToComputer("");
        Assert.Equal((coins, true), (Coins, Saving.IsLoggedIn));
    }

    [Theory]
    [InlineData("{ \"_iIJ\": true, \"_pC\": [\"US\", \"MX\", \"CA\"] }", "3")]
    [InlineData("{ \"_iIJ\": false, \"_pC\": [\"US\", \"MX\", \"CA\"] }", "1")]
    [InlineData("[\"US\"]", "1", false)] // a save of the world map, which is not a list
    public void At_login_the_player_sees_how_many_countries_the_account_and_this_computer_each_have(
        string journey,
        string countries,
        bool isReadable = true
    )
    {
        var world = ServiceController.Get<WorldSimulationController>();
        world.SetCountryOwner(WorldAssets.Countries[0], world.LocalPlayer);
        world.Save();
        TolvaStorage.SetString(JourneyDataModel.JourneyDataKey, journey);
        SignIn();
        SwitchToComputer("home");

        SignIn();

        var shown = Scenes.FindComponents<DataSavingMergeAccountsView>()[0].Object.GetAll<Label>();
        Assert.Equal(["0", countries], shown.Select(label => label.Text).Where(t => t.Length == 1));
        if (!isReadable)
            ExpectError("cannot be counted");
    }

    [Fact]
    public void Changes_made_after_signing_out_do_not_reach_the_account()
    {
        Coins = 700;
        SignIn();

        // Signing in again without new progress must not ask which progress to keep.
        TapButtons("SignOut", "Accept");
        Assert.False(Saving.IsLoggedIn);
        PressEscape();
        PressEscape();
        SignIn();
        Assert.True(Saving.IsLoggedIn);

        TapButtons("SignOut", "Accept");
        Coins = 20;
        RunFrames(UploadFrames);

        Assert.False(Saving.IsLoggedIn);
        SwitchToComputer("home");
        SignIn();
        ChooseProgress("MyAccount");
        Assert.Equal(700, Coins);
    }

    [Fact]
    public void Deleting_an_account_resets_this_computer_but_keeps_the_progress_on_other_computers()
    {
        Coins = 700;
        SignIn();
        SwitchToComputer("home");
        SignIn();
        ChooseProgress("MyAccount");

        PressEscape();
        TapButtons("OpenAccount", "DeleteAccount", "Accept");
        RunFrames(5 * Second);

        Assert.Equal((0, false), (Coins, Saving.IsLoggedIn));
        Assert.Equal(0, _server.AccountCount);
        SwitchToComputer("");
        Assert.Equal((700, false), (Coins, Saving.IsLoggedIn));
        Assert.Equal(0, _server.AccountCount);
    }

    [Theory]
    [InlineData(true)] // the server deletes the account, but its response is lost
    [InlineData(false)] // the session has expired
    public void An_account_is_deleted_even_if_the_session_has_expired_or_the_server_response_is_lost(
        bool isAnswerLost
    )
    {
        Coins = 700;
        SignIn();
        if (isAnswerLost)
            _server.GetCallOutcome = () =>
                _server.CallNames[^1] == "DeleteAccount"
                    ? CallOutcome.ResponseLost
                    : CallOutcome.Succeeds;
        else
            _server.ExpireSessions();

        TapButtons("DeleteAccount", "Accept");
        RunFrames(5 * Second);

        Assert.Equal((0, false, 0), (Coins, Saving.IsLoggedIn, _server.AccountCount));
    }

    [Fact]
    public void The_Tab_key_moves_the_focus_from_the_email_field_to_the_password_field()
    {
        PressEscape();
        TapButtons("OpenAccount", "AccountEmail");
        Input.FeedText(EmailAddress);
        Type(Key.Tab);
        RunFrames();
        Input.FeedText(Password);
        Type(Key.Enter);
        RunFrames(2 * Second);

        Assert.True(Saving.IsLoggedIn);
    }

    [Fact]
    public void Signing_in_with_a_wrong_password_fails_and_changes_no_progress()
    {
        Coins = 700;
        SignIn();
        SwitchToComputer("home");
        Coins = 30;

        SignIn("guessed wrong");

        Assert.Equal((30, false), (Coins, Saving.IsLoggedIn));
        Assert.Equal(1, _server.AccountCount);
    }

    [Theory]
    [InlineData("guessed wrong", CallOutcome.Succeeds, "Wrong password for this address")]
    [InlineData(Password, CallOutcome.ServerError, "Try again later")]
    public void A_failed_login_is_blamed_on_the_password_only_if_the_password_is_wrong(
        string password,
        CallOutcome outcomeOfLogin,
        string message
    )
    {
        SignIn();
        SwitchToComputer("home");
        _server.GetCallOutcome = () =>
            _server.CallNames is [.., "Link", "LogIn"] ? outcomeOfLogin : CallOutcome.Succeeds;

        SignIn(password);

        Assert.Equal(message, UserInterface.Find("Toast")!.Object.GetInChildren<Label>()!.Text);
    }

    [Theory]
    [InlineData(CallOutcome.Succeeds, 0.5)]
    [InlineData(CallOutcome.Unreachable, 5.5)]
    [InlineData(CallOutcome.TimesOut, 5.5)]
    public void A_game_server_that_does_not_respond_delays_the_home_screen_by_5_seconds_at_most(
        CallOutcome outcome,
        double maxDelaySeconds
    )
    {
        Coins = 700;
        SignIn();
        RestartProgram();
        Start();
        var usual = Clock.RealTime;

        _server.GetCallOutcome = () => outcome;
        RestartProgram();
        Start();

        Assert.InRange(Clock.RealTime - usual, 0, maxDelaySeconds);
        Assert.Equal((700, true), (Coins, Saving.IsLoggedIn));
    }

    [Fact]
    public void The_game_start_waits_only_a_second_for_a_slow_time_server_and_sets_the_clock_later()
    {
        SignIn();
        var file = Path.Combine(TestFolder, "server.json");
        File.WriteAllText(
            file,
            """{ "DataSavingConfig": { "Servers": [{ "Type": "Prod", "Address": "https://a.b" }] } }"""
        );
        ConfigurationFiles = [.. ConfigurationFiles, file];
        var (send, answer) = (WebRequest.Send, new TaskCompletionSource<ServerResponse>());
        WebRequest.Send = (_, _) => answer.Task;
        RestartProgram();
        Start();
        Assert.InRange(Clock.RealTime, 0, 2.5);
        var clock = ServiceController.Get<ITimeController>();
        Assert.False(clock.IsSynced);

        answer.SetResult(new("""{"epoch_seconds": 1900000000}""", null, null));
        RunFrames(2);

        WebRequest.Send = send;
        Assert.InRange(clock.UtcNow.ToUnixSeconds(), 1_900_000_000, 1_900_000_010);
    }

    [Fact]
    public void Passwords_and_login_tokens_are_never_logged_or_saved_outside_the_file_for_secrets()
    {
        var reported = new List<string>();
        Action<LogEntry> log = entry => reported.Add($"{entry.Message} {entry.Exception}");
        Action<AnalyticsEvent> statistics = happened => reported.Add(Json.Serialize(happened));
        Log.Written += log;
        ZandorHalvex.EventTracked += statistics;
        SignIn();

        RestartProgram();
        Start();

        Log.Written -= log;
        ZandorHalvex.EventTracked -= statistics;
        Assert.NotEmpty(reported);
        string[] secrets =
        [
            Password,
            Secrets.Get("nakama.token"),
            Secrets.Get("nakama.login_state"),
        ];
        Assert.DoesNotContain("", secrets);
        Preferences.SaveAndWait();
        Assert.DoesNotContain(reported, text => secrets.Any(text.Contains));
        var files = Directory.GetFiles(TestFolder, "*", SearchOption.AllDirectories);
        Assert.Equal(
            [0, 1, 1],
            secrets.Select(secret => files.Count(file => File.ReadAllText(file).Contains(secret)))
        );
    }

    public override void Dispose()
    {
        NakamaServer.ClientFactory = null;
        base.Dispose();
    }

    void SwitchToComputer(string computerName)
    {
        RestartProgram(computerName);
        Start();
    }

    void SignIn(string password = Password)
    {
        PressEscape();
        TapButtons("OpenAccount", "AccountEmail");
        Input.FeedText(EmailAddress);
        Type(Key.Enter);
        RunFrames();
        Input.FeedText(password);
        Type(Key.Enter);
        RunFrames(2 * Second);
    }

    void ChooseProgress(string buttonName)
    {
        Tap(buttonName);
        RunFrames(5 * Second);
    }

    void TapButtons(params string[] buttonNames)
    {
        foreach (var name in buttonNames)
        {
            RunFrames(Second);
            Tap(name);
        }
        RunFrames(2 * Second);
    }
}
