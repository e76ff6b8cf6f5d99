using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Button that offers the prize of a gift once more, for waiting a few seconds. The caller pays the prize.</summary>
[UnusedInGame(Reason = "the game has no such gifts")]
public sealed class DoublePrizeButtonView : Element
{
    static readonly Vector2 ButtonSize = new(520, 150);

    readonly Label _amount;

    public DoublePrizeButtonView(UiKit kit)
        : base("DoublePrize")
    {
        SetSize(ButtonSize);
        var button = new RaisedButton("TakeTwice", ButtonSize, Palette.Amber, () =>
            Safely.Raise(Click)
        );
        button.ContentPanel.Add(
            _amount = kit.Text("", TextStyles.On(Palette.Amber, 78), 360, 100)
                .On(ElementLayout.Middle, x: -50)
        );
        button.ContentPanel.Add(
            RvOrSkipitIconView.MakeIcon(kit, 84).On(ElementLayout.Middle, x: 180)
        );
        Add(button);
        Object.IsActive = false;
    }

    public event Action? Click;

    public bool IsActive => Object.IsActive;

    public void Show(CurrencyAmount prize)
    {
        _amount.Text = $"+{prize}";
        _ = this.PopIn();
        TrackingHelper.TrackShowRVButton(Placement.levelend_rv_double_gift);
        TrackingHelper.TrackCustom(
            "levelend_gift_double_rv_shown",
            new Dictionary<string, object>
            {
                ["currencyType"] = $"{prize.Currency}",
                ["currencyQuantity"] = $"{prize.Quantity}",
            }
        );
    }

    public void Hide() => _ = this.ShrinkAndHide();
}
