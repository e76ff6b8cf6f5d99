using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Shows all visuals of a layer that never move or change. They are drawn once into square tiles, and a frame then draws only these
/// tiles, however many visuals and effects there are. For cameras that look straight down on the world.
/// </summary>
/// <param name="camera">The camera that shows the tiles. It must not see the layer itself.</param>
/// <param name="layer">The <see cref="SceneObject.Layer"/> of the visuals.</param>
public sealed class StillLayer(Camera camera, int layer) : Visual
{
    /// <summary>Width and height of a tile, in world units.</summary>
    const float TileSize = 16;

    /// <summary>How far outside the view tiles are drawn in advance, in world units.</summary>
    const float Margin = 6;

    static readonly List<StillLayer> EnabledLayers = [];

    readonly Dictionary<(int Column, int Row), RenderTarget> _tiles = [];
    readonly List<(int Column, int Row)> _places = [];
    Camera? _painter;

    /// <summary>Size of the tiles in canvas units, which follows from the zoom. Older tiles have another size.</summary>
    int _sharpSize;

    public override Bounds Bounds => camera.GetVisibleBounds();

    /// <summary>Draws the layer anew, because one of its visuals has changed.</summary>
    public void Redraw()
    {
        foreach (var tile in _tiles.Values)
            tile.Dispose();
        _tiles.Clear();
    }

    /// <summary>Draws the tiles that will be visible in this frame, and one of those that may soon be.</summary>
    internal static void DrawMissingTiles()
    {
        foreach (var layer in EnabledLayers)
            layer.DrawMissingTilesInView();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        EnabledLayers.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        EnabledLayers.Remove(this);
        Redraw();
    }

    protected internal override void Draw(DrawList list)
    {
        FindPlaces(Bounds);
        foreach (var place in _places)
            if (_tiles.TryGetValue(place, out var tile))
                AddTile(list, place, tile);
    }

    void DrawMissingTilesInView()
    {
        if (!camera.Enabled)
            return;
        var view = Bounds;
        var size = (int)MathF.Round(TileSize * camera.CanvasUnitsPerWorldUnit());
        // While the camera zooms, the tiles are stretched. They become sharp again when it stands still.
        var isZooming = size != _sharpSize;
        _sharpSize = size;
        FindPlaces(view);
        foreach (var place in _places)
            if (!_tiles.TryGetValue(place, out var tile) || !tile.HasContent)
                DrawTile(place);
        if (isZooming)
            return;
        var surroundings = view.Grown(Margin);
        FindPlaces(surroundings);
        foreach (var place in _places)
            if (!_tiles.TryGetValue(place, out var tile) || tile.Width != size || !tile.HasContent)
            {
                DrawTile(place);
                break;
            }
        ForgetTilesOutside(surroundings.Grown(TileSize));
    }

    void DrawTile((int Column, int Row) place)
    {
        if (_tiles.Remove(place, out var old))
            old.Dispose();
        var tile = _tiles[place] = new(_sharpSize, _sharpSize);
        _painter ??= new SceneObject("Tile painter", Object).Add(
            new Camera
            {
                Enabled = false,
                Size = TileSize / 2,
                VisibleLayerMask = 1u << layer,
            }
        );
        _painter.Target = tile;
        _painter.Position = (new Vector2(place.Column + 0.5f, place.Row + 0.5f) * TileSize).WithZ(
            camera.Position.Z
        );
        Renderer.Draw(_painter);
    }

    void ForgetTilesOutside(Bounds area)
    {
        foreach (var (place, tile) in _tiles)
            if (!area.Overlaps(GetArea(place)))
            {
                _tiles.Remove(place);
                tile.Dispose();
            }
    }

    static void AddTile(DrawList list, (int Column, int Row) place, Texture tile)
    {
        var (min, max) = (GetArea(place).Min, GetArea(place).Max);
        var white = Colour.White.ToRgba();
        // Textures into which a camera has drawn begin with their lowest row.
        list.Add(
            tile,
            null,
            [
                new(min, new(0, 0), white),
                new(new Vector2(min.X, max.Y), new(0, 1), white),
                new(max, new(1, 1), white),
                new(new Vector2(max.X, min.Y), new(1, 0), white),
            ],
            DrawList.QuadIndices
        );
    }

    static Bounds GetArea((int Column, int Row) place)
    {
        var corner = new Vector2(place.Column, place.Row) * TileSize;
        return new(corner, corner + new Vector2(TileSize));
    }

    /// <summary>Finds the places of all tiles in an area. Reuses one list, so that frames allocate nothing.</summary>
    void FindPlaces(Bounds area)
    {
        _places.Clear();
        var (first, last) = (area.Min / TileSize, area.Max / TileSize);
        for (var row = (int)MathF.Floor(first.Y); row < last.Y; row++)
        for (var column = (int)MathF.Floor(first.X); column < last.X; column++)
            _places.Add((column, row));
    }
}
