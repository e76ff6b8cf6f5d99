using Tolva2.Geometry;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Shape of a country or other land on the map: its meshes, and a test whether a point lies inside. Other countries that it
/// encloses are cut out.
/// </summary>
public sealed class CountryShape : IDisposable
{
    static readonly Lazy<IReadOnlyList<CountryShape>> Countries = new(() =>
        [.. WorldAssets.Countries.Select(Make)]
    );

    readonly IReadOnlyList<Vector2[]> _enclaves;
    readonly Lazy<Mesh> _lightMesh;

    /// <summary>All islands that are lower than other land, with their heights as fractions of the usual height.</summary>
    readonly (Vector2[] Outline, Bounds Bounds, float Height)[] _lowIslands;

    public CountryShape(IReadOnlyList<LandOutline> lands, IReadOnlyList<Vector2[]> enclaveOutlines)
    {
        Vector2[][] landOutlines = [.. lands.Select(land => land.Points)];
        (Lands, _enclaves) = (landOutlines, enclaveOutlines);
        Bounds = Bounds.Of([.. landOutlines.SelectMany(land => land)]);
        MainlandBounds = Bounds.Of(landOutlines[0]);
        IReadOnlyList<LandOutline> rings =
        [
            .. lands
                .Concat(enclaveOutlines.Select(land => LandOutline.Make(land, isCoast: false)))
                .Select(CountryMeshes.SplitLongEdges),
        ];
        _lowIslands =
        [
            .. lands
                .Select(land => (land.Points, Bounds.Of(land.Points), land.GetHeight(lands[0])))
                .Where(static island => island.Item3 < 1),
        ];
        BorderWidth = rings[0].GetBorderWidth(rings[0]);
        TopMesh = CountryMeshes.MakeTopMesh(landOutlines, enclaveOutlines, rings);
        BorderMesh = CountryMeshes.MakeBorderMesh(rings);
        SideMesh = CountryMeshes.MakeSideMesh(rings, rings[0]);
        _lightMesh = new(() => CountryMeshes.MakeLightMesh(lands, FindForeignLands()));
        StepMesh = CountryMeshes.MakeSideMesh(
            [.. rings.Where(static ring => ring.HasNeighbours)],
            rings[0]
        );
    }

    /// <summary>
    /// The shapes of all countries, in the order of <see cref="WorldAssets.Countries"/>. Do not dispose them: all maps share
    /// them.
    /// </summary>
    public static IReadOnlyList<CountryShape> All => Countries.Value;

    /// <summary>Outlines of all pieces of land.</summary>
    public IReadOnlyList<Vector2[]> Lands { get; }

    public Bounds Bounds { get; }

    /// <summary>Bounds of the largest piece of land.</summary>
    public Bounds MainlandBounds { get; }

    /// <summary>Bounds of all countries together.</summary>
    public static Bounds World { get; } =
        All.Aggregate(Bounds.Empty, (world, shape) => world.With(shape.Bounds));

    /// <summary>
    /// The flat tops of the land, and the triangles of its beach and border. The shader widens both along the UVs. It knows them by
    /// their normals: down for the top, to the side for beaches, up for borders, and half to the side for borders on a coast.
    /// </summary>
    public Mesh TopMesh { get; }

    /// <summary>
    /// The border alone, as in <see cref="TopMesh"/>.
    /// </summary>
    public Mesh BorderMesh { get; }

    /// <summary>Band for the light around a marked country. It is made when it is first needed.</summary>
    public Mesh LightMesh => _lightMesh.Value;

    /// <summary>Width of the border around the largest piece of land, as a fraction of the usual width.</summary>
    public float BorderWidth { get; }

    /// <summary>The vertical sides of the land, one unit deep. Small islands begin lower, so that all sides end at the sea.</summary>
    public Mesh SideMesh { get; }

    /// <summary>The sides of all land that has neighbours, without islands.</summary>
    public Mesh StepMesh { get; }

    /// <summary>Returns how high the land is at a position, as a fraction of the usual height.</summary>
    public float GetHeightAt(Vector2 position)
    {
        foreach (ref readonly var island in _lowIslands.AsSpan())
            if (
                island.Bounds.Contains(position)
                && MeshUtils.IsPointInside(position, island.Outline)
            )
                return island.Height;
        return 1;
    }

    public bool Contains(Vector2 position) =>
        Bounds.Contains(position)
        && IsInsideAny(Lands, position)
        && !IsInsideAny(_enclaves, position);

    public void Dispose()
    {
        TopMesh.Dispose();
        BorderMesh.Dispose();
        SideMesh.Dispose();
        StepMesh.Dispose();
        if (_lightMesh.IsValueCreated)
            _lightMesh.Value.Dispose();
    }

    /// <summary>Makes the shape of a country. Other countries that lie inside it are cut out.</summary>
    static CountryShape Make(WorldV3CountryModel country)
    {
        var isEnclave = WorldAssets.Countries.Any(other => other.Surrounds(country));
        var lands = country.IslandOutlines.Select(OutlineRounding.Round);
        return new(
            [.. isEnclave ? lands.Select(land => LandOutline.Make(land.Points, false)) : lands],
            [
                .. WorldAssets
                    .Countries.Where(country.Surrounds)
                    .SelectMany(other => other.IslandOutlines)
                    .Select(outline => OutlineRounding.Round(outline).Points),
            ]
        );
    }

    IEnumerable<Vector2[]> FindForeignLands() =>
        All.Where(other => other != this && other.Bounds.Overlaps(Bounds))
            .SelectMany(static other => other.Lands);

    static bool IsInsideAny(IReadOnlyList<Vector2[]> outlines, Vector2 position)
    {
        // Not foreach, which would allocate an enumerator. The map asks in each frame.
        for (var i = 0; i < outlines.Count; i++)
            if (MeshUtils.IsPointInside(position, outlines[i]))
                return true;
        return false;
    }
}
