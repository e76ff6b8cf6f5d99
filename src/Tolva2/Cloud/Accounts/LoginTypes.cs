namespace Tolva2.Cloud;

public enum ELoginType
{
    Apple = 0,
    Google = 1,
    Email = 2,
}

/// <summary>Result of signing in, or of adding a login method to an account.</summary>
public enum LinkResult
{
    Success = 0,
    Fail = 1,
    Cancel = 2,
    AnotherAccountAlreadyExists = 3,

    /// <summary>There is an account with this email address, but the password is wrong.</summary>
    Refused = 4,
}

/// <summary>Which progress the player keeps after signing in: the current one of this computer, or that of the account.</summary>
public enum AccountMergeOption
{
    KeepCurrent = 0,
    KeepOther = 1,
    Cancel = 2,
}

/// <summary>Asks the player which progress to keep. <paramref name="other"/> contains that of the account.</summary>
public delegate Task<AccountMergeOption> MergeConflictDelegate(IReadOnlyList<StorageObject> other);
