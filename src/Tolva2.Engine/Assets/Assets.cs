namespace Tolva2.Engine;

/// <summary>
/// Loads shared objects by their address. An object is created when it is first loaded, and disposed when its last handle is
/// released. If it cannot be created, this is logged, and the handle's result is null.
/// </summary>
public static class Assets
{
    static readonly Dictionary<string, Func<object>> FactoriesByAddress = [];
    static readonly Dictionary<string, (object Asset, int Holders)> LoadedAssets = [];

    public static void Register(string address, Func<object> make) =>
        FactoriesByAddress[address] = make;

    public static AssetHandle<T> Load<T>(string address)
        where T : class => new(address, Acquire<T>(address));

    static T? Acquire<T>(string address)
        where T : class
    {
        if (LoadedAssets.TryGetValue(address, out var held))
        {
            if (held.Asset is not T known)
                return LogFailure<T>(
                    address,
                    $"is a {held.Asset.GetType().Name}, not a {typeof(T).Name}"
                );
            LoadedAssets[address] = (known, held.Holders + 1);
            return known;
        }
        if (!FactoriesByAddress.TryGetValue(address, out var make))
            return LogFailure<T>(address, "was never registered");
        try
        {
            if (make() is not T made)
                return LogFailure<T>(address, $"is not a {typeof(T).Name}");
            LoadedAssets[address] = (made, 1);
            return made;
        }
        catch (Exception e)
        {
            Log.Error($"The asset '{address}' could not be made", e);
            return null;
        }
    }

    internal static void Release(string address)
    {
        if (!LoadedAssets.TryGetValue(address, out var held))
            return;
        if (held.Holders > 1)
        {
            LoadedAssets[address] = (held.Asset, held.Holders - 1);
            return;
        }
        LoadedAssets.Remove(address);
        (held.Asset as IDisposable)?.Dispose();
    }

    internal static void Reset()
    {
        FactoriesByAddress.Clear();
        LoadedAssets.Clear();
    }

    static T? LogFailure<T>(string address, string why)
        where T : class
    {
        Log.Error($"The asset '{address}' {why}");
        return null;
    }
}

/// <summary>Access to a shared asset. Release it when the asset is no longer needed.</summary>
public sealed class AssetHandle<T>
    where T : class
{
    internal AssetHandle(string address, T? result) => (Address, Result) = (address, result);

    public string Address { get; }

    /// <summary>The asset, or null if it could not be created or the handle was released.</summary>
    public T? Result { get; private set; }

    /// <summary>Releases the asset. Further calls do nothing.</summary>
    public void Release()
    {
        if (Result is null)
            return;
        Result = null;
        Assets.Release(Address);
    }
}
