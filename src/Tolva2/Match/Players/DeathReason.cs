namespace Tolva2.Match;

/// <summary>Why a character died. Analytics report these names.</summary>
public enum DeathReason
{
    none = 0,
    time_out = 1,
    hit_own_trail = 2,
    hit_trail = 3,
    fever_kill = 4,
    defence_kill = 5,
    zone_cut = 6,
    kill_while_revive = 7,
    fire_tower = 8,
    freeze_tower = 9,
    colorpump_tower = 10,
    instant_win = 11,
    battle_royale_danger_zone = 12,
    paint_mines_power = 13,
    shock_field_power = 14,
    shock_wave_power = 15,
    paint_circle_power = 16,
    fire_tail_power = 17,
    flame_thrower_power = 18,
    paint_throw_power = 19,
    paint_bowling_power = 20,
    electric_terrain_power = 21,
    paint_cone_power = 22,
    electric_field_power = 23,
    static_electric_field_power = 24,
    muddy_terrain_power = 25,
}
