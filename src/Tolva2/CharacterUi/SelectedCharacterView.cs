using Tolva2.Characters;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// The player's character on a pedestal beside the collection, what its power does, and a button for its next level. If it is a
/// classic skin, a hint says that it has no power. A tall window shows only a hint that heroes have powers.
/// </summary>
sealed class SelectedCharacterView : FullWidthElement
{
    /// <summary>Width of this view in a wide window, as a fraction of the window's width.</summary>
    public const float WidthFraction = 0.36f;

    /// <summary>Height that the tabs and the hint need above the collection in a tall window.</summary>
    public const float TabsAndHintHeightInTallWindow = 204;

    /// <summary>How far the middle of the hint is below the upper edge of a tall window, under the tabs.</summary>
    const float HintTopInTallWindow = 308;

    /// <summary>In a wide window, everything is smaller, but there is more room for the hint.</summary>
    const float HintScaleInWideWindow = 1.5f;

    const float FigureSize = 740;

    /// <summary>How far the name is below the middle of the figure. It is in front of the pedestal's foot.</summary>
    const float NameY = -484;
    const float NameWidth = 1100;

    /// <summary>How far the description of the power is below the middle of the figure.</summary>
    const float PowerY = -614;

    /// <summary>
    /// Height of the bubble that says what a new level has improved, relative to the middle of the figure. It is between the new level
    /// and the button.
    /// </summary>
    const float ReachedGainY = -614;

    /// <summary>Enough for two lines.</summary>
    const float PowerHeight = 106;

    /// <summary>How far the next level is below the middle of the figure: what it improves, and the button with its price.</summary>
    const float UpgradeY = -754;
    const float UpgradeHeight = 132;
    const float UpgradeWidth = 500;
    const float NextGainHeight = 96;
    const float NextGainMaxWidth = 540;

    /// <summary>Places the figure between the header and the nav bar, with room for name, power and next level below it.</summary>
    const float StageY = 145;

    /// <summary>The same without the next level, which a hero with the highest level does not have.</summary>
    const float StageYWithoutUpgrade = 70;

    static readonly TextStyle NameStyle = TextStyles.Headline with { Size = 112 };
    static readonly TextStyle PowerStyle = TextStyles.Subtitle(48);

    readonly LightRaysBackground _background = new("Backdrop");
    readonly Element _stage = new("Stage");
    readonly CharacterPedestal _pedestal = new();
    readonly Label _name;
    readonly Label _powerDescription;
    readonly PowerGainBubble _nextGain;
    readonly CharacterUpgradeShortcut _upgradeShortcut;
    readonly SelectedCharacterLevelUpView _levelUp;
    readonly Label _hint;
    bool _canShowPowers;

    public SelectedCharacterView(UiKit kit, Action onUpgradeClick)
        : base("Selected Character")
    {
        _background.RaySourceElement = _pedestal;
        Add(_background);
        Add(_stage);
        var rays = _stage.Add(new LevelUpRaysView(kit));
        _pedestal.SetSize(new(FigureSize));
        _stage.Add(_pedestal);
        _stage.Add(_name = kit.PlainText("", NameStyle, NameWidth).On(Middle, y: NameY));
        _pedestal.Figure.NameLabel = _name;
        _stage.Add(
            _powerDescription = kit.Text("", PowerStyle, NameWidth, PowerHeight)
                .On(Middle, y: PowerY)
        );
        _stage.Add(
            kit.Row(
                    _nextGain = new PowerGainBubble(kit, NextGainHeight, NextGainMaxWidth),
                    _upgradeShortcut = new CharacterUpgradeShortcut(
                        kit,
                        UpgradeWidth,
                        UpgradeHeight,
                        onUpgradeClick
                    )
                )
                .On(Middle, y: UpgradeY)
        );
        _stage.Add(
            _levelUp = new SelectedCharacterLevelUpView(
                kit,
                _pedestal,
                rays,
                levelY: NameY,
                gainY: ReachedGainY,
                NameWidth,
                _name,
                _powerDescription,
                _nextGain
            )
        );
        Add(_hint = kit.Text("HeroesHavePowers", TextStyles.Caption));
        OnResized();
    }

    public void Show(CharacterModel character, bool canShowPowers)
    {
        _canShowPowers = canShowPowers;
        if (_pedestal.Figure.Skin != character.Skin)
            _levelUp.Stop();
        _pedestal.Figure.Skin = character.Skin;
        (_background.CentreColour, _background.BottomColour) = character.Rarity.Light;
        _name.Text = character.Name;
        if (canShowPowers && character.PowerModels is [{ Level: > 0 } power, ..])
            _powerDescription.ShowTranslation(
                "PowerOfHero",
                CharactersUtils.GetPowerDescription(power.Type)
            );
        else
            _powerDescription.Text = "";
        _upgradeShortcut.Show(character);
        _nextGain.Object.IsActive =
            character.IsUnlocked && character.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true);
        if (_nextGain.Object.IsActive)
            _nextGain.Show(PowerGain.OfNextLevel(character));
        OnResized();
    }

    /// <summary>Celebrates a new level. Returns false if the figure is hidden or shows another hero.</summary>
    public bool TryCelebrateLevel(CharacterModel character, PowerGain gain)
    {
        if (!_stage.Object.IsActive || _pedestal.Figure.Skin != character.Skin)
            return false;
        _levelUp.Play(character.Level, gain);
        return true;
    }

    protected override void OnResized()
    {
        if (_hint is null)
            return;
        var isWide = Ui.SplitView.FitsSideBySide(Width);
        _background.Object.IsActive = _stage.Object.IsActive = isWide;
        _hint.Object.IsActive = _canShowPowers && (!isWide || _powerDescription.Text == "");
        var stageY = _upgradeShortcut.Object.IsActive ? StageY : StageYWithoutUpgrade;
        _stage.AnchoredPosition = new(Width * (WidthFraction - 1) / 2, stageY);
        var scale = Math.Min(1, Width * WidthFraction / NameWidth);
        _stage.Object.LocalScale = new(scale);
        _hint.Object.LocalScale = new(isWide ? HintScaleInWideWindow * scale : 1);
        // In a wide window, the hint is below the classic skin. In a tall one, it is above the cards of the heroes.
        _hint.TranslationKey = isWide ? "ClassicSkinsHaveNoPowers" : "HeroesHavePowers";
        if (isWide)
            _hint.On(Middle, _stage.AnchoredPosition.X, stageY + PowerY * scale);
        else
            _hint.On(Top, y: -HintTopInTallWindow);
    }
}
