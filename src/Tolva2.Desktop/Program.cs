using Tolva2.Boot;
using Tolva2.Configuration;
using Tolva2.Debugging;
using Tolva2.Desktop;
using Tolva2.Engine;
using Tolva2.Sdk;

if (args is ["--help"])
{
    Console.WriteLine(Options.Help);
    return 0;
}
if (!Options.TryParse(args, out var options, out var complaint))
{
    Complaints.Tell(complaint);
    return 2;
}
Log.Written += Complaints.Tell;
var doorbell = new Doorbell(options.Save);
if (!SaveFolder.TryClaim(options.Save))
{
    Log.Error("The game is open already");
    return doorbell.Ring() ? 0 : 1;
}
doorbell.Listen().Forget("Listening to a second start");
TolvaDebugger.IsOffered = options.IsForTesters;
if (options.Config is { } config)
    ZandorHalvex.Configuration = RemoteConfiguration.Shipped(config);
HeadStart.Begin().Forget("The head start");
SaveFolder.Open(options.Save);
return GameWindow.Run(new("Tolva 2"), GameScenes.Begin) ? 0 : 1;
