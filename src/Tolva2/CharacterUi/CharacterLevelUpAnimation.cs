using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Animation on the screen of a hero that has reached a new level. It is longer if the level unlocks a new power (an evolution).
/// The player can skip it.
/// </summary>
/// <param name="otherControls">Elements to hide during an evolution, besides those of the showcase and the details.</param>
/// <param name="restorePage">Shows the screen in its normal state. Called if the player skips the animation.</param>
sealed class CharacterLevelUpAnimation(
    Show show,
    CharacterShowcase showcase,
    CharacterDetailsPanel details,
    CharacterBackground background,
    Element[] otherControls,
    Action restorePage
)
{
    const float FadeOutSeconds = 0.15f;
    const float FadeInSeconds = 0.3f;
    const float UpgradePauseSeconds = 0.4f;
    const float EvolutionPauseSeconds = 4;

    /// <summary>Seconds until the number of the level changes, which is half of that number's animation.</summary>
    const float HalfUpgradeSeconds = (UpgradePauseSeconds + FadeOutSeconds + FadeInSeconds) / 2;

    /// <summary>Opacity of the dark overlay behind the hero during an evolution.</summary>
    const float EvolutionDarkness = 0.55f;

    Element[] HiddenDuringEvolution =>
        [.. otherControls, .. showcase.HiddenDuringEvolution, .. details.HiddenDuringEvolution];

    static HeaderView Header => ServiceController.Get<HeaderView>();

    /// <summary>Plays the animation for the level that the hero has just reached.</summary>
    /// <param name="onFinished">Called when the player can use the screen again. Not called if they skip the animation.</param>
    public void Play(CharacterModel character, Action onFinished)
    {
        if (details.ShownLevel != character.Level)
            details.AnimatePowerUpgrades(showcase.Figure);
        if (character.RarityConfig.EvolutionsLevels.Contains(character.Level))
            show.Play(() => PlayEvolution(onFinished));
        else
            show.Play(() => Upgrade(onFinished));
    }

    /// <summary>Hides all controls without fading, because the screen opens with an evolution.</summary>
    public void HideControlsImmediately()
    {
        Header.Hide();
        foreach (
            var element in (Element[])[.. HiddenDuringEvolution, details.Cards, details.Powers]
        )
            element.Alpha = 0;
    }

    /// <summary>Stops all animations, and shows the controls without fading.</summary>
    public void StopAndShowControls()
    {
        foreach (var element in (Element[])[.. HiddenDuringEvolution, details.Powers])
        {
            Tweens.Kill(element);
            element.Alpha = 1;
        }
        showcase.StopAnimations();
        background.HideDarkOverlay();
    }

    async Task Upgrade(Action onFinished)
    {
        Hide(details.Cards, details.ButtonRow, showcase.ArrowButtons);
        Feedback.Play("CharUpgrade");
        Feedback.Vibrate(0.85f);
        showcase.Pedestal.Open();
        showcase.Pedestal.DimLights(FadeOutSeconds, UpgradePauseSeconds, FadeInSeconds);
        _ = showcase.Figure.Flash(0.85f, 1);
        showcase.ThrowConfetti();
        details.AnimateLevelChange(HalfUpgradeSeconds);
        await Play(
            (HalfUpgradeSeconds, details.ShowUpgradePrice),
            (0.55f, FadeInControls),
            (0.85f, showcase.Pedestal.EmitClouds),
            (0.85f, onFinished),
            (0.9f, () => showcase.Figure.Cheer())
        );
    }

    async Task PlayEvolution(Action onFinished)
    {
        Hide([.. HiddenDuringEvolution, details.Cards]);
        Header.Hide(fade: true, duration: FadeOutSeconds);
        showcase.Pedestal.DimLights(FadeOutSeconds, EvolutionPauseSeconds, FadeInSeconds);
        background.Darken(EvolutionDarkness, 0.6f);
        showcase.EnlargeHalo(true, 0.9f);
        var figure = showcase.Figure;
        _ = figure.Flash(0.4f, 0.4f);
        // The hero hops three times, each time higher and faster.
        _ = Tweens
            .Sequence()
            .Append(figure.Hop(0.07f, -15, 0.05f, 0.4f))
            .Append(figure.Hop(0.12f, 20, 0.1f, 0.3f))
            .Append(figure.Hop(0.22f, -25, 0.15f, 0.2f))
            .On(TimeSource.Unscaled)
            .WithTarget(figure);
        await Play(
            (0.2f, PlayHopHaptic),
            (0.4f, () => figure.Flash(0.3f, 0.5f)),
            (0.55f, PlayHopHaptic),
            (0.65f, () => Feedback.Play("CharEvolve")),
            (0.7f, () => figure.Flash(0.2f, 0.6f)),
            (0.8f, PlayHopHaptic),
            (0.87f, () => showcase.Pedestal.Open(strength: 0.2f)),
            (0.9f, PlayEvolutionBurst),
            (1.9f, () => showcase.EnlargeHalo(false, FadeInSeconds)),
            (2.15f, () => Feedback.Play("CharacterPowerEvolve")),
            (2.5f, () => showcase.ShowEvolvedTitle(FadeOutSeconds)),
            (2.6f, () => figure.Cheer()),
            (4.15f, RestoreControlsAfterEvolution),
            (4.25f, showcase.HideEvolvedTitle),
            (4.45f, onFinished)
        );

        static void PlayHopHaptic() => Feedback.Play(HapticGroups.GameplayPickupSmall);
    }

    /// <summary>Calls each action at its time, in seconds from now. Restores the screen if the player skips the rest.</summary>
    async Task Play(params (float At, Action Happens)[] moments)
    {
        var start = Clock.UnscaledTime;
        foreach (var (at, happens) in moments)
        {
            await show.Pause(start + at - Clock.UnscaledTime);
            if (show.IsSkipped)
            {
                restorePage();
                Header.Show(showPlus: false);
                return;
            }
            happens();
        }
    }

    void PlayEvolutionBurst()
    {
        showcase.Figure.Flash(1.5f, 1);
        Feedback.Vibrate(1.7f);
        showcase.ThrowConfetti();
        showcase.Pedestal.EmitClouds();
        background.Darken(0, 1);
    }

    void RestoreControlsAfterEvolution()
    {
        details.ShowUpgradePrice();
        FadeInControls();
        Header.Show(showPlus: false, fade: true, duration: FadeInSeconds);
        details.AnimateLevelChange(FadeInSeconds / 2);
    }

    static void Hide(params ReadOnlySpan<Element> elements)
    {
        foreach (var element in elements)
        {
            Tweens.Kill(element, complete: true);
            element.FadeTo(0, FadeOutSeconds).Ease(Ease.OutCubic);
        }
    }

    void FadeInControls()
    {
        foreach (var element in (Element[])[.. HiddenDuringEvolution, details.Powers])
            element.FadeTo(1, FadeInSeconds).Ease(Ease.InCubic);
        details.FadeInCardsGauge(FadeInSeconds);
    }
}
