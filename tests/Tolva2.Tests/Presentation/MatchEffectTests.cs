using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Tests.Match;

namespace Tolva2.Tests.Presentation;

public sealed class MatchEffectTests : SquareArenaTest
{
    public MatchEffectTests() =>
        StartServices(ServiceControllerIds.SceneTeamBattle, MatchView.MakePresentationServices());

    [Fact]
    public void A_kill_plays_particle_effects_at_the_victim_and_the_killer_and_then_removes_them()
    {
        var victim = AddCharacter(2, "M 20 20 H 30 V 30 H 20", new(25, 25));
        var killer = AddCharacter(3, "M -30 20 H -20 V 30 H -30", new(-25, 25));
        RunFrames(3);

        var (death, cut) = (victim.Position, killer.Position);
        victim.Hit(killer);
        RunFrames(2);

        Assert.Equal(
            [cut, death],
            FindKillEffects().Select(burst => burst.Position).OrderBy(p => p.X)
        );
        RunFrames(120);
        Assert.Empty(FindKillEffects());
    }

    [Fact]
    public void A_bot_removed_to_make_room_for_another_character_plays_no_death_effect()
    {
        AddCharacter(2, "M 20 20 H 30 V 30 H 20", new(25, 25));
        RunFrames(3);

        Characters.CleanSafeZone(new(25, 25), radius: 3);
        RunFrames(2);

        Assert.Empty(Characters.Players);
        Assert.Empty(FindKillEffects());
    }

    /// <summary>The particles behind a character have the colour of the land on which it runs.</summary>
    [Fact]
    public void The_game_knows_whose_land_a_character_is_on_after_it_crosses_a_border_and_returns()
    {
        var (player, own) = AddCharacterWithLand(2, "M -50 0 H -40 V 20 H -50", new(-45, 5));
        var (_, left) = AddCharacterWithLand(3, "M 0 0 H 20 V 20 H 0", new(2, 2));
        var (_, right) = AddCharacterWithLand(4, "M 20 0 H 40 V 20 H 20", new(38, 2));

        Zone?[] lands = [.. new[] { -45, 15, 19.9f, 15 }.Select(MoveAndGetLand)];

        Assert.Equal([own, left, right, left], lands);

        Zone? MoveAndGetLand(float x)
        {
            player.Position = new(x, 10, 0);
            RunFrames(2);
            return player.CurrentZone;
        }
    }

    [Fact]
    public void The_leading_character_wears_a_crown_but_not_in_its_first_3_seconds()
    {
        var king = AddCharacter(2, "M 20 20 H 40 V 40 H 20", new(25, 25));
        king.SetKing(true);
        var bearer = king.Get<CrownController>()!;

        RunFrames(120);
        Assert.False(bearer.IsCrowned);
        RunFrames(90);
        Assert.True(bearer.IsCrowned);

        king.SetKing(false);
        RunFrames(2);
        Assert.False(bearer.IsCrowned);
        RunFrames(90);
        Assert.Empty(Scenes.FindComponents<CrownView>());
    }

    static Player AddCharacter(int id, string land, Vector2 position)
    {
        var (player, _) = AddCharacterWithLand(id, land, position);
        ServiceController.Get<MatchView>().Show(player);
        return player;
    }

    static List<PlayerVfxInstanceView> FindKillEffects() =>
        Scenes
            .FindComponents<PlayerVfxInstanceView>()
            .FindAll(effect => effect.Object.Parent?.Get<PlayerParticlesManager>() is not null);
}
