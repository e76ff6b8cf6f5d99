using Tolva2.Sdk;

namespace Tolva2.Cloud;

/// <summary>Makes one account of two: the one that this device opens, and the one that the player has signed in to.</summary>
sealed class NakamaAccountMergeHandler(NakamaServer server, DataManager data)
{
    /// <summary>Asks the player where there is something to choose. Until he has answered, nothing changes.</summary>
    /// <param name="other">A line to the second account, which may be the first one.</param>
    public async Task<AccountMergeOption> MergeAccounts(
        IGameServerClient other,
        MergeConflictDelegate ask
    )
    {
        var progress = await other.Read(DataManager.Keys);
        var choice = DataManager.HasAllOf(progress)
            ? AccountMergeOption.KeepCurrent
            : await ask(progress);
        if (choice == AccountMergeOption.Cancel)
            return choice;
        var areTwo = other != server.Client;
        // Whatever fails from here on, both accounts may have become one.
        var isLeftEmpty = server.IsNewAccount;
        server.KeepAccount();
        if (choice == AccountMergeOption.KeepOther)
        {
            await Join(other, isLeftEmpty);
            data.OverrideStorageAndCleanSystem(progress);
        }
        else if (areTwo && await server.Client!.MergeAccount(other.Session!))
            data.AddAllDataToSave(over: []);
        else
        {
            // Its other devices find the account where it was, with this progress in it.
            await Join(other, isLeftEmpty);
            data.AddAllDataToSave(over: progress);
        }
        if (areTwo)
            TrackingHelper.TrackAccountMerged(choice);
        return choice;
    }

    /// <summary>Goes on in the other account. A server that cannot merge the two only lets this device move.</summary>
    async Task Join(IGameServerClient other, bool isLeftEmpty)
    {
        if (other == server.Client)
            return;
        var former = server.Client!;
        if (await other.MergeAccount(former.Session!))
        {
            server.GoOnWith(other);
            return;
        }
        await server.MoveTo(other);
        if (isLeftEmpty)
            await NakamaServer.TryDelete(former);
    }
}
