namespace Tolva2.Missions;

/// <summary>What a mission can count.</summary>
public enum MissionMetrics
{
    PaintCollect = 0,
    PaintSteal = 1,
    Loops = 2,
    Revives = 3,
    Keys = 4,
    Towers = 5,
    Kills = 6,
    KillKing = 7,

    /// <summary>Nothing reports it, so no mission can ask for it.</summary>
    BecomeKing = 8,
    OutsidePlayerZone = 9,
    InsideOpponentZone = 10,
    Plays = 11,
    Highscore = 12,
    Powerups = 13,
    FeverPowerups = 14,
    EagleEyePowerups = 15,
    DefensePowerups = 16,
    CountryCompletes = 17,
    Skins = 18,
    CommonSkins = 19,
    RareSkins = 20,
    EpicSkins = 21,
    SpecialSkins = 22,
    ConsecutiveDays = 23,
    ChestOpens = 24,

    /// <summary>Cards of characters; they count for the character whom they belong to.</summary>
    Cards = 25,

    /// <summary>Matches that end with the whole arena in one colour.</summary>
    WholeArenas = 26,

    /// <summary>Releases of a character's powers, all of them at once.</summary>
    Powers = 27,

    /// <summary>Chests with cards of characters.</summary>
    CharacterChests = 28,
}
