using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>Plants, lakes, mountains and other landmarks on a country that the player does not own.</summary>
sealed class WildPlants(MapCountry country, Camera camera)
    : CountryPlants(country, camera, MapRenderQueues.WildPlants)
{
    const float GrowthSeconds = 0.5f;

    /// <summary>How slowly a landmark fades before the camera height that hides it, as a fraction of that height.</summary>
    const float Fade = 0.06f;

    /// <summary>Firs and mountains for each colour of opponents' land.</summary>
    static readonly Dictionary<Colour, Picture[]> OpponentPictures = [];

    static readonly float PictureHeight = LandmarkPicture.Size.Y / LandmarkPicture.Size.X;

    readonly Picture[] _pictures = MapLandmarks.GetPictures(country.Ground);

    protected override void Draw(DrawList list)
    {
        var (height, view) = (CameraHeight, VisibleArea);
        var scale =
            Math.Clamp(Age / GrowthSeconds, 0, 1)
            * MathF.Sqrt(height / MapStyle.ReferenceCameraHeight);
        var sceneryAlpha = Country.MapLand.IsRaised ? 1 : MapStyle.SceneryAlpha;
        var land = Country.MapLand.Colour;
        var isFree = land == Palette.FreeLand;
        var pictures = isFree ? _pictures : GetOpponentPictures(land);
        foreach (ref readonly var landmark in MapLandmarks.GetLandmarks(Country.Shape).AsSpan())
        {
            // From higher up, the land of opponents is calm, so that their faces stand out.
            var endHeight =
                isFree || landmark.IsLarge
                    ? landmark.EndHeight
                    : Math.Min(landmark.EndHeight, DetailEndHeight);
            if (
                !landmark.IsInGroup
                || height >= endHeight
                || !view.Contains(Position.XY() + landmark.Position)
                || Country.MapLand.IsFilledAt(landmark.Position)
            )
                continue;
            var alpha = Math.Min((1 - height / endHeight) / Fade, 1) * sceneryAlpha;
            list.AddPicture(
                pictures[landmark.PictureIndex % pictures.Length],
                new Vector2(1, PictureHeight) * Math.Min(landmark.Width * scale, landmark.MaxWidth),
                Matrix4x4.CreateTranslation(
                    Position
                        + landmark.Position.WithZ(0)
                        + Country.MapLand.GetTopOffset(landmark.Position)
                ),
                Colour.White.WithAlpha(alpha)
            );
        }
    }

    static Picture[] GetOpponentPictures(Colour land)
    {
        if (OpponentPictures.TryGetValue(land, out var pictures))
            return pictures;
        var ground = MapStyle.GetOpponentGround(land);
        return OpponentPictures[land] = [
            WildPlantPictures.Firs.GetOn(ground),
            WildPlacePictures.Mountains.GetOn(ground),
        ];
    }
}
