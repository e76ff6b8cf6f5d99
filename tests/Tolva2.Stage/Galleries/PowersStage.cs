using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>A match in which the player can have any power, with neighbours who feel it.</summary>
static class PowersStage
{
    const string Configuration = "with-powers.json";
    const float PreviewSeconds = 0.5f;

    /// <summary>Where the neighbours are, seen from the player, and how large their land is.</summary>
    static readonly (Vector2 Place, float Radius)[] Neighbours =
    [
        (new(9, 6), 4),
        (new(-9, 4), 3.5f),
        (new(1, -13), 4.5f),
        (new(-3, 14), 4),
    ];

    public static void Register() => Scenes.Register("Powers", () =>
        {
            ZandorHalvex.Configuration = RemoteConfiguration.Shipped(
                Path.Combine(AppContext.BaseDirectory, Configuration)
            );
            FeatureManager.ReadAhead().Forget("The configuration");
            Scenes.LoadOnly("Match").Forget("The match");
        });

    /// <summary>Gives the player this power instead of all others, ready to be released.</summary>
    public static void Charge(string name, int level)
    {
        if (!Enum.TryParse<PowerType>(name, ignoreCase: true, out var type))
            throw new StageException(
                $"There is no '{name}', but {string.Join(", ", PowersFactory.Types)}"
            );
        var own = Controller();
        own.PowerController.ClearPowers();
        own.AddPower(type, level);
        own.PowerController.SetPowersCharge(1);
        own.PowerController.OnChargeComplete();
    }

    /// <summary>Shows one power after another, each in the same place, and keeps a picture of each.</summary>
    public static async Task Photograph(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var type in PowersFactory.Types)
        {
            SetUp();
            Charge($"{type}", level: 1);
            await Wait.Seconds(PreviewSeconds);
            await Steps.Press(Key.Space);
            await Wait.Seconds(BestMoment(Controller().PowerController));
            await Performance.Shot(Path.Combine(folder, $"{type}.png"));
        }
    }

    static float BestMoment(PowersController powers) =>
        powers.IsActive ? powers.ActivePowerDuration * 0.4f : 0.15f;

    static CharacterController Controller()
    {
        var powers = ServiceController.Get<MatchPowers>()!;
        if (!FeatureManager.Configuration.CharacterPowers.Config.IsEnabled)
            throw new StageException(
                "There are no powers without a --config that switches them on"
            );
        if (powers.OfLocalPlayer is null)
            PlaySomebody();
        return powers.OfLocalPlayer
            ?? throw new StageException("The player is not in the arena yet");
    }

    /// <summary>Who wears a classic skin has no powers.</summary>
    static void PlaySomebody()
    {
        var characters = ServiceController.Get<CharactersManager>()!;
        characters.SelectCharacter(characters.GetAllCharacters()[0]);
        ServiceController.Get<ZoneManager>()!.MainPlayer?.ChooseLook();
    }

    static void SetUp()
    {
        var zones = ServiceController.Get<ZoneManager>()!;
        var player = zones.MainPlayer!;
        player.SetInvincible(true);
        Settle(player, player.Position.XY(), radius: 5);
        var others = zones.Players.Where(other => other is { IsAI: true, IsDead: false });
        foreach (var (other, (place, radius)) in others.ToArray().Zip(Neighbours))
            Settle(other, player.Position.XY() + place, radius);
    }

    static void Settle(Player player, Vector2 place, float radius)
    {
        player.Position = place.WithZ(0);
        player.Trail.Clear();
        player.PlayerZone!.GenerateZoneMesh(Circles.Around(place, radius), checkOverflow: false);
    }
}
