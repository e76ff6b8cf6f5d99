using Tolva2.Boot;
using Tolva2.Core;
using Tolva2.Engine;
using Tolva2.Sdk;

var folder = Path.Combine(
    Environment.GetFolderPath(
        Environment.SpecialFolder.LocalApplicationData,
        Environment.SpecialFolderOption.Create
    ),
    "Tolva2"
);
MainThread.Adopt();
Preferences.Open(folder);
TolvaStorage.Initialize();
ZandorHalvex.Start(folder);

if (!GameWindow.TryOpen(new("Tolva 2")))
    return 1;
GameScenes.Register();
Scenes.LoadOnly(GameScenes.Preloader).Forget("The start of the game");
GameWindow.Run();
GameLoop.Shutdown();
GameWindow.Close();
return 0;
