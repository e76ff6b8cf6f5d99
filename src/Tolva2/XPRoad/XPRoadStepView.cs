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

    /// <summary>How long the badge and the name of a new step fly from the popup to the road.</summary>
    public const float BadgeFlightSeconds = 0.5f;

    const float BadgeSize = 150;
    const int OrderWhileFlying = 50;

    readonly XPRoadStepModel _step;
    readonly Image _badge;
    readonly Image _background;
    readonly Label _name;
    readonly Label _topPlayersText;
    readonly Image _reward;
    readonly Label _price;
    readonly ShineComponent _shine = new() { Enabled = false };

    public XPRoadStepView(UiKit kit, XPRoadStepModel step, float width)
        : base($"Step {step.Index}")
    {
        _step = step;
        SetSize(new(width, StepHeight));
        // The name is not directly in the column, which would move it back while it flies.
        var nameSpace = kit.Layers(_name = kit.Text("", TextStyles.Strong, 415, 70));
        nameSpace.SetSize(_name.Size);
        var texts = kit.Column(
            nameSpace,
            _topPlayersText = kit.Text("", TextStyles.BodyText, 415, 50)
        );
        texts.Spacing = 0;
        var star = kit.Icon(Icons.Experience, 42);
        var spaceForBadge = new Element("Space");
        spaceForBadge.SetSize(new(BadgeSize / 2, 0));
        var row = kit.Row(
                spaceForBadge,
                texts,
                _price = kit.PlainText("", TextStyles.Strong, 150),
                star,
                _reward = kit.Icon(Icons.Gift, 96)
            )
            .FollowTextDirection();
        row.ResizesToChildren = (false, false);
        row.Spacing = 20;
        _background = row.AddBackground(ControlPictures.ThickPanel(Colour.White, 40));
        _background.Object.SiblingIndex = 0;
        _background.Object.Add(_shine);
        if (step.TotalXpRequired == 0)
            _price.Alpha = star.Alpha = 0;
        Add(row);
        row.FillParent(new(RoadX, 10, 0, 10));
        Add(_badge = kit.Icon(step.Rank.Icon, BadgeSize).On(new(0, 0.5f), RoadX));
        var stars = kit.Steps(step.StarLevel, Icons.Star, 40);
        _badge.Add(stars.On(Bottom, y: 8));
        stars.Show(step.StarLevel);
        this.FollowTextDirection();
    }

    public void SetData(XPRoadModel road, XPRoadStepModel current)
    {
        _name.Text = _step.Title;
        _topPlayersText.Text = road.GetTopPlayersPercentText(_step.Index);
        _topPlayersText.Object.IsActive = _step.Index >= current.Index;
        _shine.Enabled = _step == current;
        _price.Text = _step.TotalXpRequired.ToString("N0", Localization.NumberFormat);
        _reward.Alpha = _step.RewardId == "" ? 0 : 1;
        if (_step.RewardId != "")
            _reward.Picture = UiKit.GetCurrencyIcon(_step.Reward);
        var colour = _step.Index <= current.Index ? _step.Rank.Colour : Colour.White;
        _background.Picture = ControlPictures.ThickPanel(colour, 40);
        _name.Style = TextStyles.PlainOn(colour, 52) with { Align = TextAlign.Start };
        _topPlayersText.Style = TextStyles.PlainOn(colour, 36) with { Align = TextAlign.Start };
        _price.Style = TextStyles.PlainOn(colour, 42) with { Align = TextAlign.End };
    }

    /// <summary>Makes the badge and the name fly here from the popup that has celebrated the step.</summary>
    public void Receive(Element badge, Element name)
    {
        FlyFrom(_badge, badge);
        // The text is at the start of its label, so the label is placed by the middle of the text.
        var middle = _name.TextSize.X / _name.Width / 2;
        _name.AnchorToParent(new(Fonts.IsRightToLeft ? 1 - middle : middle, 0.5f));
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
        var scale = source.CanvasArea.Height / element.CanvasArea.Height;
        element.Position = source.Position;
        element.Object.LocalScale = new(scale);
        element.Order = OrderWhileFlying;
        element.GrowTo(1, BadgeFlightSeconds, Ease.InOutQuint);
        element
            .GlideTo(home, BadgeFlightSeconds)
            .Ease(Ease.InOutQuint)
            .OnComplete(() => element.Order = null);
    }
}
