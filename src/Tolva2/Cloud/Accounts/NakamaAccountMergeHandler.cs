using Tolva2.Sdk;

namespace Tolva2.Cloud;

/// <summary>Merges two accounts: that of this device, and the one that the player has just signed in to.</summary>
sealed class NakamaAccountMergeHandler(NakamaServer server, DataManager data)
{
    /// <summary>Merges the accounts. If progress would be lost, the player chooses first which progress to keep.</summary>
    /// <param name="otherClient">Connection to the account of the login. It can be the account of this device.</param>
    public async Task<AccountMergeOption> MergeAccounts(
        IGameServerClient otherClient,
        MergeConflictDelegate onMergeConflict
    )
    {
        var progress = await otherClient.ReadStorageObjects(DataManager.Keys);
        var choice = DataManager.LocalProgressIncludes(progress)
            ? AccountMergeOption.KeepCurrent
            : await onMergeConflict(progress);
        if (choice == AccountMergeOption.Cancel)
            return choice;
        var isOtherAccount = otherClient != server.Client;
        // MarkAccountInUse resets IsNewAccount, so that the account is not deleted if the merge fails halfway.
        var isFormerAccountEmpty = server.IsNewAccount;
        server.MarkAccountInUse();
        if (choice == AccountMergeOption.KeepOther)
        {
            await SwitchToOtherAccount(otherClient, isFormerAccountEmpty);
            data.OverrideStorageAndCleanSystem(progress);
        }
        else if (isOtherAccount && await server.Client!.MergeAccount(otherClient.Session!))
            data.AddAllDataToSave(accountObjects: []);
        else
        {
            // Switch to the account that the player has signed in to, and replace its progress by that of this computer. The
            // player's other devices then get this progress too.
            await SwitchToOtherAccount(otherClient, isFormerAccountEmpty);
            data.AddAllDataToSave(accountObjects: progress);
        }
        if (isOtherAccount)
            TrackingHelper.TrackAccountMerged(choice);
        return choice;
    }

    /// <summary>Switches to the other account, and merges the former one into it if the server supports that.</summary>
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
