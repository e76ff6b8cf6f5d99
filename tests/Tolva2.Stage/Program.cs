using Tolva2.Boot;
using Tolva2.Stage;
using Tolva2.Ui;

if (args is ["--trial", var trial])
    return Trials.RunTrial(trial);

if (args is ["--help"])
{
    Console.WriteLine(RunOptions.Help);
    return 0;
}

if (args is ["--unused-settings"])
{
    foreach (var (marked, reason) in UnusedSettingsAttribute.All)
        Console.WriteLine($"{marked} ({reason})");
    return 0;
}

if (args is ["--print-config", .. var files and ([] or [_])])
    return ConfigurationReport.WriteAndValidate(Console.Out, files.FirstOrDefault()) ? 0 : 1;

if (args is ["--sounds", var folder])
{
    SoundExporter.SaveWaveFiles(folder);
    return 0;
}

if (args is ["--icon", var icon])
{
    WindowIcon.Save(Icons.Game, icon);
    return 0;
}

if (args is ["--sheet", var picture, .. var languages])
    return ScreenshotSheet.SavePng(picture, languages);

return RunOptions.TryParse(args, out var options, out var complaint)
    ? RunLauncher.Play(options, args)
    : Fail($"{complaint}\n--help lists all options and steps");

static int Fail(string why)
{
    Console.Error.WriteLine(why);
    return 2;
}
