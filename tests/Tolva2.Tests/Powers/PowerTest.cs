using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Tests.Match;

namespace Tolva2.Tests.Powers;

/// <summary>Base class for tests of powers, with the player and one bot in a match.</summary>
public abstract class PowerTest()
    : PlayerAndBotTest(Path.Combine(AppContext.BaseDirectory, "with-powers.json"))
{
    /// <summary>How long a power is active, in seconds.</summary>
    protected const int Duration = 3;

    /// <summary>
    /// Replaces the powers of a character by the given ones. They charge very slowly, so only the test activates them.
    /// </summary>
    protected static PowersController GivePowers(
        Player player,
        int level,
        params PowerType[] powers
    )
    {
        var character = player.Get<CharacterController>()!;
        character.SetCharacter(
            new DummyCharacterModel(
                new()
                {
                    CharacterId = "tester",
                    ActiveDuration = Duration,
                    ChargeRequirement = 1000,
                },
                new(),
                player.SkinModel!,
                level
            )
        );
        foreach (var power in powers)
            character.AddPower(power, level);
        return character.PowerController;
    }
}
