namespace Tolva2.Engine;

/// <summary>
/// Things that are made when they are first asked for by their address, shared among all who hold them, and dropped
/// when the last one lets go. A failure is an answer.
/// </summary>
public static class Assets
{
    static readonly Dictionary<string, Func<object>> Makers = [];
    static readonly Dictionary<string, (object Asset, int Holders)> Held = [];

    public static void Register(string address, Func<object> make) => Makers[address] = make;

    public static bool IsKnown(string address) => Makers.ContainsKey(address);

    /// <summary>Answers at the start of the next frame.</summary>
    public static AssetHandle<T> LoadAsync<T>(string address)
        where T : class
    {
        var handle = new AssetHandle<T>(address);
        MainThread.Post(handle.Complete);
        return handle;
    }

    /// <summary>Answers inside the call.</summary>
    public static AssetHandle<T> Load<T>(string address)
        where T : class
    {
        var handle = new AssetHandle<T>(address);
        handle.Complete();
        return handle;
    }

    internal static T? Take<T>(string address)
        where T : class
    {
        if (Held.TryGetValue(address, out var held))
        {
            if (held.Asset is not T known)
                return Complain<T>(
                    address,
                    $"is a {held.Asset.GetType().Name}, no {typeof(T).Name}"
                );
            Held[address] = (known, held.Holders + 1);
            return known;
        }
        if (!Makers.TryGetValue(address, out var make))
            return Complain<T>(address, "is unknown");
        try
        {
            if (make() is not T made)
                return Complain<T>(address, $"is no {typeof(T).Name}");
            Held[address] = (made, 1);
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
        if (!Held.TryGetValue(address, out var held))
            return;
        if (held.Holders > 1)
        {
            Held[address] = (held.Asset, held.Holders - 1);
            return;
        }
        Held.Remove(address);
        (held.Asset as IDisposable)?.Dispose();
    }

    internal static void Reset()
    {
        Makers.Clear();
        Held.Clear();
    }

    static T? Complain<T>(string address, string why)
        where T : class
    {
        Log.Error($"The asset '{address}' {why}");
        return null;
    }
}

/// <summary>One holder's claim on an asset. Await it to wait for the answer.</summary>
public sealed class AssetHandle<T> : Ongoing
    where T : class
{
    bool _isDone;

    internal AssetHandle(string address) => Address = address;

    public string Address { get; }

    /// <summary>False once the asset was given back.</summary>
    public bool IsValid { get; private set; } = true;

    public bool Succeeded => Result is not null;

    public T? Result { get; private set; }

    public override bool IsOver => _isDone || !IsValid;

    /// <summary>Called when the answer is there; at once when it already is.</summary>
    public event Action<AssetHandle<T>>? Completed
    {
        add
        {
            if (_isDone)
                value?.Invoke(this);
            else
                _completed += value;
        }
        remove => _completed -= value;
    }

    Action<AssetHandle<T>>? _completed;

    /// <summary>Gives the asset back. Twice is harmless.</summary>
    public void Release()
    {
        if (!IsValid)
            return;
        IsValid = false;
        if (Succeeded)
            Assets.Release(Address);
        Result = null;
    }

    internal void Complete()
    {
        if (_isDone || !IsValid)
            return;
        Result = Assets.Take<T>(Address);
        _isDone = true;
        Safely.Raise(_completed, this, $"What waited for the asset '{Address}'");
    }
}
