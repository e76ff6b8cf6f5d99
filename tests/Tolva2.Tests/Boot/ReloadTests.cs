using System.Reflection;
using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.Screens;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.Boot;

public sealed class ReloadTests : FullGameTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // reloads during a match
    public void Reloading_the_game_leaves_no_old_objects_or_services_or_event_handlers_behind(
        bool isPlaying
    )
    {
        RunFrames(200);
        var before = DescribeRunningGame();
        var (old, waiting) = (Ui, RunAndCountPermanentWaits());
        if (isPlaying)
        {
            ServiceController.Get<HomeController>().Play();
            RunFrames(200);
        }

        GameSceneLoader.ReloadGame();
        RunFrames(200);

        Assert.NotSame(old, Ui);
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
        Assert.Equal(before, DescribeRunningGame());
        Assert.InRange(RunAndCountPermanentWaits(), 0, waiting);
    }

    [Fact]
    public void Reentering_normal_mode_leaves_no_old_objects_behind_and_a_match_can_be_started()
    {
        RunFrames(200);
        var before = DescribeRunningGame();
        var waiting = RunAndCountPermanentWaits();
        var states = ServiceController.Get<GameFlowController>().GameFsm;

        states.PopState();
        states.Push<DefaultGameplayState>(new DefaultGameplayStateProperties());
        RunFrames(300);

        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
        Assert.Equal(before, DescribeRunningGame());
        Assert.InRange(RunAndCountPermanentWaits(), 0, waiting);
        ServiceController.Get<HomeController>().Play();
        RunFrames(200);
        Assert.True(Match.IsInGame);
    }

    [Fact]
    public void Coins_earned_in_a_match_are_kept_if_the_player_quits_the_game_during_that_match()
    {
        ServiceController.Get<HomeController>().Play();
        RunFrames(200);
        Match.AddGameplayCoins(7);

        App.RaiseQuitting();

        Assert.Equal(7, CurrenciesController.GetCurrency(Currency.CO));
        Assert.Equal(1, WorldDataModel.Instance.CurrentCountryProgressInt);
    }

    /// <summary>Lists the scenes, objects and services of the game, and the number of handlers of each static event.</summary>
    static string DescribeRunningGame() =>
        string.Join(
            '\n',
            [
                .. Scenes
                    .LoadedScenes.Select(scene => $"{scene}: {scene.RootObjects.Count}")
                    .Order(),
                .. Scenes.PersistentObjects.Select(survivor => survivor.Name).Order(),
                .. ServiceController.GetAll<IService>().Select(service => $"{service}").Order(),
                .. GetStaticFields()
                    .Where(field => field.GetValue(null) is Delegate)
                    .Select(field =>
                        $"{field.DeclaringType}.{field.Name}: {((Delegate)field.GetValue(null)!).GetInvocationList().Length}"
                    )
                    .Order(),
            ]
        );

    /// <summary>Returns the lowest number of waiting tasks in 200 frames. This leaves out tasks that wait only briefly.</summary>
    int RunAndCountPermanentWaits() =>
        Enumerable
            .Range(0, 200)
            .Min(_ =>
            {
                RunFrames();
                return GetStaticFields()
                    .Sum(field => (field.GetValue(null) as List<PendingWait>)?.Count ?? 0);
            });

    static IEnumerable<FieldInfo> GetStaticFields() =>
        new[] { typeof(GameScenes), typeof(GameLoop) }
            .SelectMany(type => type.Assembly.GetTypes())
            .Where(type => !type.ContainsGenericParameters && !type.Name.Contains('<'))
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.NonPublic));
}
