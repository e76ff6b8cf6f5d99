using System.Globalization;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>One goal on the path: the rewards, and above them how many objects the player must collect.</summary>
public sealed class CollectToWinPrizeBubbleView : Element
{
    const float PrizeSize = 156;
    const float StopSize = 62;

    /// <summary>Height of the rewards above the path. The player's character fits below them.</summary>
    const float PrizeY = 94;

    static readonly Vector2 ViewSize = new(220, 300);

    readonly List<RewardView> _prizes = [];

    readonly UiKit _kit;
    readonly Element _content;
    readonly StackPanel _prizeRow;
    readonly Image _icon;
    readonly Label _requirementLabel;

    public CollectToWinPrizeBubbleView(UiKit kit)
        : base("Goal")
    {
        _kit = kit;
        SetSize(ViewSize);
        var requirement = kit.PillLabel("", Palette.Ink, 62);
        requirement.Add(_icon = kit.Icon(Icons.Gift, 50));
        requirement.Add(
            _requirementLabel = kit.PlainText("", TextStyles.Numbers with { Size = 46 })
        );
        Add(
            _content = kit.Layers(
                kit.Icon(ControlPictures.Knob(StopSize), StopSize).At(Bottom),
                _prizeRow = kit.Row().At(Bottom, y: PrizeY),
                requirement.At(Top)
            )
        );
        _content.FillParent();
        Pivot = _content.Pivot = new(0.5f, StopSize / 2 / ViewSize.Y);
    }

    public IReadOnlyList<RewardView> PrizeViews => _prizes;

    /// <summary>Moves the view so that its lower end is on this point of the path.</summary>
    public void StandOn(Vector2 point, float scale)
    {
        this.On(Middle, point.X, point.Y);
        // Not the scale of this element, because animations change that.
        _content.Object.LocalScale = new(scale);
    }

    /// <param name="isNext">Whether the reward is golden, because the player can reach this goal next.</param>
    public void SetContent(
        Picture collectibleIcon,
        int requirement,
        IEnumerable<CurrencyAmount> prizes,
        bool isClaimed,
        bool isNext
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
                closedColour: isNext ? Palette.Gold : default(Colour?)
            );
            _prizeRow.Add(card);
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
