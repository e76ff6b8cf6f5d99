using Clipper2Lib;
using Tolva2.Audio;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Tells the player, who may be far away, that others took land: a red text, a trembling bar, and what was lost flashes on the map.
/// </summary>
public sealed class LocalPlayerLandLossesView : Component
{
    /// <summary>In points of the share. Less is lost along every border that two characters paint at.</summary>
    const float MinLoss = 0.3f;

    /// <summary>So much at once is a blow that nobody may miss.</summary>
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

    /// <summary>Not where shares of the arena count for nothing.</summary>
    bool IsLandLossShown =>
        IGameModeController.Current is { IsInGame: true }
        && _texts.TryGet()?.IgnoreTypes.Contains(GameplayFlyingTextType.PercentageGain) != true;

    /// <summary>What others took last.</summary>
    public IReadOnlyList<TriangulatedPolygon> LostLand { get; private set; } = [];

    /// <summary>How brightly that flashes now, from 0 to 1.</summary>
    public float FlashBrightness { get; private set; }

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
        _levelProgress.TryGet()?.View.Shake();
        Flash(TolvaClipper.ClipAll(before, _lastLand, ClipType.Difference));
    }

    void ShowSmallLandLoss(float landPercentChange)
    {
        Feedback.Play("LandLost");
        Feedback.Play(HapticGroups.Impact);
        _texts
            .TryGet()
            ?.ShowText(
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
            .TryGet()
            ?.ShowTextEffect(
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
                FlashBrightness = MathF.Abs(MathF.Sin(share * FlashCount * MathF.PI))
            )
            .Ease(Ease.Linear)
            .WithTarget(this);
    }
}
