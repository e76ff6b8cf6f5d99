using Tolva2.Geometry;
using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>A strip of land beside the arena, with a rail, plants and rocks.</summary>
sealed class ShoreView : Visual
{
    const float Width = 3.5f;
    const float RailWidth = 0.3f;
    const float DecorationSize = 3;

    /// <summary>Distance between two decorations whose group has a weight of 1, in world units.</summary>
    const float Spacing = 2.5f;

    Vector2[] _middle = [];
    Vector2[] _rail = [];
    (Picture Picture, Vector2 Foot)[] _decorations = [];
    Bounds _bounds;
    Colour _railColour;

    public ShoreView() => RenderQueue = ArenaRenderQueues.Ground + 1;

    public override Bounds Bounds => _bounds;

    public void Show(Vector2[] arena, GameplayDecorationsAssets assets)
    {
        _middle = CountrySmoother.Expand(arena, Width / 2);
        _rail = CountrySmoother.Expand(arena, RailWidth);
        _bounds = Bounds.Of(_middle).Grown(Width + DecorationSize);
        (Tint, _railColour) = (assets.Shore, assets.Rail);
        var places = new FreePlaces(_bounds, Dice.Effects);
        _decorations =
        [
            .. assets
                .Decorations.SelectMany(group =>
                    places
                        .Find(Spacing / 2 / group.Weight, IsOnShore)
                        .Select(foot => (Dice.Effects.Pick(group.Objects)(), foot))
                )
                .OrderByDescending(decoration => decoration.foot.Y),
        ];

        bool IsOnShore(Vector2 place) =>
            MeshUtils.GetDistanceToOutline(place, _middle) < Width / 4
            && !MeshUtils.IsPointInside(place, arena);
    }

    protected override void Draw(DrawList list)
    {
        list.AddLine(_middle, Width, Tint, isClosed: true);
        list.AddLine(_rail, RailWidth, _railColour, isClosed: true);
        foreach (var (picture, foot) in _decorations)
        {
            var size = picture.Size * (DecorationSize / picture.Size.Y);
            list.AddPicture(
                picture,
                size,
                Matrix4x4.CreateTranslation(foot.X, foot.Y + size.Y / 2, 0),
                Colour.White
            );
        }
    }
}
