namespace Tolva2.Engine;

/// <summary>Which of the 32 layers notice each other, and in which order contacts are told.</summary>
public static class ContactLayers
{
    public const int Count = 32;

    static readonly uint[] Judged = new uint[Count];
    static readonly int[] Ranks = new int[Count];

    static ContactLayers() => Reset();

    public static void Judge(int layer, int other, bool judged)
    {
        Set(layer, other, judged);
        Set(other, layer, judged);
    }

    public static bool AreJudged(int layer, int other) => (Judged[layer] >> other & 1) != 0;

    /// <summary>Contacts with layers of a lower rank are told first.</summary>
    public static void SetRank(int layer, int rank) => Ranks[layer] = rank;

    internal static int RankOf(int layer) => Ranks[layer];

    internal static void Reset()
    {
        Array.Fill(Judged, uint.MaxValue);
        Array.Clear(Ranks);
    }

    static void Set(int layer, int other, bool judged) =>
        Judged[layer] = judged ? Judged[layer] | 1u << other : Judged[layer] & ~(1u << other);
}
