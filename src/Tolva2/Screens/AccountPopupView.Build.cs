using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>What stands where.</summary>
public sealed partial class AccountPopupView
{
    const float FieldWidth = 500;
    const float WideButton = 560;
    const float PartSpacing = 36;
    const int LongestAddress = 120;
    const int LongestPassword = 60;

    protected internal override Element Build(Kit kit) =>
        kit.Popup(
            "Account",
            GoBack,
            _form = BuildForm(kit),
            _identity = BuildIdentity(kit),
            _question = BuildQuestion(kit),
            Choice = DataSavingMergeAccountsView.Make(kit)
        );

    Element BuildForm(Kit kit)
    {
        Email = kit.TextField("AccountEmail", "", OnEmailSet, FieldWidth);
        Email.MaxLength = LongestAddress;
        Password = kit.TextField("AccountPassword", "", OnPasswordSet, FieldWidth);
        (Password.MaxLength, Password.IsPassword) = (LongestPassword, true);
        (Email.Next, Password.Next) = (Password, Email);
        return Part(
            kit,
            kit.Paragraph("AccountHint"),
            kit.LabelledRow("Email", Email),
            kit.LabelledRow("Password", Password),
            kit.Button("SignIn", Palette.Amber, OnSignIn, WideButton)
        );
    }

    Element BuildIdentity(Kit kit) =>
        Part(
            kit,
            kit.Paragraph("SignedInHint"),
            _idEntry = kit.LabelledRow(
                "PlayerId",
                _userId = kit.ValueButton("CopyId", "", CopyUserIDToClipboard)
            ),
            kit.Button("SignOut", Palette.PlayerBlue, OnSignOut, WideButton),
            kit.TextButton("DeleteAccount", OnDeleteAccount, Palette.Danger, WideButton)
        );

    /// <summary>Asks once more before something is done that is felt.</summary>
    Element BuildQuestion(Kit kit)
    {
        _accept = kit.Button("", Palette.Danger, OnAccept, WideButton);
        _accept.Object.Name = "Accept";
        return Part(
            kit,
            _consequence = kit.Paragraph("SignOutHint"),
            _accept,
            _decline = kit.TextButton("NoThanks", ShowAccount, Palette.PlayerBlue)
        );
    }

    /// <summary>As far apart as what stands on the popup itself.</summary>
    static StackPanel Part(Kit kit, params ReadOnlySpan<Element> parts)
    {
        var part = kit.Column(parts);
        part.Spacing = PartSpacing;
        return part;
    }
}
