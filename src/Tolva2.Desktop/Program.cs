using Tolva2.Boot;
using Tolva2.Debugging;
using Tolva2.Engine;

const string testers = "--testers";
TolvaDebugger.IsOffered = args.Contains(testers);
var save = args.Except([testers]).ToArray() is ["--save", var folder]
    ? folder
    : Path.Combine(
        Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.Create
        ),
        "Tolva2"
    );
Log.Written += entry =>
{
    if (entry.Level == LogLevel.Error)
        Console.Error.WriteLine($"{entry.Message}\n{entry.Exception}".TrimEnd());
};
if (!SaveFolder.TryClaim(save))
{
    Log.Error("The game is open already");
    return 1;
}
HeadStart.Begin().Forget("The head start");
SaveFolder.Open(save);
return GameWindow.Run(new("Tolva 2"), GameScenes.Begin) ? 0 : 1;
