namespace Tolva2.Friends;

/// <summary>Saved state of the prize for inviting friends.</summary>
public sealed class FakeInviteDataModel : AbstractDataModel<FakeInviteDataModel>
{
    protected override string KeyPrefix => "FakeInvite";

    /// <summary>Number of matches that the player has started. Not counted any more once the popup opened by itself.</summary>
    public int GameCount
    {
        get => GetInt(nameof(GameCount));
        set => SetInt(nameof(GameCount), value);
    }

    public int InviteSentCount
    {
        get => GetInt(nameof(InviteSentCount));
        set => SetInt(nameof(InviteSentCount), value);
    }

    public bool HasShownAutomaticPrompt
    {
        get => GetBool(nameof(HasShownAutomaticPrompt));
        set => SetBool(nameof(HasShownAutomaticPrompt), value);
    }

    public bool HasBeenClaimed
    {
        get => GetBool(nameof(HasBeenClaimed));
        set => SetBool(nameof(HasBeenClaimed), value);
    }
}
