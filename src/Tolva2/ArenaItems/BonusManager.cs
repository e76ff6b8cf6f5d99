using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>Starts and ends power-ups during a match. A character has at most one; a new power-up replaces it.</summary>
public sealed class BonusManager : Component, IService
{
    readonly List<StateBonus> _active = [];

    /// <summary>How many power-ups the player has used in this match.</summary>
    public int PowerupsUsed { get; private set; }

    public void OnServiceInitialize() => EventBus.GameStartedAllModes += OnGameStarted;

    /// <summary>Starts a power-up for the player, and resumes the match if it is paused.</summary>
    public void UsePowerUp(BonusBase bonus)
    {
        ZandorHalvex.LogCrashReportingMessage($"Use power-up: {bonus.PowerUpType}");
        var match = IGameModeController.Current;
        if (match?.MainPlayer is Player player)
            TriggerBonusEffect(bonus, player, "start_powerup");
        if (match is { IsPaused: true })
            match.ResumeGame();
    }

    public void TriggerBonusEffect(BonusBase bonus, Player player, string source)
    {
        CancelBonusOnPlayer(player);
        _active.Add(new(bonus, player));
        bonus.OnStartEffect(player);
        if (!player.IsLocalPlayer)
            return;
        player.Get<PlayerNewVfxView>()?.StartPowerUpEffects(bonus.Color, bonus.ParticleTemplate);
        PowerupsUsed++;
        TrackPowerUpUse(bonus, source);
        EventBus.FirePowerupUsed();
        ShowPowerUpAnnouncement(bonus);
    }

    public StateBonus? GetCurrentPowerup(PlayerBase? player)
    {
        foreach (var bonus in _active)
            if (bonus.Player == player)
                return bonus;
        return null;
    }

    public string? GetCurrentPowerupTitle(Player player) =>
        GetCurrentPowerup(player)?.Data.TitleName;

    public bool IsDefended(Player player) => GetCurrentPowerup(player)?.Data is BonusDefence;

    public void CancelBonusOnPlayer(Player? player)
    {
        if (GetCurrentPowerup(player) is { } bonus)
            EndPowerUp(bonus);
    }

    /// <summary>Ends all active power-ups. Called at the end of a match.</summary>
    public void Reset()
    {
        while (_active.Count > 0)
            EndPowerUp(_active[^1]);
    }

    protected override void OnUpdate()
    {
        if (IGameModeController.Current is not { IsInGame: true, IsPaused: false })
            return;
        for (var i = _active.Count - 1; i >= 0; i--)
        {
            var bonus = _active[i];
            bonus.TimeLeft -= Clock.Delta;
            if (bonus.TimeLeft <= 0 || !bonus.Player.IsAlive() || bonus.Player.IsDead)
                EndPowerUp(bonus);
        }
    }

    protected override void OnDestroyed() => EventBus.GameStartedAllModes -= OnGameStarted;

    void OnGameStarted(GameMode gameMode) => PowerupsUsed = 0;

    void EndPowerUp(StateBonus bonus)
    {
        _active.Remove(bonus);
        bonus.Player.AliveOrNull()?.Get<PlayerNewVfxView>()?.EndPowerUpEffects();
        Safely.Run(
            () => bonus.Data.OnEndEffect(bonus.Player),
            $"Ending the power-up {bonus.Data.Name}"
        );
    }

    static void TrackPowerUpUse(BonusBase bonus, string source)
    {
        var missions = ServiceController.Get<MissionProgressController>();
        missions.RegisterProgress(MissionMetrics.Powerups, 1);
        if (bonus.TrackingIds.Mission is { } metric)
            missions.RegisterProgress(metric, 1);
        ServiceController
            .Get<WorldMapQuestTaskManager>()
            .TryIncrementTaskProgress(bonus.TrackingIds.Quest, 1);
        GameplayTrackingHelper.TrackPowerupActivated(source, bonus.TitleName);
    }

    static void ShowPowerUpAnnouncement(BonusBase bonus)
    {
        if (FeatureManager.Configuration.GameplayVfx.Config.IsPowerUpAnnouncementText)
            ServiceController
                .Get<GamePlayTextEffectController>()
                .ShowTextEffect(
                    new(bonus.LocalizedTitleName, bonus.Color, 0.5f, 1.5f, IsInterruptable: false)
                );
    }
}
