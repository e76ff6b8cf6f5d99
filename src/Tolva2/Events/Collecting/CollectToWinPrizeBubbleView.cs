using System.Globalization;
using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>Shows one goal of the event: how many objects the player must collect, and the rewards for that.</summary>
public sealed class CollectToWinPrizeBubbleView : Element
{
    public const float PanelHeight = PrizeSize + 56;

    const float PanelWidth = 720;
    const float PrizeSize = 140;
    const float IconSize = 92;

    static readonly TextStyle RequirementStyle = TextStyles.Strong with
    {
        Size = 74,
        Align = TextAlign.Start,
    };

    readonly List<RewardView> _prizes = [];

    readonly UiKit _kit;
    readonly StackPanel _panel;
    readonly Image _icon;
    readonly Label _requirementLabel;

    public CollectToWinPrizeBubbleView(UiKit kit)
        : base("Goal")
    {
        _kit = kit;
        _requirementLabel = kit.PlainText("", RequirementStyle, 120);
        _requirementLabel.FillsRemainingSpace = true;
        _panel = kit.HorizontalPanel(
            PanelWidth,
            _icon = kit.Icon(Icons.Gift, IconSize),
            _requirementLabel
        );
        SetSize(new(PanelWidth, PanelHeight));
        Add(_panel);
    }

    public IReadOnlyList<RewardView> PrizeViews => _prizes;

    public void SetContent(
        Picture collectibleIcon,
        int requirement,
        IEnumerable<CurrencyAmount> prizes,
        bool isClaimed
    )
    {
        _icon.Picture = collectibleIcon;
        _requirementLabel.Text = requirement.ToString(CultureInfo.InvariantCulture);
        foreach (var old in _prizes)
            old.Object.Destroy();
        _prizes.Clear();
        foreach (var prize in prizes)
        {
            var card = new RewardView(_kit, PrizeSize, ShowClaimHint);
            card.SetReward(prize);
            card.SetState(
                isClaimed ? RewardState.Claimed : RewardState.Closed,
                closedColour: Palette.Gold
            );
            _panel.Add(card);
            _prizes.Add(card);
        }
    }

    void ShowClaimHint()
    {
        if (_prizes.Exists(prize => prize.State != RewardState.Claimed))
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast(
                    "GetMoreCollectablesToast",
                    "Get more collectables\nto claim prize"
                );
    }
}
