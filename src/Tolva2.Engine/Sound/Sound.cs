namespace Tolva2.Engine;

/// <summary>A sound with its recipe. Its samples are made when it is first used, and then kept.</summary>
sealed class Sound(string name, SoundRecipe recipe, Score score)
{
    Task<SoundClip>? _synthesis;

    public string Name => name;

    public bool Loops => recipe.Loops;

    public int SampleFrameCount { get; } = Synthesiser.GetSampleFrameCount(recipe, score);

    /// <summary>The samples, or null while another thread makes them. The first access starts that.</summary>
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

    /// <summary>Makes the samples. For a long loop, returns when the first piece is ready, so that it can be played.</summary>
    SoundClip StartSynthesis()
    {
        var synthesiser = new Synthesiser(recipe, score);
        synthesiser.RenderNextPiece();
        if (!synthesiser.IsFinished)
            Task.Run(synthesiser.Finish).Forget($"Making the sound {name}");
        return synthesiser.Output;
    }
}
