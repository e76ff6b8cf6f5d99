using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Plays a few seconds of a match for a picture, over and over, whether or not the real game stands still.</summary>
public sealed class ArenaFilm : Component
{
    const float RestSeconds = 1.4f;
    const float CameraDistance = 300;

    /// <summary>So far from every real arena, and from each other, that no other camera sees them.</summary>
    static readonly Vector3 Place = new(5000, 5000, 0);
    const float PlaceStep = 200;
    const int Places = 10;

    /// <summary>For those whose own colour the player has.</summary>
    static readonly Colour[] OtherColours = ["#FF5B6E", Palette.PlayerBlue, "#22C08A"];

    static int _shown;

    readonly List<FilmCharacter> _characters = [];
    float _begin;

    /// <summary>For the way of everybody.</summary>
    public required float RunSeconds { get; init; }

    public IReadOnlyList<FilmCharacter> Characters => _characters;

    /// <param name="height">What the picture shows from top to bottom, in units of the world.</param>
    /// <param name="ground">Around the middle of the picture; without one they run over whatever lies behind the picture.</param>
    public static ArenaFilm Show(
        IReadOnlyList<FilmRunner> runners,
        RenderTarget picture,
        float height = 6,
        float runSeconds = 2.8f,
        Vector2[]? ground = null
    )
    {
        var place = Place + new Vector3(_shown++ % Places * PlaceStep, 0, 0);
        var film = new SceneObject("Film") { Position = place }.Add(
            new ArenaFilm { RunSeconds = runSeconds }
        );
        var camera = new SceneObject("Camera", film.Object).Add(
            new Camera
            {
                Size = height / 2,
                Target = picture,
                Background = Colour.White.WithAlpha(0),
            }
        );
        camera.Object.LocalPosition = new(0, 0, -CameraDistance);
        if (ground is not null)
            new SceneObject("Ground", film.Object)
                .Add(new GroundView { Queue = ArenaQueues.Ground, Look = GroundLook.Current })
                .SetRing([.. ground.Select(point => place.XY() + point)]);
        foreach (var runner in runners)
            film.Add(runner);
        film.Begin();
        return film;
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

    void Add(FilmRunner runner)
    {
        var character = new SceneObject("Character", Object).Add(
            new FilmCharacter { Runner = Dress(runner) }
        );
        character.Won += winner =>
        {
            foreach (var other in _characters)
                if (other != winner)
                    other.GiveWayTo(winner);
        };
        _characters.Add(character);
    }

    /// <summary>The player wears the own skin, and nobody else resembles it.</summary>
    internal static FilmRunner Dress(FilmRunner runner)
    {
        if (runner.Skin is not null)
            return runner;
        var own = ServiceController.Get<SkinController>().GetCurrentSkin();
        if (runner.IsPlayer)
            return runner with { Skin = own };
        var colours = OtherColours.Prepend(runner.Colour);
        return runner with { Colour = colours.First(colour => !own.ColourLooksSimilarTo(colour)) };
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
