using Tolva2.Cloud;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>
/// Where players sign in to have their progress online too, sign out and delete their account. Leads back to the settings.
/// </summary>
public sealed partial class AccountPopupView : UIPopupView
{
    /// <summary>So that it is seen that something happens.</summary>
    const float LeastSeconds = 0.75f;

    /// <summary>The server takes no shorter one.</summary>
    const int ShortestPassword = 8;

    const int LettersOfId = 10;

    /// <summary>There a message hides nothing that it speaks of.</summary>
    const float BelowFields = 760;

    readonly CachedService<DataSavingController> _saving = new();

    Element _form = null!;
    Element _identity = null!;
    Element _question = null!;
    Element _idEntry = null!;
    Button _userId = null!;
    Label _consequence = null!;
    RaisedButton _accept = null!;
    Button _decline = null!;
    (string Button, Func<Task> Work) _deed;
    bool _isBusy;

    internal TextField Email { get; set; } = null!;

    internal TextField Password { get; set; } = null!;

    /// <summary>Shown where the account has another progress than this machine.</summary>
    internal DataSavingMergeAccountsView Choice { get; set; } = null!;

    protected override bool PausesGame => true;

    /// <summary>None while the game starts anew.</summary>
    static LoadingView? Loading => ServiceController.TryGet<LoadingView>();

    public override void PreOpen() => ShowAccount();

    /// <summary>Whoever leaves a question has not agreed.</summary>
    public override void GoBack()
    {
        if (Choice.IsOpen)
            Choice.OnCancelAccountMerge();
        else if (_isBusy)
            return;
        else if (_question.Object.IsActive)
            ShowAccount();
        else
            SettingsPopupViewV2.ComeBack(UIController, static settings => settings.Account);
    }

    protected override void OnUpdate()
    {
        if (_form.Object.IsActive && TextField.EditedField is null && Input.ConsumePress(Key.Tab))
            Email.BeginEditing();
    }

    void ShowAccount()
    {
        var id = _saving.Get().UserId;
        _idEntry.Object.IsActive = id != "";
        _userId.Object.GetInChildren<Label>(includeInactive: true)!.Text =
            $"{id[..Math.Min(id.Length, LettersOfId)]}...";
        Show(_saving.Get().IsLoggedIn ? _identity : _form);
    }

    void Show(Element part)
    {
        foreach (var each in (ReadOnlySpan<Element>)[_form, _identity, _question, Choice])
            each.Object.IsActive = each == part;
    }

    /// <summary>The key that ended the line counts as pressed until the next frame.</summary>
    void OnEmailSet(string email)
    {
        if (Input.WasPressed(Key.Enter))
            DelayedCall.NextFrame(Password.BeginEditing, owner: this);
    }

    void OnPasswordSet(string password)
    {
        if (Input.WasPressed(Key.Enter))
            OnSignIn();
    }

    void OnSignIn()
    {
        if (!Email.Text.Contains('@'))
            Say("EmailToast");
        else if (Password.Text.Length < ShortestPassword)
            Say("PasswordToast", ShortestPassword);
        else
            Do("login_button", SignIn).Forget("The login");
    }

    void OnSignOut() => Ask("SignOutHint", "SignOut", "sign_out_button", SignOut);

    void OnDeleteAccount() =>
        Ask("DeleteAccountHint", "DeleteAccount", "delete_account_button", DeleteAccount);

    /// <summary>Says what it means before it is done.</summary>
    void Ask(string consequence, string name, string button, Func<Task> work)
    {
        _consequence.TranslationKey = consequence;
        _accept.Object.GetInChildren<Label>(includeInactive: true)!.TranslationKey = name;
        _deed = (button, work);
        Show(_question);
        MenuFocus.SetDefaultFocus(_decline);
    }

    void OnAccept() => Do(_deed.Button, _deed.Work).Forget(_deed.Button);

    /// <summary>Covers the game while the server is asked, and then shows what became of it.</summary>
    async Task Do(string button, Func<Task> work)
    {
        if (!FlightModeController.IsNetworkAvailable())
        {
            NoteClick(button, "no_connection");
            Say("NoConnectionToast");
            return;
        }
        _isBusy = true;
        Loading?.Show();
        await Wait.Seconds(LeastSeconds, TimeSource.Unscaled);
        try
        {
            await work();
        }
        finally
        {
            _isBusy = false;
            Loading?.Hide();
            if (this.IsAlive())
                ShowAccount();
        }
    }

    async Task SignIn()
    {
        _saving.Get().SetEmailCredentials(Email.Text.Trim(), Password.Text);
        var result = await _saving.Get().LoginAsync(AskWhichProgress);
        NoteClick("login_button", result == LinkResult.Success ? "successful" : "failed");
        if (result == LinkResult.Success)
            Password.SetText("");
        else if (result == LinkResult.Refused)
            Say("WrongPasswordToast");
        else if (result == LinkResult.Fail)
            Say("TryAgainLaterToast");
    }

    Task SignOut()
    {
        NoteClick("sign_out_button", "confirmed");
        return _saving.Get().Logout();
    }

    async Task DeleteAccount()
    {
        NoteClick("delete_account_button", "confirmed");
        if (!await _saving.Get().DeleteAccount())
            Say("TryAgainLaterToast");
    }

    async Task<AccountMergeOption> AskWhichProgress(IReadOnlyList<StorageObject> other)
    {
        Loading?.Hide();
        Show(Choice);
        var choice = await Choice.Ask(other);
        Loading?.Show();
        return choice;
    }

    void CopyUserIDToClipboard()
    {
        Clipboard.Copy(_saving.Get().UserId);
        Say("CopiedClipboardToast");
    }

    static void Say(string term, params ReadOnlySpan<object?> values) =>
        ServiceController
            .TryGet<ToastController>()
            ?.Show(Localization.Get(term, values), offsetY: -BelowFields);

    static void NoteClick(string button, string value) =>
        TrackingHelper.TrackClick(
            button,
            parameters: new Dictionary<string, object> { ["value"] = value }
        );
}
