using Tolva2.Audio;
using Tolva2.Chests;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>
/// Progress bar for the number of countries that the player needs for the next reward. In the world league, it compares the
/// player's countries with those of the opponents.
/// </summary>
public sealed class JourneyCountryProgressView : Element
{
    public enum Types
    {
        Countries = 0,
        WorldLeague = 1,
    }

    const float FillSeconds = 0.5f;
    const float RewardSize = 150;
    const float BarWidth = 560;
    const float BarHeight = 62;

    /// <summary>Tilt of a chest that is the next reward, in degrees.</summary>
    const float ChestAngle = -14;

    /// <summary>Distance from the left edge of the card to the left end of the bar.</summary>
    const float BarPlace = 112;

    static readonly Vector2 CardSize = new(800, 128);

    /// <summary>Size of the card in the world league. It is narrower, because it shows no reward.</summary>
    static readonly Vector2 LeagueCardSize = new(712, 128);

    readonly ProgressBar _bar;
    readonly Image _lostFill;
    readonly Label _count;
    readonly Label _lostCount;
    readonly Image _reward;
    readonly PlayerFlagIcon _flag;
    int _total;
    bool _isLeague;

    public JourneyCountryProgressView(UiKit kit)
        : base("Countries")
    {
        IsPointerTarget = true;
        this.AddBackground(ControlPictures.Panel(Colour.White, 44));
        Add(_flag = new PlayerFlagIcon(kit).On(new(0, 0.5f), 66, 4));
        _bar = kit.ProgressBar("Journey progress", Palette.PlayerBlue, BarWidth, BarHeight);
        Add(_bar.On(new(0, 0.5f), BarPlace + BarWidth / 2, 4));
        _bar.Add(_lostFill = new Image("Lost"));
        _lostFill.Picture = ControlPictures.ProgressBarFill(
            Palette.Danger,
            BarHeight - ProgressBar.FrameWidth * 2
        );
        _lostFill.FillParent(ProgressBar.FrameWidth);
        _lostFill.Object.SiblingIndex = _bar.Fill.Object.SiblingIndex;
        var figures = TextStyles.Numbers with
        {
            Size = 46,
            OutlineColour = Palette.Ink,
            OutlineWidth = 10,
        };
        _bar.Add(_count = kit.PlainText("", figures, BarWidth / 2));
        _bar.Add(_lostCount = kit.PlainText("", figures, BarWidth / 2));
        Add(_reward = kit.Icon(Icons.Coin, RewardSize).On(new(1, 0.5f), -64, 10));
        SetType(Types.Countries);
    }

    /// <summary>Icon of the next reward. When the player has earned the reward, it flies from here to the header.</summary>
    public Element RewardIcon => _reward;

    public void SetType(Types type)
    {
        _isLeague = type == Types.WorldLeague;
        SetSize(_isLeague ? LeagueCardSize : CardSize);
        _lostFill.Object.IsActive = _lostCount.Object.IsActive = _isLeague;
        _count.On(_isLeague ? new(0, 0.5f) : Middle, _isLeague ? 70 : 0);
        _lostCount.On(new(1, 0.5f), -100);
        _flag.HasBlinkingEyes = _isLeague;
    }

    /// <summary>Shows how many countries the player owns.</summary>
    /// <param name="total">Number of countries for which the bar is full. If it is 0, the bar stays empty.</param>
    public void SetProgress(int current, int total, bool isAnimated)
    {
        _total = total;
        _bar.FillTo(total > 0 ? (float)current / total : 0, isAnimated ? FillSeconds : 0)
            .Ease(Ease.OutBack);
        _count.Text = _isLeague ? $"{current}" : $"{current}/{total}";
        _lostCount.Text = $"{total - current}";
    }

    public void SetReward(CurrencyAmount reward)
    {
        _reward.Object.IsActive =
            !_isLeague && reward.Currency != Currency.None && !IsChestOpenedAutomatically(reward);
        _reward.Picture = UiKit.GetCurrencyIcon(reward);
        _reward.Object.LocalDegreesAboutZ = reward.IsChest() ? ChestAngle : 0;
    }

    /// <summary>Whether the reward is the chest with the first hero, and this chest is opened without being shown.</summary>
    static bool IsChestOpenedAutomatically(CurrencyAmount reward) =>
        reward.IsChest()
        && reward.ChestType == ChestType.CommonFtue
        && ServiceController.Get<PowersChestController>() is { SkipsFirstChestPopup: true } chests
        && chests.IsFtueChest();

    public void SetEnabled(bool isEnabled, bool instantly)
    {
        Tweens.Kill(this);
        if (instantly)
        {
            Object.IsActive = isEnabled;
            Object.LocalScale = Vector3.One;
        }
        else if (isEnabled)
            this.PopIn();
        else
            this.ShrinkAndHide();
    }

    /// <summary>Lets the flag of a conquered country fly to the card, then fills the bar up to the new number.</summary>
    /// <param name="startOnCanvas">Where the flag starts, in canvas coordinates.</param>
    public async Task PlayAddFlagAnimation(
        WorldV3CountryModel country,
        int newAmount,
        Vector2 startOnCanvas
    )
    {
        await FlyingFlagAnimation.FlyToTarget(
            country,
            UserInterface.CanvasToWorld(startOnCanvas),
            _flag,
            ParentElement!
        );
        Feedback.Play(HapticGroups.UiSmallImpact);
        Feedback.Play("FlagHit");
        _ = _flag.PunchScale(0.5f, 0.5f).On(TimeSource.Unscaled);
        SetProgress(newAmount, _total, isAnimated: true);
    }

    public Tween PlayRewardEarnedAnimation()
    {
        _bar.Shine();
        return _reward.PunchScale(0.6f, 0.6f).On(TimeSource.Unscaled);
    }
}
