using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// Celebrates a new level of the hero beside the collection. The hero cheers in a burst of stars, and the new level and what it has
/// improved replace the texts below the hero for a moment.
/// </summary>
sealed class SelectedCharacterLevelUpView : Element
{
    const float ShownSeconds = 2.4f;
    const float FadeSeconds = 0.25f;
    const float FlashSeconds = 0.85f;
    const float GainDelay = 0.2f;
    const float GainHeight = 92;

    static readonly TextStyle LevelStyle = TextStyles.GoldHeadline with { Size = 160 };

    readonly CharacterPedestal _pedestal;
    readonly LevelUpRaysView _rays;
    readonly Element[] _replacedElements;
    readonly Label _level;
    readonly PowerGainBubble _gain;
    readonly ParticleEmitter _stars;

    /// <param name="rays">Rays behind the pedestal. This view is in front of it.</param>
    /// <param name="replacedElements">Elements that are invisible during the celebration.</param>
    public SelectedCharacterLevelUpView(
        UiKit kit,
        CharacterPedestal pedestal,
        LevelUpRaysView rays,
        float levelY,
        float gainY,
        float maxWidth,
        params Element[] replacedElements
    )
        : base("Level Up")
    {
        (_pedestal, _rays, _replacedElements) = (pedestal, rays, replacedElements);
        _stars = Add(new Element("Stars")).Object.Add(LevelUpParticles.StarBurst);
        Add(_level = kit.PlainText("", LevelStyle, maxWidth).On(Middle, y: levelY));
        Add(_gain = new PowerGainBubble(kit, GainHeight, maxWidth).On(Middle, y: gainY));
        Object.IsActive = false;
    }

    public void Play(int level, PowerGain gain)
    {
        var word = LocalizationManager.GetTranslation("CharacterPowers/cp_ui_level");
        _level.Text = $"{word} {level}";
        _gain.Show(gain);
        Tweens.Kill(this);
        (Object.IsActive, Alpha) = (true, 1);
        SetReplacedElementsAlpha(0);
        _level.SlamIn();
        _gain.PopIn().Delay(GainDelay);
        _ = _pedestal.Figure.Cheer();
        _ = _pedestal.Figure.Flash(FlashSeconds, 1);
        _pedestal.Open();
        _pedestal.EmitClouds();
        _rays.Play();
        _stars.Play();
        this.FadeTo(0, FadeSeconds).Delay(ShownSeconds).OnComplete(Stop);
    }

    /// <summary>Shows the normal texts again. Call this before the pedestal shows another hero.</summary>
    public void Stop()
    {
        Tweens.Kill(this);
        Object.IsActive = false;
        SetReplacedElementsAlpha(1);
        _rays.Stop();
    }

    void SetReplacedElementsAlpha(float alpha)
    {
        foreach (var element in _replacedElements)
            element.Alpha = alpha;
    }
}
