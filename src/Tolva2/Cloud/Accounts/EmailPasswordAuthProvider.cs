namespace Tolva2.Cloud;

/// <summary>An address and a password. They are kept in memory until the login is over, and nowhere else.</summary>
public sealed class EmailPasswordAuthProvider(NakamaServer nakama) : NakamaAuthProvider(nakama)
{
    string _password = "";

    public string Email { get; private set; } = "";

    public void SetEmailAndPassword(string email, string password) =>
        (Email, _password) = (email, password);

    protected override Task<LoginIdentity?> RequestLoginIdentity() =>
        Task.FromResult<LoginIdentity?>(
            Email == "" || _password == "" ? null : new(LoginIdentityKind.Email, Email, _password)
        );
}
