using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Renders a few seconds of a match with scripted characters into a picture, again and again, even while the game is paused.
/// </summary>
public sealed class ArenaDemo : Component
{
    const float RestSeconds = 1.4f;
    const float CameraDistance = 300;

    /// <summary>
    /// Position of the first demo. Demos are far from all arenas and from each other, so that no other camera shows them.
    /// </summary>
    static readonly Vector3 FirstPosition = new(5000, 5000, 0);
    const float PositionSpacing = 200;
    const int PositionCount = 10;

    /// <summary>Colours for opponents whose own colour is too similar to the player's skin.</summary>
    static readonly Colour[] OtherColours = ["#FF5B6E", Palette.PlayerBlue, "#22C08A"];

    static int _shownCount;

    readonly List<DemoCharacter> _characters = [];
    float _startTime;

    /// <summary>How long the characters take to run along their paths.</summary>
    public required float PathSeconds { get; init; }

    public IReadOnlyList<DemoCharacter> Characters => _characters;

    /// <summary>
    /// Starts a demo and renders it into the given picture, whose background stays transparent. It runs until its object is
    /// destroyed.
    /// </summary>
    /// <param name="height">Height of the visible area in world units.</param>
    public static ArenaDemo Show(
        IReadOnlyList<DemoCharacterSettings> characterSettings,
        RenderTarget picture,
        float height = 6,
        float pathSeconds = 2.8f
    )
    {
        var position =
            FirstPosition + new Vector3(_shownCount++ % PositionCount * PositionSpacing, 0, 0);
        var demo = new SceneObject("Film") { Position = position }.Add(
            new ArenaDemo { PathSeconds = pathSeconds }
        );
        var camera = new SceneObject("Camera", demo.Object).Add(
            new Camera
            {
                Size = height / 2,
                Target = picture,
                Background = Colour.White.WithAlpha(0),
            }
        );
        camera.Object.LocalPosition = new(0, 0, -CameraDistance);
        foreach (var settings in characterSettings)
            demo.Add(settings);
        demo.RestartDemo();
        return demo;
    }

    protected override void OnUpdate()
    {
        var time = Clock.UnscaledTime - _startTime;
        foreach (var character in _characters)
            character.MoveAlongPath(Math.Min(1, time / PathSeconds));
        if (time >= PathSeconds)
            KillCharactersAtEnd();
        if (time >= PathSeconds + RestSeconds)
            RestartDemo();
    }

    void Add(DemoCharacterSettings settings)
    {
        var character = new SceneObject("Character", Object).Add(
            new DemoCharacter(AssignSkinOrColour(settings))
        );
        character.Won += winner =>
        {
            foreach (var other in _characters)
                if (other != winner)
                    other.HideLandIfCoveredBy(winner);
        };
        _characters.Add(character);
    }

    /// <summary>
    /// Returns the settings with the player's current skin or, for an opponent, a colour that differs from that skin.
    /// </summary>
    internal static DemoCharacterSettings AssignSkinOrColour(DemoCharacterSettings settings)
    {
        if (settings.Skin is not null)
            return settings;
        var own = ServiceController.Get<SkinController>().GetCurrentSkin();
        if (settings.IsPlayer)
            return settings with { Skin = own };
        var colours = OtherColours.Prepend(settings.Colour);
        return settings with
        {
            Colour = colours.First(colour => !own.ColourLooksSimilarTo(colour)),
        };
    }

    void RestartDemo()
    {
        _startTime = Clock.UnscaledTime;
        foreach (var character in _characters)
            character.ResetToStart();
    }

    void KillCharactersAtEnd()
    {
        foreach (var character in _characters)
            if (character is { Settings.DiesAtEnd: true, IsDead: false })
                character.Die(_characters.Find(static other => !other.Settings.DiesAtEnd));
    }
}
