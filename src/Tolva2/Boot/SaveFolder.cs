using Tolva2.Sdk;

namespace Tolva2.Boot;

/// <summary>Where the game keeps what the player has.</summary>
public static class SaveFolder
{
    /// <summary>Opens it for all that asks, before the first scene is there.</summary>
    public static void Open(string folder)
    {
        MainThread.Adopt();
        Preferences.Open(folder);
        TolvaStorage.Initialize();
        ZandorHalvex.Start(folder);
    }
}
