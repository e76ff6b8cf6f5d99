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
            Tolva 2, an arcade game about conquering land

              --save DIR     folder for saved progress (default: {new CommandLineOptions().Save})
              --config FILE  configuration file that replaces some of the game's values
              --testers      lets F1 open the testers' menu
              --help         shows this text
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
                    error =
                        $"Unknown or incomplete option: {string.Join(' ', left)}\n--help lists all options";
                    break;
            }
        return error is null;
    }
}
