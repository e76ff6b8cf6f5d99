using Tolva2.Audio;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>Row of the experience road: a step with its badge, name, stars, required experience and reward.</summary>
public sealed class XPRoadStepView : Element
{
    public const float StepHeight = 186;

    /// <summary>Distance from the left edge to the middle of the badge, where the line of the road runs.</summary>
    public const float RoadX = 96;

    const float BadgeSize = 150;
    const float StarSize = 40;
    const float StarY = 8;
    const float PlateWidth = 500;
    const float CornerRadius = 40;

    /// <summary>How much lighter the colour of a step is before the player has reached it, from 0 to 1.</summary>
    const float UnreachedPaleness = 0.2f;

    /// <summary>Distance from the required experience to the right edge of the row.</summary>
    const float RequirementMargin = 42;

    /// <summary>How long the badge and the name of a new step fly from the popup to the road.</summary>
    public const float BadgeFlightSeconds = 0.5f;

    const int OrderWhileFlying = 50;

    /// <summary>Vertical offset of the step's name if the text below the name is hidden.</summary>
    const float LoneNameY = -28;

    /// <summary>Size of the white plate behind the stars, on which missing stars are visible too.</summary>
    static readonly Vector2 StarPlateSize = new(154, 46);

    /// <summary>Quieter than the name and the required experience, which are white with an outline.</summary>
    static readonly TextStyle TopPlayersStyle = TextStyles.BodyText with { Size = 34 };

    readonly XPRoadStepModel _step;
    readonly Image _badge;
    readonly Element _plate;
    readonly Element _textGroup;
    readonly Element _frame;
    readonly Image _background;
    readonly Label _name;
    readonly Label _topPlayersText;
    readonly Steps _stars;
    readonly Image _reward;
    readonly Label _price;

    public XPRoadStepView(UiKit kit, XPRoadStepModel step, float width)
        : base($"Step {step.Index}")
    {
        _step = step;
        SetSize(new(width, StepHeight));
        Add(_plate = new Element("Plate"));
        _plate.FillParent();
        _frame = AddPanel(Palette.Gold, margin: 0);
        _background = AddPanel(step.Rank.Colour, margin: 8);
        var x = RoadX + BadgeSize / 2 + PlateWidth / 2 + 24;
        _textGroup = kit.Layers(
            _name = kit.Text("", TextStyles.On(step.Rank.Colour, 50), PlateWidth, 70)
                .On(Middle, y: 32),
            _topPlayersText = kit.Text("", TopPlayersStyle, PlateWidth, 50).On(Middle, y: -34)
        );
        _textGroup.SetSize(new(PlateWidth, StepHeight));
        _plate.Add(_textGroup.On(new(0, 0.5f), x));
        _reward = kit.Icon(Icons.Gift, 76);
        _price = kit.PlainText("", TextStyles.On(step.Rank.Colour, 46));
        _plate.Add(ArrangeRewardAndRequirement(kit).At(new(1, 0.5f), -RequirementMargin, 4));
        Add(_badge = kit.Icon(step.Rank.Icon, BadgeSize).On(new(0, 0.5f), RoadX, 10));
        var starPlate = kit.Icon(ControlPictures.Pill(Colour.White, StarPlateSize.Y), 0);
        starPlate.SetSize(StarPlateSize);
        _badge.Add(starPlate.On(Bottom, y: StarY));
        _badge.Add(
            _stars = kit.Steps(XPRoadModel.StepsPerRank, Icons.Star, StarSize).On(Bottom, y: StarY)
        );
        _stars.Show(step.StarLevel);
        _plate.FollowTextDirection();
        this.FollowTextDirection();
    }

    public void SetData(XPRoadModel road, XPRoadStepModel current)
    {
        var isReached = _step.Index <= current.Index;
        _name.Text = _step.Title;
        _topPlayersText.Text = road.GetTopPlayersPercentText(_step.Index);
        var isBehind = _step.Index < current.Index;
        _topPlayersText.Object.IsActive = !isBehind;
        _textGroup.AnchoredPosition = _textGroup.AnchoredPosition with
        {
            Y = isBehind ? LoneNameY : 0,
        };
        _price.Text = _step.TotalXpRequired.ToString("N0", Localization.NumberFormat);
        if (_reward.Object.IsActive)
            _reward.Picture = UiKit.GetCurrencyIcon(_step.Reward);
        var colour = _step.Rank.Colour;
        _background.Picture = ControlPictures.Panel(
            isReached ? colour : colour.Lighter(UnreachedPaleness),
            CornerRadius
        );
        _frame.Object.IsActive = _step == current;
    }

    /// <summary>Makes the badge and the name fly here from the popup that has celebrated the step.</summary>
    public void Receive(Element badge, Element name)
    {
        FlyFrom(_badge, badge);
        FlyFrom(_name, name);
        DelayedCall.After(
            BadgeFlightSeconds,
            () => Feedback.Play(HapticGroups.UiSmallImpact),
            TimeSource.Unscaled,
            owner: this
        );
    }

    static void FlyFrom(Element element, Element source)
    {
        Tweens.Kill(element, complete: true);
        var home = element.AnchoredPosition;
        element.Position +=
            UserInterface.CanvasToWorld(source.CanvasCentre)
            - UserInterface.CanvasToWorld(element.CanvasCentre);
        element.Object.LocalScale = new(source.CanvasArea.Height / element.CanvasArea.Height);
        element.Order = OrderWhileFlying;
        element.GrowTo(1, BadgeFlightSeconds, Ease.InOutQuint);
        element
            .GlideTo(home, BadgeFlightSeconds)
            .Ease(Ease.InOutQuint)
            .OnComplete(() => element.Order = null);
    }

    Image AddPanel(Colour colour, float margin)
    {
        var body = new UiKit().Icon(ControlPictures.Panel(colour, CornerRadius), StepHeight);
        _plate.Add(body);
        body.FillParent(new(RoadX + 34 + margin, 12 + margin, margin, 8 + margin));
        return body;
    }

    /// <summary>Makes a column with the reward, if the step has one, and the required experience below it.</summary>
    StackPanel ArrangeRewardAndRequirement(UiKit kit)
    {
        var price = kit.Column();
        price.Spacing = 2;
        price.Add(_reward);
        _reward.Object.IsActive = _step.RewardId != "";
        var total = kit.Row(_price, kit.Icon(Icons.Experience, 44));
        total.Spacing = 14;
        total.Object.IsActive = _step.TotalXpRequired > 0;
        price.Add(total);
        return price;
    }
}
