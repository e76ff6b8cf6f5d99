using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Shows on the page of a character that it has reached another level: a short burst, or a long show where that brings a power. A tap
/// hurries both.
/// </summary>
/// <param name="others">What else on the page makes room.</param>
/// <param name="rest">Shows the page as it is when nothing moves.</param>
sealed class CharacterGrowth(
    Show show,
    CharacterStage stage,
    CharacterSheet sheet,
    CharacterBackdrop backdrop,
    Element[] others,
    Action rest
)
{
    const float HideSeconds = 0.15f;
    const float ReturnSeconds = 0.3f;
    const float UpgradePause = 0.4f;
    const float EvolutionPause = 4;

    /// <summary>Until the number changes, and again until it rests.</summary>
    const float HalfOfUpgrade = (UpgradePause + HideSeconds + ReturnSeconds) / 2;

    /// <summary>How much darker it is around a character that evolves.</summary>
    const float Darkness = 0.55f;

    Element[] Controls => [.. others, .. stage.Signs, .. sheet.Controls];

    static HeaderView? Header => ServiceController.TryGet<HeaderView>();

    /// <param name="finish">The player can go on.</param>
    public void Play(CharacterModel character, Action finish)
    {
        if (sheet.ShownLevel != character.Level)
            sheet.GrowPowers(stage.Figure);
        if (character.RarityConfig.EvolutionsLevels.Contains(character.Level))
            show.Play(() => Evolve(finish));
        else
            show.Play(() => Upgrade(finish));
    }

    /// <summary>The page opens with an evolution: everything else comes after it.</summary>
    public void MakeRoom()
    {
        Header?.Hide();
        foreach (var part in (Element[])[.. Controls, sheet.Cards, sheet.Powers])
            part.Alpha = 0;
    }

    /// <summary>Everything can be seen, and nothing moves.</summary>
    public void Rest()
    {
        foreach (var part in (Element[])[.. Controls, sheet.Powers])
        {
            Tweens.Kill(part);
            part.Alpha = 1;
        }
        stage.Rest();
        backdrop.Rest();
    }

    async Task Upgrade(Action finish)
    {
        Hide(sheet.Cards, sheet.Buttons, stage.Arrows);
        Feedback.Play("CharUpgrade");
        Feedback.Vibrate(0.85f);
        stage.Pedestal.Open();
        stage.Pedestal.DimLights(HideSeconds, UpgradePause, ReturnSeconds);
        _ = stage.Figure.Flash(0.85f, 1);
        stage.PlayBurst();
        sheet.RaiseLevel(HalfOfUpgrade);
        await Play(
            (HalfOfUpgrade, sheet.ShowPrice),
            (0.55f, ReturnControls),
            (0.85f, stage.Pedestal.EmitClouds),
            (0.85f, finish),
            (0.9f, () => stage.Figure.Cheer())
        );
    }

    async Task Evolve(Action finish)
    {
        Hide([.. Controls, sheet.Cards]);
        Header?.Hide(fade: true, duration: HideSeconds);
        stage.Pedestal.DimLights(HideSeconds, EvolutionPause, ReturnSeconds);
        backdrop.Darken(Darkness, 0.6f);
        stage.SetRising(true);
        var figure = stage.Figure;
        _ = figure.Flash(0.4f, 0.4f);
        // Each time higher and faster, until it can hold no more.
        _ = Tweens
            .Sequence()
            .Append(figure.Hop(0.07f, -15, 0.05f, 0.4f))
            .Append(figure.Hop(0.12f, 20, 0.1f, 0.3f))
            .Append(figure.Hop(0.22f, -25, 0.15f, 0.2f))
            .On(TimeSource.Unscaled)
            .WithTarget(figure);
        await Play(
            (0.2f, Knock),
            (0.4f, () => figure.Flash(0.3f, 0.5f)),
            (0.55f, Knock),
            (0.65f, () => Feedback.Play("CharEvolve")),
            (0.7f, () => figure.Flash(0.2f, 0.6f)),
            (0.8f, Knock),
            (0.87f, () => stage.Pedestal.Open(strength: 0.2f)),
            (0.9f, BreakOut),
            (1.9f, () => stage.SetRising(false)),
            (2.15f, () => Feedback.Play("CharacterPowerEvolve")),
            (2.5f, () => stage.BringTitle(HideSeconds)),
            (2.6f, () => figure.Cheer()),
            (4.15f, ShowEvolved),
            (4.25f, stage.TakeTitle),
            (4.45f, finish)
        );

        static void Knock() => Feedback.Play(HapticGroups.GameplayPickupSmall);
    }

    /// <summary>Lets everything happen at its second. Who has seen enough finds the page as it is after that.</summary>
    async Task Play(params (float At, Action Happens)[] moments)
    {
        var start = Clock.UnscaledTime;
        foreach (var (at, happens) in moments)
        {
            await show.Pause(start + at - Clock.UnscaledTime);
            if (show.IsSkipped)
            {
                rest();
                Header?.Show(showPlus: false);
                return;
            }
            happens();
        }
    }

    void BreakOut()
    {
        stage.Figure.Flash(1.5f, 1);
        Feedback.Vibrate(1.7f);
        stage.PlayBurst();
        stage.Pedestal.EmitClouds();
        backdrop.Darken(0, 1);
    }

    void ShowEvolved()
    {
        sheet.ShowPrice();
        ReturnControls();
        Header?.Show(showPlus: false, fade: true, duration: ReturnSeconds);
        sheet.RaiseLevel(ReturnSeconds / 2);
    }

    static void Hide(params ReadOnlySpan<Element> parts)
    {
        foreach (var part in parts)
        {
            Tweens.Kill(part);
            part.FadeTo(0, HideSeconds).Ease(Ease.OutCubic);
        }
    }

    void ReturnControls()
    {
        foreach (var part in (Element[])[.. Controls, sheet.Powers])
            part.FadeTo(1, ReturnSeconds).Ease(Ease.InCubic);
        sheet.ReturnCards(ReturnSeconds);
    }
}
