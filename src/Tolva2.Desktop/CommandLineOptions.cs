using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Desktop;

/// <summary>
/// Options from the command line. An unknown option is an error: after a typing mistake in "--save", the game must not open the
/// player's normal save folder.
/// </summary>
sealed class CommandLineOptions
{
    public static string Help =>
        $"""
            Tolva 2, an arcade game of land.

              --save DIR     folder of the saved state (default: {new CommandLineOptions().Save})
              --config FILE  configuration, laid over the one that the game is delivered with
              --testers      F1 opens a menu for testers
              --help         this text
            """;

    public string Save { get; private set; } =
        Path.Combine(
            Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify
            ),
            "Tolva2"
        );

    public string? Config { get; private set; }
    public bool HasTesterMenu { get; private set; }

    public static bool TryParse(
        string[] args,
        out CommandLineOptions options,
        [NotNullWhen(false)] out string? error
    )
    {
        options = new();
        error = null;
        for (var left = args.AsSpan(); error is null && left.Length > 0; )
            switch (left)
            {
                case ["--testers", .. var rest]:
                    options.HasTesterMenu = true;
                    left = rest;
                    break;
                case ["--save", { Length: > 0 } folder, .. var rest]:
                    options.Save = folder;
                    left = rest;
                    break;
                case ["--config", var file, .. var rest] when File.Exists(file):
                    options.Config = file;
                    left = rest;
                    break;
                case ["--config", var file, ..]:
                    error = $"There is no file '{file}' for --config";
                    break;
                default:
                    error = $"'{string.Join(' ', left)}' is nothing that --help knows";
                    break;
            }
        return error is null;
    }
}
