using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Stage;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.Cloud;

/// <summary>Two computers of one player, and a game server.</summary>
[Trait(Program.Length, Program.Long)]
public sealed class AccountTests : MenuTest
{
    const string Address = "noor@example.com";
    const string Password = "open sesame";

    /// <summary>Until what changed has arrived at the server.</summary>
    const int Upload = 25 * Second;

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
    public void Without_a_server_there_is_nothing_to_sign_in_to()
    {
        NakamaServer.ClientFactory = null;
        PressEscape();
        Run(Second);

        Assert.NotNull(UserInterface.Find("Languages"));
        Assert.Null(UserInterface.Find("OpenAccount"));
    }

    [Fact]
    public void Progress_of_one_computer_appears_on_the_other()
    {
        Coins = 500;
        SignIn();
        Coins = 700;
        Run(Upload);

        SitDownAt("home");
        SignIn();
        Answer("MyAccount");
        Assert.Equal(700, Coins);
        Coins = 900;
        Run(Upload);

        SitDownAt("");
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
    public void The_player_chooses_between_two_progresses(
        string answer,
        bool serverMergesAccounts,
        int coinsHere,
        int coinsThere
    )
    {
        _server.MergesAccounts = serverMergesAccounts;
        Coins = 700;
        SignIn();

        SitDownAt("home");
        Coins = 30;
        SignIn();
        Answer(answer);

        Assert.Equal(coinsHere, Coins);
        Assert.Equal(answer != "NoThanks", Saving.IsLoggedIn);
        Assert.Equal(1, _server.AccountCount);
        SitDownAt("home");
        Assert.Equal(coinsHere, Coins);
        SitDownAt("");
        Assert.Equal(coinsThere, Coins);
        Assert.True(Saving.IsLoggedIn);
    }

    /// <summary>Whoever signs in at a relative's computer does not take his rank home.</summary>
    [Fact]
    public void The_chosen_progress_takes_the_place_of_the_other_whole()
    {
        const string shark = "UNLOCKED_SKIN_SHARK";
        CurrenciesController.SetCurrency(Currency.XP, 20);
        AnalyticsHelper.SetGameCount(5);
        SignIn();
        SitDownAt("home");
        CurrenciesController.SetCurrency(Currency.XP, 9000);
        AnalyticsHelper.SetGameCount(300);
        TolvaStorage.SetInt(shark, 1);

        SignIn();
        Answer("MyAccount");
        Run(Upload);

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
            SitDownAt("");
        }
    }

    [Theory]
    [InlineData("Link", "MyAccount", 700)]
    [InlineData("Link", "ThisComputer", 30)]
    [InlineData("MergeAccount", "MyAccount", 700)]
    [InlineData("MergeAccount", "ThisComputer", 30)]
    [InlineData("Write", "ThisComputer", 30)]
    public void A_lost_answer_during_the_login_costs_nobody_the_progress(
        string call,
        string answer,
        int coins
    )
    {
        Coins = 700;
        SignIn();
        SitDownAt("home");
        Coins = 30;
        var isLost = false;
        _server.GetCallOutcome = () =>
        {
            if (isLost || _server.Calls[^1] != call)
                return CallOutcome.Succeeds;
            isLost = true;
            return CallOutcome.ResponseLost;
        };

        for (var tries = 0; tries < 3 && !Saving.IsLoggedIn; tries++)
        {
            SignIn();
            if (UserInterface.Find(answer) is not null)
                Answer(answer);
            PressEscape();
            PressEscape();
        }

        Assert.True(isLost);
        Assert.Equal(coins, Coins);
        SitDownAt("");
        Assert.Equal((coins, true), (Coins, Saving.IsLoggedIn));
    }

    [Theory]
    [InlineData("{ \"_iIJ\": true, \"_pC\": [\"US\", \"MX\", \"CA\"] }", "3")]
    [InlineData("{ \"_iIJ\": false, \"_pC\": [\"US\", \"MX\", \"CA\"] }", "1")]
    [InlineData("[\"US\"]", "1", false)] // of the map
    public void The_choice_shows_the_countries_of_both_sides(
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
        SitDownAt("home");

        SignIn();

        var shown = Scenes.FindComponents<DataSavingMergeAccountsView>()[0].Object.GetAll<Label>();
        Assert.Equal(["0", countries], shown.Select(label => label.Text).Where(t => t.Length == 1));
        if (!isReadable)
            ExpectError("cannot be counted");
    }

    [Fact]
    public void Who_signs_out_keeps_the_progress_on_both_sides()
    {
        Coins = 700;
        SignIn();

        // Who comes back at once is asked nothing.
        Press("SignOut", "Accept");
        Assert.False(Saving.IsLoggedIn);
        PressEscape();
        PressEscape();
        SignIn();
        Assert.True(Saving.IsLoggedIn);

        Press("SignOut", "Accept");
        Coins = 20;
        Run(Upload);

        Assert.False(Saving.IsLoggedIn);
        SitDownAt("home");
        SignIn();
        Answer("MyAccount");
        Assert.Equal(700, Coins);
    }

    [Fact]
    public void Who_deletes_the_account_starts_anew_and_the_other_computer_goes_on_without_it()
    {
        Coins = 700;
        SignIn();
        SitDownAt("home");
        SignIn();
        Answer("MyAccount");

        PressEscape();
        Press("OpenAccount", "DeleteAccount", "Accept");
        Run(5 * Second);

        Assert.Equal((0, false), (Coins, Saving.IsLoggedIn));
        Assert.Equal(0, _server.AccountCount);
        SitDownAt("");
        Assert.Equal((700, false), (Coins, Saving.IsLoggedIn));
        Assert.Equal(0, _server.AccountCount);
    }

    [Theory]
    [InlineData(true)] // the server has done it, and nobody heard
    [InlineData(false)] // the session had ended
    public void A_deletion_is_finished_whatever_went_wrong_before(bool isAnswerLost)
    {
        Coins = 700;
        SignIn();
        if (isAnswerLost)
            _server.GetCallOutcome = () =>
                _server.Calls[^1] == "DeleteAccount"
                    ? CallOutcome.ResponseLost
                    : CallOutcome.Succeeds;
        else
            _server.ExpireSessions();

        Press("DeleteAccount", "Accept");
        Run(5 * Second);

        Assert.Equal((0, false, 0), (Coins, Saving.IsLoggedIn, _server.AccountCount));
    }

    [Fact]
    public void Tab_leads_from_the_address_to_the_password()
    {
        PressEscape();
        Press("OpenAccount", "AccountEmail");
        Input.FeedText(Address);
        Type(Key.Tab);
        Run();
        Input.FeedText(Password);
        Type(Key.Enter);
        Run(2 * Second);

        Assert.True(Saving.IsLoggedIn);
    }

    [Fact]
    public void A_wrong_password_opens_and_changes_nothing()
    {
        Coins = 700;
        SignIn();
        SitDownAt("home");
        Coins = 30;

        SignIn("guessed wrong");

        Assert.Equal((30, false), (Coins, Saving.IsLoggedIn));
        Assert.Equal(1, _server.AccountCount);
    }

    [Theory]
    [InlineData(CallOutcome.Succeeds, 0.5)]
    [InlineData(CallOutcome.Unreachable, 5.5)]
    [InlineData(CallOutcome.TimesOut, 5.5)]
    public void Home_does_not_wait_long_for_the_server(CallOutcome line, double seconds)
    {
        Coins = 700;
        SignIn();
        Relaunch();
        Start();
        var usual = Clock.RealTime;

        _server.GetCallOutcome = () => line;
        Relaunch();
        Start();

        Assert.InRange(Clock.RealTime - usual, 0, seconds);
        Assert.Equal((700, true), (Coins, Saving.IsLoggedIn));
    }

    [Fact]
    public void Home_waits_a_second_for_the_right_time_and_takes_it_over_later()
    {
        SignIn();
        var file = Path.Combine(Folder, "server.json");
        File.WriteAllText(
            file,
            """{ "DataSavingConfig": { "Servers": [{ "Type": "Prod", "Address": "https://a.b" }] } }"""
        );
        Configurations = [.. Configurations, file];
        var (send, answer) = (WebRequest.Send, new TaskCompletionSource<ServerResponse>());
        WebRequest.Send = (_, _) => answer.Task;
        Relaunch();
        Start();
        Assert.InRange(Clock.RealTime, 0, 2.5);
        var clock = ServiceController.Get<ITimeController>();
        Assert.False(clock.IsSynced);

        answer.SetResult(new("""{"epoch_seconds": 1900000000}""", null, null));
        Run(2);

        WebRequest.Send = send;
        Assert.InRange(clock.UtcNow.ToUnixSeconds(), 1_900_000_000, 1_900_000_010);
    }

    [Fact]
    public void Nothing_but_one_file_tells_what_opens_the_account()
    {
        var told = new List<string>();
        Action<LogEntry> log = entry => told.Add($"{entry.Message} {entry.Exception}");
        Action<AnalyticsEvent> statistics = happened => told.Add(Json.Serialize(happened));
        Log.Written += log;
        ZandorHalvex.EventTracked += statistics;
        SignIn();

        Relaunch();
        Start();

        Log.Written -= log;
        ZandorHalvex.EventTracked -= statistics;
        Assert.NotEmpty(told);
        string[] secrets =
        [
            Password,
            Secrets.Get("nakama.token"),
            Secrets.Get("nakama.login_state"),
        ];
        Assert.DoesNotContain("", secrets);
        Preferences.SaveAndWait();
        Assert.DoesNotContain(told, text => secrets.Any(text.Contains));
        var files = Directory.GetFiles(Folder, "*", SearchOption.AllDirectories);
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

    void SitDownAt(string computer)
    {
        Relaunch(computer);
        Start();
    }

    void SignIn(string password = Password)
    {
        PressEscape();
        Press("OpenAccount", "AccountEmail");
        Input.FeedText(Address);
        Type(Key.Enter);
        Run();
        Input.FeedText(password);
        Type(Key.Enter);
        Run(2 * Second);
    }

    void Answer(string choice)
    {
        Tap(choice);
        Run(5 * Second);
    }

    void Press(params string[] names)
    {
        foreach (var name in names)
        {
            Run(Second);
            Tap(name);
        }
        Run(2 * Second);
    }
}
