namespace Tolva2.Core;

public enum GameMode : byte
{
    Default = 0,
    TeamBattle = 1,
    BattleRoyale = 2,
}
