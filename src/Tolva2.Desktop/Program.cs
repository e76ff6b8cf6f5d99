using Tolva2.Core;
using Tolva2.Engine;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

var save = args is ["--save", var folder]
    ? folder
    : Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData),
        "Tolva 2"
    );
Log.Written += entry =>
{
    if (entry.Level != LogLevel.Info)
        Console.Error.WriteLine($"{entry.Message}\n{entry.Exception}".TrimEnd());
};
Preferences.Open(save);
TolvaStorage.Initialize();
ZandorHalvex.Configuration = RemoteConfiguration.Shipped([]);
ZandorHalvex.Start(save);
return GameWindow.Run(new("Tolva 2"), Begin) ? 0 : 1;

static void Begin()
{
    var camera = new SceneObject("Camera").Add(new Camera { Size = 20 });
    new SceneObject("Sea").Add(new SeaView { Camera = camera });
    Interface.AddCanvas("Title").Add(new Kit().Headline("TOLVA 2"));
}
