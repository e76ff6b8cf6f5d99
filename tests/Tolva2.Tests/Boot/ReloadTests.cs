using System.Reflection;
using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.Screens;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.Boot;

public sealed class ReloadTests : MenuTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // out of a running match
    public void The_game_starts_anew_and_leaves_nothing_behind(bool isPlaying)
    {
        Run(200);
        var before = WhatIsThere();
        var (old, waiting) = (Ui, LeastWaiting());
        if (isPlaying)
        {
            ServiceController.Get<HomeController>().Play();
            Run(200);
        }

        GameSceneLoader.ReloadGame();
        Run(200);

        Assert.NotSame(old, Ui);
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
        Assert.Equal(before, WhatIsThere());
        Assert.InRange(LeastWaiting(), 0, waiting);
    }

    [Fact]
    public void The_classic_game_comes_back_after_another_mode()
    {
        Run(200);
        var before = WhatIsThere();
        var waiting = LeastWaiting();
        var states = ServiceController.Get<GameFlowController>().GameFsm;

        states.PopState();
        states.Push<DefaultGameplayState>(new DefaultGameplayStateProperties());
        Run(300);

        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
        Assert.Equal(before, WhatIsThere());
        Assert.InRange(LeastWaiting(), 0, waiting);
        ServiceController.Get<HomeController>().Play();
        Run(200);
        Assert.True(Match.IsInGame);
    }

    [Fact]
    public void Who_closes_the_game_during_a_match_keeps_what_that_brought()
    {
        ServiceController.Get<HomeController>().Play();
        Run(200);
        Match.AddGameplayCoins(7);

        App.RaiseQuitting();

        Assert.Equal(7, CurrenciesController.GetCurrency(Currency.CO));
        Assert.Equal(1, WorldDataModel.Instance.CurrentCountryProgressInt);
    }

    /// <summary>The scenes, the services, and how many listen to each event of the game and its engine.</summary>
    static string WhatIsThere() =>
        string.Join(
            '\n',
            [
                .. Scenes.Loaded.Select(scene => $"{scene}: {scene.Roots.Count}").Order(),
                .. Scenes.PersistentObjects.Select(survivor => survivor.Name).Order(),
                .. ServiceController.GetAll<IService>().Select(service => $"{service}").Order(),
                .. StaticFields()
                    .Where(field => field.GetValue(null) is Delegate)
                    .Select(field =>
                        $"{field.DeclaringType}.{field.Name}: {((Delegate)field.GetValue(null)!).GetInvocationList().Length}"
                    )
                    .Order(),
            ]
        );

    /// <summary>The tasks that never end by themselves; those of effects come and go between them.</summary>
    int LeastWaiting() =>
        Enumerable
            .Range(0, 200)
            .Min(_ =>
            {
                Run();
                return StaticFields()
                    .Sum(field => (field.GetValue(null) as List<PendingWait>)?.Count ?? 0);
            });

    static IEnumerable<FieldInfo> StaticFields() =>
        new[] { typeof(GameScenes), typeof(GameLoop) }
            .SelectMany(type => type.Assembly.GetTypes())
            .Where(type => !type.ContainsGenericParameters && !type.Name.Contains('<'))
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.NonPublic));
}
