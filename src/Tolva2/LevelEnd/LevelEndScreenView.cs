using Tolva2.Economy;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.LevelEnd;

/// <summary>The end of a match for the map: the country is the picture, and what does not fit into it becomes coins.</summary>
public sealed class LevelEndScreenView : AbstractLevelEndScreenView
{
    const float ShowDelay = 0.15f;
    const float FillDelay = 0.25f;

    /// <summary>Until the first paint reaches the country.</summary>
    const float PaintSeconds = 0.4f;

    const float CelebrationSeconds = 1;
    const float MergeSeconds = 0.6f;
    const float HeightWithPrizes = 230;
    const float ScaleWithPrizes = 0.93f;
    const float HeightWithoutPrizes = 70;
    const float HeightAboveGauge = 275;
    const float ScaleAboveGauge = 0.8f;

    /// <summary>Below a country that a wide window shows larger than usual.</summary>
    const float LargestName = 1.4f;

    static readonly Vector2 CountrySize = new(960, 760);

    static readonly TextStyle NameStyle = RemarkStyle with { Weight = TextWeight.Heavy, Size = 56 };

    CountryView _country = null!;
    CountryNumbersView _numbers = null!;
    Label _countryName = null!;
    PaintFlowView _paint = null!;

    /// <summary>The country, and what is said about it.</summary>
    Sides _sides = null!;

    protected override float Progress => _country.Progress;

    protected override Element Front => _country.AttractorTarget;

    int OverfillCoins => Maths.Round(Math.Max(0, Model.OverfillCoinAmount));

    protected internal override Element Build(Kit kit)
    {
        var background = Element.New<RaysBackground>("Rays");
        _country = CountryView.Make(kit, CountrySize);
        _numbers = CountryNumbersView.Make(kit, _country);
        _country.Add(_countryName = kit.Plain("", NameStyle, 900).On(Bottom, y: -90));
        var screen = kit.Layers(
            background,
            MakeAnywhere(),
            _sides = kit.Sides(
                _country,
                height: 0,
                [_paint = PaintFlowView.Make(Front).At(Top, y: -200), .. MakeWords(kit)]
            )
        );
        background.Behind = _country;
        return screen;
    }

    protected override async Task ShowCountry()
    {
        // The wallet is as it was before the match: what that brought is still to fly in.
        ServiceController
            .TryGet<HeaderView>()
            ?.Hold(new CurrencyAmount(Currency.CO, OverfillCoins));
        PrepareCountry();
        _ = Title.PopIn();
        await Show.Pause(ShowDelay);
        await _country.PlayShowAnimation();
        await Show.Pause(FillDelay);
    }

    protected override async Task Pour()
    {
        await base.Pour();
        await _country.MergeGain(MergeSeconds / 2);
        _country.MarkGainFrom(Model.From);
    }

    protected override Task Fill()
    {
        _numbers.ShowGain(Model.From, Model.FillAmount);
        return base.Fill();
    }

    protected override async Task SendPaint()
    {
        _paint.SetFlowing(true);
        await Show.Pause(PaintSeconds);
    }

    protected override async Task FillTo(float share, float seconds)
    {
        if (!Show.IsHurried)
        {
            // That of a bucket was poured out at once.
            _paint.SetFlowing(!Model.PlayPaintbucket);
            _country
                .AnimateProgressTo(share, seconds, ease: Model.Easing)
                .Forget("Filling the country");
            // Its waves calm down while the show goes on.
            await Show.Pause(seconds);
        }
        _paint.SetFlowing(false);
        _country.SetProgress(share, instantly: true);
    }

    protected override async Task Celebrate()
    {
        Title.Text = Say("LevelEnd_Conquered", "COUNTRY", Model.CountryModel.LocalizedName);
        Remark.Text = "";
        _ = Title.Punch(0.12f, 0.4f).On(Pace.Unscaled);
        _numbers.HideGain();
        await _country.PlantFlag();
        Confetti?.Play();
        _country.FlagView.PlaySpinAnimation();
        _country.MergeGain(MergeSeconds).Forget("Taking over the country");
        await Show.Pause(CelebrationSeconds);
    }

    /// <summary>It has become coins.</summary>
    protected override void ShowOverfill()
    {
        if (OverfillCoins == 0)
            return;
        _countryName.Object.IsActive = _sides.AreApart;
        _sides.MovePicture(HeightWithPrizes, ScaleWithPrizes, ClaimDelay);
        Prizes.CreateCard(_country, new(Currency.CO, OverfillCoins));
    }

    protected override void MakeRoomForGauge() =>
        _sides.MovePicture(HeightAboveGauge, ScaleAboveGauge, ClaimDelay);

    protected override void ShowAtOnce()
    {
        Tweens.Kill(_country, complete: true);
        base.ShowAtOnce();
    }

    void PrepareCountry()
    {
        _countryName.Text = Model.CountryModel.LocalizedName;
        var hasPrizes = GetPrizesOnTheWay().Any() || Model.IsOverfilling;
        if (hasPrizes)
            _sides.MovePicture(HeightWithPrizes, ScaleWithPrizes);
        else
            _sides.MovePicture(HeightWithoutPrizes);
        _countryName.Object.IsActive = !hasPrizes || _sides.AreApart;
        _countryName.Object.LocalScale = new(Math.Min(_country.Growth, LargestName));
        _country.IndicatorView.IsEnabled = false;
        _country.SetCountry(Model.CountryModel, showFlag: false);
        _country.SetColor(Model.SkinModel.ZoneColor, Model.SkinModel.Pattern);
        _country.MarkGainFrom(Model.From);
        _country.SetProgress(Model.From, instantly: true);
        _numbers.Reset(Model.From);
        _country.SetEnabled(false);
        _paint.SetColour(_country.GainColour);
        _paint.SetFlowing(false);
    }
}
