using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Shows which continents are locked. The countries of an unlocked continent rise one by one while its coasts flash.</summary>
public sealed class WorldContinentMapView : Component, IService
{
    const float StaggerDelay = 0.05f;

    /// <summary>Width of the flashing coastlines per unit of camera height, so that they always look equally wide.</summary>
    const float CoastWidthPerHeight = 0.005f;

    /// <summary>Countries near this point rise first when their continent is unlocked.</summary>
    static readonly Vector2 UnlockAnimationCentre = new(-20, 150);

    readonly CachedService<WorldMapView> _map = new();
    readonly CachedService<WorldCameraController> _camera = new();
    readonly CachedService<WorldContinentController> _continents = new();

    /// <summary>Land that nobody can own. It is unlocked together with its continent.</summary>
    readonly IReadOnlyList<(WorldV3ContinentModel Continent, MapLandView Land)> _unplayableLands;

    readonly List<Line> _coasts = [];
    readonly List<DelayedCall> _wave = [];
    float _alpha;

    internal WorldContinentMapView(
        IReadOnlyList<(WorldV3ContinentModel Continent, MapLandView Land)> unplayableLands
    ) => _unplayableLands = unplayableLands;

    /// <summary>Shows which continents are locked. A new continent counts as locked until its animation was shown.</summary>
    public void UpdateView()
    {
        StopUnlockAnimation();
        var unlocked = _continents.Get().GetUnlockedContinents();
        if (_map.Get().WorldOpenModel.UnlockContinent is { } pending)
            unlocked.Remove(pending.Continent);
        foreach (var (continent, land) in _unplayableLands)
        {
            if (unlocked.Contains(continent))
                land.Show(MapStyle.FreeLand);
            else
                land.ShowLocked();
        }
        foreach (var country in _map.Get().AllCountries)
        {
            var isLocked = !unlocked.Contains(country.CountryModel.Continent!);
            country.SetLockedAsContinent(isLocked);
            if (isLocked)
                country.SetProfilePictureEnabled(false);
        }
    }

    /// <summary>
    /// Prepares the animation that unlocks a continent: adds invisible lines along the continent's coasts, which
    /// <see cref="PlayFlashAnimation"/> shows.
    /// </summary>
    public void StartUnlockAnimation(WorldV3PendingContinentUnlockModel pending)
    {
        RemoveCoastHighlight();
        foreach (var coast in pending.Continent.Coastlines)
        {
            var line = new SceneObject("Coast", Object) { Layer = Object.Layer }.Add(
                new Line { RenderQueue = MapRenderQueues.CoastLines, IsClosed = true }
            );
            line.Set(coast);
            _coasts.Add(line);
        }
        SetAlpha(0);
    }

    public void PlayFlashAnimation()
    {
        Tweens.Kill(this);
        Tweens
            .FromTo(0, 1, 0.4f, SetAlpha)
            .Delay(0.7f)
            .WithTarget(this)
            .OnComplete(() =>
                Tweens
                    .FromTo(1, 0.5f, 0.4f, SetAlpha)
                    .Ease(Ease.InOutQuad)
                    .Loops(Tween.Endless, LoopKind.BackAndForth)
                    .WithTarget(this)
            );
    }

    /// <summary>Lets the countries of the continent rise and get their colours, one after another.</summary>
    public async Task PlayContinentUnlockAnimation(WorldV3PendingContinentUnlockModel pending)
    {
        var delay = 0f;
        foreach (
            var country in pending.Continent.Countries.OrderBy(GetSquaredDistanceToAnimationCentre)
        )
        {
            if (_map.Get().GetCountryView(country) is { } view)
                _wave.Add(DelayedCall.After(delay, () => UnlockCountry(view), owner: view));
            delay += StaggerDelay;
        }
        foreach (var (continent, land) in _unplayableLands)
            if (continent == pending.Continent)
                land.Unlock(MapStyle.FreeLand).Forget("The animation of unlocked land");
        await Wait.Seconds(delay + 0.4f);

        static float GetSquaredDistanceToAnimationCentre(WorldV3CountryModel country) =>
            Vector2.DistanceSquared(country.Position, UnlockAnimationCentre);
    }

    static void UnlockCountry(WorldCountryView country)
    {
        Feedback.Play("Country_Points_Count");
        country.PlayUnlockAnimation().Forget("The animation of an unlocked country");
    }

    public async Task StopFlashAnimation()
    {
        await Wait.Seconds(0.3f);
        Tweens.Kill(this);
        await Tweens.FromTo(_alpha, 0, 0.9f, SetAlpha).WithTarget(this);
        RemoveCoastHighlight();
    }

    /// <summary>Removes the coastlines, and keeps further countries from rising if the player skipped the animation.</summary>
    void StopUnlockAnimation()
    {
        RemoveCoastHighlight();
        foreach (var call in _wave)
            call.Cancel();
        _wave.Clear();
    }

    void SetAlpha(float alpha)
    {
        _alpha = alpha;
        var width = CoastWidthPerHeight * -_camera.Get().Position.Z;
        foreach (var coast in _coasts)
        {
            coast.Tint = Palette.Gold.WithAlpha(alpha);
            coast.Width = width;
        }
    }

    void RemoveCoastHighlight()
    {
        Tweens.Kill(this);
        foreach (var coast in _coasts)
            coast.Object.Destroy();
        _coasts.Clear();
    }
}
