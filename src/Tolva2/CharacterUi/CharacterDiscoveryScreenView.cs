using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Powers;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// Popup that presents a hero whom the player has just unlocked: the hero drops onto a pedestal, then its name and powers appear.
/// </summary>
public sealed class CharacterDiscoveryScreenView : UIPopupView
{
    const float FallSeconds = 0.35f;
    const float SecondsBeforeCheer = 0.35f;

    /// <summary>How long the hero cheers in the middle of a wide window before the details appear.</summary>
    const float SecondsAlone = 0.8f;
    const float ScaleAlone = 1.1f;
    const float SecondsToMoveAside = 0.35f;
    const float RaysSize = 2400;
    const float RaysTurnSeconds = 40;
    const float RaysAlpha = 0.8f;
    const float FlashStrength = 0.5f;
    const float RaysFadeSeconds = 0.3f;
    const float SecondsBetweenDetails = 0.04f;

    /// <summary>Height from which the hero drops, as a fraction of the height of the stage.</summary>
    const float FallHeight = 0.9f;

    const float TitleBandWidth = 860;
    const float NameFontSize = 84;
    const float CardsGaugeWidth = 520;

    static readonly Vector2 StageSize = new(1080, 880);

    /// <summary>Height of the stage above the middle of a tall window.</summary>
    const float StageY = 36;

    /// <summary>Height of the pedestal above the middle of the stage.</summary>
    const float PedestalY = 70;

    /// <summary>Height of the island's middle, on which the pedestal stands, above the middle of the stage.</summary>
    const float IslandY = -190;

    /// <summary>Size of the pedestal. Leaves room for horns, wings and tails, which a tall window could cut off.</summary>
    const float PedestalSize = 560;

    /// <summary>Largest height of the details beside the hero in a wide window.</summary>
    const float MaxDetailsHeight = 1110;

    /// <summary>Height of the label about the colour of land above the middle of the stage, below the island.</summary>
    const float LandColourLabelY = -512;

    /// <summary>Replaces <see cref="LandColourLabelY"/> in a tall window, where the powers are close below the island.</summary>
    const float LandColourLabelYWhenStacked = -372;
    const float LandColourLabelHeight = 76;
    const float LandColourFontSize = 33;

    /// <summary>Width and height of the sample of the land's colour.</summary>
    const float LandColourSampleSize = 36;

    static readonly Vector2 PowersSize = new(900, 230);

    readonly Show _show;

    readonly SkyBackground _sky;
    readonly Element _picture;

    /// <summary>Light rays behind the hero, which appear when the hero lands.</summary>
    readonly Image _rays;
    readonly SplitView _split;
    readonly ColourFlash _flash = new();
    readonly IslandView _island = new();
    readonly CharacterPedestal _pedestal;

    /// <summary>
    /// Says that the player gets this hero and the colour that this label shows in the next match, because the hero is selected.
    /// Hidden if another hero is still selected.
    /// </summary>
    readonly PillLabel _landColourLabel;
    readonly Image _landColourSample = new("Colour");
    readonly Label _newLabel;
    readonly Label _rarity;
    readonly CharacterHeaderBackground _name;
    readonly CharacterClassBadge _classBadge;

    /// <summary>Shows how many of the cards for the next level the player already has.</summary>
    readonly CharacterCardsGauge _cardsGauge;
    readonly StackPanel _powers;
    readonly RaisedButton _collectButton;

    bool _isSelected;
    Action? _onComplete;

    public CharacterDiscoveryScreenView()
    {
        _show = new(this, onFailure: ShowAll);
        var kit = new UiKit();
        _pedestal = new CharacterPedestal();
        _pedestal.SetSize(new(PedestalSize));
        _rays = kit.TurningLightRays(RaysSize, RaysTurnSeconds);
        var stage = kit.Layers(
            _rays.On(Middle, y: PedestalY),
            _island.On(Middle, y: IslandY),
            _pedestal.On(Middle, y: PedestalY),
            _landColourLabel = kit.PillLabel("NewHeroNextMatch", Palette.Ink, LandColourLabelHeight)
        );
        stage.SetSize(StageSize);
        _landColourLabel.Label.Style = _landColourLabel.Label.Style with
        {
            Size = LandColourFontSize,
        };
        _landColourLabel.Spacing = 16;
        _landColourSample.SetSize(new(LandColourSampleSize));
        _landColourLabel.Add(_landColourSample);
        // In front of the text.
        _landColourLabel.Label.Object.SiblingIndex = int.MaxValue;
        var popup = kit.SkyScreen(
            "SeeAll",
            () => _show.TrySkip(),
            _flash,
            _split = kit.SplitView(
                    _picture = new ScaleToFitElement(stage),
                    StageY,
                    (
                        _newLabel = kit.Text(
                            "New",
                            TextStyles.GoldHeadline with
                            {
                                Size = 84,
                            },
                            700,
                            150
                        )
                    ).On(Top, y: -110),
                    (_name = new CharacterHeaderBackground(kit, "", TitleBandWidth)).On(
                        Top,
                        y: -230
                    ),
                    (_rarity = kit.Rarity(370)).On(Top, -190, -330),
                    (_classBadge = new CharacterClassBadge(kit)).On(Top, 190, -330),
                    (_cardsGauge = new CharacterCardsGauge(kit, CardsGaugeWidth)).On(Top, y: -424),
                    (_powers = kit.Column()).On(Bottom, y: 400),
                    (_collectButton = kit.Button("Collect", Palette.Amber, Close, 460, 150)).On(
                        Bottom,
                        y: 130
                    )
                )
                .LimitDetailsHeight(MaxDetailsHeight)
        );
        _split.LayoutChanged += PlaceLandColourLabel;
        PlaceLandColourLabel();
        _name.Label.Style = _name.Label.Style with { Size = NameFontSize };
        _sky = popup.Sky;
        _sky.LightSource = _pedestal;
        // In a wide window, the hero arrives in the middle, and moves aside when the details appear.
        _split.IsPictureAlone = true;
        SetContent(popup);
    }

    protected override Element DefaultFocus => _collectButton;

    /// <summary>Elements that rise into place one after another when the hero has landed.</summary>
    Element[] RevealedElements =>
        [
            _newLabel,
            _name,
            _rarity,
            _classBadge,
            _cardsGauge,
            _powers,
            _collectButton,
            .. _isSelected ? [_landColourLabel] : Array.Empty<Element>(),
        ];

    /// <summary>Presents a hero. Call this after the popup was opened.</summary>
    /// <param name="onComplete">Called once, after the player has closed the popup.</param>
    public void StartReveal(CharacterModel character, Action? onComplete)
    {
        _onComplete = onComplete;
        _isSelected = character == CharactersManager.SelectedHero;
        _landColourLabel.Object.IsActive = false;
        _landColourSample.Picture = ControlPictures.RoundedBox(
            character.Skin.Colour,
            LandColourSampleSize / 3
        );
        _island.Show(Island.MakeStage(character.Skin.Colour));
        _sky.Colours = character.Rarity.Sky;
        _sky.Decoration = character.Rarity.Dust;
        _name.ShowHeroName(character.Name, character.Rarity);
        _classBadge.Setup(character.Config.Class);
        _rarity.SetRarityTextAndColour(character.Rarity);
        if (character.NextUpgrade is { } next)
            _cardsGauge.Setup(character, next.Cards);
        ShowPowers(character);
        _pedestal.StopAnimations();
        _rays.Tint = character.Rarity.RayColour;
        (_pedestal.Figure.Skin, _pedestal.Figure.FacingDegrees) = (character.Skin, 0);
        _show.Play(PlayReveal);
    }

    /// <summary>Closes the popup. Runs the callback one frame later, because it may open another popup.</summary>
    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        if (_onComplete is { } complete)
            DelayedCall.NextFrame(complete);
        _onComplete = null;
    }

    async Task PlayReveal()
    {
        foreach (var element in RevealedElements)
            element.Object.IsActive = false;
        _picture.Object.LocalScale = new(_split.IsSideBySide ? ScaleAlone : 1);
        _rays.Alpha = 0;
        var figure = _pedestal.Figure;
        // The player can turn the hero by dragging after the animation. Until then, a click on the hero must skip it.
        figure.IgnoresPointer = true;
        figure.AnchoredPosition = new(0, FallHeight * StageSize.Y);
        await _show.WaitFor(figure.GlideTo(Vector2.Zero, FallSeconds).Ease(Ease.InQuad));
        _flash.Play(_rays.Tint, FlashStrength);
        _ = _rays.FadeTo(RaysAlpha, RaysFadeSeconds);
        _pedestal.EmitClouds();
        _pedestal.Open();
        Feedback.Play("CharacterPowerEvolve");
        Feedback.Play(HapticGroups.Impact);
        ServiceController.Get<PersistentConfettiView>().Play();
        await _show.Pause(SecondsBeforeCheer);
        _ = figure.Cheer();
        await _show.Pause(SecondsAlone);
        _split.IsPictureAlone = false;
        _ = _picture.GrowTo(1, SecondsToMoveAside);
        foreach (var element in RevealedElements)
        {
            _ = element.RiseIn();
            await _show.Pause(SecondsBetweenDetails);
        }
        figure.IgnoresPointer = false;
    }

    void PlaceLandColourLabel()
    {
        // Otherwise, a label that is just rising would end at its old place.
        Tweens.Kill(_landColourLabel, complete: true);
        _landColourLabel.On(
            Middle,
            y: _split.IsSideBySide ? LandColourLabelY : LandColourLabelYWhenStacked
        );
    }

    void ShowAll()
    {
        _split.IsPictureAlone = false;
        _picture.Object.LocalScale = Vector3.One;
        _pedestal.Figure.IgnoresPointer = false;
        foreach (var element in RevealedElements)
            element.Object.IsActive = true;
    }

    /// <summary>Shows a page for each power, including those that are still locked.</summary>
    void ShowPowers(CharacterModel character)
    {
        var kit = new UiKit();
        _powers.Object.DestroyChildren();
        var cards = new List<DiscoveredPowerCard>();
        foreach (var (index, power) in character.PowerModels.Index())
            if (power.Icon is not null)
                cards.Add(
                    new(kit, power, character.RarityConfig.GetPowerUnlockLevel(index), PowersSize)
                );
        if (cards.Count == 0)
            return;
        var pager = kit.Pager(PowersSize.X, PowersSize.Y, [.. cards]);
        pager.Turned += static _ => Feedback.Play("ScreenSwipe");
        _powers.Add(pager);
        if (cards.Count > 1)
            _powers.Add(kit.PagerControls(pager));
    }
}
