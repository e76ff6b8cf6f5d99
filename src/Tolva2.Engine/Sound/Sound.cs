namespace Tolva2.Engine;

/// <summary>A recipe that was read and, from its first use on, its samples.</summary>
sealed class Sound(string name, SoundRecipe recipe, Score score)
{
    Task<SoundClip>? _synthesis;

    public string Name => name;

    public bool Loops => recipe.Loops;

    public int SampleFrameCount { get; } = Synthesiser.GetSampleFrameCount(recipe, score);

    /// <summary>The samples, or null while they are being made beside the one who asks.</summary>
    public SoundClip? ClipIfReady
    {
        get
        {
            _synthesis ??= Task.Run(StartSynthesis);
            return _synthesis.IsCompletedSuccessfully ? _synthesis.Result : null;
        }
    }

    public SoundClip Render()
    {
        var synthesiser = new Synthesiser(recipe, score);
        synthesiser.Finish();
        return synthesiser.Output;
    }

    /// <summary>Whoever plays a long loop does not wait for its end.</summary>
    SoundClip StartSynthesis()
    {
        var synthesiser = new Synthesiser(recipe, score);
        synthesiser.RenderNextPiece();
        if (!synthesiser.IsFinished)
            Task.Run(synthesiser.Finish).Forget($"Making the sound {name}");
        return synthesiser.Output;
    }
}
