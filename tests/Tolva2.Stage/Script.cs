namespace Tolva2.Stage;

/// <summary>Does the steps one after another.</summary>
sealed class Script(List<string> steps, int done)
{
    public int Done { get; private set; } = done;

    /// <summary>What is done now.</summary>
    public string Step => Done > 0 ? steps[Done - 1] : "";

    public bool WantsRestart { get; private set; }

    public async Task Play()
    {
        while (Done < steps.Count && !WantsRestart)
        {
            var words = steps[Done++].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words[0] == "restart")
                WantsRestart = true;
            else if (Steps.Table.TryGetValue(words[0], out var step))
                await Do(step, words);
            else
                throw new StageException($"There is no step '{words[0]}'");
        }
    }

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
