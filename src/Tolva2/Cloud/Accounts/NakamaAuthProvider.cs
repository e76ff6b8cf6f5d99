namespace Tolva2.Cloud;

/// <summary>One way in which players prove on any device that an account is theirs.</summary>
public abstract class NakamaAuthProvider(NakamaServer nakama)
{
    /// <summary>Whether it can be used on this machine.</summary>
    public virtual bool IsAvailable => true;

    /// <summary>This device is signed in by it.</summary>
    public bool IsLinked => TolvaStorage.GetInt(Name, -1) > 0;

    string Name => GetType().Name;

    public void SetLinked() => TolvaStorage.SetInt(Name, 1);

    public void SetUnlinked() => TolvaStorage.SetInt(Name, -1);

    /// <summary>Lets the account of the present session open by it too.</summary>
    public async Task<LinkResult> Link()
    {
        if (await RequestLoginIdentity() is not { } identity)
            return LinkResult.Cancel;
        try
        {
            await nakama.Client!.Link(identity);
            return LinkResult.Success;
        }
        catch (GameServerException e) when (e.Status == GrpcStatusCode.AlreadyExists)
        {
            return LinkResult.AnotherAccountAlreadyExists;
        }
        catch (Exception e)
        {
            Log.Warning($"The account cannot be linked by {Name}: {e.Message}");
            return LinkResult.Fail;
        }
    }

    /// <summary>A line to the account that it opens already; null where the server refuses.</summary>
    public async Task<IGameServerClient?> Authenticate()
    {
        if (
            await RequestLoginIdentity() is not { } identity
            || nakama.NewClient() is not { } client
        )
            return null;
        try
        {
            await client.LogIn(identity, createAccount: false);
            return client;
        }
        catch (GameServerException e)
        {
            Log.Info($"The account does not open by {Name}: {e.Message}");
            return null;
        }
    }

    /// <summary>Asks the player, where need be; null where nothing came of it.</summary>
    protected abstract Task<LoginIdentity?> RequestLoginIdentity();
}
