using Tolva2.CountryUi;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Wardrobe;

/// <summary>
/// Preview in the wardrobe: a character with the worn skin runs on an island, with land and trail as in a match.
/// </summary>
public sealed class SkinShopDemoView : Element
{
    public static readonly Vector2 DemoSize = new(1040, 660);

    /// <summary>Pixels per canvas unit. More than 1, because the preview is enlarged in a wide window.</summary>
    const float ResolutionScale = 1.5f;

    const float WorldHeight = 10;

    /// <summary>Outline of the island in world units.</summary>
    static readonly Vector2[] IslandOutline =
    [
        .. Polygons
            .Ellipse(Vector2.Zero, 1, 1, pointCount: 90)
            .Select(point => new Vector2(
                CircleToRoundedSquare(point.X) * 6.2f,
                CircleToRoundedSquare(point.Y) * 3.1f
            )),
    ];

    readonly RenderTarget _renderTarget = new(
        (int)(DemoSize.X * ResolutionScale),
        (int)(DemoSize.Y * ResolutionScale)
    );

    SkinDemo? _demo;

    public SkinShopDemoView()
        : base("Preview")
    {
        SetSize(DemoSize);
        AddIsland();
        var image = new Image("Film");
        image.Target = _renderTarget;
        Add(image);
        image.FillParent();
    }

    /// <summary>Changes the skin of the running character. The first call also starts the preview.</summary>
    public void SetSkin(SkinModel skin)
    {
        _demo ??= SkinDemo.Show(_renderTarget, WorldHeight);
        _demo.SetSkin(skin);
    }

    /// <summary>Adds the island in the sea behind the film, which shows only the character with its land and trail.</summary>
    void AddIsland()
    {
        var island = new CountryOutline(
            "the preview",
            IslandOutline,
            Bounds.Of(IslandOutline).Size * DemoSize.Y / WorldHeight,
            ground: Grounds.Meadow
        );
        var ground = new Image("Ground") { Picture = island.GroundPicture };
        ground.SetSize(island.Size);
        Add(ground.On(ElementLayout.Middle));
    }

    /// <summary>Continues the preview, which is paused while nobody can see it.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        _demo?.Object.IsActive = true;
    }

    protected override void OnDisabled()
    {
        _demo?.Object.IsActive = false;
        base.OnDisabled();
    }

    /// <summary>Converts the x or y of a point on a circle with radius 1, so that the circle becomes a rounded square.</summary>
    static float CircleToRoundedSquare(float coordinate) =>
        MathF.Sign(coordinate) * MathF.Pow(MathF.Abs(coordinate), 0.55f);

    protected override void OnDestroyed()
    {
        _demo?.Object.Destroy();
        base.OnDestroyed();
    }
}
