using Tolva2.Stage;

namespace Tolva2.Tests.Match;

public sealed class ReturnToLandStepTests : PlayerAndBotTest
{
    [Fact]
    public void The_step_return_to_land_leads_the_player_home_from_the_middle_of_a_horseshoe_of_land()
    {
        Vector2[] horseshoe =
        [
            new(-12, -12),
            new(12, -12),
            new(12, 12),
            new(8, 12),
            new(8, -8),
            new(-8, -8),
            new(-8, 12),
            new(-12, 12),
        ];
        Local.PlayerZone!.GenerateZoneMesh(
            [.. horseshoe.Select(point => Home + point)],
            checkOverflow: false
        );
        PlaceAt(Local, Home);
        RunFrames(2);
        Assert.False(Local.IsPlayerInZone);

        var step = Steps.Table["return-to-land"]([]);
        Release(Local);
        RunUntil(() => step.IsCompleted);

        Assert.True(Local.IsPlayerInZone);
    }
}
