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

    const float TileHeight = 214;
    const float TileWidth = 330;
    const float TileX = 312;

    /// <summary>Width of the planks that lead from the road to both rewards.</summary>
    const float PlankWidth = 30;
    const float BadgeSize = 112;
    const float FlagSize = 84;

    /// <summary>Scale of the number of the milestone that the player reaches next.</summary>
    const float NextBadgeScale = 1.25f;

    /// <summary>How far a character can reach beyond its picture without covering the number of cards beside it.</summary>
    static readonly Insets MaxCharacterOverhang = new(4, 8, 0, 4);

    internal static readonly Colour UnreachedRoadColour = Palette.Ink.Lighter(0.15f);

    /// <summary>How far the road reaches into the next row, so that no gap is visible between the rows.</summary>
    const float Overlap = 2;

    static readonly Colour UnreachedBadgeColour = "#8FA0C8";

    /// <summary>Colour of the tile with the second reward of a milestone, which is the better one.</summary>
    static readonly Colour PremiumColour = "#FFD65C";

    readonly CachedService<SeasonPassManager> _pass = new();

    int _milestone;
    readonly RewardView _free;
    readonly RewardView _premium;
    readonly Image _planks;
    readonly Image _road;
    readonly Image _roadBelow;
    readonly Image _roadAbove;
    readonly Image _badge;
    readonly Label _number;

    /// <summary>The flag on milestone 0, which has no number.</summary>
    readonly Image _flag;

    /// <summary>Makes an empty row. Call <see cref="SetData"/> to show a milestone in it.</summary>
    /// <param name="onRewardClick">Called with the milestone, and with true if its second (premium) reward was clicked.</param>
    public SeasonPassMilestoneView(UiKit kit, Action<int, bool> onRewardClick)
        : base("Milestone")
    {
        Add(_planks = new Image("Planks"));
        _planks.SetSize(new(TileX * 2, PlankWidth));
        Add(_road = MakeRoadSegment(UnreachedRoadColour, 1));
        Add(_roadBelow = MakeRoadSegment(Palette.Gold, 0));
        Add(_roadAbove = MakeRoadSegment(Palette.Gold, 0));
        Add(_badge = new Image("Number"));
        _badge.SetSize(new(BadgeSize));
        _badge.Add(_number = kit.PlainText("", TextStyles.Numbers with { Size = 50 }, 96));
        _number.AnchoredPosition = new(0, ControlPictures.ThickPanelDepth / 2);
        _badge.Add(
            _flag = kit.Icon(FlagPicture, FlagSize)
                .On(Middle, y: ControlPictures.ThickPanelDepth / 2)
        );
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
        var look = SeasonViewConfig.ViewConfigForSeason(pass.Season);
        var isReached = milestone < pass.NextMilestone;
        var isNext = milestone == pass.NextMilestone && !pass.PendingSeasonEnding;
        var badgeColour =
            isReached ? look.Shell
            : isNext ? Palette.Amber
            : UnreachedBadgeColour;
        _badge.Picture = ControlPictures.ThickPanel(badgeColour, BadgeSize / 2 - 8);
        _number.Style = _number.Style with { Colour = TextStyles.GetPlainTextColour(badgeColour) };
        _planks.Picture = ControlPictures.RoundedBox(
            isReached ? Palette.Gold : UnreachedRoadColour,
            0
        );
        _badge.Object.LocalScale = new(isNext ? NextBadgeScale : 1);
        _number.Text = $"{milestone}";
        var isFirst = milestone == 0;
        (_flag.Object.IsActive, _number.Object.IsActive) = (isFirst, !isFirst);
        _road.SetSize(new(RoadWidth, isFirst ? RowHeight / 2 : RowHeight + Overlap));
        _road.AnchoredPosition = new(0, isFirst ? RowHeight / 4 : 0);
        SetRoadLength(
            _roadBelow,
            isFirst ? 0 : GetProgressFractionTo(milestone) * 2 - 1,
            isAboveMilestone: false
        );
        SetRoadLength(_roadAbove, GetProgressFractionTo(milestone + 1) * 2, isAboveMilestone: true);
        // If the golden road covers the dark one, hide it. Its edge would be visible between the rows.
        _road.Object.IsActive = GetProgressFractionTo(milestone + 1) < 1;
        Show(_free, premium: false, isAnimated: false);
        Show(_premium, premium: true, isAnimated: false);
    }

    public RewardView GetRewardTile(bool premium) => premium ? _premium : _free;

    /// <summary>Plays the animation of a reward that was just claimed.</summary>
    public void AnimateClaim(bool premium) =>
        Show(GetRewardTile(premium), premium, isAnimated: true);

    /// <summary>Returns the player's progress from the previous milestone to this one, from 0 to 1.</summary>
    float GetProgressFractionTo(int milestone)
    {
        var next = _pass.Get().NextMilestone;
        return milestone < next ? 1
            : milestone == next ? _pass.Get().NextMilestoneFraction
            : 0;
    }

    void Show(RewardView tile, bool premium, bool isAnimated)
    {
        var pass = _pass.Get();
        ShowReward(tile, pass, _milestone, premium);
        tile.SetState(
            pass.IsMilestoneClaimed(_milestone, premium) ? RewardState.Claimed
                : _milestone < pass.NextMilestone ? RewardState.Claimable
                : pass.PendingSeasonEnding ? RewardState.Missed
                : RewardState.Closed,
            isAnimated,
            premium ? PremiumColour : default(Colour?)
        );
        tile.IsPointerTarget = tile.State != RewardState.Claimed;
    }

    /// <summary>
    /// Shows a reward on a tile. Cards are face down until they are claimed. Then the tile shows the character that got them, or
    /// the coins that replaced them.
    /// </summary>
    internal static void ShowReward(
        RewardView tile,
        SeasonPassManager pass,
        int milestone,
        bool premium
    )
    {
        var reward = pass.GetReward(milestone, premium);
        if (!reward.IsCardReward)
        {
            tile.SetReward(reward.CurrencyReward);
            return;
        }
        var cards = reward.CardReward;
        var picture = MissionIcons.GetCardBack(cards.Rarity.Colour);
        if (pass.IsMilestoneClaimed(milestone, premium))
        {
            var receiver = pass.CharacterForReward(milestone, premium);
            if (receiver.ConsolationPrice)
            {
                tile.SetReward(pass.GetCardReplacement(cards, receiver));
                return;
            }
            picture = GetCharacterPicture(receiver.CharacterId) ?? picture;
        }
        tile.SetPicture(picture, $"{cards.Quantity}");
    }

    static Picture? GetCharacterPicture(string characterId) =>
        ServiceController
            .Get<CharactersManager>()
            .GetCharacterById(characterId)
            ?.Skin.Pictures.GetPictureForCard(MaxCharacterOverhang);

    internal static Image MakeRoadSegment(Colour colour, float lengthInRows)
    {
        var road = new Image("Road");
        road.Picture = ControlPictures.RoundedBox(colour, 0);
        road.SetSize(new(RoadWidth, RowHeight * lengthInRows));
        return road;
    }

    /// <summary>Resizes the golden road above or below the milestone: 0 hides it, 1 fills this half of the row.</summary>
    static void SetRoadLength(Image road, float fraction, bool isAboveMilestone)
    {
        var height = RowHeight / 2 * Math.Clamp(fraction, 0, 1);
        road.SetSize(new(RoadWidth, height > 0 ? height + Overlap : 0));
        road.AnchoredPosition = new(0, height / 2 - (isAboveMilestone ? 0 : RowHeight / 2));
    }

    static Picture FlagPicture => Picture.GetOrMake("Icon Flag", 100, 100, drawing =>
        {
            drawing.Stroke(Shape.Parse("M 32 16 V 86"), Colour.White, 9);
            drawing.Fill(
                Shape.Parse("M 32 14 Q 50 4 64 16 T 88 18 V 54 Q 74 60 62 50 T 32 50 Z"),
                Colour.White
            );
        });
}
