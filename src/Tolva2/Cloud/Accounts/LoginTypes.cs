namespace Tolva2.Cloud;

/// <summary>By what the player signs in.</summary>
public enum ELoginType
{
    Apple = 0,
    Google = 1,
    Email = 2,
}

/// <summary>How a login, or a part of it, ended.</summary>
public enum LinkResult
{
    Success = 0,
    Fail = 1,
    Cancel = 2,
    AnotherAccountAlreadyExists = 3,

    /// <summary>That account has another password.</summary>
    Refused = 4,
}

/// <summary>Which progress stays, where the account has another one than this machine.</summary>
public enum AccountMergeOption
{
    KeepCurrent = 0,
    KeepOther = 1,
    Cancel = 2,
}

/// <summary>Lets the player choose, and shows what the account holds.</summary>
public delegate Task<AccountMergeOption> MergeConflictDelegate(IReadOnlyList<StorageObject> other);
