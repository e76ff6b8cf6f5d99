using Tolva2.ArenaItems;
using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>
/// Makes an element of the HUD translucent while a character, colour pump or tower is behind it. Names behind the element are
/// hidden. The texts of a leaderboard stay opaque.
/// </summary>
public sealed class HudFader : Component
{
    const float FadedAlpha = 0.35f;
    const float AlphaChangePerSecond = 5;

    /// <summary>Distance from the element within which it covers a part of a character, in canvas units.</summary>
    const float CharacterMargin = 30;

    /// <summary>The same for colour pumps and towers, which are larger.</summary>
    const float BuildingMargin = 80;

    /// <summary>Distance from the left and right end of the element within which it covers a part of a name.</summary>
    const float NameMargin = 60;
    const float HalfNameHeight = 20;

    readonly CachedService<MainCameraController> _camera = new();
    readonly CachedService<SpawnManager> _arenaObjects = new();

    Element _element = null!;

    /// <summary>The leaderboard in the element, or null if it has none.</summary>
    GameplayLeaderboardRows? _leaderboard;

    /// <summary>How far icons hang below the element, in canvas units. They cover names and buildings too.</summary>
    public float IconHeight { get; init; }

    public static void AddTo(IEnumerable<Element> elements)
    {
        foreach (var element in elements)
            element.Object.Add(new HudFader());
    }

    float Alpha
    {
        get => _leaderboard?.BackgroundAlpha ?? _element.Alpha;
        set
        {
            if (_leaderboard is null)
                _element.Alpha = value;
            else
                _leaderboard.BackgroundAlpha = value;
        }
    }

    protected override void OnCreated()
    {
        _element = Get<Element>()!;
        _leaderboard = Object.GetInChildren<GameplayLeaderboardRows>(includeInactive: true);
    }

    protected override void OnUpdate()
    {
        var area = _element.CanvasArea;
        // Both are called, because the first one also hides names.
        var alpha = CoversCharacter(area) | CoversBuilding(area) ? FadedAlpha : 1;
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
                && CoversName(area, camera.WorldToCanvas(tag.Position))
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

    bool CoversName(Rect area, Vector2 name) =>
        name.X > area.X - NameMargin
        && name.X < area.Right + NameMargin
        && name.Y > area.Y - IconHeight - HalfNameHeight
        && name.Y < area.Top + HalfNameHeight;
}
