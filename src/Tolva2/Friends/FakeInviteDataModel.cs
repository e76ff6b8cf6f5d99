namespace Tolva2.Friends;

/// <summary>Which friends the player told about the game, as far as the game can know.</summary>
public sealed class FakeInviteDataModel : AbstractDataModel<FakeInviteDataModel>
{
    protected override string KeyPrefix => "FakeInvite";

    /// <summary>Matches until the game asks for friends by itself.</summary>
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
