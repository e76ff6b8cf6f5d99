namespace Tolva2.Screens;

public enum LightIds
{
    Home = 0,
    Gameplay = 1,
    World = 2,
}

/// <summary>
/// Switches between the lights of the home screen, matches and the world map. Lights fade, so that the screen does not flash.
/// </summary>
public sealed class LightController : Component, IService
{
    const float FadeSeconds = 0.2f;

    /// <summary>Colours of the lights, in the order of <see cref="LightIds"/>.</summary>
    static readonly Colour[] Colours = ["#FFFFFF", "#FFFFFF", "#F3F8FF"];

    readonly List<Light> _lights = [];

    public LightIds CurrentLightId { get; private set; }

    public void OnServiceInitialize()
    {
        foreach (var colour in Colours)
            _lights.Add(new SceneObject("Light", Object).Add(new Light { Colour = colour }));
        SetLight(LightIds.Home, instantly: true);
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
    }

    public void SetLight(LightIds lightId, bool instantly = false)
    {
        CurrentLightId = lightId;
        for (var i = 0; i < _lights.Count; i++)
            Fade(_lights[i], i == (int)lightId ? 1 : 0, instantly ? 0 : FadeSeconds);
    }

    protected override void OnDestroyed()
    {
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameFinished;
    }

    void OnGameStarted(GameMode gameMode) => SetLight(LightIds.Gameplay);

    void OnGameFinished(GameMode gameMode) => SetLight(LightIds.Home);

    static void Fade(Light light, float intensity, float seconds)
    {
        Tweens.Kill(light);
        if (seconds == 0)
            light.Intensity = intensity;
        else
            Tweens
                .To(() => light.Intensity, value => light.Intensity = value, intensity, seconds)
                .WithTarget(light)
                .On(TimeSource.Unscaled);
    }
}
