using Tolva2.Audio;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Panel with the coins that the player's countries earn. They can be claimed once an hour.</summary>
public sealed class WorldClaimPanelView : Element
{
    public const float PanelHeight = 138;

    const float PanelWidth = 800;
    const float Margin = 36;
    const float CoinSize = 84;
    const float BarWidth = 330;
    const float BarHeight = 56;
    const float ButtonWidth = 270;
    const float RefreshSeconds = 0.25f;
    const float SecondsBetweenShines = 6;

    readonly CachedService<WorldEconomyController> _countries = new();

    Image _coin = null!;
    ProgressBar _bar = null!;
    RaisedButton _claim = null!;
    Label _claimText = null!;
    Label _timeLeft = null!;
    float _nextRefresh;
    float _nextShine;

    public static WorldClaimPanelView Make(UiKit kit)
    {
        var view = New<WorldClaimPanelView>("Earnings");
        view.SetSize(new(PanelWidth, PanelHeight));
        view.IsPointerTarget = true;
        var card = new Image("Card");
        card.Picture = ControlPictures.Panel(Colour.White, 40);
        view.Add(card);
        card.FillParent();
        var (left, right) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f));
        view.Add(view._coin = kit.Icon(Icons.Coin, CoinSize).At(left, Margin, 4));
        view._bar = kit.ProgressBar("Hour", Palette.Gold, BarWidth, BarHeight)
            .FollowTextDirection();
        view.Add(view._bar.At(left, Margin + CoinSize + 16, 4));
        view._claim = new RaisedButton(
            "Claim",
            new(ButtonWidth, 108),
            Palette.Green,
            view.Claim
        ).With(view._claimText = kit.PlainText("", TextStyles.On(Palette.Green, 40)));
        view.Add(view._claim.At(right, -Margin + 10, 4));
        var textStyle = TextStyles.Strong with { Size = 32, MinFontSize = 20 };
        view._timeLeft = kit.PlainText("", textStyle, ButtonWidth);
        view._timeLeft.SetSize(new(ButtonWidth, 100));
        view.Add(view._timeLeft.At(right, -Margin + 10, 4));
        return view.FollowTextDirection();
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
