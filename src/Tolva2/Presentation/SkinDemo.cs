using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>
/// Renders a character that runs in a loop and wins land, again and again, even while the game is paused. Its land and trail look
/// as in a match.
/// </summary>
public sealed class SkinDemo : Component
{
    const float RunSeconds = 3.6f;
    const float RestSeconds = 1.4f;
    const float CameraDistance = 300;

    /// <summary>Number of points on the path of the character.</summary>
    const int PathPointCount = 200;
    const float TurnPerPoint = 0.15f;
    const float StartLandRadius = 1.3f;
    const int StartLandCorners = 48;

    /// <summary>Makes the skin more prominent than the trail.</summary>
    const float BodyScale = 1.25f;

    /// <summary>Height from which the character drops in when it gets another skin, in world units.</summary>
    const float SkinChangeFallHeight = 2.2f;
    const float SkinChangeFallSeconds = 0.22f;

    /// <summary>Middle of the path, which is far from all arenas, so that no other camera shows the character.</summary>
    static readonly Vector2 PathCentre = new(5000, 5000);
    static readonly Vector2 PathRadii = new(3, 1.6f);

    readonly LandView _land = new() { RenderQueue = ArenaRenderQueues.Land };
    readonly WonLandView _wonLand = new()
    {
        RenderQueue = ArenaRenderQueues.WonLand,
        TimeSource = TimeSource.Unscaled,
    };
    readonly TrailView _trail = new()
    {
        RenderQueue = ArenaRenderQueues.Trail,
        BelongsToLocalPlayer = true,
    };
    readonly CharacterView _body = new()
    {
        RenderQueue = ArenaRenderQueues.Body,
        HasOutline = true,
    };
    readonly PremiumSkinVfxHelper _effects = new();

    readonly List<Vector2> _trailPoints = [];
    Vector2[] _landOutline = [];
    int _pathPoint;
    float _startTime;
    SkinModel? _skin;

    /// <summary>Starts to render into the given picture, whose background stays transparent.</summary>
    /// <param name="height">Height of the visible area in world units.</param>
    public static SkinDemo Show(RenderTarget picture, float height)
    {
        var stage = new SceneObject("Skin Demo") { Position = PathCentre.WithZ(0) };
        var camera = new SceneObject("Camera", stage)
        {
            LocalPosition = new(0, 0, -CameraDistance),
        };
        camera.Add(
            new Camera
            {
                Size = height / 2,
                Target = picture,
                Background = Colour.White.WithAlpha(0),
            }
        );
        return stage.Add(new SkinDemo());
    }

    /// <summary>Changes the skin, and with it the look of the land, while the character is running.</summary>
    public void SetSkin(SkinModel skin)
    {
        if (_skin == skin)
            return;
        _skin = skin;
        _land.Tint = skin.ZoneColor;
        _land.Pattern = skin.Pattern;
        _trail.Tint = skin.TrailColor;
        _trail.LandColour = skin.ZoneColor;
        _body.Tint = skin.SkinColor;
        _body.Skin = skin.Pictures;
        _effects.Initialize(skin.WornOutfit, SkinVfxType.Default);
        _wonLand.Show(_landOutline);
        _body.FallFrom(SkinChangeFallHeight, SkinChangeFallSeconds);
    }

    protected override void OnCreated()
    {
        new SceneObject("Land", Object).Add(_land);
        _land.Object.Add(_wonLand);
        new SceneObject("Trail", Object).Add(_trail);
        var character = new SceneObject("Character", Object) { LocalScale = new(BodyScale) };
        character.Add(_body);
        var shadow = character.Add(
            new GameplayShadowView
            {
                Character = _body,
                RenderQueue = ArenaRenderQueues.GroundEffect,
            }
        );
        shadow.Show(isVisible: true, animate: false);
        character.Add(_effects);
        Restart();
    }

    protected override void OnUpdate()
    {
        var time = Clock.UnscaledTime - _startTime;
        if (time >= RunSeconds + RestSeconds)
            Restart();
        while (_pathPoint < PathPointCount && _pathPoint < time / RunSeconds * PathPointCount)
            MoveTo(GetPathPoint(++_pathPoint));
        if (_trailPoints.Count > 1)
            _trail.SetLine(_trailPoints, _body.Position.XY());
    }

    void Restart()
    {
        (_startTime, _pathPoint) = (Clock.UnscaledTime, 0);
        _trailPoints.Clear();
        var home = GetPathPoint(0);
        _body.Object.Position = home.WithZ(0);
        _landOutline = Polygons.Ellipse(home, StartLandRadius, StartLandRadius, StartLandCorners);
        _land.SetOutline(_landOutline);
    }

    void MoveTo(Vector2 position)
    {
        var heading = (position - _body.Position.XY()).NormalizedOrZero();
        _body.Heading = Vector2.Lerp(_body.Heading, heading, TurnPerPoint);
        _body.Object.Position = position.WithZ(0);
        _trailPoints.Add(position);
        if (!MeshUtils.IsPointInside(position, _landOutline))
            return;
        if (_trailPoints.Count > 2)
            WinLand();
        // The trail begins at the last point that lies on the character's own land.
        _trailPoints.Clear();
        _trailPoints.Add(position);
    }

    void WinLand()
    {
        var loop = Territory.MakeLoop(_landOutline, _trailPoints);
        _land.SetOutline(_landOutline = Territory.AddLoop(_landOutline, loop));
        _wonLand.Show(loop);
        _trail.ShrinkAndClear();
    }

    /// <summary>Returns a point of the path, which goes around an ellipse from its left end.</summary>
    static Vector2 GetPathPoint(int index) =>
        PathCentre + Maths.Direction(180 - 360f * index / PathPointCount) * PathRadii;
}
