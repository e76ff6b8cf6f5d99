namespace Tolva2.Missions;

/// <summary>The things that a mission can count. The names are used in mission-models.json.</summary>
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

    /// <summary>Not supported: the game never counts this, so no mission can use it.</summary>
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

    /// <summary>Character cards that the player has received. A mission can count only the cards of one character.</summary>
    Cards = 25,

    /// <summary>Matches in which the player has filled the whole arena.</summary>
    WholeArenas = 26,

    /// <summary>How often the player has used the powers of a character. Several powers used at once count as one.</summary>
    Powers = 27,

    /// <summary>Opened chests that contain character cards.</summary>
    CharacterChests = 28,
}
