using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Powers;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// Popup that presents a hero whom the player has just unlocked: the hero drops onto a pedestal, then its name and powers appear.
/// </summary>
public sealed class CharacterDiscoveryScreenView : UIPopupView
{
    const float FallSeconds = 0.35f;
    const float FallHeight = 800;
    const float HaloSeconds = 0.5f;
    const float SecondsBeforeCheer = 0.35f;
    const float SecondsBeforeDetails = 0.8f;
    const float SecondsBetweenDetails = 0.04f;

    /// <summary>Leaves room for horns, wings and tails, which a tall window could cut off.</summary>
    const float PedestalSize = 560;

    /// <summary>Largest height of the details beside the hero in a wide window.</summary>
    const float MaxDetailsHeight = 1110;

    static readonly Vector2 StageSize = new(1080, 880);
    static readonly Vector2 PowersSize = new(900, 230);

    readonly Show _show;

    readonly ThemedBackground _sky;

    /// <summary>Light rays behind the hero, which appear when the hero lands.</summary>
    readonly Image _halo;
    readonly IslandView _island = new();
    readonly CharacterPedestal _pedestal = new();

    /// <summary>Everything about the hero above the picture.</summary>
    readonly Element _heading;
    readonly Label _rarity;
    readonly CharacterHeaderBackground _name;
    readonly CharacterClassBadge _classBadge;

    /// <summary>Shows how many of the cards for the next level the player already has.</summary>
    readonly CharacterCardsGauge _cardsGauge;
    readonly StackPanel _powers;
    readonly RaisedButton _collectButton;

    Action? _onComplete;

    public CharacterDiscoveryScreenView()
    {
        _show = new(this, onFailure: ShowAll);
        var kit = new UiKit();
        _pedestal.SetSize(new(PedestalSize));
        var stage = kit.Layers(
            _halo = kit.TurningLightRays(1900, secondsPerTurn: 40).On(Middle, y: 70),
            _island.On(Middle, y: -190),
            _pedestal.On(Middle, y: 70)
        );
        stage.SetSize(StageSize);
        _heading = kit.Column(
            kit.Text("New", TextStyles.GoldHeadline),
            _name = new CharacterHeaderBackground(kit, "", PowersSize.X),
            kit.Row(_rarity = kit.Rarity(370), _classBadge = new CharacterClassBadge(kit)),
            _cardsGauge = new CharacterCardsGauge(kit, 520)
        );
        var screen = kit.SkyScreen(
            "SeeAll",
            () => _show.TrySkip(),
            kit.SplitView(
                    new ScaleToFitElement(stage),
                    pictureY: 10,
                    _heading.At(Top, y: -40),
                    (_powers = kit.Column()).On(Bottom, y: 400),
                    (_collectButton = kit.Button("Collect", Palette.Amber, Close, 460, 150)).On(
                        Bottom,
                        y: 130
                    )
                )
                .LimitDetailsHeight(MaxDetailsHeight)
        );
        _sky = screen.Sky;
        SetContent(screen);
    }

    protected override Element DefaultFocus => _collectButton;

    /// <summary>Elements that rise into place one after another when the hero has landed.</summary>
    Element[] Details => [_heading, _powers, _collectButton];

    /// <summary>Presents a hero. Call this after the popup was opened.</summary>
    /// <param name="onComplete">Called once, after the player has closed the popup.</param>
    public void StartReveal(CharacterModel character, Action? onComplete)
    {
        _onComplete = onComplete;
        _island.Show(character.Skin.Colour);
        _sky.Theme = character.Rarity.Theme;
        _name.ShowHeroName(character.Name, character.Rarity);
        _classBadge.Setup(character.Config.Class);
        _rarity.SetRarityTextAndColour(character.Rarity);
        if (character.NextUpgrade is { } next)
            _cardsGauge.Setup(character, next.Cards);
        ShowPowers(character);
        _pedestal.StopAnimations();
        _pedestal.Figure.Skin = character.Skin;
        _pedestal.Figure.FacingDegrees = 0;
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
        foreach (var element in Details)
            element.Object.IsActive = false;
        _halo.Alpha = 0;
        _halo.Object.LocalScale = new(0.5f);
        var figure = _pedestal.Figure;
        // The player can turn the hero by dragging after the animation. Until then, a click on the hero must skip it.
        figure.IgnoresPointer = true;
        figure.AnchoredPosition = new(0, FallHeight);
        await _show.WaitFor(figure.GlideTo(Vector2.Zero, FallSeconds).Ease(Ease.InQuad));
        _ = _halo.FadeTo(0.85f, HaloSeconds);
        _ = _halo.GrowTo(1, HaloSeconds, Ease.OutCubic);
        _pedestal.EmitClouds();
        _pedestal.Open();
        Feedback.Play("CharacterPowerEvolve");
        Feedback.Play(HapticGroups.Impact);
        ServiceController.Get<PersistentConfettiView>().Play();
        await _show.Pause(SecondsBeforeCheer);
        _ = figure.Cheer();
        await _show.Pause(SecondsBeforeDetails);
        foreach (var element in Details)
        {
            _ = element.PopIn();
            await _show.Pause(SecondsBetweenDetails);
        }
        figure.IgnoresPointer = false;
    }

    void ShowAll()
    {
        _pedestal.Figure.IgnoresPointer = false;
        foreach (var element in Details)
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
