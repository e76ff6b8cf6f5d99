using System.Diagnostics;
using Xunit.MicrosoftTestingPlatform;
using Xunit.Runner.InProc.SystemConsole;

namespace Tolva2.Tests;

/// <summary>
/// Runs the selected tests. If all tests are selected, the longest ones run in a second process at the same time, because tests
/// in one process cannot run in parallel.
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

        using var longestRun = Process.Start(
            new ProcessStartInfo(
                "dotnet",
                [typeof(Program).Assembly.Location, .. args, "-trait", $"{Length}={Long}"]
            )
            {
                RedirectStandardOutput = true,
            }
        )!;
        var longestOutput = longestRun.StandardOutput.ReadToEndAsync();
        var code = await ConsoleRunner.Run([.. args, "-trait-", $"{Length}={Long}"]);
        Console.Write(await longestOutput);
        await longestRun.WaitForExitAsync();
        return Math.Max(code, longestRun.ExitCode);
    }
}
