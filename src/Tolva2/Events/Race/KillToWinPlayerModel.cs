namespace Tolva2.Events;

/// <summary>One of the six in the race for kills, as it is stored.</summary>
/// <param name="PlayerId">0 is the player.</param>
public readonly record struct KillToWinPlayerModel(int PlayerId)
{
    public const int Count = 6;

    /// <summary>The place of somebody who has none yet.</summary>
    const int NoFinalRank = Count;

    static readonly Colour UnknownColour = Colour.White;

    public bool IsPlayer => PlayerId == 0;

    public int KillCount
    {
        get => TolvaStorage.GetInt(Key("KILLS"));
        set => TolvaStorage.SetInt(Key("KILLS"), value);
    }

    /// <summary>From 0 on, once that is certain.</summary>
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
