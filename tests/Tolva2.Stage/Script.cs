namespace Tolva2.Stage;

/// <summary>Runs the steps of a script one after another, and then those that a person types into the console.</summary>
sealed class Script(List<string> steps, int stepsDone, bool readsConsole)
{
    public int StepsDone { get; private set; } = stepsDone;

    public string Step => StepsDone > 0 ? steps[StepsDone - 1] : "";

    public bool IsRestartRequested { get; private set; }

    /// <summary>Runs some steps within another script, separated by semicolons.</summary>
    public static Task Execute(string steps) =>
        new Script(SplitSteps(steps), 0, readsConsole: false).Play();

    /// <summary>Splits a line at its semicolons.</summary>
    public static List<string> SplitSteps(string line) =>
        [
            .. line.Split(
                ';',
                StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries
            ),
        ];

    public async Task Play()
    {
        while (!IsRestartRequested && ReadNextStep() is { } line)
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            try
            {
                await Execute(words);
            }
            catch (Exception e) when (readsConsole)
            {
                Console.WriteLine(e.Message);
            }
        }
    }

    /// <summary>Returns the next step, or null if there are no more. The game stands still while a person types.</summary>
    string? ReadNextStep() =>
        StepsDone < steps.Count ? steps[StepsDone++]
        : readsConsole ? Console.ReadLine()
        : null;

    async Task Execute(string[] words)
    {
        if (words is ["restart"])
        {
            IsRestartRequested = true;
            return;
        }
        if (words is [] || !Steps.Table.TryGetValue(words[0], out var step))
            throw new StageException($"Unknown step '{string.Join(' ', words)}'");
        try
        {
            await step(words[1..]);
        }
        catch (Exception e) when (e is not StageException)
        {
            // The stack trace shows whether the step was wrong or the game has failed.
            Console.Error.WriteLine(e);
            throw new StageException($"'{string.Join(' ', words)}' failed: {e.Message}");
        }
    }
}
