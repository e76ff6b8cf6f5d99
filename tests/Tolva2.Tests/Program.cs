using System.Diagnostics;
using Xunit.MicrosoftTestingPlatform;
using Xunit.Runner.InProc.SystemConsole;

namespace Tolva2.Tests;

/// <summary>
/// Runs the tests that are asked for. Where all of them are, the longest run in a process of their own meanwhile, since the
/// engine is one world and only one test may live in it.
/// </summary>
static class Program
{
    public const string Length = nameof(Length);
    public const string Long = nameof(Long);

    static async Task<int> Main(string[] args)
    {
        if (args.Any(arg => arg is "--server" or "--internal-msbuild-node"))
            return await TestPlatformTestFramework.RunAsync(
                args,
                SelfRegisteredExtensions.AddSelfRegisteredExtensions
            );
        if (args is not ([] or ["-noColor"]))
            return await ConsoleRunner.Run(args);

        using var longest = Process.Start(
            new ProcessStartInfo(
                "dotnet",
                [typeof(Program).Assembly.Location, .. args, "-trait", $"{Length}={Long}"]
            )
            {
                RedirectStandardOutput = true,
            }
        )!;
        var told = longest.StandardOutput.ReadToEndAsync();
        var code = await ConsoleRunner.Run([.. args, "-trait-", $"{Length}={Long}"]);
        Console.Write(await told);
        await longest.WaitForExitAsync();
        return Math.Max(code, longest.ExitCode);
    }
}
