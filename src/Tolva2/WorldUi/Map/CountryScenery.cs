using Tolva2.Presentation;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Trees and houses on the player's part of a country, and its monument once the player owns all of it. After a conquest, they
/// grow one after another, starting near the flag.
/// </summary>
sealed class CountryScenery : CountryPlants
{
    /// <summary>Sizes of woods and villages as multiples of their usual size, in the order in which they are placed.</summary>
    static readonly float[] PropScales = [1.2f, 0.84f, 1];

    /// <summary>
    /// How small the first wood or village becomes to fit into a small country, as a fraction of its usual size. Smaller ones are hidden.
    /// </summary>
    const float MinFirstPropSize = 0.42f;

    /// <summary>The same as <see cref="MinFirstPropSize"/>, for all others.</summary>
    const float MinPropSize = 0.55f;

    /// <summary>How slowly single houses and trees shrink before the camera height that hides them, as a fraction of that height.</summary>
    const float DetailFade = 0.04f;

    /// <summary>How fast the growth of trees and houses spreads from the flag, in world units per second.</summary>
    const float WaveSpeed = 90;
    const float GrowthSeconds = 0.4f;

    /// <summary>How many woods and villages are visible from each camera height. Few are, so that distant land is calm.</summary>
    static readonly Curve VisibleCount = new(
        (110, CountrySceneryPlan.MaxProps),
        (220, 9),
        (MapStyle.ReferenceCameraHeight, CountrySceneryPlan.DistantCount),
        (700, 3)
    );

    /// <summary>How many times more of them are visible on raised land, such as the country that the player is conquering.</summary>
    const float RaisedFactor = 5;

    /// <summary>How fast a wood or village grows while the camera sinks and <see cref="VisibleCount"/> rises.</summary>
    const float GrowthPerCount = 5;

    /// <summary>
    /// How much a monument grows when the camera rises, to stay recognisable. At 0, its size is fixed. At 1, it always looks
    /// equally large.
    /// </summary>
    const float MonumentSizeExponent = 0.4f;

    /// <summary>How many times larger a monument becomes at most. Larger ones would touch the flag of their country.</summary>
    const float MaxMonumentGrowth = 1.4f;

    /// <summary>Camera height from which a monument is hidden, as a multiple of its size.</summary>
    const float MonumentEndPerSize = 48;

    /// <summary>Size from which a monument is visible from any height, so that a large empire looks rich from afar.</summary>
    const float LargeMonumentSize = 30;

    /// <summary>Camera height up to which even small monuments are visible.</summary>
    const float MinMonumentEnd = 850;

    /// <summary>How slowly a monument shrinks before the height that hides it, as a fraction of that height.</summary>
    const float MonumentFade = 0.07f;

    static readonly Curve Growth = new((0, 0), (0.6f, 1.25f), (1, 1));

    readonly Monument? _monument;

    /// <summary>Places of everything but the monument.</summary>
    readonly CountrySceneryPlan _plan;

    /// <summary>Pictures in the player's colour, or null if it can have changed since they were drawn.</summary>
    Picture[]? _pictures;
    Picture[]? _detailPictures;

    public CountryScenery(MapCountry country, Camera camera)
        : base(country, camera, MapRenderQueues.Scenery)
    {
        _monument = Monument.Find(country.CountryModel.Code);
        _plan = new(country, _monument);
        Enabled = false;
    }

    /// <summary>Width and height of a village or wood on the canvas, seen from the usual height.</summary>
    public static float UsualSizeOnCanvas =>
        CountrySceneryPlan.PropSize
        * WorldCameraController.GetCanvasUnitsPerWorldUnit(MapStyle.ReferenceCameraHeight);

    /// <summary>Returns the pictures of villages, woods and the like in a country of the player.</summary>
    public static Picture[] GetPictures(WorldV3CountryModel country) =>
        LandPlacePictures.GetPlaces(
            LandStyle.Get(country.Code, country.Ground.Id),
            MapStyle.Own,
            country.Name.Sum(letter => letter)
        );

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (_pictures, _detailPictures) = (null, null);
    }

    protected override void Draw(DrawList list)
    {
        if (CameraHeight < DetailEndHeight)
            DrawDetails(list);
        DrawWoodsAndVillages(list);
        if (_monument is not null && Country.MapLand.IsOwn)
            DrawMonument(list, _monument);
    }

    void DrawWoodsAndVillages(DrawList list)
    {
        var height = CameraHeight;
        var visibleCount = GetVisibleCount();
        if (visibleCount == 0)
            return;
        var fullSize =
            CountrySceneryPlan.PropSize * MathF.Sqrt(height / MapStyle.ReferenceCameraHeight);
        var pictures = _pictures ??= GetPictures(Country.CountryModel);
        foreach (var (place, rank, maxSize) in _plan.Props)
        {
            var usualSize = fullSize * PropScales[rank % PropScales.Length];
            var size = Math.Min(usualSize, maxSize);
            if (size < usualSize * (rank == 0 ? MinFirstPropSize : MinPropSize))
                continue;
            var growth = GetGrowthOfRank(rank, visibleCount);
            growth *= GetGrowthAfterConquest(place);
            if (growth > 0 && Country.MapLand.IsFilledAt(Country.CountryModel.Position + place))
                DrawAt(list, place, pictures[rank % pictures.Length], size * growth);
        }
    }

    void DrawDetails(DrawList list)
    {
        var (height, view) = (CameraHeight, VisibleArea);
        var size =
            CountrySceneryPlan.DetailSize * MathF.Sqrt(height / MapStyle.ReferenceCameraHeight);
        var pictures = GetDetailPictures();
        var details = _plan.Details;
        var visibleCount = GetVisibleCount();
        for (var i = 0; i < details.Length; i++)
        {
            var (detail, rank) = details[i];
            var place = detail.Position - Country.CountryModel.Position;
            var endHeight = Math.Min(detail.EndHeight, DetailEndHeight);
            if (height >= endHeight)
                continue;
            var growth =
                GetGrowthOfRank(rank, visibleCount)
                * Math.Clamp((1 - height / endHeight) / DetailFade, 0, 1);
            growth *= GetGrowthAfterConquest(place);
            if (
                growth > 0
                && view.Contains(Position.XY() + detail.Position)
                && Country.MapLand.IsFilledAt(detail.Position)
            )
                DrawAt(list, place, pictures[i % pictures.Length], size * growth);
        }
    }

    Picture[] GetDetailPictures() =>
        _detailPictures ??= LandPlacePictures.GetDetails(
            LandStyle.Get(Country.CountryModel.Code, Country.CountryModel.Ground.Id),
            MapStyle.Own
        );

    /// <summary>Returns how many woods and villages of the country are visible. The last one may still be growing.</summary>
    float GetVisibleCount() =>
        VisibleCount.Evaluate(CameraHeight) * (Country.MapLand.IsRaised ? RaisedFactor : 1);

    static float GetGrowthOfRank(int rank, float visibleCount) =>
        Math.Clamp((visibleCount - rank) * GrowthPerCount, 0, 1);

    void DrawMonument(DrawList list, Monument monument)
    {
        var endHeight =
            monument.Size >= LargeMonumentSize
                ? float.PositiveInfinity
                : Math.Max(MonumentEndPerSize * monument.Size, MinMonumentEnd);
        var growth =
            GetGrowthAfterConquest(monument.Foot)
            * Math.Clamp((1 - CameraHeight / endHeight) / MonumentFade, 0, 1);
        if (growth > 0)
            DrawAt(list, monument.Foot, monument.Picture, GetMonumentSize(monument) * growth);
    }

    float GetMonumentSize(Monument monument) =>
        monument.Size
        * Math.Min(
            MathF.Pow(CameraHeight / MapStyle.ReferenceCameraHeight, MonumentSizeExponent),
            MaxMonumentGrowth
        );

    /// <summary>Returns the size of something that grows after a conquest, as a fraction of its full size.</summary>
    float GetGrowthAfterConquest(Vector2 place) =>
        Growth.Evaluate(Math.Clamp((Age - place.Length() / WaveSpeed) / GrowthSeconds, 0, 1));

    /// <param name="place">Where the lower edge of the picture stands, relative to the country's centre.</param>
    void DrawAt(DrawList list, Vector2 place, Picture picture, float size) =>
        list.AddPicture(
            picture,
            new(size),
            Matrix4x4.CreateTranslation(
                Position
                    + (Country.CountryModel.Position + place + new Vector2(0, size / 2)).WithZ(0)
                    + Country.MapLand.GetTopOffset(Country.CountryModel.Position + place)
            ),
            Colour.White
        );
}
