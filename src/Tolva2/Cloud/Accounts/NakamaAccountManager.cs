namespace Tolva2.Cloud;

/// <summary>Signs players in and out, and deletes their accounts.</summary>
public sealed class NakamaAccountManager(NakamaServer server, DataManager data)
{
    readonly NakamaAccountMergeHandler _mergeHandler = new(server, data);

    readonly Dictionary<ELoginType, NakamaAuthProvider> _providers = new()
    {
        [ELoginType.Apple] = new AppleAuthProvider(server),
        [ELoginType.Google] = new GooglePlayAuthProvider(server),
        [ELoginType.Email] = new EmailPasswordAuthProvider(server),
    };

    /// <summary>Whether the player is signed in. This is saved, so it stays true after a restart of the game.</summary>
    public bool IsLoggedIn =>
        NakamaServer.HasSavedSession && _providers.Values.Any(provider => provider.IsLinked);

    /// <summary>Email address that the player entered last, or empty if there was none since the game started.</summary>
    public string Email => EmailProvider.Email;

    EmailPasswordAuthProvider EmailProvider =>
        (EmailPasswordAuthProvider)_providers[ELoginType.Email];

    /// <summary>Whether players can sign in with this method on this computer.</summary>
    public bool IsValid(ELoginType type) => _providers[type].IsAvailable;

    public void SetEmailCredentials(string email, string password) =>
        EmailProvider.SetEmailAndPassword(email, password);

    /// <summary>
    /// Signs the player in, and connects this device to the player's account. If that fails, an unused account that the server
    /// created for the login is deleted again.
    /// </summary>
    public async Task<LinkResult> LogInAsync(ELoginType type, MergeConflictDelegate onMergeConflict)
    {
        var result = LinkResult.Fail;
        try
        {
            result = await LinkProvider(_providers[type], onMergeConflict);
        }
        catch (Exception e)
        {
            Log.Warning($"The accounts could not be joined: {e.Message}");
        }
        SetEmailCredentials(Email, password: "");
        if (result != LinkResult.Success && server.IsNewAccount)
            await NakamaServer.DeleteUnusedAccount(server.Client!);
        return result;
    }

    /// <summary>Signs the player out. The progress remains on this computer and in the account.</summary>
    public void LogOut()
    {
        foreach (var provider in _providers.Values)
            provider.SetUnlinked();
        data.Deinit();
        server.ClearUserData();
    }

    /// <summary>Deletes the account on the server. Returns false if the server does not confirm this.</summary>
    public async Task<bool> DeleteAccount()
    {
        if (server.IsUserAuthenticated && await TryDeleteAccount())
            return true;
        // Log in and try again. If the account is gone and only the answer was lost, this login fails and signs the player out.
        return await server.AuthenticateAsync() ? await TryDeleteAccount() : !IsLoggedIn;
    }

    async Task<bool> TryDeleteAccount()
    {
        try
        {
            await server.Client!.DeleteAccount();
            return true;
        }
        catch (Exception e)
        {
            var code = (e as GameServerException)?.HttpStatus;
            Log.Warning($"Failed account deletion with code \"{code}\" (\"{e.Message}\")");
            return false;
        }
    }

    async Task<LinkResult> LinkProvider(
        NakamaAuthProvider provider,
        MergeConflictDelegate onMergeConflict
    )
    {
        var result = await provider.Link();
        var account = result switch
        {
            LinkResult.Success => server.Client,
            LinkResult.AnotherAccountAlreadyExists => await provider.Authenticate(),
            _ => null,
        };
        if (account is null)
            return result == LinkResult.AnotherAccountAlreadyExists ? LinkResult.Refused : result;
        if (
            await _mergeHandler.MergeAccounts(account, onMergeConflict) == AccountMergeOption.Cancel
        )
            return LinkResult.Cancel;
        provider.SetLinked();
        return LinkResult.Success;
    }
}
