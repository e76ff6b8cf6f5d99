using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.BattleRoyale;

/// <summary>Leaderboard of won matches (crowns), with the player and invented opponents. The top five are saved.</summary>
public sealed class BattleRoyaleAllTimeLeaderboardView
    : LeaderboardView<BattleRoyaleAllTimeLeaderboardItemView>
{
    const int RememberedEntryCount = 5;

    const float ClimbDelay = 0.5f;
    const float ClimbSeconds = 0.7f;

    static readonly Vector2 ListSize = new(850, 940);

    readonly PodiumView _podium;
    readonly CachedService<ProfileController> _profiles = new();
    readonly CachedService<SkinController> _skins = new();

    BattleRoyaleLeaderboardEntry[] _entries = [];
    int _player = -1;

    public BattleRoyaleAllTimeLeaderboardView(string? name = null)
        : base(name)
    {
        var kit = new UiKit();
        List.SetSize(ListSize);
        List.Spacing = 12;
        List.Padding = new(12, 12, 12, 20);
        SetPanel(
            kit.Popup("BRAllTimes", OnCloseButtonClicked, _podium = new PodiumView(kit), List)
        );
    }

    static int TopCrownCount =>
        BattleRoyaleDataModel.Instance.TopPlayers is [var best, ..]
            ? Math.Max(2, best.Count)
            : Config.AllTimeLeaderboardBotStartMaxCrownCount;

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    /// <summary>Opens the leaderboard and scrolls to the player.</summary>
    /// <param name="hasNewCrown">Whether the player has just won a crown. Their row then climbs from its old rank.</param>
    public void Show(int crownCount, bool hasNewCrown)
    {
        GenerateLeaderboard(crownCount);
        for (var place = 0; place < PodiumView.PlaceCount; place++)
            _podium.Show(
                place,
                _entries[place].PlayerName,
                GetPictureAtRank(place),
                isPlayer: place == _player
            );
        Show();
        RefreshData();
        var previousRank = hasNewCrown
            ? GetRankForCrownCount(crownCount - 1, TopCrownCount)
            : _player;
        DelayedCall.NextFrame(
            () =>
            {
                Focus(_player, instantly: true);
                AnimateClimbFrom(previousRank);
            },
            owner: this
        );
    }

    /// <summary>Returns the crowns at a rank: from topCrownCount at rank 0 evenly down to 1 at the last rank.</summary>
    internal int GetCrownCountForIndex(int topCrownCount, int rank) =>
        Maths.Round(Maths.Lerp(topCrownCount, 1, rank / (ItemsCount - 1f)));

    /// <summary>Returns the best rank for which the player has enough crowns. The first rank is 0.</summary>
    internal int GetRankForCrownCount(int crownCount, int topCrownCount)
    {
        for (var place = 0; place < ItemsCount; place++)
            if (crownCount >= GetCrownCountForIndex(topCrownCount, place))
                return place;
        return ItemsCount - 1;
    }

    protected override BattleRoyaleAllTimeLeaderboardItemView MakeItem(UiKit kit) =>
        new(kit, ListSize.X - 24);

    protected override void RecycleItem(
        BattleRoyaleAllTimeLeaderboardItemView itemView,
        int dataIndex
    ) =>
        itemView.SetData(
            dataIndex + 1,
            _entries[dataIndex],
            GetPictureAtRank(dataIndex),
            dataIndex == _player
        );

    Picture GetPictureAtRank(int rank) =>
        rank == _player
            ? _skins.Get().PlayerProfilePicture
            : _profiles.Get().GetProfilePictureById(_entries[rank].PlayerIconId);

    /// <summary>Moves the player's row up, past the visible rows of all opponents that the player has overtaken.</summary>
    void AnimateClimbFrom(int previousRank)
    {
        if (previousRank <= _player || List.GetVisibleRow(_player) is not { } player)
            return;
        var step = new Vector2(0, ItemHeight + List.Spacing);
        var passed = 0;
        while (
            _player + passed < previousRank && List.GetVisibleRow(_player + passed + 1) is { } other
        )
        {
            passed++;
            SlideRowFrom(other, step);
        }
        player.Object.SiblingIndex = int.MaxValue;
        SlideRowFrom(player, -step * passed);
    }

    static void SlideRowFrom(Element row, Vector2 offset)
    {
        var place = row.AnchoredPosition;
        row.AnchoredPosition = place + offset;
        row.GlideTo(place, ClimbSeconds).Ease(Ease.InOutSine).Delay(ClimbDelay);
    }

    void GenerateLeaderboard(int crownCount)
    {
        var (savedOpponents, topCrownCount) = (
            BattleRoyaleDataModel.Instance.TopPlayers,
            TopCrownCount
        );
        _player = GetRankForCrownCount(crownCount, topCrownCount);
        var profiles = _profiles.Get();
        var names = profiles.GetRandomUniqueNames(ItemsCount, []);
        // There are fewer pictures than players, so they repeat, but only far apart.
        var pictureIds = profiles.GetRandomUniqueProfilePictureIds(
            profiles.AllProfilePictures.Count,
            includeChanceForPlaceholderProfile: false
        );
        _entries = new BattleRoyaleLeaderboardEntry[ItemsCount];
        for (var i = 0; i < ItemsCount; i++)
            _entries[i] =
                i == _player
                    ? new(
                        ProfileController.GetPlayerName(),
                        ProfileController.UserProfilePictureId,
                        crownCount
                    )
                    : (
                        i < savedOpponents.Count
                            ? savedOpponents[i]
                            : new(names[i], pictureIds[i % pictureIds.Count], 0)
                    ) with
                    {
                        Count = GetCrownCountForIndex(topCrownCount, i),
                    };
        if (savedOpponents.Count == 0)
            BattleRoyaleDataModel.Instance.TopPlayers =
            [
                .. _entries.Where((_, i) => i != _player).Take(RememberedEntryCount),
            ];
    }
}

public sealed class BattleRoyaleAllTimeLeaderboardItemView : LeaderboardItemView
{
    public BattleRoyaleAllTimeLeaderboardItemView(UiKit kit, float width)
        : base(kit, width, Icons.Crown) { }

    public void SetData(
        int oneBasedRank,
        BattleRoyaleLeaderboardEntry entry,
        Picture picture,
        bool isPlayer
    )
    {
        // The list reuses its rows, so this one may still be moving to its previous rank.
        Tweens.Kill(this);
        Show(oneBasedRank, picture, entry.PlayerName, entry.Count, isPlayer);
    }
}
