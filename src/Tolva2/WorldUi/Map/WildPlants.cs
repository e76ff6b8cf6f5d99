using Tolva2.Scenery;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Pale plants on a country that nobody owns. They are those that grow on the ground of a match in the country.</summary>
sealed class WildPlants(MapCountry country, Camera camera) : CountryPlants(country, camera)
{
    /// <summary>Average distance between two groves in world units, if all of them are visible.</summary>
    const float Spacing = 5;

    /// <summary>Distance of all groves from the border, and of those that are visible from far away, in world units.</summary>
    const float EdgeDistance = 2.3f;
    const float DistantEdgeDistance = 6;

    /// <summary>Distance from the place where the country's markers stand, in world units.</summary>
    const float MarkerDistance = 4.5f;

    const float ReferenceCameraHeight = 340;
    const float GrowthSeconds = 0.5f;

    /// <summary>Size of a grove in world units if the camera is at <see cref="ReferenceCameraHeight"/>.</summary>
    static readonly Vector2 Size = new(9.6f, 5.6f);

    /// <summary>Share of the groves that are visible from each camera height, from 0 to 1.</summary>
    static readonly Curve VisibleShare = new(
        (130, 0.7f),
        (220, 0.28f),
        (ReferenceCameraHeight, DistantShare),
        (600, 0)
    );
    const float DistantShare = 0.09f;

    /// <summary>How fast a grove grows while the camera sinks and <see cref="VisibleShare"/> rises.</summary>
    const float GrowthPerShare = 300;

    static readonly Lazy<Dictionary<CountryShape, Grove[]>> Groves = new(() =>
        WorldAssets
            .Countries.Zip(CountryShape.All)
            .ToDictionary(pair => pair.Second, pair => PlaceGroves(pair.First, pair.Second))
    );

    readonly Picture _picture = country.Ground.Landscape.Plants[0].GetOn(country.Ground);

    /// <summary>
    /// Picks the places of all plants. This takes longer than a frame, so call it on a background thread before the map opens.
    /// </summary>
    public static void PickPlaces() => _ = Groves.Value;

    protected override void Draw(DrawList list)
    {
        var height = CameraHeight;
        var visibleShare = VisibleShare.Evaluate(height);
        if (visibleShare == 0)
            return;
        var age = Math.Clamp(Age / GrowthSeconds, 0, 1);
        var fullSize = Size * (age * MathF.Sqrt(height / ReferenceCameraHeight));
        foreach (var (place, rank) in Groves.Value[Country.Shape])
        {
            var growth = Math.Clamp((visibleShare - rank) * GrowthPerShare, 0, 1);
            if (growth > 0 && !Country.MapLand.IsFilledAt(place))
                list.AddPicture(
                    _picture,
                    fullSize * growth,
                    Matrix4x4.CreateTranslation(Position + Country.MapLand.Enlarge(place).WithZ(0)),
                    Colour.White
                );
        }
    }

    /// <summary>Picks random places, but always the same ones for a country. Those in the south cover the others.</summary>
    static Grove[] PlaceGroves(WorldV3CountryModel country, CountryShape shape)
    {
        var dice = new Dice((ulong)country.Name.Sum(letter => letter));
        var groves = new List<Grove>();
        for (var y = shape.Bounds.Max.Y; y > shape.Bounds.Min.Y; y -= Spacing)
        for (var x = shape.Bounds.Min.X; x < shape.Bounds.Max.X; x += Spacing)
        {
            var place = new Vector2(x, y) + dice.PickPointInUnitCircle() * Spacing / 2;
            var rank = dice.Next();
            if (
                Vector2.Distance(place, country.Position) < MarkerDistance
                || !shape.HasRoom(place, EdgeDistance)
            )
                continue;
            if (rank < 2 * DistantShare && !shape.HasRoom(place, DistantEdgeDistance))
                rank += 2 * DistantShare;
            groves.Add(new(place, rank));
        }
        return [.. groves];
    }

    /// <param name="Rank">Visible share of the groves from which this one is visible, from 0 to 1.</param>
    readonly record struct Grove(Vector2 Place, float Rank);
}
