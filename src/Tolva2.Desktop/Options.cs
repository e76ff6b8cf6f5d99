using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Desktop;

/// <summary>
/// What the command line asks for. Whatever it does not know is refused: a slip of the pen must never end in the player's own
/// saved state.
/// </summary>
sealed class Options
{
    public static string Help =>
        $"""
            Tolva 2, an arcade game of land.

              --save DIR     folder of the saved state (default: {new Options().Save})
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
    public bool IsForTesters { get; private set; }

    public static bool TryParse(
        string[] args,
        out Options options,
        [NotNullWhen(false)] out string? complaint
    )
    {
        options = new();
        complaint = null;
        for (var left = args.AsSpan(); complaint is null && left.Length > 0; )
            switch (left)
            {
                case ["--testers", .. var rest]:
                    options.IsForTesters = true;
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
                    complaint = $"There is no file '{file}' for --config";
                    break;
                default:
                    complaint = $"'{string.Join(' ', left)}' is nothing that --help knows";
                    break;
            }
        return complaint is null;
    }
}
