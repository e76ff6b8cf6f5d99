namespace Tolva2.Stage;

/// <summary>Does the steps one after another, then those that a person types.</summary>
sealed class Script(List<string> steps, int stepsDone, bool readsConsole)
{
    public int StepsDone { get; private set; } = stepsDone;

    /// <summary>What is done now.</summary>
    public string Step => StepsDone > 0 ? steps[StepsDone - 1] : "";

    public bool IsRestartRequested { get; private set; }

    /// <summary>Does these steps and nothing else.</summary>
    public static Task Execute(string steps) =>
        new Script(SplitSteps(steps), 0, readsConsole: false).Play();

    /// <summary>The steps of one line.</summary>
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

    /// <summary>The game stands still until a typed step comes.</summary>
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
            throw new StageException($"There is no step '{string.Join(' ', words)}'");
        try
        {
            await step(words[1..]);
        }
        catch (Exception e) when (e is not StageException)
        {
            // From where it comes one sees whether the words or the game are at fault.
            Console.Error.WriteLine(e);
            throw new StageException($"'{string.Join(' ', words)}' failed: {e.Message}");
        }
    }
}
