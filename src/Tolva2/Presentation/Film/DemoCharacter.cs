using Tolva2.ArenaItems;
using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A character in an <see cref="ArenaDemo"/>. It runs along a path, and has land and a trail as in a match.</summary>
public sealed class DemoCharacter : Component
{
    /// <summary>Distance between two points of the path, in world units.</summary>
    const float Step = 0.06f;
    const float TurnPerStep = 0.15f;
    const int LandCorners = 48;
    const float LandHeightScale = 0.45f;
    const float DeathMarkSize = 1.7f;
    const float DeathMarkSeconds = 0.3f;
    const float BubbleSize = 2.5f;
    const float UsualStartSize = 6.4f;
    const float PumpSize = 3.3f;
    static readonly Vector2 PumpPlace = new(2.6f, 0.2f);

    /// <summary>Height from which the character drops in when it gets another skin, in world units.</summary>
    const float SkinChangeFallHeight = 2.2f;
    const float SkinChangeFallSeconds = 0.22f;

    readonly LandView _land = new()
    {
        RenderQueue = ArenaRenderQueues.Land,
        HeightScale = LandHeightScale,
    };
    readonly WonLandView _wonLand;
    readonly TrailView _trail;
    readonly CharacterView _body;
    readonly GameplayShadowView _shadow;
    readonly PremiumSkinVfxHelper _effects = new();

    /// <summary>Icon that marks the place where the character was killed.</summary>
    readonly Sprite _deathMark = MakeSprite(Icons.Kill, DeathMarkSize);

    readonly List<Vector2> _trailPoints = [];
    Vector2[] _pathPoints = [];
    Vector2[] _landOutline = [];
    int _pathIndex;

    public DemoCharacter(DemoCharacterSettings settings)
    {
        Settings = settings;
        var isPlayer = settings.Skin is not null;
        _wonLand = new()
        {
            TargetLand = _land,
            RenderQueue = ArenaRenderQueues.WonLand,
            TimeSource = TimeSource.Unscaled,
        };
        _trail = new()
        {
            RenderQueue = ArenaRenderQueues.Trail,
            BelongsToLocalPlayer = isPlayer,
            Land = _land,
            TimeSource = TimeSource.Unscaled,
        };
        _body = new()
        {
            RenderQueue = ArenaRenderQueues.Body,
            HasOutline = isPlayer,
            HasThinOutline = !isPlayer,
        };
        _shadow = new() { Character = _body, RenderQueue = ArenaRenderQueues.GroundEffect };
        // The rivers of the last match do not flow here.
        _land.MaterialOverrides.Set(SurfaceTones.RiverColour, Colour.Clear);
        _wonLand.MaterialOverrides.Set(SurfaceTones.RiverColour, Colour.Clear);
    }

    public DemoCharacterSettings Settings { get; }

    /// <summary>Current skin, or null if the character is a plain cube.</summary>
    public SkinModel? Skin { get; private set; }

    public bool IsDead { get; private set; }

    /// <summary>Raised when the character has won land by closing a loop.</summary>
    public event Action<DemoCharacter>? Won;

    Vector2 Home => _pathPoints[0];

    protected override void OnCreated()
    {
        var ground = Object.Parent;
        new SceneObject("Land", ground).Add(_land);
        _land.Object.Add(_wonLand);
        new SceneObject("Trail", ground).Add(_trail);
        Object.Add(_body);
        Object.Add(_shadow);
        _shadow.Show(isVisible: true, animate: false);
        Object.Add(_effects);
        Object.LocalScale = new(Settings.BodyScale);
        ApplySkin(Settings.Skin);
        AddSprite(_deathMark);
        if (Settings.IsShielded)
            AddSprite(MakeSprite(ShieldBubble, BubbleSize));
        if (Settings.MarksUsualStart)
            AddSprite(MakeSprite(UsualStart, UsualStartSize, ArenaRenderQueues.MarkedArea));
        if (Settings.IsCrowned)
            AddCrown();
        if (Settings.HasColourPump)
            AddSprite(MakeSprite(ColorPumpView.GetPumpPicture(_land.Tint), PumpSize), PumpPlace);
        _pathPoints = Round(Settings.PathPoints, centre: ground!.Position.XY());
    }

    void AddCrown()
    {
        var crown = CrownView.Template.Instantiate<CrownView>(Object);
        crown.AttachTo(_body);
        crown.SetShown(true, instant: true);
    }

    void AddSprite(Sprite sprite, Vector2 offset = default) =>
        new SceneObject(sprite.Picture.Name, Object) { LocalPosition = offset.WithZ(0) }.Add(
            sprite
        );

    static Sprite MakeSprite(
        Picture picture,
        float size,
        int renderQueue = ArenaRenderQueues.Shield
    ) =>
        new()
        {
            Picture = picture,
            Size = new(size, 0),
            RenderQueue = renderQueue,
        };

    /// <summary>Changes the skin, and with it the look of the land, while the character is running.</summary>
    public void ChangeSkin(SkinModel skin)
    {
        ApplySkin(skin);
        _trail.ShrinkAndClear();
        _wonLand.Show(_landOutline, Position.XY());
        _body.FallFrom(SkinChangeFallHeight, SkinChangeFallSeconds);
    }

    public void ResetToStart()
    {
        (_pathIndex, IsDead) = (0, false);
        _trailPoints.Clear();
        _trail.SetLine(_trailPoints, Home);
        Position = Home.WithZ(0);
        _body.Heading = new(0, -0.3f);
        ApplySkin(Skin);
        _deathMark.Enabled = false;
        _body.Enabled = _shadow.Enabled = _land.Enabled = true;
        _land.SetOutline(
            _landOutline = Polygons.Ellipse(
                Home,
                Settings.StartLandRadius * Settings.StartLandStretch,
                Settings.StartLandRadius,
                LandCorners
            )
        );
    }

    /// <summary>Moves the character forward to a point of its path, from 0 at the start to 1 at the end.</summary>
    public void MoveAlongPath(float fraction)
    {
        if (IsDead)
            return;
        while (_pathIndex < (int)(fraction * (_pathPoints.Length - 1)))
            StepTo(_pathPoints[++_pathIndex]);
        if (_trailPoints.Count > 1)
            _trail.SetLine(_trailPoints, Position.XY());
    }

    /// <summary>Kills the character. The killer gets its land. If the killer is null, the land disappears.</summary>
    public void Die(DemoCharacter? killer)
    {
        IsDead = true;
        _trail.ShrinkAndClear();
        _body.Enabled = _shadow.Enabled = false;
        _deathMark.Enabled = true;
        _deathMark.Object.LocalScale = Vector3.Zero;
        _ = _deathMark.Object.ScaleTo(1, DeathMarkSeconds, Ease.OutBack).On(TimeSource.Unscaled);
        _land.Enabled = killer is not null;
        if (killer is null)
            return;
        (_land.Tint, _land.Pattern) = (killer._land.Tint, killer._land.Pattern);
        _wonLand.Show(_landOutline, Position.XY());
    }

    /// <summary>Hides this character's land if its centre lies inside the other character's land.</summary>
    public void HideLandIfCoveredBy(DemoCharacter other)
    {
        if (MeshUtils.IsPointInside(Home, other._landOutline))
            _land.Enabled = false;
    }

    void StepTo(Vector2 position)
    {
        var heading = (position - Position.XY()).NormalizedOrZero();
        _body.Heading = Vector2.Lerp(_body.Heading, heading, TurnPerStep);
        Position = position.WithZ(0);
        _trailPoints.Add(position);
        if (!MeshUtils.IsPointInside(position, _landOutline))
            return;
        if (_trailPoints.Count > 2)
            Win();
        // The trail begins at the last point that lies on the character's own land.
        _trailPoints.Clear();
        _trailPoints.Add(position);
    }

    void Win()
    {
        var loop = Territory.MakeLoop(_landOutline, _trailPoints);
        _land.SetOutline(_landOutline = Territory.AddLoop(_landOutline, loop));
        _wonLand.Show(loop, Position.XY());
        _trail.ShrinkAndClear();
        Won?.Invoke(this);
    }

    void ApplySkin(SkinModel? skin)
    {
        Skin = skin;
        _land.Tint = skin?.ZoneColor ?? Settings.Colour;
        _land.Pattern = skin?.Pattern ?? LandPattern.LargeDots;
        _trail.Tint = skin?.TrailColor ?? Settings.Colour;
        _body.Tint = skin?.SkinColor ?? Settings.Colour;
        _body.Skin = skin?.Pictures;
        _effects.Initialize(skin?.WornOutfit, SkinVfxType.Default);
    }

    /// <summary>
    /// Returns a smooth path through the corners, as points about one <see cref="Step"/> apart. Corners are relative to the
    /// centre.
    /// </summary>
    static Vector2[] Round(Vector2[] corners, Vector2 centre)
    {
        const int pointsPerSegment = 100;
        var path = new List<Vector2> { centre + corners[0] };
        for (var i = 0; i + 1 < corners.Length; i++)
        {
            var (from, to) = (corners[i], corners[i + 1]);
            var before = i == 0 ? from : corners[i - 1];
            var after = i + 2 < corners.Length ? corners[i + 2] : to;
            for (var step = 1; step <= pointsPerSegment; step++)
            {
                var point =
                    centre + CatmullRom(before, from, to, after, step / (float)pointsPerSegment);
                if (Vector2.Distance(path[^1], point) >= Step)
                    path.Add(point);
            }
        }
        return [.. path];
    }

    /// <summary>
    /// Returns a point of a smooth curve between <paramref name="from"/> and <paramref name="to"/>. The points before and after
    /// them shape the curve.
    /// </summary>
    static Vector2 CatmullRom(
        Vector2 before,
        Vector2 from,
        Vector2 to,
        Vector2 after,
        float fraction
    )
    {
        var slopeFrom = (to - before) / 2;
        var slopeTo = (after - from) / 2;
        var (square, cube) = (fraction * fraction, fraction * fraction * fraction);
        return from * (2 * cube - 3 * square + 1)
            + slopeFrom * (cube - 2 * square + fraction)
            + to * (3 * square - 2 * cube)
            + slopeTo * (cube - square);
    }

    /// <summary>Brightly lit land inside a dashed line, with arrows that point to the larger land at both sides.</summary>
    static Picture UsualStart => Picture.GetOrMake("Film Usual Start", 400, 200, drawing =>
        {
            const int dashCount = 18;
            const float degreesPerDash = 360f / dashCount;
            var middle = new Vector2(200, 100);
            var radii = new Vector2(134, 78);
            drawing.Fill(
                Shape.Ellipse(middle.X, middle.Y, radii.X, radii.Y),
                Colour.White.WithAlpha(0.35f)
            );
            for (var i = 0; i < dashCount; i++)
            {
                var from = middle + Maths.Direction(i * degreesPerDash) * radii;
                var to = middle + Maths.Direction((i + 0.55f) * degreesPerDash) * radii;
                drawing.Stroke(Shape.Polygon(from, to), Colour.White, 7);
            }
            foreach (var side in (float[])[-1, 1])
            {
                var tip = middle + new Vector2(side * 192, 0);
                var foot = tip - new Vector2(side * 32, 0);
                drawing.Fill(
                    Shape.Polygon(tip, foot + new Vector2(0, 27), foot - new Vector2(0, 27)),
                    Colour.White
                );
            }
        });

    static Picture ShieldBubble => Picture.GetOrMake("Film Bubble", 100, 100, drawing =>
        {
            var bubble = Shape.Circle(50, 50, 46);
            drawing.FillRadialGradient(
                bubble,
                Palette.PlayerBlue.WithAlpha(0.05f),
                Palette.PlayerBlue.WithAlpha(0.4f)
            );
            drawing.Stroke(bubble, Palette.PlayerBlue.Lighter(0.5f), 4);
        });
}
