using System.Diagnostics.CodeAnalysis;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>The layout of the account popup.</summary>
public sealed partial class AccountPopupView
{
    const float FieldWidth = 500;
    const float ButtonWidth = 560;
    const float SectionSpacing = 36;
    const int MaxEmailLength = 120;
    const int MaxPasswordLength = 60;

    public AccountPopupView()
    {
        var kit = new UiKit();
        SetContent(
            kit.Popup(
                "Account",
                GoBack,
                _signInForm = BuildSignInForm(kit),
                _accountSection = BuildAccountSection(kit),
                _confirmation = BuildConfirmationSection(kit),
                MergeAccountsView = new DataSavingMergeAccountsView(kit)
            )
        );
    }

    [MemberNotNull(nameof(Email), nameof(Password))]
    Element BuildSignInForm(UiKit kit)
    {
        Email = kit.TextField("AccountEmail", "", OnEmailEntered, FieldWidth);
        Email.MaxLength = MaxEmailLength;
        Password = kit.TextField("AccountPassword", "", OnPasswordEntered, FieldWidth);
        Password.MaxLength = MaxPasswordLength;
        Password.IsPassword = true;
        Email.NextField = Password;
        Password.NextField = Email;
        return Part(
            kit,
            kit.LabelledRow("Email", Email),
            kit.LabelledRow("Password", Password),
            kit.Paragraph("AccountHint"),
            kit.Button("SignIn", Palette.Amber, OnSignIn, ButtonWidth)
        );
    }

    [MemberNotNull(nameof(_userIdRow), nameof(_userIdButton))]
    Element BuildAccountSection(UiKit kit) =>
        Part(
            kit,
            kit.Paragraph("SignedInHint"),
            _userIdRow = kit.LabelledRow(
                "PlayerId",
                _userIdButton = kit.ValueButton("CopyId", "", CopyUserIDToClipboard)
            ),
            kit.Button("SignOut", Palette.PlayerBlue, OnSignOut, ButtonWidth),
            kit.TextButton("DeleteAccount", OnDeleteAccount, Palette.Danger, ButtonWidth)
        );

    /// <summary>Builds the question that the player must confirm before they sign out or delete the account.</summary>
    [MemberNotNull(nameof(_consequenceText), nameof(_confirmButton), nameof(_cancelButton))]
    Element BuildConfirmationSection(UiKit kit)
    {
        _confirmButton = kit.Button("", Palette.Danger, OnConfirmClicked, ButtonWidth);
        _confirmButton.Object.Name = "Accept";
        return Part(
            kit,
            _consequenceText = kit.Paragraph("SignOutHint"),
            _confirmButton,
            _cancelButton = kit.QuietButton("NoThanks", ShowAccountOrSignIn)
        );
    }

    /// <summary>Makes one section of the popup, a column of elements.</summary>
    static StackPanel Part(UiKit kit, params ReadOnlySpan<Element> parts)
    {
        var section = kit.Column(parts);
        section.Spacing = SectionSpacing;
        return section;
    }
}
