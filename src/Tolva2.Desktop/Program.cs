using Tolva2.Boot;
using Tolva2.Configuration;
using Tolva2.Debugging;
using Tolva2.Desktop;
using Tolva2.Engine;
using Tolva2.Sdk;
using Tolva2.Ui;

if (args is ["--help"])
{
    UserMessages.ShowInfo(CommandLineOptions.Help);
    return 0;
}
if (!CommandLineOptions.TryParse(args, out var options, out var error))
{
    UserMessages.ShowError(error);
    return 2;
}
if (Tables.FindBrokenDataFile() is { } table)
{
    UserMessages.ShowError(
        $"{table} is missing or cut short. The game needs the folder 'data' beside it"
    );
    return 1;
}
Log.Written += UserMessages.ShowError;
var instancePipe = new InstancePipe(options.Save);
if (!SaveFolder.TryLock(options.Save))
{
    if (instancePipe.TrySignalRunningGame())
        return 0;
    Log.Error("The game is already running with this save folder, but does not respond");
    return 1;
}
instancePipe.ListenForSecondInstance().Forget("Watching for a second start of the game");
TolvaDebugger.IsDebuggerMenuAvailable = options.HasTesterMenu;
if (options.Config is { } config)
    ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile(config);
StartupPreloader.StartPreloading().Forget("Preloading the game data");
SaveFolder.Open(options.Save);
return GameWindow.Run(new("Tolva 2") { Icon = Icons.Game }, GameScenes.LaunchGame) ? 0 : 1;
