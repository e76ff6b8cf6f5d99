using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>
/// Trees and houses on a country that the player owns. After a conquest, they grow one after another, starting near the flag.
/// </summary>
sealed class CountryScenery : Visual
{
    const int MaxProps = 14;
    const float Spacing = 12;
    const float RoomAtEdge = 5;
    const float RoomAtFlag = 9;

    /// <summary>Size of a tree or house in world units if the camera is at <see cref="ReferenceCameraHeight"/>.</summary>
    const float PropSize = 9;
    const float ReferenceCameraHeight = 340;

    /// <summary>How fast the growth of trees and houses spreads from the flag, in world units per second.</summary>
    const float WaveSpeed = 90;
    const float GrowthSeconds = 0.4f;

    /// <summary>Camera height above which trees and houses are hidden, because they would be too small.</summary>
    const float FarthestHeight = 900;

    /// <summary>Camera height below which trees and houses have their full size.</summary>
    const float NearestHeight = 800;

    static readonly Curve Growth = new((0, 0), (0.6f, 1.25f), (1, 1));

    readonly MapCountry _country;
    readonly Camera _camera;
    (Vector2 Place, Picture Picture)[]? _props;
    float _growthStartTime = float.NegativeInfinity;

    public CountryScenery(MapCountry country, Camera camera)
    {
        (_country, _camera) = (country, camera);
        RenderQueue = MapRenderQueues.CoastLines;
        Enabled = false;
    }

    public override Bounds Bounds => _country.Shape.Bounds.Moved(Position.XY());

    public void GrowAroundFlag()
    {
        _growthStartTime = Clock.Time;
        Enabled = true;
    }

    protected override void Draw(DrawList list)
    {
        var height = -_camera.Position.Z;
        var size =
            PropSize
            * MathF.Sqrt(Math.Max(height / ReferenceCameraHeight, 1))
            * Maths.InverseLerp(FarthestHeight, NearestHeight, height);
        if (size == 0)
            return;
        foreach (var (place, picture) in _props ??= GenerateScenery())
        {
            var age = Clock.Time - _growthStartTime - place.Length() / WaveSpeed;
            var growth = Growth.Evaluate(Math.Clamp(age / GrowthSeconds, 0, 1));
            if (growth > 0)
                list.AddPicture(
                    picture,
                    new(size * growth),
                    Matrix4x4.CreateTranslation(
                        (_country.GetCenterPosition() + place).WithZ(0)
                            + new Vector3(0, size * growth / 2, 0)
                    ),
                    Colour.White
                );
        }
    }

    /// <summary>
    /// Picks random places for trees and houses, but always the same ones for a country. Northern ones come first, so that the
    /// others cover them.
    /// </summary>
    (Vector2, Picture)[] GenerateScenery()
    {
        var (dice, land) = (
            new Dice((ulong)_country.CountryModel.Name.Sum(letter => letter)),
            Bounds
        );
        var places = new List<Vector2>();
        for (var x = land.Min.X; x < land.Max.X; x += Spacing)
        for (var y = land.Min.Y; y < land.Max.Y; y += Spacing)
        {
            var place = new Vector2(x, y) + dice.PickPointInUnitCircle() * Spacing / 2;
            if (HasRoomForTreeOrHouse(place))
                places.Add(place - _country.GetCenterPosition());
        }
        dice.Shuffle(places);
        return
        [
            .. places
                .Take(MaxProps)
                .OrderByDescending(place => place.Y)
                .Select(place => (place, dice.Chance(0.3f) ? House : Tree)),
        ];
    }

    bool HasRoomForTreeOrHouse(Vector2 position) =>
        Vector2.Distance(position, _country.GetCenterPosition()) > RoomAtFlag
        && _country.Contains(position + new Vector2(RoomAtEdge, 0))
        && _country.Contains(position - new Vector2(RoomAtEdge, 0))
        && _country.Contains(position + new Vector2(0, RoomAtEdge))
        && _country.Contains(position - new Vector2(0, RoomAtEdge));

    static Picture Tree => Picture.GetOrMake("Map tree", 60, 60, drawing =>
        {
            drawing.Fill(Shape.Ellipse(35, 54, 23, 5), Palette.Ink.WithAlpha(0.25f));
            drawing.Fill(Shape.Box(25, 38, 10, 17, 3), "#9A6238");
            foreach (
                var (height, colour) in new[]
                {
                    (5, Palette.Green.Darker(0.4f)),
                    (0, Palette.Green),
                }
            )
            {
                drawing.Fill(Shape.Circle(17, 31 + height, 13), colour);
                drawing.Fill(Shape.Circle(43, 31 + height, 13), colour);
                drawing.Fill(Shape.Circle(30, 22 + height, 19), colour);
            }
            drawing.Fill(Shape.Circle(25, 16, 8), Palette.Green.Lighter(0.3f));
        });

    static Picture House => Picture.GetOrMake("Map house", 60, 60, drawing =>
        {
            drawing.Fill(Shape.Ellipse(35, 54, 24, 5), Palette.Ink.WithAlpha(0.25f));
            drawing.Fill(Shape.Box(13, 26, 34, 28, 4), Colour.White, Palette.GroundMark);
            drawing.Fill(Shape.Polygon(new(6, 30), new(30, 6), new(54, 30)), Palette.Danger);
            drawing.Fill(Shape.Box(25, 37, 11, 17, 3), Palette.PlayerBlue);
        });
}
