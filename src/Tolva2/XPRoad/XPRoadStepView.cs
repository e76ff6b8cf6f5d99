using System.Diagnostics.CodeAnalysis;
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
    const float TextWidth = 415;
    const float CornerRadius = 40;

    const float MarginAbovePlate = 12;
    const float MarginBelowPlate = 8;

    /// <summary>How much larger the plate of the current step is on each side.</summary>
    const float CurrentPlateGrowth = 11;
    const float FrameWidth = 8;
    const float PlateX = RoadX + 34;

    /// <summary>How much lighter the colour of a step is before the player has reached it, from 0 to 1.</summary>
    const float UnreachedPaleness = 0.2f;

    /// <summary>Distance from the required experience to the right edge of the row.</summary>
    const float RequirementMargin = 150;
    const float RewardSize = 112;

    /// <summary>Distance from the middle of the reward to the right edge of the row.</summary>
    const float RewardX = 78;

    static readonly Vector2 PedestalSize = new(128, 48);

    /// <summary>How long the badge and the name of a new step fly from the popup to the road.</summary>
    public const float BadgeFlightSeconds = 0.5f;

    const int OrderWhileFlying = 50;

    /// <summary>Vertical offset of the step's name if the text below the name is hidden.</summary>
    const float LoneNameY = -28;

    /// <summary>Size of the white plate behind the stars, on which missing stars are visible too.</summary>
    static readonly Vector2 StarPlateSize = new(154, 46);

    readonly XPRoadStepModel _step;
    readonly Image _badge;
    readonly Element _plate;
    readonly Element _textGroup;
    readonly Image _frame;
    readonly Image _background;
    readonly Label _name;
    readonly Label _topPlayersText;
    readonly Steps _stars;
    readonly Element _reward;
    Image _rewardIcon;
    readonly Label _price;

    public XPRoadStepView(UiKit kit, XPRoadStepModel step, float width)
        : base($"Step {step.Index}")
    {
        _step = step;
        SetSize(new(width, StepHeight));
        Add(_plate = new Element("Plate"));
        _plate.FillParent();
        _plate.Add(_frame = new Image("Frame"));
        _plate.Add(_background = new Image("Metal"));
        _frame.Picture = ControlPictures.Panel(Colour.White, CornerRadius);
        var x = RoadX + BadgeSize / 2 + TextWidth / 2 + 24;
        var nameStyle = TextStyles.On(step.Rank.Colour, 52) with { Align = TextAlign.Start };
        var smallStyle = TextStyles.OutlinedOn(step.Rank.Colour, 36) with
        {
            Align = TextAlign.Start,
        };
        _textGroup = kit.Layers(
            _name = kit.Text("", nameStyle, TextWidth, 70).On(Middle, y: 32),
            _topPlayersText = kit.Text("", smallStyle, TextWidth, 50).On(Middle, y: -34)
        );
        _textGroup.SetSize(new(TextWidth, StepHeight));
        _plate.Add(_textGroup.On(new(0, 0.5f), x));
        _plate.Add(_reward = MakeReward(kit).On(new(1, 0.5f), -RewardX, 2));
        _reward.Object.IsActive = _step.RewardId != "";
        _price = kit.PlainText("", TextStyles.OutlinedOn(step.Rank.Colour, 42));
        var requirement = kit.Row(_price, kit.Icon(Icons.Experience, 42));
        requirement.Spacing = 10;
        requirement.Object.IsActive = _step.TotalXpRequired > 0;
        _plate.Add(requirement.At(new(1, 0.5f), -RequirementMargin, 4));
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
            _rewardIcon.Picture = UiKit.GetCurrencyIcon(_step.Reward);
        _frame.Object.IsActive = _step == current;
        var growth = _step == current ? CurrentPlateGrowth : 0;
        PlacePanel(_frame, growth);
        PlacePanel(_background, growth - (_step == current ? FrameWidth : 0));
        var colour = _step.Rank.Colour;
        _background.Picture = ControlPictures.MetalPlate(
            isReached ? colour : colour.Lighter(UnreachedPaleness),
            CornerRadius,
            _background.Size
        );
    }

    /// <summary>Makes the badge and the name fly here from the popup that has celebrated the step.</summary>
    public void Receive(Element badge, Element name)
    {
        FlyFrom(_badge, badge);
        // The text stands at the start of its label, and flies from the middle of the popup's label.
        var emptyFraction = 1 - _name.TextSize.X / _name.Width;
        FlyFrom(_name, name, Fonts.IsRightToLeft ? -emptyFraction / 2 : emptyFraction / 2);
        DelayedCall.After(
            BadgeFlightSeconds,
            () => Feedback.Play(HapticGroups.UiSmallImpact),
            TimeSource.Unscaled,
            owner: this
        );
    }

    /// <param name="offsetFraction">How far to the right of the source the element starts, as a fraction of its width.</param>
    static void FlyFrom(Element element, Element source, float offsetFraction = 0)
    {
        Tweens.Kill(element, complete: true);
        var home = element.AnchoredPosition;
        var scale = source.CanvasArea.Height / element.CanvasArea.Height;
        var offset = new Vector2(offsetFraction * element.CanvasArea.Width * scale, 0);
        element.Position +=
            UserInterface.CanvasToWorld(source.CanvasCentre + offset)
            - UserInterface.CanvasToWorld(element.CanvasCentre);
        element.Object.LocalScale = new(scale);
        element.Order = OrderWhileFlying;
        element.GrowTo(1, BadgeFlightSeconds, Ease.InOutQuint);
        element
            .GlideTo(home, BadgeFlightSeconds)
            .Ease(Ease.InOutQuint)
            .OnComplete(() => element.Order = null);
    }

    /// <summary>Places a panel behind the texts, larger than usual by this much on each side.</summary>
    static void PlacePanel(Image panel, float growth) =>
        panel.FillParent(
            new(PlateX - growth, MarginAbovePlate - growth, -growth, MarginBelowPlate - growth)
        );

    /// <summary>Makes a pedestal with the reward on it.</summary>
    [MemberNotNull(nameof(_rewardIcon))]
    Element MakeReward(UiKit kit)
    {
        var reward = new Element("Reward");
        reward.SetSize(new(RewardSize));
        var pedestal = kit.Icon(Pedestal, 0);
        pedestal.SetSize(PedestalSize);
        reward.Add(pedestal.On(Bottom, y: 12));
        reward.Add(_rewardIcon = kit.Icon(Icons.Gift, RewardSize).On(Middle, y: 12));
        return reward;
    }

    static Picture Pedestal => Picture.GetOrMake("Pedestal", 128, 48, drawing =>
        {
            drawing.Fill(Shape.Ellipse(64, 28, 64, 20), Palette.Ink.WithAlpha(0.3f));
            drawing.Fill(Shape.Ellipse(64, 24, 60, 19), Palette.GroundSide);
            drawing.Fill(Shape.Ellipse(64, 18, 60, 18), Colour.White);
            drawing.Fill(Shape.Ellipse(64, 18, 46, 12), Palette.GroundMark);
        });
}
