using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>
/// Sends analytics events about matches. If a service is missing, its facts are left out and the event is sent anyway, because
/// the start event also counts the matches of the player.
/// </summary>
public static class GameplayTrackingHelper
{
    const string RoundArena = "RoundMap";

    /// <summary>How often the player has used powers in this match.</summary>
    public static int LocalPlayerCharacterPowersUsedCount { get; set; }

    static GameplayController? Game => ServiceController.TryGet<GameplayController>();
    static WorldJourneyAdapter World => ServiceController.Get<WorldJourneyAdapter>();
    static BonusManager PowerUps => ServiceController.Get<BonusManager>();
    static List<Player> Players => ServiceController.Get<ZoneManager>().Players;

    static string LevelId => $"{World.TotalCountriesConqueredCount + 1}";

    public static void TrackGameStarted(Player? localPlayer)
    {
        var facts = GatherFacts(facts =>
        {
            AddArenaFacts(facts);
            AddCharacterFacts(facts);
            facts.Add("player_pos", FormatPosition(localPlayer));
            AddBotFacts(facts);
            facts.Add("accumulated_kills", GameplayController.AccumulatedKills);
            facts.Add("time_between_games", (int?)Game?.TimeBetweenGames);
            facts.Add("accumulated_time_since_started", (int?)Game?.AccumulatedTimeSinceStarted);
        });
        ZandorHalvex.OnGameStarted(LevelId, facts);
        TrackingHelper.TrackStartMatchFunnel();
    }

    public static void TrackGameFinished(
        bool win,
        int completedPercent,
        GameplayController.KillerInfoStruct killer
    )
    {
        if (Game is not { MainPlayer: { } player } game)
            return;
        var facts = GatherFacts(facts =>
        {
            AddArenaFacts(facts);
            AddCharacterFacts(facts);
            AddMilestoneFacts(facts);
            facts.Add("kills", player.KillCount);
            facts.Add("skin_used", player.SkinId);
            facts.Add("zones_created", player.NumberOfZoneSizeChanges);
            facts.Add("lost_score", player.PercentLost);
            facts.Add("coins_gameplay", game.CoinsGameplay);
            facts.Add("total_countries_conquered", LevelId);
            facts.Add(
                "peak_concurrent_bots",
                ServiceController.Get<AbstractBotsController>().PeakConcurrentBots
            );
            facts.Add("status", win);
            facts.Add("fs_is_ready", ZandorHalvex.IsInterstitialAvailable);
            facts.Add("rv_is_ready", ZandorHalvexWrapper.IsRewardedVideoAvailable);
            foreach (
                var (name, count) in ServiceController
                    .Get<SpawnManager>()
                    .CollectedCountsForAnalytics
            )
                facts.Add(name, count);
            AddPowerFacts(facts);
            if (win || CharactersManager.Selected is null || killer.CharacterId is null or "")
                return;
            facts.Add("killer", killer.CharacterId);
            facts.Add("killer_level", killer.CharacterLevel);
            facts.Add("killer_used_power", killer.IsPowerActive);
        });
        ZandorHalvex.OnGameFinished(
            new(
                LevelId,
                Won: win,
                Score: completedPercent * 100,
                EndReason: $"{(win ? DeathReason.instant_win : player.DeathReason)}",
                PowerUpsUsed: PowerUps.PowerupsUsed,
                Revives: game.TotalReviveCount,
                RevivesByVideo: game.RvReviveCount,
                GemsSpentOnRevives: game.TotalGemsSpentForRevives
            ),
            facts
        );
        TrackingHelper.TrackGameFinishedFunnel();
    }

    public static void TrackPlayerKilled(int pumpUsed, bool reviveOffered) =>
        TrackMatchEvent("player_killed", (facts, game, player) =>
        {
            facts.Add("reason", $"{player.DeathReason}");
            facts.Add("revive_count", game.RvReviveCount);
            facts.Add("revive_offered", reviveOffered);
            facts.Add("colorpumps_used", pumpUsed);
        });

    public static void TrackEnemyKilled(Player enemy) =>
        TrackMatchEvent("enemy_killed", (facts, _, player) =>
        {
            facts.Add("reason", $"{enemy.DeathReason}");
            facts.Add("powerup_name", PowerUps.GetCurrentPowerupTitle(player) ?? "Null");
            facts.Add("powerup_used", PowerUps.PowerupsUsed);
            facts.Add("counted_for_break_time", player.IsCountingForBreakTime());
        });

    public static void TrackBreakTimeTriggered() =>
        TrackMatchEvent("breaktime_triggered", (facts, game, _) =>
        {
            facts.Add("revive_count", game.RvReviveCount);
            facts.Add("powerup_used", PowerUps.PowerupsUsed);
        });

    public static void TrackCompletionReached(int pumpUsed, float zonePercent) =>
        TrackMatchEvent("completion_reached", (facts, game, _) =>
        {
            facts.Add("revive_count", game.RvReviveCount);
            facts.Add("score", zonePercent);
            facts.Add("colorpumps_used", pumpUsed);
        });

    public static void TrackPowerupPopup(string type, string powerupName) =>
        TrackPowerupEvent("powerup_popup", type, powerupName);

    public static void TrackPowerupActivated(string type, string powerupName) =>
        TrackPowerupEvent("powerup_activated", type, powerupName);

    /// <summary>Called when the player touches a power-up for which they cannot pay.</summary>
    public static void TrackUnaffordablePowerup(string powerupName) =>
        TrackPowerupEvent("powerup_unusable", type: null, powerupName);

    /// <summary>Called when the player has multiplied the prizes for conquered land on the screen after the match.</summary>
    public static void MultiplyGameplayMilestones(
        IReadOnlyList<GameplayMilestonesPrize> prizes,
        float multiplier
    )
    {
        var facts = new AnalyticsFacts();
        AddReachedMilestoneFacts(facts, prizes);
        facts.Add("multiplier", multiplier);
        TrackingHelper.TrackCustom("multiply_gameplay_milestones", facts);
    }

    static void TrackPowerupEvent(string eventName, string? type, string powerupName) =>
        TrackMatchEvent(eventName, (facts, game, _) =>
        {
            facts.Add("type", type);
            facts.Add("powerup_name", powerupName);
            facts.Add("revive_count", game.RvReviveCount);
            facts.Add("powerup_used", PowerUps.PowerupsUsed);
        });

    /// <summary>Sends an event about the player. Adds general facts about the match to those of the event.</summary>
    static void TrackMatchEvent(
        string eventName,
        Action<AnalyticsFacts, GameplayController, Player> addEventFacts
    )
    {
        if (Game is not { MainPlayer: { } player } game)
            return;
        var facts = GatherFacts(facts =>
        {
            addEventFacts(facts, game, player);
            facts.TryAdd("game_mode", "classic");
            facts.TryAdd("time_since_game_start", (int)game.MatchDurationInSeconds);
            facts.TryAdd("score", player.ZonePercent);
            facts.TryAdd("kills", player.KillCount);
            facts.TryAdd("zones_created", player.NumberOfZoneSizeChanges);
            facts.TryAdd("colorpumps_used", player.PumpUsed);
            facts.Add("attempt_count", World.CurrentCountryGamesStarted);
            facts.Add("nb_of_bots", Players.Count);
        });
        TrackingHelper.TrackCustom(eventName, facts);
    }

    static void AddArenaFacts(AnalyticsFacts facts)
    {
        facts.Add("map_name", World.CurrentPlayerPlayingCountry?.Name ?? RoundArena);
        facts.Add("attempt_count", World.CurrentCountryGamesStarted);
        var size = ServiceController.Get<AbstractLevelSizeController>().GetScaleFactor();
        facts.Add("map_size", $"{size}");
    }

    static void AddBotFacts(AnalyticsFacts facts)
    {
        var players = Players;
        var (count, share) = (0, 0f);
        for (var i = 0; i < players.Count; i++)
        {
            if (!players[i].IsAlive() || players[i].IsLocalPlayer)
                continue;
            facts.Add($"bot_{i:00}", FormatPosition(players[i]));
            (count, share) = (count + 1, share + players[i].ZonePercent);
        }
        facts.Add("nb_bots", count);
        facts.Add("total_bots_zones", $"{share:0.00}%");
    }

    static void AddCharacterFacts(AnalyticsFacts facts)
    {
        if (CharactersManager.Selected is not { } character)
            return;
        facts.Add("char_id", character.Id);
        facts.Add("char_rarity", $"{character.Rarity}");
        facts.Add("char_level", character.Level);
        if (character.Skin.WornOutfit.Id != SkinOutfitData.DefaultId)
            facts.Add("char_outfit", character.Skin.WornOutfit.Id);
    }

    static void AddPowerFacts(AnalyticsFacts facts)
    {
        if (CharactersManager.Selected is not { } character)
            return;
        facts.Add("char_powers_used", LocalPlayerCharacterPowersUsedCount);
        foreach (var power in character.PowerModels)
            if (power.Level >= 1)
                facts.Add($"power_{power.Type}", $"{power.Level}");
    }

    static void AddMilestoneFacts(AnalyticsFacts facts)
    {
        var prizes = ServiceController.Get<GameplayMilestonesController>().GetLastGamePrizes();
        if (prizes.Count == 0)
            return;
        facts.Add("milestones_reached", prizes.Count(prize => prize.Reached));
        facts.Add("milestones_total", prizes.Count);
        AddReachedMilestoneFacts(facts, prizes);
    }

    static void AddReachedMilestoneFacts(
        AnalyticsFacts facts,
        IReadOnlyList<GameplayMilestonesPrize> prizes
    )
    {
        for (var i = 0; i < prizes.Count; i++)
        {
            if (!prizes[i].Reached)
                continue;
            facts.Add($"milestone_{i}_type", prizes[i].PrizeType);
            facts.Add($"milestone_{i}_percent", prizes[i].Position);
        }
    }

    /// <summary>Collects the facts for an event. If an exception is thrown, the facts added before it are kept.</summary>
    static AnalyticsFacts GatherFacts(Action<AnalyticsFacts> addFacts)
    {
        var facts = new AnalyticsFacts();
        Safely.Run(() => addFacts(facts), "Collecting match facts for an analytics event");
        return facts;
    }

    static string FormatPosition(Player? player) =>
        player.IsAlive() ? $"{player.Position.X};{player.Position.Y};" : "null";

    /// <summary>Names and values for an event. A value of null is left out.</summary>
    sealed class AnalyticsFacts : Dictionary<string, object>
    {
        public new void Add(string name, object? fact)
        {
            if (fact is not null)
                base[name] = fact;
        }
    }
}
