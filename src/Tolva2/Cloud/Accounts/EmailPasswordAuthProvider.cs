namespace Tolva2.Cloud;

/// <summary>Signs the player in with an email address and a password. The password is never saved to disk.</summary>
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
