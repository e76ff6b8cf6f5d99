using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.BattleRoyale;

/// <summary>The player's crowns among those of a hundred others. The first five are always the same.</summary>
public sealed class BattleRoyaleAllTimeLeaderboardView
    : LeaderboardView<BattleRoyaleAllTimeLeaderboardItemView>
{
    const int Remembered = 5;

    static readonly Vector2 ListSize = new(900, 1200);

    readonly CachedService<ProfileController> _profiles = new();

    BattleRoyaleLeaderboardEntry[] _entries = [];
    int _player = -1;

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    public void Show(int crownCount)
    {
        GenerateLeaderboard(crownCount);
        Show();
        RefreshData();
        Call.NextFrame(() => Focus(_player, instantly: true), owner: this);
    }

    /// <summary>How many crowns a place has: the first the most, the last one.</summary>
    internal int GetCrownCountForIndex(int most, int place) =>
        Maths.Round(Maths.Lerp(most, 1, place / (ItemsCount - 1f)));

    /// <summary>The best place whose crowns the player has reached.</summary>
    internal int PlaceOf(int crownCount, int most)
    {
        for (var place = 0; place < ItemsCount; place++)
            if (crownCount >= GetCrownCountForIndex(most, place))
                return place;
        return ItemsCount - 1;
    }

    protected override Element Build(Kit kit, RecyclingList list)
    {
        var shade = New<Shade>("Beside");
        shade.Click += OnCloseButtonClicked;
        Add(shade);
        shade.Stretch();
        list.SetSize(ListSize);
        (list.Spacing, list.Padding) = (12, new(12, 12, 12, 20));
        return kit.Popup("BRAllTimes", OnCloseButtonClicked, list);
    }

    protected override BattleRoyaleAllTimeLeaderboardItemView MakeItem(Kit kit) =>
        BattleRoyaleAllTimeLeaderboardItemView.Make(kit, ListSize.X - 24);

    protected override void RecycleItem(
        BattleRoyaleAllTimeLeaderboardItemView itemView,
        int dataIndex
    ) =>
        itemView.SetData(
            dataIndex + 1,
            _entries[dataIndex],
            _profiles.Get().GetProfilePictureById(_entries[dataIndex].PlayerIconId),
            dataIndex == _player
        );

    void GenerateLeaderboard(int crownCount)
    {
        var known = BattleRoyaleDataModel.Instance.TopPlayers;
        var most = known is [var best, ..]
            ? Math.Max(2, best.Count)
            : Config.AllTimeLeaderboardBotStartMaxCrownCount;
        var place = PlaceOf(crownCount, most);
        HasProgress = place != _player;
        _player = place;
        var names = _profiles.Get().GetRandomUniqueNames(ItemsCount, []);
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
                        i < known.Count
                            ? known[i]
                            : new(names[i], _profiles.Get().GetRandomProfilePictureId(), 0)
                    ) with
                    {
                        Count = GetCrownCountForIndex(most, i),
                    };
        if (known.Count == 0)
            BattleRoyaleDataModel.Instance.TopPlayers =
            [
                .. _entries.Where((_, i) => i != _player).Take(Remembered),
            ];
    }
}

/// <summary>A row of the board.</summary>
public sealed class BattleRoyaleAllTimeLeaderboardItemView : LeaderboardItemView
{
    public static BattleRoyaleAllTimeLeaderboardItemView Make(Kit kit, float width) =>
        Make<BattleRoyaleAllTimeLeaderboardItemView>(kit, width, Icons.Crown);

    public void SetData(
        int place,
        BattleRoyaleLeaderboardEntry entry,
        Picture picture,
        bool isPlayer
    ) => Show(place, picture, entry.PlayerName, entry.Count, isPlayer);
}
