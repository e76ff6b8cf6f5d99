using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>The player or an imaginary opponent on the leaderboard.</summary>
public sealed record XPRoadLeaderboardEntry(
    string PlayerName,
    int PlayerIconId,
    int StepIndex,
    int XpValue
);

/// <summary>
/// Leaderboard with the player and imaginary opponents of the same rank. The top three and the player's neighbours stay the same
/// until the player gets another place. Only the top three are saved.
/// </summary>
public sealed class XPRoadLeaderboardView : LeaderboardView<XPRoadLeaderboardItemView>
{
    internal const string TopPlayersKey = "Tolva2.XPRoad.CachedTopPlayers";

    /// <summary>How many opponents above the player, and how many below, stay the same on the next visit.</summary>
    const int RememberedNeighbours = 3;

    /// <summary>How much experience the first place still needs for the next rank.</summary>
    const int MinXpToNextRank = 100;

    static readonly Vector2 ListSize = new(852, 940);

    readonly Label _title;
    readonly PodiumView _podium;
    readonly CachedService<ProfileController> _profiles = new();
    readonly CachedService<SkinController> _skins = new();
    readonly Dictionary<int, XPRoadLeaderboardEntry> _rememberedEntries = [];

    IReadOnlyList<XPRoadStepModel> _steps = [];
    XPRoadLeaderboardEntry[] _entries = [];
    int _player = -1;

    public XPRoadLeaderboardView(string? name = null)
        : base(name)
    {
        var kit = new UiKit();
        List.SetSize(ListSize);
        List.Spacing = 12;
        List.Padding = new(12, 12, 12, 20);
        SetPanel(
            kit.Popup(
                _title = kit.PopupTitle(""),
                OnCloseButtonClicked,
                _podium = new PodiumView(kit),
                List
            )
        );
    }

    /// <summary>Opens the leaderboard and scrolls to the player.</summary>
    public void Show(XPRoadController road)
    {
        _steps = road.Model.Steps;
        LocalizationParametersController.SetParameter("XP_RANK_NAME", road.CurrentStep.Rank.Title);
        _title.Text = LocalizationManager.GetTranslation("XPLeaderboardTitle");
        if (_entries.Length == 0 || _entries[_player].XpValue != road.CurrentXpBalance)
            Fill(road);
        for (var place = 0; place < PodiumView.PlaceCount; place++)
            _podium.Show(
                place,
                _entries[place].PlayerName,
                GetProfilePicture(place),
                place == _player
            );
        Show();
        RefreshData();
        DelayedCall.NextFrame(() => Focus(_player, instantly: true), owner: this);
        TrackingHelper.TrackXPLeaderboardOpen();
    }

    /// <summary>Makes <see cref="Show"/> create new opponents, except for the top three and the player's neighbours.</summary>
    public void Clear() => _entries = [];

    protected override XPRoadLeaderboardItemView MakeItem(UiKit kit) => new(kit, ListSize.X - 24);

    protected override void RecycleItem(XPRoadLeaderboardItemView itemView, int dataIndex) =>
        itemView.SetData(
            dataIndex + 1,
            _entries[dataIndex],
            _steps[_entries[dataIndex].StepIndex],
            GetProfilePicture(dataIndex),
            isPlayer: dataIndex == _player,
            hasMoved: dataIndex == _player && HasProgress
        );

    Picture GetProfilePicture(int entryIndex) =>
        entryIndex == _player
            ? _skins.Get().PlayerProfilePicture
            : _profiles.Get().GetProfilePictureById(_entries[entryIndex].PlayerIconId);

    void Fill(XPRoadController road)
    {
        var steps = road.Model.Steps.Where(step => step.Rank == road.CurrentStep.Rank).ToArray();
        var (least, most) = (
            steps[0].TotalXpRequired,
            road.Model.GetStepEndXp(steps[^1]) - MinXpToNextRank
        );
        var share = Math.Clamp((road.CurrentXpBalance - least) / (float)(most - least), 0, 1);
        MovePlayerToIndex(ItemsCount - 1 - Maths.Round(share * (ItemsCount - 1)));
        var others = MakeRandomEntries();
        _entries = new XPRoadLeaderboardEntry[ItemsCount];
        for (var place = 0; place < ItemsCount; place++)
        {
            var xp = Maths.Round(Maths.Lerp(most, least, place / (ItemsCount - 1f)));
            _entries[place] =
                place == _player
                    ? new(
                        ProfileController.GetPlayerName(),
                        ProfileController.UserProfilePictureId,
                        road.CurrentStep.Index,
                        road.CurrentXpBalance
                    )
                    : _rememberedEntries.GetValueOrDefault(place, others[place]) with
                    {
                        StepIndex = Math.Min(road.Model.GetStepAt(xp).Index, steps[^1].Index),
                        XpValue = xp,
                    };
            if (place != _player && ShouldRememberEntry(place))
                _rememberedEntries[place] = _entries[place];
        }
        if (!TolvaStorage.HasKey(TopPlayersKey))
            TolvaStorage.SetString(
                TopPlayersKey,
                Json.Serialize(
                    _entries.Take(PodiumView.PlaceCount).Where((_, place) => place != _player)
                )
            );
    }

    /// <summary>
    /// Sets the player's place. If it has changed, all opponents are new. After a start of the game, the saved top three return.
    /// </summary>
    void MovePlayerToIndex(int newPlayerIndex)
    {
        HasProgress = newPlayerIndex != _player;
        if (!HasProgress)
            return;
        if (_player >= 0)
            TolvaStorage.DeleteKey(TopPlayersKey);
        _rememberedEntries.Clear();
        _player = newPlayerIndex;
        var place = 0;
        foreach (var entry in TolvaStorage.GetJson<XPRoadLeaderboardEntry[]>(TopPlayersKey) ?? [])
        {
            if (place == newPlayerIndex)
                place++;
            _rememberedEntries[place++] = entry;
        }
    }

    bool ShouldRememberEntry(int entryIndex) =>
        entryIndex < PodiumView.PlaceCount
        || Math.Abs(entryIndex - _player) <= RememberedNeighbours;

    /// <summary>Makes opponents with random names. No name occurs twice, but there are fewer pictures than opponents.</summary>
    XPRoadLeaderboardEntry[] MakeRandomEntries()
    {
        var profiles = _profiles.Get();
        var names = profiles.GetRandomUniqueNames(
            ItemsCount,
            _rememberedEntries.Values.Select(entry => entry.PlayerName)
        );
        var pictureIds = profiles.GetRandomUniqueProfilePictureIds(
            profiles.AllProfilePictures.Count,
            includeChanceForPlaceholderProfile: false
        );
        return
        [
            .. names.Select(
                (name, i) =>
                    new XPRoadLeaderboardEntry(name, pictureIds[i % pictureIds.Count], 0, 0)
            ),
        ];
    }
}
