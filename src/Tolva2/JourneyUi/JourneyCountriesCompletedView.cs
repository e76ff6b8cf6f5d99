using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Celebrates that the player owns a certain number of countries, or the whole world.</summary>
public sealed class JourneyCountriesCompletedView : Element
{
    const float FadeSeconds = 0.2f;
    const float RingDelay = 0.5f;
    const float RingSeconds = 1;
    const float RingFadeDelay = 0.4f;
    const float CelebrationSeconds = 3;
    const float RingSize = 1000;

    readonly Label _text;
    readonly Image _ring;
    readonly FlagEmitter _flags;

    public JourneyCountriesCompletedView(UiKit kit)
        : base("Countries Completed")
    {
        SetSize(Camera.CanvasSize);
        Add(
            _ring = kit.Icon(ControlPictures.Circle(Colour.White, RingSize, 60), RingSize)
                .On(Middle)
        );
        Add(_flags = new FlagEmitter().On(Middle, y: -500));
        var style = TextStyles.GoldHeadline with { Size = 110, InCapitals = true };
        Add(_text = kit.PlainText("", style, 980).On(Middle, y: 220));
        Object.IsActive = false;
    }

    /// <summary>Plays the celebration. The view stays visible afterwards, so the caller must hide it.</summary>
    public async Task Play(JourneyCompletionSequenceModel sequence)
    {
        _text.Text = GetCongratulation(sequence);
        Object.IsActive = true;
        Alpha = 0;
        _ = this.FadeTo(1, FadeSeconds);
        _ = _text.PunchScale(0.15f, RingDelay).On(TimeSource.Unscaled);
        ServiceController.Get<PersistentConfettiView>().Play();
        ExpandRing();
        if (sequence.IsWorldCompletion)
            _flags.Play(sequence.DeltaCountries);
        var seconds = CelebrationSeconds * (sequence.IsWorldCompletion ? 2 : 1);
        await Wait.Seconds(RingDelay + seconds, TimeSource.Unscaled).CancelIfDestroyed(this);
        _flags.Stop();
    }

    void ExpandRing()
    {
        Tweens.Kill(_ring);
        _ring.Object.LocalScale = Vector3.Zero;
        _ring.Alpha = 1;
        _ring.GrowTo(1, RingSeconds, Ease.OutCirc).Delay(RingDelay);
        _ring.FadeTo(0, RingSeconds - RingFadeDelay).Delay(RingDelay + RingFadeDelay);
    }

    static string GetCongratulation(JourneyCompletionSequenceModel sequence)
    {
        if (sequence.IsWorldCompletion)
            return LocalizationManager.GetTranslation("Journey/tj_world_completed");
        var goal = sequence.LastCountryTarget.Goal;
        var isFirstCountry = goal == 1 && sequence.LastCountryTarget.Index == 0;
        LocalizationParametersController.SetParameter("TJ_COUNTRIES_COUNT", $"{goal}");
        LocalizationParametersController.SetParameter(
            "TJ_COUNTRY_NAME",
            isFirstCountry ? sequence.DeltaCountries[^1].LocalizedName : ""
        );
        return LocalizationManager.GetTranslation(
            isFirstCountry ? "Journey/tj_country_completed" : "Journey/tj_countries_completed"
        );
    }
}
