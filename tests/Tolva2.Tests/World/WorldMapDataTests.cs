using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.World;

namespace Tolva2.Tests.World;

/// <summary>Tests for the countries and continents of the shipped world map.</summary>
public class WorldMapDataTests
{
    /// <summary>Codes of all countries. Never remove one, because saved games and translations refer to it.</summary>
    const string Codes =
        "ae af al am ao ar at au az ba bd be bf bg bi bj bo br bt bw by bz ca cd cf cg ch ci cl cm cn co cr cu cz de dj "
        + "dk do dz ec ee eg er es et fi fr ga gb ge gh gn gq gr gt gw gy hn hr ht hu id ie il in iq ir is it jo jp ke kg "
        + "kh kp kr kz la lk lr ls lt lv ly ma md mg mk ml mm mn mr mw mx my mz na ne ng ni nl no np nz om pa pe pg ph pk "
        + "pl pt py ro rs ru rw sa sd se sk sl sn so sr ss sv sy td tg th tj tm tn tr tz ua ug us uy uz ve vn ye za zm zw";

    const float SmallestCountry = 1.76f;
    const float LargestCountry = 32.75f;

    static IReadOnlyList<WorldV3CountryModel> Countries => WorldAssets.Countries;

    [Fact]
    public void The_map_has_148_countries_and_each_belongs_to_exactly_one_continent()
    {
        var onContinents = WorldAssets.Continents.SelectMany(continent => continent.Countries);

        Assert.Equal(148, Countries.Count);
        Assert.Equal(Codes.Split(' '), Countries.Select(country => country.Code));
        Assert.Equal(
            Countries,
            onContinents.OrderBy(country => country.Code, StringComparer.Ordinal)
        );
        Assert.Equal(
            ["north_america", "south_america", "europe", "africa", "asia", "oceania"],
            WorldAssets.Continents.Select(continent => continent.Id)
        );
    }

    [Fact]
    public void Before_they_are_scaled_all_arena_outlines_have_the_same_area_and_a_wall_around_them() =>
        Assert.All(Countries, country =>
        {
            var ring = ToPath(country.Points);
            Assert.Equal(667, ring.Count);
            Assert.Equal(17000, Clipper.Area(ring), 40d);
            Assert.InRange(Bounds.Of(country.Points).Centre.Length(), 0, 0.2f);
            Assert.True(IsSimplePolygon(ring), "The outline crosses itself");

            var wall = ToPath(country.CollisionPoints);
            Assert.True(IsSimplePolygon(wall), "The wall crosses itself");
            Assert.Empty(GetLandOutside(InflateOutline(ring, 0.9), wall));
            Assert.Empty(GetLandOutside([wall], InflateOutline(ring, 1.1)[0]));
        });

    [Fact, Trait(Program.Length, Program.Long)]
    public void Every_arena_is_one_connected_area_without_passages_too_narrow_to_run_through() =>
        Assert.All(Countries, country =>
        {
            const float narrowest = 6;
            var scale = GetArenaScale(country);
            var ring = Array.ConvertAll(country.Points, point => point * scale);

            var outline = ToPath(ring);
            Assert.Single(InflateOutline(outline, -narrowest / 2));

            var grid = new NavigationGrid(Bounds.Of(ring), place => IsInside(place, outline));
            Assert.Equal(grid.WalkableNodeCount, grid.CountReachableNodes(ring[0]));
        });

    [Fact]
    public void The_triangles_of_every_arena_have_the_same_area_as_its_outline() =>
        Assert.All(Countries, country =>
            Assert.Equal(
                Clipper.Area(ToPath(country.Points)),
                MeshUtils.GetMeshArea(country.Points, Triangulator.Triangulate(country.Points)),
                1d
            )
        );

    [Fact]
    public void Country_sizes_grow_in_even_steps_from_the_smallest_country_to_Russia()
    {
        var sizes = Countries.Select(country => country.BoundsSizeMagnitude).Order().ToList();

        Assert.Equal((SmallestCountry, LargestCountry), (sizes[0], sizes[^1]));
        Assert.All(sizes.Zip(sizes.Skip(1)), next =>
            Assert.InRange(next.Second - next.First, 0.2f, 0.23f)
        );
        Assert.Equal("ru", Countries.MaxBy(country => country.BoundsSizeMagnitude)!.Code);
    }

    [Fact]
    public void Every_country_can_be_reached_from_every_other_by_going_from_neighbour_to_neighbour()
    {
        Assert.All(Countries, country =>
        {
            var distances = country.NearestCountries.Select(near => near.Distance).ToList();
            Assert.True(distances.Count >= 12);
            Assert.Equal(distances.Order(), distances);
            Assert.All(country.NearestCountries, near =>
                Assert.Contains(near.CountryModel.NearestCountries, back =>
                    back.CountryModel == country
                )
            );
        });

        HashSet<WorldV3CountryModel> reached = [Countries[0]];
        var next = new Queue<WorldV3CountryModel>(reached);
        while (next.TryDequeue(out var country))
            foreach (var near in country.NearestCountries)
                if (reached.Add(near.CountryModel))
                    next.Enqueue(near.CountryModel);
        Assert.Equal(Countries.Count, reached.Count);
    }

    [Fact]
    public void The_map_position_of_every_country_lies_inside_its_own_borders()
    {
        var land = Countries.SelectMany(country =>
            country.IslandOutlines.SelectMany(island => island)
        );
        Assert.InRange(Bounds.Of([.. land]).Size.X, 1450, 1550);
        // Lesotho lies inside the borders of South Africa, so only the smallest country at a position counts.
        Assert.All(Countries, country =>
            Assert.Equal(
                country,
                Countries
                    .Where(other => IsInside(country.Position, ToPath(other.IslandOutlines[0])))
                    .MinBy(other => other.BoundsSizeMagnitude)
            )
        );
    }

    [Fact]
    public void Countries_on_the_map_neither_overlap_nor_leave_gaps_between_neighbours()
    {
        var lands = ToPaths([
            .. Countries.SelectMany(country => country.IslandOutlines),
            .. WorldAssets.UnplayableLand,
        ]);
        // Countries inside another country, whose outline has no hole for them.
        var enclaves = Countries
            .Where(country => Countries.Any(other => other.Surrounds(country)))
            .SelectMany(country => country.IslandOutlines);

        var world = Clipper.Union(lands, FillRule.NonZero);

        var caspianSea = Assert.Single(world, coast => !Clipper.IsPositive(coast));
        Assert.InRange(Clipper.Area(caspianSea), -900, -870);
        Assert.Equal(
            Clipper.Area(lands) - Clipper.Area(ToPaths(enclaves)),
            Clipper.Area(world),
            0.1
        );
    }

    /// <summary>Returns the scale of a country's arena. Larger countries have larger arenas.</summary>
    static float GetArenaScale(WorldV3CountryModel country) =>
        MathF.Sqrt(
            0.25f + Maths.InverseLerp(SmallestCountry, LargestCountry, country.BoundsSizeMagnitude)
        );

    static bool IsSimplePolygon(PathD outline) =>
        Clipper.Union([outline], FillRule.EvenOdd) is [var whole]
        && Math.Abs(Clipper.Area(whole) - Clipper.Area(outline)) < 1;

    static bool IsInside(Vector2 position, PathD outline) =>
        Clipper.PointInPolygon(new(position.X, position.Y), outline)
        == PointInPolygonResult.IsInside;

    static PathsD InflateOutline(PathD outline, double distance) =>
        Clipper.InflatePaths([outline], distance, JoinType.Round, EndType.Polygon);

    static PathsD GetLandOutside(PathsD land, PathD outline) =>
        Clipper.Difference(land, [outline], FillRule.NonZero);

    static PathsD ToPaths(IEnumerable<Vector2[]> outlines) => new(outlines.Select(ToPath));

    static PathD ToPath(Vector2[] outline) =>
        new(outline.Select(point => new PointD(point.X, point.Y)));
}
