using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Makes elements of the HUD translucent while a character, colour pump or tower is behind one of them, unless the player is dead.
/// Names behind the elements are hidden.
/// </summary>
public sealed class HudFader : Component
{
    const float FadedAlpha = 0.3f;

    /// <summary>Opacity of the plate of a progress bar. Its text stays opaque.</summary>
    const float FadedPlateAlpha = 0.45f;
    const float AlphaChangePerSecond = 5;

    /// <summary>Distance from an element within which it covers a part of a character, in canvas units.</summary>
    const float CharacterMargin = 60;

    /// <summary>The same for colour pumps and towers, which are larger.</summary>
    const float BuildingMargin = 80;

    /// <summary>Distance from an element at which names vanish, in canvas units.</summary>
    const float NameMargin = 12;

    readonly CachedService<MainCameraController> _camera = new();
    readonly CachedService<SpawnManager> _arenaObjects = new();

    /// <summary>The elements that become translucent together.</summary>
    IReadOnlyList<Element> _elements = [];

    /// <summary>The progress bar whose plate becomes translucent, or null if the whole elements do.</summary>
    IHasPlate? _plateOwner;

    /// <summary>How far icons hang below the elements, in canvas units. They cover names and buildings too.</summary>
    public float IconHeight { get; init; }

    /// <summary>Lets each element become translucent on its own.</summary>
    public static void AddTo(params IEnumerable<Element> elements)
    {
        foreach (var element in elements)
            element.Object.Add(new HudFader());
    }

    /// <summary>Lets neighbouring elements become translucent together, so that none of them hides half a character.</summary>
    public static void AddToGroup(params IReadOnlyList<Element> elements) =>
        elements[0].Object.Add(new HudFader { _elements = elements });

    float Alpha
    {
        get => _plateOwner?.PlateAlpha ?? _elements[0].Alpha;
        set
        {
            if (_plateOwner is not null)
                _plateOwner.PlateAlpha = value;
            else
                for (var i = 0; i < _elements.Count; i++)
                    _elements[i].Alpha = value;
        }
    }

    protected override void OnCreated()
    {
        if (_elements.Count == 0)
            _elements = [Get<Element>()!];
        _plateOwner = Object.GetInChildren<IHasPlate>(includeInactive: true);
    }

    protected override void OnUpdate()
    {
        var isCovering = false;
        for (var i = 0; i < _elements.Count; i++)
        {
            var area = _elements[i].CanvasArea;
            // Both are called, because the first one also hides names.
            isCovering |= CoversCharacter(area) | CoversBuilding(area);
        }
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
