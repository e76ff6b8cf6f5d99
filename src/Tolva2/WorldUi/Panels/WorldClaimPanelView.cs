using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>Panel with the coins that the player's countries earn. They can be claimed once an hour.</summary>
public sealed class WorldClaimPanelView : Element
{
    const float Margin = 18;
    const float CoinSize = 56;
    const float BarWidth = 214;
    const float BarHeight = 44;
    const float ButtonWidth = 178;

    const float RefreshSeconds = 0.25f;
    const float SecondsBetweenShines = 6;

    readonly CachedService<WorldEconomyController> _countries = new();

    readonly Image _coin;
    readonly ProgressBar _bar;
    readonly RaisedButton _claim;
    readonly Label _claimText;
    readonly Label _timeLeft;
    float _nextRefresh;
    float _nextShine;

    public WorldClaimPanelView(UiKit kit)
        : base("Earnings")
    {
        SetSize(WorldContinentHudView.CardSize);
        IsPointerTarget = true;
        this.AddBackground(ControlPictures.Panel(Colour.White, 32));
        var (left, right) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f));
        Add(_coin = kit.Icon(Icons.Coin, CoinSize).At(left, Margin, 4));
        _bar = kit.ProgressBar("Hour", Palette.Gold, BarWidth, BarHeight).FollowTextDirection();
        Add(_bar.At(left, Margin + CoinSize + 10, 4));
        _bar.Label.Style = _bar.Label.Style with { MinFontSize = 18 };
        _claim = new RaisedButton("Claim", new(ButtonWidth, 94), Palette.Green, Claim).With(
            _claimText = kit.PlainText("", TextStyles.On(Palette.Green, 34))
        );
        Add(_claim.At(right, -Margin, 4));
        var textStyle = TextStyles.Strong with { Size = 34, MinFontSize = 18 };
        _timeLeft = kit.PlainText("", textStyle, ButtonWidth);
        _timeLeft.SetSize(new(ButtonWidth, 80));
        Add(_timeLeft.At(right, -Margin, 4));
        this.FollowTextDirection();
    }

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime < _nextRefresh)
            return;
        _nextRefresh = Clock.UnscaledTime + RefreshSeconds;
        Refresh();
    }

    void Refresh()
    {
        var state = _countries.Get().ClaimState;
        _claim.Object.IsActive = state.IsClaimable;
        _timeLeft.Object.IsActive = !state.IsClaimable;
        _bar.SetFillFraction(state.ElapsedFraction);
        _bar.Label.ShowTranslation("PerHour", state.YieldPerHour.Quantity);
        if (state.IsClaimable && Clock.UnscaledTime >= _nextShine)
        {
            _nextShine = Clock.UnscaledTime + SecondsBetweenShines;
            _bar.Shine();
        }
        if (state.IsClaimable)
            _claimText.Text =
                $"{LocalizationManager.GetTranslation("Claim")} {state.ClaimableAmount.Quantity}";
        else
            _timeLeft.Text =
                $"{LocalizationManager.GetTranslation("ClaimIn")}\n{TextFormatHelper.TimeSpanToString(state.TimeLeft)}";
    }

    void Claim()
    {
        if (!_countries.Get().TryClaimEarnings(_coin.Position))
            return;
        Feedback.Play("Tap");
        Feedback.Play(HapticGroups.UiCtaClick);
        _coin.PunchScale(0.25f, 0.3f).On(TimeSource.Unscaled);
        Refresh();
    }
}
