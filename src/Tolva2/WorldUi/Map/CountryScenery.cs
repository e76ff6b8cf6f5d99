using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Woods and villages on the player's part of a country, its monument once the player owns all of it, and plants, lakes and
/// mountains on the land of others.
/// </summary>
sealed class CountryScenery : Visual
{
    /// <summary>Width of pictures in world units if the camera is at <see cref="MapStyle.ReferenceCameraHeight"/>.</summary>
    const float UsualSize = 23;

    /// <summary>How fast the growth of new scenery spreads from the middle of the country, in world units per second.</summary>
    const float WaveSpeed = 90;
    const float GrowthSeconds = 0.4f;

    /// <summary>
    /// How much a monument grows when the camera rises, to stay recognisable. At 0, its size is fixed. At 1, it always looks
    /// equally large.
    /// </summary>
    const float MonumentSizeExponent = 0.4f;

    /// <summary>How many times larger a monument becomes at most. Larger ones would touch the flag of their country.</summary>
    const float MaxMonumentGrowth = 1.4f;

    /// <summary>Camera height from which only monuments of <see cref="LargeMonumentSize"/> are visible.</summary>
    const float MonumentEndHeight = 950;
    const float LargeMonumentSize = 30;

    static readonly Curve Growth = new((0, 0), (0.6f, 1.25f), (1, 1));

    readonly MapCountry _country;
    readonly Camera _camera;
    readonly Monument? _monument;
    readonly Picture[] _freePictures;

    /// <summary>Pictures in the colour of the player and of an opponent, or null if that can have changed.</summary>
    Picture[]? _ownPictures;
    (Colour Land, Picture[] Pictures)? _opponentPictures;
    float _growthStartTime = float.NegativeInfinity;

    public CountryScenery(MapCountry country, Camera camera)
    {
        (_country, _camera) = (country, camera);
        _monument = Monument.Find(country.CountryModel.Code);
        _freePictures = country.Ground.Landscape.GetPictures(country.Ground);
    }

    public override Bounds Bounds => _country.Shape.Bounds.Moved(Position.XY());

    /// <summary>Width and height of a village or wood on the canvas, seen from the usual height.</summary>
    public static float UsualSizeOnCanvas =>
        UsualSize
        * WorldCameraController.GetCanvasUnitsPerWorldUnit(MapStyle.ReferenceCameraHeight);

    float CameraHeight => -_camera.Position.Z;

    /// <summary>Returns the pictures of villages, woods and the like in a country of the player.</summary>
    public static Picture[] GetPictures(WorldV3CountryModel country) =>
        LandPlacePictures.GetPlaces(
            LandStyle.Get(country.Code, country.Ground.Id),
            MapStyle.Own,
            country.Name.Sum(letter => letter)
        );

    /// <summary>Shows the scenery, which grows from nothing in a wave.</summary>
    public void Grow()
    {
        _growthStartTime = Clock.Time;
        Enabled = true;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _ownPictures = null;
    }

    /// <summary>Keeps the scenery on top of its own country, but below raised neighbours.</summary>
    protected override void OnUpdate() =>
        RenderQueue =
            _country.MapLand.IsRaised ? MapRenderQueues.CoastLines
            : _country.MapLand.IsInFront ? MapRenderQueues.SceneryBesideRaised
            : MapRenderQueues.Scenery;

    protected override void Draw(DrawList list)
    {
        var land = _country.MapLand;
        var usualSize = UsualSize * MathF.Sqrt(CameraHeight / MapStyle.ReferenceCameraHeight);
        var otherPictures = GetPicturesOfOthers(land.Colour);
        var alpha = land.IsOwn || land.IsRaised ? 1 : MapStyle.SceneryAlpha;
        var places = MapPlaces.Get(_country.Shape);
        for (var i = 0; i < places.Length; i++)
        {
            var (foot, size) = (places[i].Foot, places[i].FitPicture(usualSize));
            if (size == 0)
                continue;
            var pictures = land.IsFilledAt(foot)
                ? _ownPictures ??= GetPictures(_country.CountryModel)
                : otherPictures;
            DrawAt(list, foot, pictures[i % pictures.Length], size, alpha);
        }
        if (_monument is not null && land.IsOwn)
            DrawMonument(list, _monument);
    }

    /// <summary>Returns pictures of plants and other wild places on free land, or of firs and mountains on that of an opponent.</summary>
    Picture[] GetPicturesOfOthers(Colour land)
    {
        if (land == Palette.FreeLand)
            return _freePictures;
        if (_opponentPictures is not { } opponent || opponent.Land != land)
        {
            var ground = MapStyle.GetOpponentGround(land);
            _opponentPictures = opponent = (
                land,
                [WildPlacePictures.Mountains.GetOn(ground), WildPlantPictures.Firs.GetOn(ground)]
            );
        }
        return opponent.Pictures;
    }

    void DrawMonument(DrawList list, Monument monument)
    {
        if (monument.Size < LargeMonumentSize && CameraHeight > MonumentEndHeight)
            return;
        var growth = MathF.Pow(CameraHeight / MapStyle.ReferenceCameraHeight, MonumentSizeExponent);
        DrawAt(
            list,
            _country.CountryModel.Position + monument.Foot,
            monument.Picture,
            monument.Size * Math.Min(growth, MaxMonumentGrowth)
        );
    }

    /// <param name="foot">Where the middle of the picture's lower edge stands.</param>
    void DrawAt(DrawList list, Vector2 foot, Picture picture, float width, float alpha = 1)
    {
        var distance = Vector2.Distance(foot, _country.CountryModel.Position);
        var age = Clock.Time - _growthStartTime - distance / WaveSpeed;
        var size =
            picture.Size
            * (width / picture.Size.X * Growth.Evaluate(Math.Clamp(age / GrowthSeconds, 0, 1)));
        list.AddPicture(
            picture,
            size,
            Matrix4x4.CreateTranslation(
                Position
                    + (foot + new Vector2(0, size.Y / 2)).WithZ(0)
                    + _country.MapLand.GetTopOffset(foot)
            ),
            Colour.White.WithAlpha(alpha)
        );
    }
}
