using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>Shows how many players take part in the event now, and the profile pictures of some of them.</summary>
sealed class OnlinePlayersView : StackPanel
{
    const int PictureCount = 5;
    const float PictureSize = 84;

    readonly CachedService<ProfileController> _profiles = new();
    readonly Image[] _pictures = new Image[PictureCount];
    readonly Label _count;

    public OnlinePlayersView(UiKit kit)
        : base("Online Players")
    {
        (IsHorizontal, Spacing) = (true, 14);
        for (var i = 0; i < PictureCount; i++)
            Add(_pictures[i] = kit.Icon(Icons.Crown, PictureSize));
        Add(_count = kit.PlainText("", TextStyles.OnPicture(44)));
        this.FollowTextDirection();
    }

    public void Show(TeamBattleData data)
    {
        var pictures = _profiles.Get().GetRandomOpponentProfilePictures();
        foreach (var (view, picture) in _pictures.Zip(pictures))
            view.Picture = picture;
        var count = data.RedLivePlayers + data.BlueLivePlayers;
        _count.Text = $"{TextFormatHelper.FormatNumberToK(count)} {Localization.Get("Players")}";
    }
}
