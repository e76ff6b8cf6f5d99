using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Shows the player's gains of land and kills as flying texts, and updates the progress bar.</summary>
public sealed class LocalPlayerLandAndKillGainsView : Component
{
    const float FillSeconds = 0.2f;

    static readonly FlyingTextData Kill = new(GameplayFlyingTextType.Kill, 1, Colour.White);

    readonly CachedService<FlyingTextController> _texts = new();
    readonly CachedService<LevelProgressController> _levelProgress = new();

    public required PlayerBase Player { get; init; }

    protected override void OnStart()
    {
        Player.PercentUpdated += OnPercentUpdated;
        Player.KilledOtherPlayer += OnKill;
        // The progress bar may still show the result of the last match.
        UpdateProgressBar(seconds: 0);
    }

    void OnPercentUpdated(
        IPlayer player,
        float landPercentChange,
        float roundedChange,
        bool isFirstUpdate
    )
    {
        if (IGameModeController.Current is not { IsInGame: true })
            return;
        UpdateProgressBar(FillSeconds);
        var shownGain = MathF.Round(roundedChange, 1);
        if (shownGain > 0 && !isFirstUpdate && Player.ShowsLandGain)
            _texts
                .Get()
                .ShowText(
                    new(
                        GameplayFlyingTextType.PercentageGain,
                        shownGain,
                        Player.LandColour.Darker()
                    )
                );
    }

    void UpdateProgressBar(float seconds)
    {
        var share = MathF.Floor(MathF.Max(Player.ZonePercent, 1)) / 100;
        _levelProgress.Get().View.SetValue(share, seconds);
    }

    void OnKill(PlayerBase localPlayer) => _texts.Get().ShowText(Kill);
}
