using Tolva2.ArenaItems;
using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A runner with its land and trail, as they look in a match.</summary>
public sealed class FilmCharacter : Component
{
    /// <summary>Between two places on the way, in units of the world.</summary>
    const float Step = 0.06f;
    const float TurnPerStep = 0.15f;
    const int LandCorners = 48;
    const float MarkSize = 1.7f;
    const float MarkSeconds = 0.3f;
    const float BubbleSize = 2.5f;
    const float PumpSize = 3.3f;
    static readonly Vector2 PumpPlace = new(2.6f, 0.2f);

    /// <summary>Whoever changes clothes drops in with the new ones.</summary>
    const float ChangeHeight = 2.2f;
    const float ChangeSeconds = 0.22f;

    readonly List<Vector2> _line = [];
    Vector2[] _way = [];
    Vector2[] _ring = [];
    int _at;

    LandView _land = null!;
    WonLandView _won = null!;
    TrailView _trail = null!;
    CharacterView _body = null!;
    GameplayShadowView _shadow = null!;
    PremiumSkinVfxHelper _effects = null!;

    /// <summary>Where it was caught.</summary>
    Sprite _mark = null!;

    public required FilmRunner Runner { get; init; }

    /// <summary>What it wears now; without one it is a plain cube.</summary>
    public SkinModel? Skin { get; private set; }

    public bool IsOut { get; private set; }

    /// <summary>Its land has grown.</summary>
    public event Action<FilmCharacter>? Won;

    Vector2 Home => _way[0];

    protected override void OnCreated()
    {
        var ground = Object.Parent;
        var isPlayer = Runner.Skin is not null;
        _land = new SceneObject("Land", ground).Add(new LandView { Queue = ArenaQueues.Land });
        _won = _land.Object.Add(
            new WonLandView
            {
                Land = _land,
                Queue = ArenaQueues.TakenLand,
                Pace = Pace.Unscaled,
            }
        );
        _trail = new SceneObject("Trail", ground).Add(
            new TrailView
            {
                Queue = ArenaQueues.Trail,
                IsOwn = isPlayer,
                Pace = Pace.Unscaled,
            }
        );
        _body = Object.Add(new CharacterView { Queue = ArenaQueues.Body, HasRim = isPlayer });
        _shadow = Object.Add(
            new GameplayShadowView { Character = _body, Queue = ArenaQueues.Splash }
        );
        _shadow.Show(isVisible: true, animate: false);
        _effects = Object.Add(new PremiumSkinVfxHelper());
        Dress(Runner.Skin);
        _mark = Attach(Icons.Kill, MarkSize);
        if (Runner.IsShielded)
            Attach(Bubble, BubbleSize);
        if (Runner.IsCrowned)
            PutCrownOn();
        if (Runner.HasPump)
            Attach(ColorPumpView.GetPumpPicture(_land.Tint), PumpSize, PumpPlace);
        _way = Round(Runner.Way, around: ground!.Position.XY());
    }

    void PutCrownOn()
    {
        var crown = CrownView.Template.Instantiate<CrownView>(Object);
        crown.PutOn(_body);
        crown.SetShown(true, instant: true);
    }

    Sprite Attach(Picture picture, float size, Vector2 at = default) =>
        new SceneObject(picture.Name, Object) { LocalPosition = at.WithZ(0) }.Add(
            new Sprite
            {
                Picture = picture,
                Size = new(size, 0),
                Queue = ArenaQueues.Shield,
            }
        );

    /// <summary>Changes its clothes on the way, and with them its land.</summary>
    public void Wear(SkinModel skin)
    {
        Dress(skin);
        _trail.Leave();
        _won.Show(_ring);
        _body.FallFrom(ChangeHeight, ChangeSeconds);
    }

    public void Begin()
    {
        (_at, IsOut) = (0, false);
        _line.Clear();
        _trail.SetLine(_line, Home);
        Position = Home.WithZ(0);
        _body.Heading = new(0, -0.3f);
        Dress(Skin);
        _mark.Enabled = false;
        _body.Enabled = _shadow.Enabled = _land.Enabled = true;
        _land.SetRing(_ring = Rings.Ellipse(Home, Runner.Land, Runner.Land, LandCorners));
    }

    /// <summary>Goes on to this share of its way.</summary>
    public void RunTo(float share)
    {
        if (IsOut)
            return;
        while (_at < (int)(share * (_way.Length - 1)))
            GoTo(_way[++_at]);
        if (_line.Count > 1)
            _trail.SetLine(_line, Position.XY());
    }

    /// <summary>The land goes to the winner, if there is one.</summary>
    public void Fall(FilmCharacter? winner)
    {
        IsOut = true;
        _trail.Leave();
        _body.Enabled = _shadow.Enabled = false;
        _mark.Enabled = true;
        _mark.Object.LocalScale = Vector3.Zero;
        _ = _mark.Object.ScaleTo(1, MarkSeconds, Ease.OutBack).On(Pace.Unscaled);
        _land.Enabled = winner is not null;
        if (winner is null)
            return;
        (_land.Tint, _land.Pattern) = (winner._land.Tint, winner._land.Pattern);
        _won.Show(_ring);
    }

    /// <summary>Loses the land where it lies in that of somebody else.</summary>
    public void GiveWayTo(FilmCharacter other)
    {
        if (MeshUtils.IsPointInside(Home, other._ring))
            _land.Enabled = false;
    }

    void GoTo(Vector2 place)
    {
        var heading = (place - Position.XY()).NormalizedOrZero();
        _body.Heading = Vector2.Lerp(_body.Heading, heading, TurnPerStep);
        Position = place.WithZ(0);
        _line.Add(place);
        if (!MeshUtils.IsPointInside(place, _ring))
            return;
        if (_line.Count > 2)
            Win();
        // The line begins with the last place on the land.
        _line.Clear();
        _line.Add(place);
    }

    void Win()
    {
        var loop = Territory.LoopOf(_ring, _line);
        _land.SetRing(_ring = Territory.Join(_ring, loop));
        _won.Show(loop);
        _trail.Leave();
        Won?.Invoke(this);
    }

    void Dress(SkinModel? skin)
    {
        Skin = skin;
        _land.Tint = skin?.ZoneColor ?? Runner.Colour;
        _land.Pattern = skin?.Pattern ?? LandPattern.LargeDots;
        _trail.Tint = skin?.TrailColor ?? Runner.Colour;
        _body.Tint = skin?.SkinColor ?? Runner.Colour;
        _body.Skin = skin?.Pictures;
        _effects.Initialize(skin?.WornOutfit, SkinVfxType.Default);
    }

    /// <summary>A smooth way through all corners, in even steps.</summary>
    static Vector2[] Round(Vector2[] corners, Vector2 around)
    {
        const int parts = 100;
        var way = new List<Vector2> { around + corners[0] };
        for (var i = 0; i + 1 < corners.Length; i++)
        {
            var (from, to) = (corners[i], corners[i + 1]);
            var before = i == 0 ? from : corners[i - 1];
            var after = i + 2 < corners.Length ? corners[i + 2] : to;
            for (var part = 1; part <= parts; part++)
            {
                var place = around + Between(before, from, to, after, part / (float)parts);
                if (Vector2.Distance(way[^1], place) >= Step)
                    way.Add(place);
            }
        }
        return [.. way];
    }

    /// <summary>On a curve that runs through the two middle ones of four places.</summary>
    static Vector2 Between(Vector2 before, Vector2 from, Vector2 to, Vector2 after, float share)
    {
        var slopeFrom = (to - before) / 2;
        var slopeTo = (after - from) / 2;
        var (square, cube) = (share * share, share * share * share);
        return from * (2 * cube - 3 * square + 1)
            + slopeFrom * (cube - 2 * square + share)
            + to * (3 * square - 2 * cube)
            + slopeTo * (cube - square);
    }

    static Picture Bubble => Picture.Of("Film Bubble", 100, 100, drawing =>
        {
            var bubble = Shape.Circle(50, 50, 46);
            drawing.Glow(
                bubble,
                Palette.PlayerBlue.WithAlpha(0.05f),
                Palette.PlayerBlue.WithAlpha(0.4f)
            );
            drawing.Line(bubble, Palette.PlayerBlue.Lighter(0.5f), 4);
        });
}
