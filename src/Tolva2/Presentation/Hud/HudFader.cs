using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Makes an element of the HUD translucent while a character, colour pump or tower is behind it, unless the player is dead. Icons
/// and texts on a plate stay opaque. Names behind the element are hidden.
/// </summary>
public sealed class HudFader : Component
{
    /// <summary>Opacity of a whole element that has no plate.</summary>
    const float FadedAlpha = 0.35f;

    /// <summary>Opacity of a plate. Its texts must stay readable in front of a character.</summary>
    const float FadedPlateAlpha = 0.45f;
    const float AlphaChangePerSecond = 5;

    /// <summary>Distance from the element within which it covers a part of a character, in canvas units.</summary>
    const float CharacterMargin = 30;

    /// <summary>The same for colour pumps and towers, which are larger.</summary>
    const float BuildingMargin = 80;

    /// <summary>Distance from the element at which names vanish, in canvas units.</summary>
    const float NameMargin = 12;

    readonly CachedService<MainCameraController> _camera = new();
    readonly CachedService<SpawnManager> _arenaObjects = new();

    Element _element = null!;

    /// <summary>The part of the element that has a plate, or null if the whole element becomes translucent.</summary>
    IHasPlate? _plateOwner;

    /// <summary>How far icons hang below the element, in canvas units. They cover names and buildings too.</summary>
    public float IconHeight { get; init; }

    public static void AddTo(IEnumerable<Element> elements)
    {
        foreach (var element in elements)
            element.Object.Add(new HudFader());
    }

    float Alpha
    {
        get => _plateOwner?.PlateAlpha ?? _element.Alpha;
        set
        {
            if (_plateOwner is null)
                _element.Alpha = value;
            else
                _plateOwner.PlateAlpha = value;
        }
    }

    protected override void OnCreated()
    {
        _element = Get<Element>()!;
        _plateOwner = Object.GetInChildren<IHasPlate>(includeInactive: true);
    }

    protected override void OnUpdate()
    {
        var area = _element.CanvasArea;
        // Both are called, because the first one also hides names.
        var isCovering = CoversCharacter(area) | CoversBuilding(area);
        var alpha =
            !isCovering || IGameModeController.Current?.MainPlayer is { IsDead: true } ? 1
            : _plateOwner is null ? FadedAlpha
            : FadedPlateAlpha;
        if (Alpha != alpha)
            Alpha = Alpha.MoveTowards(alpha, AlphaChangePerSecond * Clock.UnscaledDelta);
    }

    /// <summary>Returns whether a character is behind the area, and hides all names there.</summary>
    bool CoversCharacter(Rect area)
    {
        if (
            IGameModeController.Current is not { IsInGame: true, Characters: { } characters }
            || _camera.TryGet()?.Camera is not { } camera
        )
            return false;
        var isCovered = false;
        for (var i = 0; i < characters.Count; i++)
        {
            if (characters[i] is not { IsDead: false } character)
                continue;
            var place = camera.WorldToCanvas(character.Position);
            isCovered |= area.Shrunk(-CharacterMargin).Contains(place);
            if (
                character.UIContainer.AliveOrNull() is PlayerHudView tag
                && CoversName(area, camera, tag.NameArea)
            )
                tag.HideBehindHud();
        }
        return isCovered;
    }

    bool CoversBuilding(Rect area)
    {
        if (
            IGameModeController.Current is not { IsInGame: true }
            || _arenaObjects.TryGet()?.SpawnedObjects is not { } objects
            || _camera.TryGet()?.Camera is not { } camera
        )
            return false;
        var surroundings = new Rect(
            area.X,
            area.Y - IconHeight,
            area.Width,
            area.Height + IconHeight
        ).Shrunk(-BuildingMargin);
        for (var i = 0; i < objects.Count; i++)
            if (
                objects[i].IsAlive()
                && surroundings.Contains(camera.WorldToCanvas(objects[i].Position))
                && objects[i].Get<ColorPumpView>() is not null
            )
                return true;
        return false;
    }

    bool CoversName(Rect area, Camera camera, Bounds name)
    {
        var (from, to) = (
            camera.WorldToCanvas(name.Min.WithZ(0)) - new Vector2(NameMargin),
            camera.WorldToCanvas(name.Max.WithZ(0)) + new Vector2(NameMargin)
        );
        return to.X > area.X
            && from.X < area.Right
            && to.Y > area.Y - IconHeight
            && from.Y < area.Top;
    }
}
