using Tolva2.Audio;
using Tolva2.LevelEnd;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>
/// The player's character on a pedestal, on an island with large flags or on a country. It drops from the sky, its impact raises
/// the flags, and a crown falls onto its head.
/// </summary>
public sealed class VictoryStage : Element
{
    static readonly Vector2 CountrySize = new(860, 740);
    const float CountryY = 45;

    const float PlantedFlagScale = 0.75f;

    const float FallHeight = 1100;
    const float FallSeconds = 0.3f;

    /// <summary>Time for which the sea is empty, before the island appears.</summary>
    const float EmptySeaSeconds = 0.1f;
    const float IslandSeconds = FallSeconds - EmptySeaSeconds;

    /// <summary>How long the light of the pedestal fades in after the character's impact.</summary>
    const float LightSeconds = 0.3f;
    const float SecondsBetweenFlags = 0.07f;
    const float ImpactDepth = 46;

    /// <summary>Height from which the crown falls, in widths of the character's cube.</summary>
    const float CrownFallHeight = 3;
    const float CrownFallSeconds = 0.35f;

    /// <summary>Feet of the flags, relative to the middle of the island. They lean to the left if the angle is positive.</summary>
    static readonly (Vector2 Foot, float Lean, float Scale)[] FlagPlaces =
    [
        (new(-125, 250), 10, 0.72f),
        (new(125, 250), -10, 0.72f),
        (new(-215, 212), 17, 0.62f),
        (new(215, 212), -17, 0.62f),
    ];

    public static int FlagCount => FlagPlaces.Length;

    readonly UiKit _kit;
    readonly Element _ground;
    readonly IslandView _island = new();
    readonly WavingFlag[] _flags;
    readonly List<FlagView> _plantedFlags = [];
    readonly CharacterPedestal _pedestal = new();

    /// <summary>Country that replaces the island and everything on it, or null until one is shown.</summary>
    CountryView? _country;

    public VictoryStage(UiKit kit)
        : base("Victory")
    {
        _kit = kit;
        SetSize(new(Camera.CanvasSize.X, 1000));
        Add(_ground = kit.Layers(_island).On(Middle));
        _flags = Array.ConvertAll(FlagPlaces, place =>
            _ground.Add(
                new WavingFlag(place.Lean, place.Scale).On(Middle, place.Foot.X, place.Foot.Y)
            )
        );
        // A click on the character must skip or close the celebration, not turn the character.
        _pedestal.IgnoresPointer = true;
        Add(_pedestal.On(Middle));
    }

    /// <summary>Whether the character lands on a country, not on an island.</summary>
    bool IsOnCountry
    {
        get => _country is { Object.IsActive: true };
        set
        {
            _country?.Object.IsActive = value;
            _ground.Object.IsActive = _pedestal.Object.IsActive = !value;
        }
    }

    /// <summary>Prepares the stage for <see cref="PlayEntrance"/> on a country that the player owns.</summary>
    public void ShowOnCountry(SkinModel skin, WorldV3CountryModel country)
    {
        _country ??= Add(
            new CountryView(_kit, CountrySize) { HasCoast = true }.On(Middle, y: CountryY)
        );
        IsOnCountry = true;
        _country.PrepareArrival(country, skin);
    }

    /// <summary>Prepares the stage for <see cref="PlayEntrance"/>: the character and the flags are hidden.</summary>
    /// <param name="flags">
    /// Flags to raise behind the character. If there are fewer than places, they are repeated. If there are none, none is raised.
    /// </param>
    internal void Show(SkinModel? skin, VictoryGround ground, IReadOnlyList<Picture> flags)
    {
        IsOnCountry = false;
        _ground.AnchoredPosition = new(0, ground.Y);
        _pedestal.AnchoredPosition = ground.PedestalPlace;
        _pedestal.SetSize(new(ground.PedestalSize));
        _island.Show(ground.Island);
        PlantFlags(ground.PlantedFlags);
        for (var i = 0; i < _flags.Length; i++)
        {
            _flags[i].Cloth = flags.Count > 0 ? flags[i % flags.Count] : null;
            _flags[i].Object.IsActive = false;
        }
        _pedestal.StopAnimations();
        var figure = _pedestal.Figure;
        (figure.Skin, figure.HasCrown, figure.FacingDegrees) = (skin, false, 0);
        figure.AnchoredPosition = new(0, FallHeight);
    }

    /// <summary>Drops the character onto the pedestal. Ends with its impact, while the flags begin to rise.</summary>
    public async Task PlayEntrance(Show show)
    {
        if (IsOnCountry)
        {
            await _country!.PlayArrivalAnimation(show, FallSeconds);
            ServiceController.Get<PersistentConfettiView>().Play();
            return;
        }
        _ = _ground.PopIn(IslandSeconds).Delay(EmptySeaSeconds);
        // The light must not shine on the ground before the pedestal is there.
        _pedestal.DimLights(fadeOutSeconds: 0, FallSeconds, LightSeconds);
        await show.WaitFor(_pedestal.Figure.GlideTo(Vector2.Zero, FallSeconds).Ease(Ease.InQuad));
        _pedestal.EmitClouds();
        _pedestal.Open();
        _ = _ground
            .PunchPosition(new(0, -ImpactDepth, 0), 0.5f, swingsPerSecond: 3)
            .On(TimeSource.Unscaled);
        Feedback.Play("FlagPlant");
        Feedback.Play(HapticGroups.Impact);
        ServiceController.Get<PersistentConfettiView>().Play();
        for (var i = 0; i < _flags.Length; i++)
            if (_flags[i].Cloth is not null)
                _ = _flags[i].PopIn(0.4f).Delay(i * SecondsBetweenFlags);
        for (var i = 0; i < _plantedFlags.Count; i++)
            _ = _plantedFlags[i].PopIn(0.4f).Delay(i * SecondsBetweenFlags);
    }

    /// <summary>Drops the crown onto the character's head, and lets the character cheer.</summary>
    public async Task PlayCoronation(Show show)
    {
        if (IsOnCountry)
        {
            await show.WaitFor(
                _country!.SkinDisplayView.DropCrown(CrownFallHeight, CrownFallSeconds)
            );
            _country.SkinDisplayView.StartCheering();
            return;
        }
        await show.WaitFor(_pedestal.Figure.DropCrown(CrownFallHeight, CrownFallSeconds));
        _pedestal.Open();
        _ = _pedestal.Figure.Cheer();
    }

    /// <summary>Replaces the flags on the ground. They are hidden until the character lands.</summary>
    void PlantFlags(IReadOnlyList<(string CountryCode, Vector2 Foot)> flags)
    {
        foreach (var flag in _plantedFlags)
            flag.Object.Destroy();
        _plantedFlags.Clear();
        foreach (var (countryCode, foot) in flags)
        {
            var flag = _ground.Add(
                new FlagView(_kit) { CountryCode = countryCode }.On(Middle, foot.X, foot.Y)
            );
            flag.ApplyScale(PlantedFlagScale);
            flag.Object.IsActive = false;
            _plantedFlags.Add(flag);
        }
    }
}

/// <summary>A flag on a pole, which waves in the wind. It flies towards the side to which it leans.</summary>
sealed class WavingFlag : Element
{
    static readonly Vector2 ClothSize = new(255, 170);
    const float PoleLength = 480;

    readonly WavingCloth _cloth;

    /// <summary>Makes a flag that leans by this angle. It is positive if the flag leans to the left.</summary>
    public WavingFlag(float leanDegrees, float scale)
        : base("Flag")
    {
        var pole = FestivePictures.LongFlagPole;
        SetSize(new Vector2(pole.Size.X * PoleLength / pole.Size.Y, PoleLength) * scale);
        Pivot = Bottom;
        Object.LocalRotation = Maths.RotationAboutZ(leanDegrees);
        _cloth = new WavingCloth();
        _cloth.SetSize(ClothSize * scale);
        _cloth.Pivot = new(0, 1);
        // The back of a flag is its mirror image.
        _cloth.Object.LocalScale = new(leanDegrees > 0 ? -1 : 1, 1, 1);
        Add(_cloth.On(Top, y: -30 * scale));
        this.AddBackground(pole);
    }

    public Picture? Cloth
    {
        get => _cloth.Picture;
        set => _cloth.Picture = value;
    }
}
