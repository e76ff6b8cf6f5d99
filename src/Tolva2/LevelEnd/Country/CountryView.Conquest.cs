using Tolva2.Audio;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>The feast for a conquered country: the character plants the flag, and the villages grow.</summary>
public sealed partial class CountryView
{
    /// <summary>Scale of the character on a conquered country. Nobody has to see any more how much is painted.</summary>
    const float WinnerScale = 1.05f;

    /// <summary>Scale of the flag on a conquered country.</summary>
    const float WinnerFlagScale = 1.2f;

    /// <summary>How high the character leaps with the flag, as a fraction of its size.</summary>
    const float LeapHeight = 0.6f;

    /// <summary>Space between the upper edge of the window and a leaping character or flag, in canvas units.</summary>
    const float SpaceAboveLeap = 80;
    const float LeapSeconds = 0.35f;
    const float FallSeconds = 0.18f;

    const float DustRadius = 150;

    /// <summary>Middle of the pedestal relative to the character, as a fraction of the character's size.</summary>
    static readonly Vector2 PedestalOffset = new(0, -0.36f);

    const float SinkDepth = 70;
    const float SinkSeconds = 0.5f;

    /// <summary>Height from which the character falls onto its country, in canvas units.</summary>
    const float SkyHeight = 1100;

    const float ScaleBeforeArrival = 0.7f;
    const float FlagGrowthSeconds = 0.4f;

    /// <summary>Clouds that rise around the character when it lands with the flag.</summary>
    readonly ParticleEmitter _dust;

    /// <summary>Size of the character on the conquered country, in canvas units.</summary>
    float WinnerSize => SkinDisplayView.Height * WinnerScale;

    /// <summary>
    /// Lets the character and its flag leap up and slam into the ground. The impact shakes the country, and new houses spring up all
    /// around. The returned task ends with the impact, but the character goes on cheering.
    /// </summary>
    public async Task PlayConquestAnimation()
    {
        Feedback.Play("FlagSwoosh");
        FlagView.PlaySpinAnimation();
        _ = FlagView.GrowTo(WinnerFlagScale, LeapSeconds, Ease.OutBack);
        _ = SkinDisplayView.GrowTo(WinnerScale, LeapSeconds, Ease.OutBack);
        var flagTop = FlagView.AnchoredPosition.Y + FlagView.PoleHeight * WinnerFlagScale;
        var crownTop =
            SkinDisplayView.AnchoredPosition.Y + SkinDisplayView.HeightAboveCentre * WinnerScale;
        await Task.WhenAll(
            FlagView.LeapUpAndDown(
                GetLeapHeight(flagTop) / WinnerFlagScale,
                LeapSeconds,
                FallSeconds
            ),
            SkinDisplayView.LeapUpAndDown(
                GetLeapHeight(crownTop) / WinnerScale,
                LeapSeconds,
                FallSeconds
            )
        );
        PlayImpact();
        SkinDisplayView.StartCheering();
    }

    /// <summary>Shows a country that belongs to the player, but has no flag yet. The character is still in the sky.</summary>
    public void PrepareArrival(WorldV3CountryModel country, SkinModel skin)
    {
        SetCountry(country, showFlag: true);
        SetSkin(skin);
        IndicatorView.IsEnabled = false;
        SetProgress(1, instantly: true);
        Tweens.Kill(FlagView);
        FlagView.Object.LocalScale = Vector3.Zero;
        SkinDisplayView.Object.LocalScale = new(WinnerScale);
        SkinDisplayView.RaiseIntoSky(SkyHeight);
    }

    /// <summary>
    /// Drops the character onto the country. The impact raises the flag, and new houses spring up all around. The returned task ends
    /// with the impact.
    /// </summary>
    public async Task PlayArrivalAnimation(Show show, float fallSeconds)
    {
        Object.LocalScale = new(ScaleBeforeArrival);
        Alpha = 0;
        _ = this.GrowTo(1, fallSeconds, Ease.OutBack);
        _ = this.FadeTo(1, fallSeconds / 2);
        await show.WaitFor(SkinDisplayView.FallDown(fallSeconds));
        _ = FlagView.GrowTo(WinnerFlagScale, FlagGrowthSeconds, Ease.OutBack);
        PlayImpact();
    }

    /// <summary>Raises clouds around the character's feet, shakes the country, and lets new houses spring up.</summary>
    void PlayImpact()
    {
        _dust.Get<Element>()!.AnchoredPosition =
            SkinDisplayView.AnchoredPosition + PedestalOffset * WinnerSize;
        _dust.Play();
        Feedback.Play("FlagPlant");
        Feedback.Play(HapticGroups.Impact);
        _ = _ground
            .PunchPosition(new(0, -SinkDepth, 0), SinkSeconds, swingsPerSecond: 2)
            .On(TimeSource.Unscaled);
        _plants.GrowVillagesAround(SkinDisplayView.AnchoredPosition);
    }

    /// <summary>Returns how high something can leap without leaving the window, in canvas units.</summary>
    /// <param name="top">Its upper end before the leap, in canvas units from the lower end of the country.</param>
    float GetLeapHeight(float top)
    {
        var freeHeight =
            (Camera.CanvasSize.Y - CanvasArea.Top) * Height / CanvasArea.Height
            + (_shape.Size.Y + Height) / 2
            - top
            - SpaceAboveLeap;
        return Math.Clamp(freeHeight, 0, LeapHeight * WinnerSize);
    }

    static ParticleEmitter MakeDustEmitter() =>
        new()
        {
            ParticleSettings = CharacterPedestal.DustClouds with { LifetimeSeconds = (0.3f, 0.6f) },
            ParticlesPerBurst = 34,
            Shape = EmissionShape.Circle(DustRadius),
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };
}
