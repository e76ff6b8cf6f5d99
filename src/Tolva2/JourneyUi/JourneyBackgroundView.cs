using Tolva2.CountryUi;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>Small planet with one country on it, visible behind the home screen and the screen after a match.</summary>
public sealed class JourneyBackgroundView : Component, IService
{
    const int Layer = 27;

    /// <summary>Drawing order of the camera. The planet covers the last match, which may still be loaded.</summary>
    const int CameraOrderAboveMatch = 2;

    const float PlanetRadius = 105;
    const float FieldOfView = 30;
    const float TiltDegrees = 24;

    /// <summary>Each country is scaled so that it fits into this size, in world units.</summary>
    static readonly Vector2 MaxCountrySize = new(84, 70);

    static readonly Colour Lost = Palette.Danger.Lighter(0.3f);

    readonly CachedService<SkinController> _skins = new();

    readonly Camera _camera;
    readonly WorldPlayerSkinView _player;
    MapLandView? _land;
    WorldV3CountryModel? _country;
    Colour _landColour = MapStyle.FreeLand;
    float _progress;

    JourneyBackgroundView(Camera camera, WorldPlayerSkinView player) =>
        (_camera, _player) = (camera, player);

    /// <summary>
    /// Element of the open screen that marks where the country appears, and how wide. If it is null, the country appears in the
    /// middle of the screen.
    /// </summary>
    public Element? CountryPlaceholder { get; set; }

    public static JourneyBackgroundView AddToScene()
    {
        var planet = new SceneObject("Journey Background");
        var eye = new SceneObject("Camera", planet)
        {
            LocalRotation = Maths.EulerRotation(-TiltDegrees, 0, 0),
        };
        var camera = eye.Add(
            new Camera
            {
                FieldOfViewDegrees = FieldOfView,
                GlobeRadius = PlanetRadius,
                Background = GlobeShading.Sky,
                VisibleLayerMask = 1u << Layer,
                Order = CameraOrderAboveMatch,
            }
        );
        new SceneObject("Sea", planet).Add(new GlobeSeaView { Camera = camera });
        var player = new SceneObject("Player", planet).Add(
            new WorldPlayerSkinView { Camera = camera }
        );
        new SceneObject("Light", planet).Add(new GlobeShading { Camera = camera });
        planet.SetLayerRecursively(Layer);
        planet.IsActive = false;
        return planet.Add(new JourneyBackgroundView(camera, player));
    }

    public void SetEnabled(bool isEnabled)
    {
        Object.IsActive = isEnabled;
        _player.SetEnabled(isEnabled);
        if (isEnabled)
            _player.CheerIfSkinChanged();
        ShowLandProgress();
    }

    public void SetCountry(WorldV3CountryModel country)
    {
        if (country == _country)
            return;
        _country = country;
        _land?.Object.Destroy();
        _land?.Shape.Dispose();
        var island = new CountryOutline(country.Code, country.Points, MaxCountrySize);
        var outline = Array.ConvertAll(island.Points, point => point - island.Size / 2);
        _land = new(new SceneObject(country.Name, Object) { Layer = Layer }, new([outline], []));
        _player.Position = (island.PointFarthestFromCoast - island.Size / 2).WithZ(0);
        ShowLandProgress();
    }

    /// <summary>Fills a part of the country with the player's colour, at once.</summary>
    /// <param name="progress">How much of the country is filled, from 0 to 1.</param>
    public void SetProgress(float progress)
    {
        Tweens.Kill(this);
        _progress = progress;
        ShowLandProgress();
    }

    public void SetIsOwnedByEnemy(bool isOwnedByEnemy)
    {
        _landColour = isOwnedByEnemy ? Lost : MapStyle.FreeLand;
        ShowLandProgress();
    }

    /// <summary>Fills the country with the player's colour, from the current progress to a new one.</summary>
    /// <param name="to">How much of the country is filled in the end, from 0 to 1.</param>
    public async Task AnimateProgress(float to, float duration, Ease easing)
    {
        Tweens.Kill(this);
        await Tweens
            .To(
                () => _progress,
                progress =>
                {
                    _progress = progress;
                    ShowLandProgress();
                },
                to,
                duration
            )
            .Ease(easing)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    protected override void OnEnabled() => _skins.Get().OnSkinSelected += OnSelectedSkinChanged;

    protected override void OnDisabled() =>
        _skins.TryGet()?.OnSkinSelected -= OnSelectedSkinChanged;

    protected override void OnLateUpdate()
    {
        var (centre, width) = CountryPlaceholder.AliveOrNull() is { } place
            ? (place.CanvasCentre, place.CanvasArea.Width)
            : (Camera.CanvasSize / 2, Camera.CanvasSize.X * 0.8f);
        _camera.LensShift = centre / Camera.CanvasSize * 2 - Vector2.One;
        var half = MathF.Tan(FieldOfView / 2 / Maths.DegreesPerRadian);
        var distance = MaxCountrySize.X / width * Camera.CanvasSize.Y / 2 / half;
        _camera.Position = -distance * Vector3.Transform(Vector3.UnitZ, _camera.Object.Rotation);
        MapStyle.ScaleBorders(distance);
    }

    /// <summary>Shows the new skin at once if the player changes it while the planet is visible.</summary>
    void OnSelectedSkinChanged(SkinModel skin) => SetEnabled(true);

    void ShowLandProgress()
    {
        if (_land is null)
            return;
        _land.Show(_landColour);
        _land.ShowPartlyFilled(_progress);
    }
}
