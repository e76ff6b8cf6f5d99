namespace Tolva2.Engine;

/// <summary>A recipe that was read and, from its first use on, its samples.</summary>
sealed class Sound(string name, SoundRecipe recipe, Score score)
{
    Task<Recording>? _making;

    public string Name => name;

    public bool Loops => recipe.Loops;

    public int Frames { get; } = Synthesiser.FramesOf(recipe, score);

    /// <summary>The samples, or null while they are being made beside the one who asks.</summary>
    public Recording? Recording
    {
        get
        {
            _making ??= Task.Run(Begin);
            return _making.IsCompletedSuccessfully ? _making.Result : null;
        }
    }

    public Recording Render()
    {
        var synthesiser = new Synthesiser(recipe, score);
        synthesiser.Finish();
        return synthesiser.Recording;
    }

    /// <summary>Whoever plays a long loop does not wait for its end.</summary>
    Recording Begin()
    {
        var synthesiser = new Synthesiser(recipe, score);
        synthesiser.MakeNext();
        if (!synthesiser.IsDone)
            Task.Run(synthesiser.Finish).Forget($"Making the sound {name}");
        return synthesiser.Recording;
    }
}
