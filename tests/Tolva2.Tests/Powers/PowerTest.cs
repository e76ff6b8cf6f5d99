using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Tests.Match;

namespace Tolva2.Tests.Powers;

/// <summary>A match in which the player and the bot can have any power.</summary>
public abstract class PowerTest()
    : PlayerAndBotTest(Path.Combine(AppContext.BaseDirectory, "with-powers.json"))
{
    /// <summary>How long powers last, in seconds.</summary>
    protected const int Duration = 3;

    /// <summary>Makes somebody a character with these powers alone. It charges slowly, so that only a test releases them.</summary>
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
