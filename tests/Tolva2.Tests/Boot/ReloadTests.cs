using System.Reflection;
using Tolva2.Boot;
using Tolva2.Screens;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Boot;

public sealed class ReloadTests : MenuTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // out of a running match
    public void The_game_starts_anew_and_leaves_nothing_behind(bool isPlaying)
    {
        var before = WhatIsThere();
        var old = Ui;
        if (isPlaying)
        {
            ServiceController.Get<HomeController>()!.Play();
            Run(200);
        }

        GameSceneLoader.ReloadGame();
        Run(200);

        Assert.NotSame(old, Ui);
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
        Assert.Equal(before, WhatIsThere());
    }

    /// <summary>The scenes, the services, and how many listen to each event of the whole game and its engine.</summary>
    static string WhatIsThere() =>
        string.Join(
            '\n',
            [
                .. Scenes.Loaded.Select(scene => $"{scene}: {scene.Roots.Count}").Order(),
                .. Scenes.Surviving.Select(survivor => survivor.Name).Order(),
                .. ServiceController.GetAll<IService>().Select(service => $"{service}").Order(),
                .. new[] { typeof(GameScenes), typeof(GameLoop) }
                    .SelectMany(type => type.Assembly.GetTypes())
                    .Where(type => !type.ContainsGenericParameters)
                    .SelectMany(type =>
                        type.GetFields(BindingFlags.Static | BindingFlags.NonPublic)
                    )
                    .Where(field => field.FieldType.IsAssignableTo(typeof(Delegate)))
                    .Select(field =>
                        $"{field.DeclaringType}.{field.Name}: {(field.GetValue(null) as Delegate)?.GetInvocationList().Length}"
                    )
                    .Where(line => !line.Contains('<'))
                    .Order(),
            ]
        );
}
