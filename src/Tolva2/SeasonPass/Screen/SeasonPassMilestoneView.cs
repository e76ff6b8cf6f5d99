using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>Row of the season road: a milestone, its two rewards, and a piece of the road, which leads upwards.</summary>
public sealed class SeasonPassMilestoneView : Element
{
    public const float RowHeight = 250;

    internal const float RoadWidth = 46;

    /// <summary>How far the road reaches into the next row, so that no gap is visible between the rows.</summary>
    const float RoadOverlap = 2;

    const float TileHeight = 214;
    const float TileWidth = 330;
    const float TileX = 306;
    const float BadgeSize = 112;

    /// <summary>Colour of the road that the player has not reached yet.</summary>
    internal static readonly Colour UnreachedRoadColour = Palette.Ink.Lighter(0.15f);

    static readonly Colour UnreachedBadgeColour = "#8FA0C8";

    /// <summary>Colour of the tile with the second reward of a milestone, which is the better one.</summary>
    static readonly Colour PremiumColour = "#FFD65C";

    readonly CachedService<SeasonPassManager> _pass = new();

    int _milestone;
    readonly RewardView _free;
    readonly RewardView _premium;

    readonly Image _road = MakeRoad(UnreachedRoadColour);

    /// <summary>The part of the road that the player has reached.</summary>
    readonly Image _reachedRoad = MakeRoad(Palette.Gold);
    readonly Image _badge;
    readonly Label _number;

    /// <summary>The check mark on milestone 0, which has no number.</summary>
    readonly Image _startIcon;

    /// <summary>Makes an empty row. Call <see cref="SetData"/> to show a milestone in it.</summary>
    /// <param name="onRewardClick">Called with the milestone, and with true if its second (premium) reward was clicked.</param>
    public SeasonPassMilestoneView(UiKit kit, Action<int, bool> onRewardClick)
        : base("Milestone")
    {
        Add(_road);
        Add(_reachedRoad);
        Add(_badge = kit.Icon(ControlPictures.Badge, BadgeSize));
        _badge.Add(_number = kit.PlainText("", TextStyles.Numbers with { Size = 50 }, 96));
        _badge.Add(_startIcon = kit.Icon(Icons.CheckMark, 84));
        Add(
            _free = new RewardView(kit, TileHeight, () => onRewardClick(_milestone, false))
                .Widen(TileWidth)
                .On(Middle, -TileX)
        );
        Add(
            _premium = new RewardView(kit, TileHeight, () => onRewardClick(_milestone, true))
                .Widen(TileWidth)
                .On(Middle, TileX)
        );
    }

    /// <summary>The tile with the first reward or, if that is claimed, with the second one.</summary>
    public RewardView FirstUnclaimedTile => _free.State == RewardState.Claimed ? _premium : _free;

    public void SetData(int milestone)
    {
        _milestone = milestone;
        var pass = _pass.Get();
        var isReached = milestone < pass.NextMilestone;
        var isNext = milestone == pass.NextMilestone;
        var badgeColour =
            isReached ? SeasonViewConfig.ViewConfigForSeason(pass.Season).Shell
            : isNext && !pass.PendingSeasonEnding ? Palette.Amber
            : UnreachedBadgeColour;
        _badge.Picture = ControlPictures.RimmedDisc(badgeColour);
        _number.Style = _number.Style with { Colour = TextStyles.GetPlainTextColour(badgeColour) };
        _number.Text = $"{milestone}";
        _startIcon.Object.IsActive = milestone == 0;
        _number.Object.IsActive = milestone > 0;
        // The badge is in the middle of the row, so the road to the next milestone begins there.
        var reachedFraction = pass.IsRoadComplete
            ? 1
            : Math.Clamp(pass.NextMilestone + pass.NextMilestoneFraction - milestone - 0.5f, 0, 1);
        SetRoadEnd(_road, reachedFraction < 1 ? 1 : 0);
        SetRoadEnd(_reachedRoad, reachedFraction);
        Show(_free, premium: false, isAnimated: false);
        Show(_premium, premium: true, isAnimated: false);
    }

    public RewardView GetRewardTile(bool premium) => premium ? _premium : _free;

    /// <summary>Plays the animation of a reward that was just claimed.</summary>
    public void AnimateClaim(bool premium) =>
        Show(GetRewardTile(premium), premium, isAnimated: true);

    /// <summary>Sets how far a piece of the road reaches up in this row, from 0 to 1. At milestone 0, the road begins.</summary>
    void SetRoadEnd(Image road, float end)
    {
        var start = _milestone == 0 ? 0.5f : 0;
        road.Height = Math.Max(0, end - start) * (RowHeight + RoadOverlap);
        road.At(Bottom, y: start * RowHeight);
    }

    void Show(RewardView tile, bool premium, bool isAnimated)
    {
        var pass = _pass.Get();
        ShowReward(tile, premium);
        tile.SetState(
            pass.IsMilestoneClaimed(_milestone, premium) ? RewardState.Claimed
                : _milestone < pass.NextMilestone ? RewardState.Claimable
                : pass.PendingSeasonEnding ? RewardState.Missed
                : RewardState.Closed,
            isAnimated,
            premium ? PremiumColour : Colour.White
        );
        tile.IsPointerTarget = tile.State != RewardState.Claimed;
    }

    /// <summary>
    /// Shows a reward on a tile. Cards are face down until they are claimed. Then the tile shows the character that got them, or
    /// the coins that replaced them.
    /// </summary>
    void ShowReward(RewardView tile, bool premium)
    {
        var pass = _pass.Get();
        var reward = pass.GetReward(_milestone, premium);
        if (!reward.IsCardReward)
        {
            tile.SetReward(reward.CurrencyReward);
            return;
        }
        var cards = reward.CardReward;
        var picture = MissionIcons.GetCardBack(cards.Rarity.Colour);
        if (pass.IsMilestoneClaimed(_milestone, premium))
        {
            var receiver = pass.CharacterForReward(_milestone, premium);
            if (receiver.ConsolationPrice)
            {
                tile.SetReward(pass.GetCardReplacement(cards, receiver));
                return;
            }
            picture = GetCharacterPicture(receiver.CharacterId) ?? picture;
        }
        tile.SetPicture(picture, $"{cards.Quantity}", cards.Rarity.Colour.Lighter(0.7f));
    }

    static Picture? GetCharacterPicture(string characterId) =>
        ServiceController
            .Get<CharactersManager>()
            .GetCharacterById(characterId)
            ?.Skin.Pictures.GetPictureForCard(maxOverhang: default);

    /// <summary>Makes a piece of the road that is as high as a row.</summary>
    internal static Image MakeRoad(Colour colour)
    {
        var road = new Image("Road") { Picture = ControlPictures.RoundedBox(colour, 0) };
        road.SetSize(new(RoadWidth, RowHeight));
        return road.At(Bottom);
    }
}
