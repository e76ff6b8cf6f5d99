using System.Diagnostics;
using System.Globalization;

namespace Tolva2.Stage;

/// <summary>Plays a run in this process. For a range of seeds, plays one run for each seed in a process of its own.</summary>
static class RunLauncher
{
    /// <summary>Uses half of the processor cores for parallel runs, and leaves the others to other programs.</summary>
    public static readonly ParallelOptions SideBySide = new()
    {
        MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2),
    };

    static readonly ParallelOptions OneByOne = new() { MaxDegreeOfParallelism = 1 };

    public static int Play(RunOptions options, string[] args) =>
        options.SeedRange.First == options.SeedRange.Last
            ? new ScriptedRun(options, args).RunScript()
            : PlayEachSeed(options, args);

    /// <summary>Runs this program in a new process. Writes what it prints to the output, and returns its exit code.</summary>
    public static int RunInNewProcess(IEnumerable<string> args, TextWriter output)
    {
        using var process = Process.Start(MakeStartInfo(args))!;
        output.Write(process.StandardOutput.ReadToEnd());
        process.WaitForExit();
        return process.ExitCode;
    }

    /// <summary>
    /// Runs this program in a new process, waits for a file or folder that it creates, and kills it after the delay.
    /// </summary>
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
        // After the step "restart", a child process plays the game. It must end, too.
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
    }

    public static ProcessStartInfo MakeStartInfo(IEnumerable<string> args)
    {
        var program = Environment.ProcessPath!;
        var start = new ProcessStartInfo(program) { RedirectStandardOutput = true };
        // If Stage was started by "dotnet Tolva2.Stage.dll", the current program is dotnet and needs the path of the DLL.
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
        Console.WriteLine($"{count - failed} runs succeeded, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    /// <summary>Returns the same arguments for a single seed. Files that the run writes get the seed in their names.</summary>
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
