using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>Shows the name and flag of a country, and a progress bar of how much of it the player has conquered.</summary>
public sealed class CountryProgressBarView : Element
{
    /// <summary>Width of the flag and the bar together, and the most that a name can have.</summary>
    public const float FullWidth = 560;

    const float NameSize = 112;
    const float NameHeight = 120;

    /// <summary>Height of the title that replaces both the name and the bar if the player owns all countries.</summary>
    const float WorldTitleHeight = 215;
    const float BarHeight = 56;
    const float FlagWidth = 108;

    /// <summary>How much of the bar's left end the flag covers.</summary>
    const float FlagOverlap = 14;
    const float ShowSeconds = 0.5f;

    static readonly TextStyle NameStyle = TextStyles.Headline with
    {
        Size = NameSize,
        OutlineWidth = NameSize / 4,
    };
    static readonly TextStyle WorldTitleStyle = NameStyle.Golden() with { Size = 94, Wraps = true };

    readonly Label _name;
    readonly ProgressBar _bar;
    readonly ProgressBubblesView _bubblesView;
    readonly ProgressDividerView _dividerView;
    readonly Image _flag;
    bool _hasCelebrated;

    public CountryProgressBarView(UiKit kit)
        : base("Country Progress")
    {
        SetSize(new(FullWidth, 200));
        Add(_name = kit.Headline("", FullWidth).At(ElementLayout.Top, y: 14));
        var barWidth = FullWidth - FlagWidth + FlagOverlap;
        Add(_bar = kit.ProgressBar("Country Bar", Palette.PlayerBlue, barWidth, BarHeight));
        _bar.At(ElementLayout.BottomRight, y: 14);
        _bar.Fill.Add(_bubblesView = new ProgressBubblesView(_bar));
        _bar.Fill.Add(_dividerView = new ProgressDividerView(_bar));
        _bar.Add(_flag = new Image("Flag").On(new(0, 0.5f), x: FlagOverlap - FlagWidth / 2));
        _flag.SetSize(new(FlagWidth, FlagWidth * Flags.Height / Flags.Width));
        Object.Add(new UIFloatingAnimation { Offset = new(0, -10), Duration = 2 });
    }

    public float FillFraction => _bar.FillFraction;

    int Percent => Maths.Round(FillFraction * 100);

    public void SetEnabled(bool enabled, bool instant)
    {
        Object.IsActive = enabled;
        _hasCelebrated = false;
        Tweens.Kill(this);
        if (enabled && !instant)
            PlayShowAnimation().Forget("Showing the country's progress");
        else
            Object.LocalScale = Vector3.One;
    }

    /// <summary>Shows a country and how much of it the player has conquered, from 0 to 1.</summary>
    /// <param name="country">The country, or null if the player owns all countries.</param>
    /// <param name="colour">Colour of the player's land, in which the bar is filled.</param>
    public void SetCountryData(WorldV3CountryModel? country, float progress, Colour colour)
    {
        SetColor(colour);
        _bar.Object.IsActive = country is not null;
        (_name.Style, _name.Height) = country is null
            ? (WorldTitleStyle, WorldTitleHeight)
            : (NameStyle, NameHeight);
        _name.TranslationKey = country?.NameTranslationKey ?? "Journey/tj_world_completed";
        if (country is null)
            return;
        _flag.Picture = Flags.GetBorderedFlag(country.Code);
        SetProgress(progress);
    }

    public void SetColor(Colour colour) => _bar.SetFillColour(colour);

    public async Task PlayShowAnimation()
    {
        Object.LocalScale = new(0.5f);
        await this.GrowTo(1, ShowSeconds, Ease.OutBack);
    }

    /// <summary>Animates the bar to the target, from 0 to 1. When it reaches 100 percent, the flag bounces.</summary>
    public async Task AnimateProgress(float target, float seconds, Ease ease)
    {
        Feedback.Vibrate(seconds);
        _bubblesView.Play(1, seconds);
        _dividerView.Play(seconds);
        await Tweens
            .To(() => _bar.FillFraction, SetProgress, target, seconds)
            .Ease(ease)
            .WithTarget(this)
            .OnUpdate(CelebrateIfFull)
            .On(TimeSource.Unscaled);
    }

    void SetProgress(float fraction)
    {
        _bar.SetFillFraction(fraction);
        _bar.Label.Text = $"{Percent}%";
    }

    void CelebrateIfFull()
    {
        if (_hasCelebrated || Percent < 100)
            return;
        _hasCelebrated = true;
        Feedback.Play("FlagHit");
        Feedback.Play(HapticGroups.UiSmallImpact);
        _flag.PunchScale(0.5f, ShowSeconds).On(TimeSource.Unscaled);
    }
}
