using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A boat or whale that rocks on the sea, an islet with a palm, or a cloud with its shadow.</summary>
/// <param name="Width">Width as a multiple of that of a boat.</param>
sealed record SeaThing(Picture Picture, float Width)
{
    public static readonly SeaThing RedBoat = new(FestivePictures.Boat(Palette.Danger), 1);
    public static readonly SeaThing GoldenBoat = new(FestivePictures.Boat(Palette.Gold), 1);
    public static readonly SeaThing Whale = new(CoastPictures.Whale, 1.2f);
    public static readonly SeaThing Islet = new(CoastPictures.Islet, 1.5f);
    public static readonly SeaThing Cloud = new(CoastPictures.WhiteCloud, 1.9f);

    const float RockingRadians = 0.07f;
    const float RockingSeconds = 3.4f;

    /// <summary>How far boats and whales rise and sink, as a fraction of their width.</summary>
    const float Bobbing = 0.03f;

    /// <summary>Width of the palm on an islet and its distance from the islet's middle, as fractions of the islet's width.</summary>
    const float PalmWidth = 0.5f;
    static readonly Vector2 PalmOffset = new(0.02f, 0.28f);

    /// <summary>Distance of a cloud's shadow from the cloud, as a fraction of the cloud's width.</summary>
    static readonly Vector2 ShadowOffset = new(0.1f, -0.3f);

    static readonly Picture Palm = DecorationPictures.Palm();
    static readonly Picture CloudShadow = CoastPictures.CloudShadow;

    /// <param name="place">Middle of the thing in the world.</param>
    /// <param name="boatWidth">Width of a boat, in world units.</param>
    public void Draw(DrawList list, Vector3 place, float boatWidth, float alpha = 1)
    {
        var (width, rotation) = (Width * boatWidth, 0f);
        if (this == Cloud)
            AddPicture(CloudShadow, ShadowOffset, 1);
        else if (this != Islet)
        {
            // The place makes each begin at another point of the movement.
            var phase = Clock.Time * MathF.Tau / RockingSeconds + place.X;
            place.Y += Bobbing * width * MathF.Cos(phase);
            rotation = RockingRadians * MathF.Sin(phase);
        }
        AddPicture(Picture, Vector2.Zero, 1);
        if (this == Islet)
            AddPicture(Palm, PalmOffset, PalmWidth);

        void AddPicture(Picture picture, Vector2 offset, float scale) =>
            list.AddPicture(
                picture,
                picture.Size * (scale * width / picture.Size.X),
                Matrix4x4.CreateRotationZ(rotation)
                    * Matrix4x4.CreateTranslation(place + (offset * width).WithZ(0)),
                Colour.White.WithAlpha(alpha)
            );
    }
}
