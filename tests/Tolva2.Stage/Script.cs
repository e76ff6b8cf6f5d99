namespace Tolva2.Stage;

/// <summary>Does the steps one after another, then those that a person types.</summary>
sealed class Script(List<string> steps, int done, bool goesOnByHand)
{
    public int Done { get; private set; } = done;

    /// <summary>What is done now.</summary>
    public string Step => Done > 0 ? steps[Done - 1] : "";

    public bool WantsRestart { get; private set; }

    /// <summary>Does these steps and nothing else.</summary>
    public static Task Do(string steps) => new Script(Split(steps), 0, goesOnByHand: false).Play();

    /// <summary>The steps of one line.</summary>
    public static List<string> Split(string line) =>
        [
            .. line.Split(
                ';',
                StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries
            ),
        ];

    public async Task Play()
    {
        while (!WantsRestart && NextStep() is { } line)
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            try
            {
                await Do(words);
            }
            catch (Exception e) when (goesOnByHand)
            {
                Console.WriteLine(e.Message);
            }
        }
    }

    /// <summary>The game stands still until a typed step comes.</summary>
    string? NextStep() =>
        Done < steps.Count ? steps[Done++]
        : goesOnByHand ? Console.ReadLine()
        : null;

    async Task Do(string[] words)
    {
        if (words is ["restart"])
        {
            WantsRestart = true;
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
