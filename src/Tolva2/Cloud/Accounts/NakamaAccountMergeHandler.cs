using Tolva2.Sdk;

namespace Tolva2.Cloud;

/// <summary>Makes one account of two: the one that this device opens, and the one that the player has signed in to.</summary>
sealed class NakamaAccountMergeHandler(NakamaServer server, DataManager data)
{
    /// <summary>Asks the player where there is something to choose. Until he has answered, nothing changes.</summary>
    /// <param name="otherClient">A line to the second account, which may be the first one.</param>
    public async Task<AccountMergeOption> MergeAccounts(
        IGameServerClient otherClient,
        MergeConflictDelegate onMergeConflict
    )
    {
        var progress = await otherClient.Read(DataManager.Keys);
        var choice = DataManager.LocalProgressIncludes(progress)
            ? AccountMergeOption.KeepCurrent
            : await onMergeConflict(progress);
        if (choice == AccountMergeOption.Cancel)
            return choice;
        var areTwo = otherClient != server.Client;
        // Whatever fails from here on, both accounts may have become one.
        var isLeftEmpty = server.IsNewAccount;
        server.MarkAccountInUse();
        if (choice == AccountMergeOption.KeepOther)
        {
            await SwitchToOtherAccount(otherClient, isLeftEmpty);
            data.OverrideStorageAndCleanSystem(progress);
        }
        else if (areTwo && await server.Client!.MergeAccount(otherClient.Session!))
            data.AddAllDataToSave(accountObjects: []);
        else
        {
            // Its other devices find the account where it was, with this progress in it.
            await SwitchToOtherAccount(otherClient, isLeftEmpty);
            data.AddAllDataToSave(accountObjects: progress);
        }
        if (areTwo)
            TrackingHelper.TrackAccountMerged(choice);
        return choice;
    }

    /// <summary>Goes on in the other account. A server that cannot merge the two only lets this device move.</summary>
    async Task SwitchToOtherAccount(IGameServerClient otherClient, bool isFormerAccountEmpty)
    {
        if (otherClient == server.Client)
            return;
        var former = server.Client!;
        if (await otherClient.MergeAccount(former.Session!))
        {
            server.SwitchToAccount(otherClient);
            return;
        }
        await server.LinkDeviceAndSwitchAccount(otherClient);
        if (isFormerAccountEmpty)
            await NakamaServer.DeleteUnusedAccount(former);
    }
}
