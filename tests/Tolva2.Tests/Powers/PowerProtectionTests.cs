using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Tests.Powers;

/// <summary>Tests for which powers kill a bot in spite of a shield or another protection.</summary>
[Trait(Program.Length, Program.Long)]
public sealed class PowerProtectionTests : PowerTest
{
    const float ShieldRadius = 5;
    const int MaxPowerLevel = 20;

    public enum Protection
    {
        Nothing,
        OwnLand,
        ShieldedArea,
        Defence,
        Invincible,
    }

    /// <summary>
    /// For each power: the position of the victim relative to the owner of the power, and the protections that do not save the
    /// victim.
    /// </summary>
    static readonly (PowerType Power, Vector2 Victim, Protection[] Useless)[] Encounters =
    [
        // Shielded areas keep out these powers.
        (PowerType.PaintCircle, new(4, 0), [Protection.OwnLand]),
        (PowerType.PaintCone, new(0, 6), [Protection.OwnLand]),
        (PowerType.PaintBowling, new(0, 9), [Protection.OwnLand]),
        (PowerType.PaintThrow, new(0, 12), [Protection.OwnLand]),
        (PowerType.FlameThrower, new(0, 4), [Protection.OwnLand]),
        (PowerType.ShockField, new(2, 0), [Protection.OwnLand]),
        (PowerType.ShockWave, new(5, 0), [Protection.OwnLand]),
        // Shielded areas do not keep out expanding or flowing paint, or electric fields.
        (PowerType.ExpandingPaint, new(4, 0), [Protection.OwnLand, Protection.ShieldedArea]),
        (PowerType.PaintHose, new(0, 4), [Protection.OwnLand, Protection.ShieldedArea]),
        (PowerType.ElectricField, new(3, 0), [Protection.OwnLand, Protection.ShieldedArea]),
        (PowerType.StaticElectricField, new(3, 0), [Protection.OwnLand, Protection.ShieldedArea]),
    ];

    public static TheoryData<PowerType, Protection, bool> All =>
        [
            .. from meeting in Encounters
            from protection in Enum.GetValues<Protection>()
            select (
                meeting.Power,
                protection,
                protection == Protection.Nothing || meeting.Useless.Contains(protection)
            ),
        ];

    [Theory]
    [MemberData(nameof(All))]
    public void A_shielded_area_protects_from_shocks_and_thrown_paint_but_not_from_electric_fields(
        PowerType power,
        Protection protection,
        bool kills
    )
    {
        var victim = Encounters.First(meeting => meeting.Power == power).Victim;
        var place = Home + victim;
        ProtectBot(protection, place, awayFromPowerOwner: victim.NormalizedOrZero());
        PlaceAt(Bot, place);
        PlaceAt(Local, Home);
        Local.Object.DegreesAboutZ = 0;

        GivePowers(Local, MaxPowerLevel, power).Activate();
        RunFrames(Duration * Second - Second / 2);

        Assert.Equal(kills, Bot.IsDead);
    }

    void ProtectBot(Protection protection, Vector2 position, Vector2 awayFromPowerOwner)
    {
        switch (protection)
        {
            case Protection.OwnLand:
                Bot.PlayerZone!.GenerateZoneMesh(
                    Circles.MakeOutline(position, 1),
                    checkOverflow: false
                );
                break;
            case Protection.ShieldedArea:
                // Activates the shield so far away that the owner of the power is outside the shielded area.
                PlaceAt(Bot, position + awayFromPowerOwner * (ShieldRadius - 1));
                GivePowers(Bot, 1, PowerType.ShieldedArea).Activate();
                RunFrames(Second / 2);
                break;
            case Protection.Defence:
                ServiceController
                    .Get<BonusManager>()
                    .TriggerBonusEffect(new BonusDefence(), Bot, "");
                break;
            case Protection.Invincible:
                Bot.SetInvincible(true);
                break;
        }
    }
}
