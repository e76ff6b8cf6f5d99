using Tolva2.Match;
using Tolva2.Tests.Presentation;

namespace Tolva2.Tests.Match;

/// <summary>Tests that other game modes can have characters without land.</summary>
public sealed class CustomCharacterTests : RunningMatchTest
{
    [Fact]
    public void A_character_without_land_can_run_through_the_arena_and_leaves_a_trail()
    {
        var thing = new SceneObject("Wanderer") { Layer = MatchPhysicsLayers.Character };
        var wanderer = new Wanderer();
        thing.Add(wanderer.BodyCollider);
        thing.Add(wanderer.Body);
        thing.Add(wanderer);
        wanderer.Trail.AddColliderTo(new SceneObject("Trails"));
        EventBus.FirePlayerSpawned(wanderer);
        wanderer.SetPlayerStarted();

        RunFrames(2 * Second);

        Assert.Equal(20, wanderer.Position.XY().Length(), 2f);
        Assert.True(wanderer.TrailCollider.Contains(wanderer.Position.XY() / 2));
        Assert.NotNull(wanderer.SkinView);
        Assert.NotNull(wanderer.UIContainer);
    }

    sealed class Wanderer : PlayerBase
    {
        public Wanderer() => SpeedModel = new(baseLinearSpeed: 10, baseAngularSpeed: 0);

        public override bool IsLocalPlayer => false;
        public override int ID => 99;
        public override bool IsDead { get; protected set; }
        public override bool IsPlayerInZone => false;
        public override bool IsInEnemyZone => false;
        public override Zone? CurrentZone => null;
        public override ZoneBase? OwnZone => null;

        public override void DrawGivenShape(
            Vector2[] shape,
            bool showFlyingText,
            bool killPlayersInsideCreatedZone,
            bool ignoreTrail = false
        ) { }

        public override void Die(
            bool playDestroyFx = true,
            bool countKill = true,
            DeathReason deathReason = DeathReason.none,
            IPlayer? killer = null,
            bool checkOverlapBeforeTakingZone = false,
            bool isTakingTerritory = true
        ) { }

        public override void OnContactEnter(Collider other) { }
    }
}
