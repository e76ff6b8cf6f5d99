namespace Tolva2.Events;

/// <summary>Saved state of one of the six racers in the race for the most kills.</summary>
/// <param name="playerId">0 for the player, 1 to 5 for the opponents.</param>
public sealed class KillToWinPlayerModel(int playerId)
{
    public const int Count = 6;

    /// <summary>Value that is saved as long as the racer has no final rank.</summary>
    const int NoFinalRank = Count;

    static readonly Colour UnknownColour = Colour.White;

    public int PlayerId { get; } = playerId;

    public bool IsPlayer => PlayerId == 0;

    public int KillCount
    {
        get => TolvaStorage.GetInt(Key("KILLS"));
        set => TolvaStorage.SetInt(Key("KILLS"), value);
    }

    /// <summary>Final rank of the racer, where 0 is the winner, or null if it is not final yet.</summary>
    public int? FinalRank
    {
        get =>
            TolvaStorage.GetInt(Key("FINISHED"), NoFinalRank) is < NoFinalRank and var place
                ? place
                : null;
        set => TolvaStorage.SetInt(Key("FINISHED"), value ?? NoFinalRank);
    }

    public int ProfilePictureId
    {
        get => TolvaStorage.GetInt(Key("PICTURE_ID"));
        set => TolvaStorage.SetInt(Key("PICTURE_ID"), value);
    }

    public Colour Colour
    {
        get =>
            Colour.TryParse(TolvaStorage.GetString(Key("COLOR")), out var colour)
                ? colour
                : UnknownColour;
        set => TolvaStorage.SetString(Key("COLOR"), $"{value.ToHex()}FF");
    }

    string Key(string name) => $"KILL_TO_WIN_PLAYER_{name}_{PlayerId}";
}
