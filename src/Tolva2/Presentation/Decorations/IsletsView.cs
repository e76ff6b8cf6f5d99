using Tolva2.Ui;
using static Tolva2.Presentation.CoastPictures;
using static Tolva2.Presentation.DecorationPictures;

namespace Tolva2.Presentation;

/// <summary>Islands in the lower corners of a wide window, and clouds at its edges. They frame what lies between them.</summary>
sealed class IsletsView : FullWidthElement
{
    /// <summary>Width that both islands need together to have their full size, in canvas units.</summary>
    const float FullSizeWidth = 1700;
    const float MinScale = 0.5f;
    const float ControlsWidth = 1640;

    /// <summary>How far a cloud drifts to each side, in canvas units.</summary>
    const float CloudDrift = 50;
    const float SecondsPerDrift = 40;

    /// <summary>Position of a cloud's shadow on the sea, relative to the cloud.</summary>
    static readonly Vector2 ShadowOffset = new(60, -150);

    /// <summary>Middle of each island, relative to the lower left or right corner of the window.</summary>
    static readonly Vector2 LeftIsland = new(330, 150);
    static readonly Vector2 RightIsland = new(-330, 150);

    /// <summary>What stands on the islands from back to front: its foot, relative to the middle of the island, and its scale.</summary>
    static readonly (Picture Picture, Vector2 Foot, float Scale)[] LeftThings =
    [
        (Palm(), new(-170, 60), 2.1f),
        (Tree(), new(40, 70), 1.2f),
        (Palm(), new(170, 30), 1.6f),
        (Bush(), new(-60, 20), 1),
        (FestivePictures.Parasol(), new(290, -10), 1.1f),
        (Rock(), new(400, 20), 0.8f),
    ];

    static readonly (Picture Picture, Vector2 Foot, float Scale)[] RightThings =
    [
        (Fir(), new(190, 80), 1.5f),
        (Fir(), new(80, 70), 1.2f),
        (Lighthouse, new(-90, 40), 1.25f),
        (Palm(), new(-260, 10), 1.3f),
        (Bush(), new(30, 0), 1.1f),
        (Rock(), new(-370, -10), 0.8f),
    ];

    /// <summary>Middle of each cloud as a fraction of the window's size, and its scale.</summary>
    static readonly (Vector2 Place, float Scale)[] Clouds =
    [
        (new(-0.01f, 0.37f), 0.9f),
        (new(0.66f, 0.985f), 0.9f),
        (new(1, 0.5f), 0.75f),
    ];

    /// <summary>Whale and boats in the right half: the middle of each as a fraction of the window's size, and its scale.</summary>
    static readonly (Picture Picture, Vector2 Place, float Scale)[] Boats =
    [
        (FestivePictures.Boat(Palette.Danger), new(0.945f, 0.72f), 1.35f),
        (Whale, new(0.555f, 0.085f), 1.1f),
        (FestivePictures.Boat(Palette.Gold), new(0.8f, 0.09f), 1.1f),
    ];

    public IsletsView()
        : base("Islets") { }

    /// <summary>Whether a nav bar or buttons lie between the islands. In a narrow window, they leave no room for them.</summary>
    public bool HasControlsBetween { get; init; } = true;

    /// <summary>Whether boats and a whale swim in the right half, around texts and buttons.</summary>
    public bool HasBoats { get; init; }

    /// <summary>How far each island is moved out of the window, to leave more room between them. In canvas units.</summary>
    public (float Left, float Right) OutwardOffsets { get; init; }

    float Scale =>
        Math.Min(1, (HasControlsBetween ? Width - ControlsWidth : Width) / FullSizeWidth);

    protected override void Draw(Painter painter)
    {
        if (Scale < MinScale)
            return;
        if (HasBoats)
            DrawBoats(painter);
        DrawClouds(painter);
        DrawIsland(painter, LocalArea.X - OutwardOffsets.Left, LeftIsland, LeftThings);
        DrawIsland(painter, LocalArea.Right + OutwardOffsets.Right, RightIsland, RightThings);
    }

    void DrawBoats(Painter painter)
    {
        for (var i = 0; i < Boats.Length; i++)
        {
            var (picture, place, scale) = Boats[i];
            var centre =
                new Vector2(LocalArea.X, LocalArea.Y)
                + place * LocalArea.Size
                + ToyBoatsView.GetDrift(Clock.UnscaledTime + i);
            painter.Add(picture, Rect.Around(centre, picture.Size * scale), Colour.White);
        }
    }

    void DrawClouds(Painter painter)
    {
        var drift = MathF.Sin(Clock.UnscaledTime * MathF.Tau / SecondsPerDrift) * CloudDrift;
        foreach (var (place, scale) in Clouds)
        {
            var centre = new Vector2(LocalArea.X + drift, LocalArea.Y) + place * LocalArea.Size;
            painter.Add(
                CloudShadow,
                Rect.Around(centre + ShadowOffset, CloudShadow.Size * scale),
                Colour.White
            );
            painter.Add(WhiteCloud, Rect.Around(centre, WhiteCloud.Size * scale), Colour.White);
        }
    }

    /// <param name="cornerX">X to which the position of the island is relative.</param>
    void DrawIsland(
        Painter painter,
        float cornerX,
        Vector2 island,
        (Picture Picture, Vector2 Foot, float Scale)[] things
    )
    {
        var centre = new Vector2(cornerX, LocalArea.Y) + island * Scale;
        painter.Add(LargeIsland, Rect.Around(centre, LargeIsland.Size * Scale), Colour.White);
        foreach (var (picture, foot, thingScale) in things)
        {
            var size = picture.Size * thingScale * Scale;
            var middle = centre + foot * Scale + new Vector2(0, size.Y / 2);
            painter.Add(picture, Rect.Around(middle, size), Colour.White);
        }
    }
}
