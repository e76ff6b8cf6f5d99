using System.Diagnostics;
using System.Globalization;

namespace Tolva2.Stage;

/// <summary>Plays one run in this process, or one process for each seed of a range.</summary>
static class RunLauncher
{
    /// <summary>Half of the machine is left to others.</summary>
    public static readonly ParallelOptions SideBySide = new()
    {
        MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2),
    };

    static readonly ParallelOptions OneByOne = new() { MaxDegreeOfParallelism = 1 };

    public static int Play(RunOptions options, string[] args) =>
        options.SeedRange.First == options.SeedRange.Last
            ? new ScriptedRun(options, args).Play()
            : PlayEachSeed(options, args);

    /// <summary>Starts this program again and answers its exit code.</summary>
    public static int RunInNewProcess(IEnumerable<string> args, TextWriter output)
    {
        using var process = Process.Start(MakeStartInfo(args))!;
        output.Write(process.StandardOutput.ReadToEnd());
        process.WaitForExit();
        return process.ExitCode;
    }

    /// <summary>Starts this program again, and kills it so many milliseconds after this file is there.</summary>
    public static void RunAndKillAfterFileAppears(
        string awaitedFile,
        int delayMilliseconds,
        IEnumerable<string> args
    )
    {
        using var process = Process.Start(MakeStartInfo(args))!;
        while (!Path.Exists(awaitedFile) && !process.HasExited)
            Thread.Sleep(1);
        Thread.Sleep(delayMilliseconds);
        // After a "restart" it is a process of this one that plays.
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
    }

    public static ProcessStartInfo MakeStartInfo(IEnumerable<string> args)
    {
        var program = Environment.ProcessPath!;
        var start = new ProcessStartInfo(program) { RedirectStandardOutput = true };
        // Under "dotnet Tolva2.Stage.dll" the process is dotnet itself.
        if (Path.GetFileNameWithoutExtension(program) == "dotnet")
            start.ArgumentList.Add(Path.Combine(AppContext.BaseDirectory, "Tolva2.Stage.dll"));
        foreach (var argument in args)
            start.ArgumentList.Add(argument);
        return start;
    }

    static int PlayEachSeed(RunOptions options, string[] args)
    {
        var failed = 0;
        var gate = new Lock();
        Parallel.For(
            options.SeedRange.First,
            options.SeedRange.Last + 1,
            options.WindowSize is null ? SideBySide : OneByOne,
            seed =>
            {
                var output = new StringWriter();
                var code = RunInNewProcess(ReplaceSeed(args, seed), output);
                lock (gate)
                {
                    failed += code == 0 ? 0 : 1;
                    Console.WriteLine(
                        $"seed {seed}: {output.ToString().TrimEnd().Split('\n')[^1]}"
                    );
                }
            }
        );
        var count = options.SeedRange.Last - options.SeedRange.First + 1;
        Console.WriteLine($"{count - failed} runs ended well, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    /// <summary>The same command for one seed; files that it writes get the seed in their name.</summary>
    static IEnumerable<string> ReplaceSeed(string[] args, int seed)
    {
        for (var i = 0; i < args.Length; i++)
        {
            var before = i > 0 ? args[i - 1] : "";
            yield return before switch
            {
                "--seed" => seed.ToString(CultureInfo.InvariantCulture),
                "--state" or "--log" => Path.ChangeExtension(
                    args[i],
                    $"{seed}{Path.GetExtension(args[i])}"
                ),
                "--save" => Path.Combine(args[i], $"{seed}"),
                _ => args[i],
            };
        }
    }
}
