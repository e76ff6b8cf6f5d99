using Clipper2Lib;
using Tolva2.Audio;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Warns the player, who may be far away, when opponents take some of their land: with a text, a shaking progress bar, and a
/// flash on the minimap.
/// </summary>
public sealed class LocalPlayerLandLossesView : Component
{
    /// <summary>Smallest loss that is shown, in percent of the arena. Smaller losses at the borders are too frequent.</summary>
    const float MinLoss = 0.3f;

    /// <summary>Loss from which a headline appears instead of a small text, in percent of the arena.</summary>
    const float BigLoss = 8;
    const float BigLossStrength = 0.45f;
    const float BigLossSeconds = 1;

    const float FlashSeconds = 2.4f;
    const int FlashCount = 4;

    readonly CachedService<FlyingTextController> _texts = new();
    readonly CachedService<GamePlayTextEffectController> _headlines = new();
    readonly CachedService<LevelProgressController> _levelProgress = new();

    Vector2[] _lastLand = [];

    public required PlayerBase Player { get; init; }

    /// <summary>Whether lost land is shown. Modes that do not count land in percent hide it.</summary>
    bool IsLandLossShown =>
        IGameModeController.Current is { IsInGame: true }
        && !_texts.Get().IgnoreTypes.Contains(GameplayFlyingTextType.PercentageGain);

    /// <summary>Outlines of the land that opponents took last. It flashes on the minimap.</summary>
    public IReadOnlyList<TriangulatedPolygon> LostLand { get; private set; } = [];

    /// <summary>Current opacity of the <see cref="LostLand"/> that flashes on the minimap, from 0 to 1.</summary>
    public float LostLandOpacity { get; private set; }

    protected override void OnStart() => Player.PercentUpdated += OnPercentUpdated;

    void OnPercentUpdated(
        IPlayer player,
        float landPercentChange,
        float roundedChange,
        bool isFirstUpdate
    )
    {
        var before = _lastLand;
        _lastLand = Player.OwnZone?.ZonePoints ?? [];
        if (-landPercentChange < MinLoss || !IsLandLossShown)
            return;
        if (-landPercentChange < BigLoss)
            ShowSmallLandLoss(landPercentChange);
        else
            ShowBigLandLoss(landPercentChange);
        _levelProgress.Get().View.Shake();
        Flash(TolvaClipper.ClipAll(before, _lastLand, ClipType.Difference));
    }

    void ShowSmallLandLoss(float landPercentChange)
    {
        Feedback.Play("LandLost");
        Feedback.Play(HapticGroups.Impact);
        _texts
            .Get()
            .ShowText(
                new(
                    GameplayFlyingTextType.PercentageGain,
                    MathF.Round(landPercentChange, 1),
                    Palette.Danger
                )
            );
    }

    void ShowBigLandLoss(float landPercentChange)
    {
        Feedback.Play("LandLost_Big");
        Feedback.Play(HapticGroups.Die);
        _headlines
            .Get()
            .ShowTextEffect(
                new(
                    $"{Maths.Round(landPercentChange)}%",
                    Palette.Danger,
                    BigLossStrength,
                    BigLossSeconds
                )
            );
    }

    void Flash(List<Vector2[]> pieces)
    {
        LostLand = pieces.ConvertAll(piece => new TriangulatedPolygon(piece));
        Tweens.Kill(this);
        Tweens
            .FromTo(0, 1, FlashSeconds, share =>
                LostLandOpacity = MathF.Abs(MathF.Sin(share * FlashCount * MathF.PI))
            )
            .Ease(Ease.Linear)
            .WithTarget(this);
    }
}
