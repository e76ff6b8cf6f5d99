namespace Tolva2.Cloud;

/// <summary>Base class for the methods to sign in to an account, such as by email address and password.</summary>
public abstract class NakamaAuthProvider(NakamaServer nakama)
{
    /// <summary>Whether this login method can be used on this computer.</summary>
    public virtual bool IsAvailable => true;

    /// <summary>Whether the player has signed in with this method on this device.</summary>
    public bool IsLinked => TolvaStorage.GetInt(Name, -1) > 0;

    string Name => GetType().Name;

    public void SetLinked() => TolvaStorage.SetInt(Name, 1);

    public void SetUnlinked() => TolvaStorage.SetInt(Name, -1);

    /// <summary>Adds this login method to the account of the current session.</summary>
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

    /// <summary>Logs in to the existing account that uses this login. Returns null if the password is wrong.</summary>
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
        catch (GameServerException e) when (e.Status == GrpcStatusCode.Unauthenticated)
        {
            Log.Info($"The account does not open by {Name}: {e.Message}");
            return null;
        }
    }

    /// <summary>Returns the player's login data, and asks for them if necessary. Null if the player gives none.</summary>
    protected abstract Task<LoginIdentity?> RequestLoginIdentity();
}
