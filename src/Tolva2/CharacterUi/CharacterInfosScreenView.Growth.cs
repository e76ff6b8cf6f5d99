using Tolva2.Characters;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>A character has reached another level: a short burst, or a long show where that brings a power. A tap hurries both.</summary>
public sealed partial class CharacterInfosScreenView
{
    const float HideSeconds = 0.15f;
    const float ReturnSeconds = 0.3f;
    const float UpgradePause = 0.4f;
    const float EvolutionPause = 4;

    /// <summary>Until the number changes, and again until it rests.</summary>
    const float HalfOfUpgrade = (UpgradePause + HideSeconds + ReturnSeconds) / 2;

    const float TitleScale = 2.5f;
    const float TitleSeconds = 0.5f;

    /// <summary>How much darker it is around a character that evolves.</summary>
    const float EvolutionShade = 0.55f;

    /// <summary>What makes room for an evolution; the powers stay, for one of them is new.</summary>
    Element[] Controls =>
        [_name, _classBadge, _level, _buttons, _navigation, _equippedBadge, _closeButton];

    CharacterPedestal Pedestal => _carousel.FocusedPedestal;

    Figure Figure => Pedestal.Figure;

    void OnCharacterUpgraded(CharacterModel character)
    {
        if (!IsWanted || character != _focusedCharacter)
            return;
        if (character.Level > _shownLevel)
            PlayGrowth(calledOnOpening: false);
        else
            ShowFocus();
    }

    /// <param name="calledOnOpening">The page shows the new level already; only the show is missing.</param>
    void PlayGrowth(bool calledOnOpening)
    {
        var (from, to) = (_shownLevel, _focusedCharacter!.Level);
        var isEvolution = _focusedCharacter.RarityConfig.EvolutionsLevels.Contains(to);
        if (calledOnOpening && !isEvolution)
            Log.Error("Character is at improper level for Evolution animation");
        _shownLevel = to;
        _curtain.Object.IsActive = true;
        if (from != to)
            GrowPowers();
        _show.Play(calledOnOpening || isEvolution ? Evolve : Upgrade);
    }

    async Task Upgrade()
    {
        Hide(_cardsGauge, _buttons, _navigation);
        Feedback.Play("CharUpgrade");
        Feedback.Tremble(0.85f);
        Pedestal.Open();
        Pedestal.DimLights(HideSeconds, UpgradePause, ReturnSeconds);
        _ = Figure.Flash(0.85f, 1);
        _burst.Play();
        _level.RaiseTo(_shownLevel, HalfOfUpgrade);
        await Play(
            (HalfOfUpgrade, ShowUpgrade),
            (0.55f, ReturnControls),
            (0.85f, Pedestal.EmitClouds),
            (0.85f, RaiseCurtain),
            (0.9f, () => Figure.Cheer())
        );
    }

    async Task Evolve()
    {
        Hide([.. Controls, _cardsGauge]);
        _header.TryGet()?.Hide(fade: true, duration: HideSeconds);
        Pedestal.DimLights(HideSeconds, EvolutionPause, ReturnSeconds);
        Darken(EvolutionShade, 0.6f);
        _rising.Play();
        _ = Figure.Flash(0.4f, 0.4f);
        // Each time higher and faster, until it can hold no more.
        _ = Tweens
            .Sequence()
            .Append(Figure.Hop(0.07f, -15, 0.05f, 0.4f))
            .Append(Figure.Hop(0.12f, 20, 0.1f, 0.3f))
            .Append(Figure.Hop(0.22f, -25, 0.15f, 0.2f))
            .On(Pace.Unscaled)
            .WithTarget(Figure);
        await Play(
            (0.2f, Knock),
            (0.4f, () => Figure.Flash(0.3f, 0.5f)),
            (0.55f, Knock),
            (0.65f, () => Feedback.Play("CharEvolve")),
            (0.7f, () => Figure.Flash(0.2f, 0.6f)),
            (0.8f, Knock),
            (0.87f, () => Pedestal.Open(strength: 0.2f)),
            (0.9f, BreakOut),
            (1.9f, _rising.Stop),
            (2.15f, () => Feedback.Play("CharacterPowerEvolve")),
            (2.5f, BringTitle),
            (2.6f, () => Figure.Cheer()),
            (4.15f, ShowEvolved),
            (4.25f, TakeTitle),
            (4.45f, RaiseCurtain)
        );

        static void Knock() => Feedback.Play(HapticGroups.GameplayPickupSmall);
    }

    /// <summary>Lets everything happen at its second. Who has seen enough finds the page as it is after that.</summary>
    async Task Play(params (float At, Action Happens)[] moments)
    {
        var start = Clock.UnscaledTime;
        foreach (var (at, happens) in moments)
        {
            await _show.Pause(start + at - Clock.UnscaledTime);
            if (_show.IsHurried)
            {
                ShowFocus();
                _header.TryGet()?.Show(showPlus: false);
                return;
            }
            happens();
        }
    }

    void GrowPowers()
    {
        var powers = _focusedCharacter!.PowerModels;
        for (var i = 0; i < powers.Count; i++)
            _powerGauges[i].UpgradeTo(powers[i], _shownLevel, HasCards, Figure);
    }

    void BreakOut()
    {
        Figure.Flash(1.5f, 1);
        Feedback.Tremble(1.7f);
        _burst.Play();
        Pedestal.EmitClouds();
        Darken(0, 1);
    }

    void BringTitle()
    {
        Tweens.Kill(_evolveTitle);
        (_evolveTitle.Alpha, _evolveTitle.Object.LocalScale) = (0, new(TitleScale));
        _evolveTitle.Object.IsActive = true;
        _evolveTitle.FadeTo(1, HideSeconds).Ease(Ease.OutCubic);
        _evolveTitle.GrowTo(1, TitleSeconds, Ease.InCubic);
    }

    void TakeTitle()
    {
        _evolveTitle.FadeTo(0, TitleSeconds * 0.8f).Ease(Ease.OutCubic);
        _evolveTitle
            .GrowTo(0, TitleSeconds, Ease.InCubic)
            .OnComplete(() => _evolveTitle.Object.IsActive = false);
    }

    void ShowEvolved()
    {
        ShowUpgrade();
        ReturnControls();
        _header.TryGet()?.Show(showPlus: false, fade: true, duration: ReturnSeconds);
        _level.RaiseTo(_shownLevel, ReturnSeconds / 2);
    }

    static void Hide(params ReadOnlySpan<Element> parts)
    {
        foreach (var part in parts)
        {
            Tweens.Kill(part);
            part.FadeTo(0, HideSeconds).Ease(Ease.OutCubic);
        }
    }

    /// <summary>What has made room comes back; cards only where they are asked for.</summary>
    void ReturnControls()
    {
        foreach (var part in Controls)
            part.FadeTo(1, ReturnSeconds).Ease(Ease.InCubic);
        _powers.FadeTo(1, ReturnSeconds).Ease(Ease.InCubic);
        if (NextUpgrade is not { } next)
            return;
        _cardsGauge.FadeTo(1, ReturnSeconds).Ease(Ease.InCubic);
        _cardsGauge.UpdateFill(_focusedCharacter!.CardCount, next.Cards, ReturnSeconds);
    }

    /// <summary>Everything can be seen and pressed, and nothing moves.</summary>
    void ShowControls()
    {
        foreach (var part in Controls)
        {
            Tweens.Kill(part);
            part.Alpha = 1;
        }
        Tweens.Kill(_powers);
        _powers.Alpha = 1;
        _carousel.Rest();
        _rising.Stop();
        Tweens.Kill(_veil);
        _veil.Alpha = 0;
        Tweens.Kill(_evolveTitle);
        _evolveTitle.Object.IsActive = false;
        RaiseCurtain();
    }

    /// <summary>As long as the page is about to show an evolution.</summary>
    void HideForEvolution()
    {
        _header.TryGet()?.Hide();
        foreach (var part in (Element[])[.. Controls, _cardsGauge, _powers])
            part.Alpha = 0;
    }

    void Darken(float alpha, float seconds)
    {
        Tweens.Kill(_veil);
        _veil.FadeTo(alpha, seconds);
    }

    void RaiseCurtain() => _curtain.Object.IsActive = false;
}
