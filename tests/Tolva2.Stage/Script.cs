namespace Tolva2.Stage;

/// <summary>Does the steps one after another, then those that a person types.</summary>
sealed class Script(List<string> steps, int done, bool goesOnByHand)
{
    public int Done { get; private set; } = done;

    public bool WantsRestart { get; private set; }

    public async Task Play()
    {
        while (!WantsRestart && NextStep() is { } line)
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words is [])
                continue;
            if (words[0] == "restart")
                WantsRestart = true;
            else if (Steps.Table.TryGetValue(words[0], out var step))
                await Do(step, words);
            else
                throw new StageException($"There is no step '{words[0]}'");
        }
    }

    /// <summary>The game stands still until a typed step comes.</summary>
    string? NextStep() =>
        Done < steps.Count ? steps[Done++]
        : goesOnByHand ? Console.ReadLine()
        : null;

    static async Task Do(Func<string[], Task> step, string[] words)
    {
        try
        {
            await step(words[1..]);
        }
        catch (Exception e) when (e is IndexOutOfRangeException or FormatException)
        {
            throw new StageException($"'{string.Join(' ', words)}' is not understood");
        }
    }
}
