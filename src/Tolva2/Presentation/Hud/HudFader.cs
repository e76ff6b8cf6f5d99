using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Makes elements of the HUD translucent while one of them covers the player, their trail, or a rival who can cut it. Texts and icons on
/// plates stay opaque. After the player's death, only the killer matters, and the texts become translucent too.
/// </summary>
/// <param name="elements">The elements that become translucent together.</param>
public sealed class HudFader(params IReadOnlyList<Element> elements) : Component
{
    const float FadedAlpha = 0.4f;

    /// <summary>Opacity of a faded plate. Characters and trails behind it can be seen, and its texts remain legible.</summary>
    const float FadedPlateAlpha = 0.5f;
    const float AlphaChangePerSecond = 3;

    /// <summary>Distance from an element within which it covers most of a character, in canvas units.</summary>
    const float CharacterMargin = 20;

    /// <summary>The same for a translucent element. The difference keeps it from flickering while a character runs along its edge.</summary>
    const float CharacterMarginWhenFaded = 70;

    /// <summary>Position of a character's face relative to the middle of its body, in canvas units.</summary>
    static readonly Vector2 FaceOffset = new(0, 20);

    readonly CachedService<MainCameraController> _camera = new();
    readonly CachedService<UIController> _ui = new();

    /// <summary>The plate of each element, or null for an element without one.</summary>
    IHasPlate?[] _plates = [];

    bool _isCovering;

    static PlayerBase? MainPlayer => IGameModeController.Current?.MainPlayer;

    /// <summary>Lets each element become translucent on its own.</summary>
    public static void AddTo(params ReadOnlySpan<Element> elements)
    {
        foreach (var element in elements)
            AddToGroup(element);
    }

    /// <summary>Lets neighbouring elements become translucent together, so that none of them hides half a character.</summary>
    public static void AddToGroup(params IReadOnlyList<Element> elements) =>
        elements[0].Object.Add(new HudFader(elements));

    protected override void OnCreated() =>
        _plates = [
            .. elements.Select(static element =>
                element.Object.GetInChildren<IHasPlate>(includeInactive: true)
            ),
        ];

    protected override void OnUpdate()
    {
        var isCovering = false;
        for (var i = 0; i < elements.Count; i++)
            isCovering |=
                CoversCharacter(elements[i].CanvasArea) || CoversTrail(elements[i].CanvasArea);
        var isPlayerDead = MainPlayer is { IsDead: true };
        // The offer of a revive covers the arena, so the HUD need not show what is behind it.
        isCovering &= !isPlayerDead || _ui.TryGet()?.CurrentPopup is null;
        _isCovering = isCovering;
        var maxChange = AlphaChangePerSecond * Clock.UnscaledDelta;
        for (var i = 0; i < elements.Count; i++)
        {
            var alpha = isCovering && (isPlayerDead || _plates[i] is null) ? FadedAlpha : 1;
            elements[i].Alpha = elements[i].Alpha.MoveTowards(alpha, maxChange);
            if (_plates[i] is { } plate)
                plate.PlateAlpha = plate.PlateAlpha.MoveTowards(
                    isCovering ? FadedPlateAlpha : 1,
                    maxChange
                );
        }
    }

    /// <summary>Returns whether an important character is behind the area.</summary>
    bool CoversCharacter(Rect area)
    {
        if (
            IGameModeController.Current is not { IsInGame: true, Characters: { } characters }
            || _camera.TryGet()?.Camera is not { } camera
        )
            return false;
        var margin = _isCovering ? CharacterMarginWhenFaded : CharacterMargin;
        for (var i = 0; i < characters.Count; i++)
            if (
                characters[i] is { IsDead: false } character
                && IsImportant(character)
                && area.Shrunk(-margin)
                    .Contains(camera.WorldToCanvas(character.Position) + FaceOffset)
            )
                return true;
        return false;
    }

    /// <summary>Returns whether the player's trail is behind the area.</summary>
    bool CoversTrail(Rect area)
    {
        if (
            MainPlayer is not { IsDead: false } player
            || _camera.TryGet()?.Camera is not { } camera
        )
            return false;
        var arenaArea = new Bounds(
            camera.CanvasToWorld(new(area.X, area.Y)).XY(),
            camera.CanvasToWorld(new(area.Right, area.Top)).XY()
        );
        return player.Trail.PassesThrough(arenaArea);
    }

    /// <summary>
    /// Returns whether the player needs to see the character now. On their own land, the player only needs to see themselves, because
    /// they have no trail that others could cut.
    /// </summary>
    static bool IsImportant(PlayerBase character) =>
        MainPlayer switch
        {
            { IsDead: true, Killer: { } killer } => character == killer,
            { IsDead: false, IsPlayerInZone: true } => character.IsLocalPlayer,
            _ => true,
        };
}
