namespace Tolva2.Breaks;

/// <summary>Plays a few seconds of a match for the picture of a tip, over and over, while the real game stands still.</summary>
public sealed class TipArena : Component
{
    const float RunSeconds = 2.8f;
    const float RestSeconds = 1.4f;

    /// <summary>In units of the world; the picture shows a little more than twice as much from left to right.</summary>
    const float Height = 6;
    const float CameraDistance = 300;

    /// <summary>So far from every real arena that no other camera sees it.</summary>
    static readonly Vector3 Place = new(5000, 5000, 0);

    readonly List<TipCharacter> _characters = [];
    float _begin;

    public static TipArena Show(IReadOnlyList<TipRunner> runners, RenderTarget picture)
    {
        var arena = new SceneObject("Tip Arena") { Position = Place }.Add(new TipArena());
        var camera = new SceneObject("Camera", arena.Object).Add(
            new Camera
            {
                Size = Height / 2,
                Target = picture,
                Background = Colour.White.WithAlpha(0),
            }
        );
        camera.Object.LocalPosition = new(0, 0, -CameraDistance);
        foreach (var runner in runners)
            arena.Add(runner);
        arena.Begin();
        return arena;
    }

    protected override void OnUpdate()
    {
        var time = Clock.UnscaledTime - _begin;
        foreach (var character in _characters)
            character.RunTo(Math.Min(1, time / RunSeconds));
        if (time >= RunSeconds)
            CatchTheCareless();
        if (time >= RunSeconds + RestSeconds)
            Begin();
    }

    void Add(TipRunner runner)
    {
        var character = new SceneObject("Character", Object).Add(
            new TipCharacter { Runner = runner }
        );
        character.Won += winner =>
        {
            foreach (var other in _characters)
                if (other != winner)
                    other.GiveWayTo(winner);
        };
        _characters.Add(character);
    }

    void Begin()
    {
        _begin = Clock.UnscaledTime;
        foreach (var character in _characters)
            character.Begin();
    }

    void CatchTheCareless()
    {
        foreach (var character in _characters)
            if (character is { Runner.IsCaught: true, IsOut: false })
                character.Fall(_characters.Find(static other => !other.Runner.IsCaught));
    }
}
