using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Tests.Match;

namespace Tolva2.Tests.ArenaItems;

public sealed class TowerTests : PlayerAndBotTest
{
    /// <summary>Time in which the wave of a tower reaches and passes the bot.</summary>
    const int FramesUntilWaveHitsBot = 3 * Second / 2;

    static readonly Vector2 BotOffset = new(0, 7);

    static readonly WaveConfiguration Wave = new()
    {
        WaveRadius = 12,
        UseCustomPlayerEffect = true,
    };

    [Fact]
    public void A_frozen_bot_cannot_move_or_be_touched_until_the_ice_melts()
    {
        UseTower(TowerType.FreezeTower, Local);
        Release(Bot);
        RunFrames(Second);
        Assert.False(Bot.BodyCollider.Enabled);
        var place = Bot.Position;

        RunFrames(Second);
        Assert.Equal(place, Bot.Position);

        RunFrames(3 * Second);
        Assert.True(Bot.BodyCollider.Enabled);
        Assert.NotEqual(place, Bot.Position);
    }

    [Fact]
    public void A_player_who_dies_while_frozen_keeps_the_cause_of_death_when_the_ice_melts()
    {
        UseTower(TowerType.FreezeTower, Bot, allowsBots: true);
        RunFrames(Second);
        Assert.False(Local.BodyCollider.Enabled);

        Local.Die(deathReason: DeathReason.zone_cut, killer: Bot);
        RunFrames(5 * Second);

        Assert.Equal(DeathReason.zone_cut, Local.DeathReason);
    }

    [Fact]
    public void A_fire_tower_kills_bots_around_it_but_not_the_player_inside()
    {
        var tower = UseTower(TowerType.FireTower, Local);
        RunFrames(2 * Second);

        Assert.Equal((true, DeathReason.fire_tower), (Bot.IsDead, Bot.DeathReason));
        Assert.True(Local is { IsDead: false, IsPumping: false });
        Assert.False(tower.IsAlive());
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void A_bot_uses_a_tower_only_if_the_tower_allows_bots(bool isAllowed, bool isUsed)
    {
        UseTower(TowerType.ColorPumpTower, Bot, isAllowed);

        Assert.Equal(isUsed, Bot.IsPumping);
    }

    Tower UseTower(TowerType type, Player player, bool allowsBots = false)
    {
        var settings = new TowerSettings
        {
            EffectDuration = 3,
            IsUseableByOpponents = allowsBots,
            Waves = [Wave],
        };
        var tower = Tower.MakeTowerTemplate(type, settings).Instantiate<Tower>();
        PlaceAt(Bot, Home + BotOffset);
        PlaceAt(Local, Home);
        tower.OnSpawn(player.Position.XY());
        RunFrames(FramesUntilWaveHitsBot - (player == Bot ? Second : 0));
        return tower;
    }
}
