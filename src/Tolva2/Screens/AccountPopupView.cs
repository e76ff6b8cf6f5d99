using Tolva2.Cloud;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Popup in which the player signs in to store their progress online, signs out or deletes the account.</summary>
public sealed partial class AccountPopupView : UIPopupView
{
    /// <summary>Minimum time for which the loading overlay is visible, so that the player notices it.</summary>
    const float MinLoadingSeconds = 0.75f;

    /// <summary>The server rejects shorter passwords.</summary>
    const int MinPasswordLength = 8;

    const int ShownIdLength = 10;

    readonly CachedService<DataSavingController> _saving = new();

    readonly Element _signInForm;
    readonly Element _accountSection;
    readonly Element _confirmation;
    Element _userIdRow;
    Button _userIdButton;
    Label _consequenceText;
    RaisedButton _confirmButton;
    Button _cancelButton;
    (string Button, Func<Task> Work) _pendingRequest;
    bool _isBusy;

    internal TextField Email { get; set; }

    internal TextField Password { get; set; }

    /// <summary>Asks which progress to keep if the account's progress differs from that on this computer.</summary>
    internal DataSavingMergeAccountsView MergeAccountsView { get; }

    protected override bool PausesGame => true;

    /// <summary>The overlay that covers the game during a request, or null while the game restarts.</summary>
    static LoadingView LoadingOverlay => ServiceController.Get<LoadingView>();

    public override void PreOpen() => ShowAccountOrSignIn();

    /// <summary>Closes an open question as if the player had declined. If there is none, returns to the settings.</summary>
    public override void GoBack()
    {
        if (MergeAccountsView.IsOpen)
            MergeAccountsView.OnCancelAccountMerge();
        else if (_isBusy)
            return;
        else if (_confirmation.Object.IsActive)
            ShowAccountOrSignIn();
        else
            SettingsPopupViewV2.ReopenWithFocus(UIController, static settings =>
                settings.AccountButton
            );
    }

    protected override void OnUpdate()
    {
        if (
            _signInForm.Object.IsActive
            && TextField.EditedField is null
            && Input.ConsumePress(Key.Tab)
        )
            Email.BeginEditing();
    }

    void ShowAccountOrSignIn()
    {
        var id = _saving.Get().UserId;
        _userIdRow.Object.IsActive = id != "";
        _userIdButton.Object.GetInChildren<Label>(includeInactive: true)!.Text =
            $"{id[..Math.Min(id.Length, ShownIdLength)]}...";
        Show(_saving.Get().IsLoggedIn ? _accountSection : _signInForm);
    }

    void Show(Element section)
    {
        foreach (
            var each in (ReadOnlySpan<Element>)
                [_signInForm, _accountSection, _confirmation, MergeAccountsView]
        )
            each.Object.IsActive = each == section;
    }

    /// <summary>Moves on to the password after Enter, one frame later. Until then, Enter still counts as pressed.</summary>
    void OnEmailEntered(string email)
    {
        if (Input.WasPressed(Key.Enter))
            DelayedCall.NextFrame(Password.BeginEditing, owner: this);
    }

    void OnPasswordEntered(string password)
    {
        if (Input.WasPressed(Key.Enter))
            OnSignIn();
    }

    void OnSignIn()
    {
        if (!Email.Text.Contains('@'))
            ShowToast("EmailToast");
        else if (Password.Text.Length < MinPasswordLength)
            ShowToast("PasswordToast", MinPasswordLength);
        else
            RunServerRequest("login_button", SignIn).Forget("The login");
    }

    void OnSignOut() => AskForConfirmation("SignOutHint", "SignOut", "sign_out_button", SignOut);

    void OnDeleteAccount() =>
        AskForConfirmation(
            "DeleteAccountHint",
            "DeleteAccount",
            "delete_account_button",
            DeleteAccount
        );

    /// <summary>Explains what the request will do, and sends it only after the player has confirmed.</summary>
    void AskForConfirmation(
        string consequenceTranslationKey,
        string buttonTranslationKey,
        string trackingButtonId,
        Func<Task> request
    )
    {
        _consequenceText.TranslationKey = consequenceTranslationKey;
        _confirmButton.Object.GetInChildren<Label>(includeInactive: true)!.TranslationKey =
            buttonTranslationKey;
        _pendingRequest = (trackingButtonId, request);
        Show(_confirmation);
        MenuFocus.SetDefaultFocus(_cancelButton);
    }

    void OnConfirmClicked() =>
        RunServerRequest(_pendingRequest.Button, _pendingRequest.Work)
            .Forget(_pendingRequest.Button);

    /// <summary>Sends a request to the server behind a loading overlay. Then shows the account or the login form.</summary>
    async Task RunServerRequest(string trackingButtonId, Func<Task> request)
    {
        if (!FlightModeController.IsNetworkAvailable())
        {
            TrackClick(trackingButtonId, "no_connection");
            ShowToast("NoConnectionToast");
            return;
        }
        _isBusy = true;
        LoadingOverlay.Show();
        await Wait.Seconds(MinLoadingSeconds, TimeSource.Unscaled);
        try
        {
            await request();
        }
        finally
        {
            _isBusy = false;
            LoadingOverlay.Hide();
            if (this.IsAlive())
                ShowAccountOrSignIn();
        }
    }

    async Task SignIn()
    {
        _saving.Get().SetEmailCredentials(Email.Text.Trim(), Password.Text);
        var result = await _saving.Get().LoginAsync(AskWhichProgressToKeep);
        TrackClick("login_button", result == LinkResult.Success ? "successful" : "failed");
        if (result == LinkResult.Success)
            Password.SetText("");
        else if (result == LinkResult.Refused)
            ShowToast("WrongPasswordToast");
        else if (result == LinkResult.Fail)
            ShowToast("TryAgainLaterToast");
    }

    Task SignOut()
    {
        TrackClick("sign_out_button", "confirmed");
        return _saving.Get().Logout();
    }

    async Task DeleteAccount()
    {
        TrackClick("delete_account_button", "confirmed");
        if (!await _saving.Get().DeleteAccount())
            ShowToast("TryAgainLaterToast");
    }

    async Task<AccountMergeOption> AskWhichProgressToKeep(
        IReadOnlyList<StorageObject> accountProgress
    )
    {
        LoadingOverlay.Hide();
        Show(MergeAccountsView);
        var choice = await MergeAccountsView.AskWhichProgressToKeep(accountProgress);
        LoadingOverlay.Show();
        return choice;
    }

    void CopyUserIDToClipboard()
    {
        Clipboard.Copy(_saving.Get().UserId);
        ShowToast("CopiedClipboardToast");
    }

    static void ShowToast(string translationKey, params ReadOnlySpan<object?> values) =>
        ServiceController.Get<ToastController>().Show(Localization.Get(translationKey, values));

    static void TrackClick(string buttonId, string result) =>
        TrackingHelper.TrackClick(
            buttonId,
            parameters: new Dictionary<string, object> { ["value"] = result }
        );
}
