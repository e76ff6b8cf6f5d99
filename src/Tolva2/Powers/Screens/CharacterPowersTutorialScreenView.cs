using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.EconomyUi;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Powers;

/// <summary>
/// Screen that explains powers before the first match with a hero: how they charge, and how to activate them. It appears only
/// once.
/// </summary>
public sealed class CharacterPowersTutorialScreenView : UIScreenView
{
    const string AlreadySeenFlag = "cp_tuto_screen";
    const float GaugeSize = 190;
    const float StepPause = 0.3f;

    const float FigureSize = 370;
    const float FigureY = -22;
    const float IslandY = -155;
    const float IslandScale = 0.8f;

    /// <summary>Size of the area for the hero and the island below it.</summary>
    static readonly Vector2 PictureSize = new(900, 640);

    /// <summary>Height of the texts and the button in canvas units, if they stand beside the picture of the hero.</summary>
    const float TextColumnHeight = 1185;

    static readonly TextStyle TopStyle = TextStyles.OnPicture(64);

    static readonly TextStyle TitleStyle = TextStyles.GoldHeadline with { Size = 180 };
    static readonly TextStyle PointStyle = TextStyles.Strong with
    {
        Size = 52,
        Align = TextAlign.Start,
        Wraps = true,
    };
    static readonly Vector2 PointSize = new(900, 240);
    static readonly Vector2 PointTextSize = new(600, 164);

    readonly Show _show;

    Action? _onValidation;
    readonly Element[] _parts;
    readonly PowerGaugeDemo _charging;
    readonly PowerGaugeDemo _releasing;
    readonly IslandView _island = new();
    readonly CharacterFigure _figure;
    readonly Label _firstPoint;
    readonly RaisedButton _play;

    public CharacterPowersTutorialScreenView()
    {
        _show = new(this, onFailure: Validate);
        var kit = new UiKit();
        _figure = new CharacterFigure(FigureSize);
        _play = kit.Button("Play", Palette.Amber, Validate, 560, 190).On(Bottom, y: 170);
        // The home screen already has a button with the name "Play".
        _play.Object.Name = "PlayWithPowers";
        Element[] words =
        [
            kit.Text("CharacterPowers/cp_tutorial_title_top", TopStyle, 960).On(Top, y: -75),
            kit.Text("CharacterPowers/cp_tutorial_title_bottom", TitleStyle, 980).On(Top, y: -240),
            MakePoint(
                    _charging = new PowerGaugeDemo(kit, GaugeSize, showsActivation: false),
                    _firstPoint = kit.Text("", PointStyle, PointTextSize.X, PointTextSize.Y)
                )
                .On(Bottom, y: 690),
            MakePoint(
                    _releasing = new PowerGaugeDemo(kit, GaugeSize, showsActivation: true),
                    kit.Text(
                        "CharacterPowers/cp_tutorial_point_2",
                        PointStyle,
                        PointTextSize.X,
                        PointTextSize.Y
                    )
                )
                .On(Bottom, y: 425),
            _play,
        ];
        _parts = [_figure, .. words];
        _island.Object.LocalScale = new(IslandScale);
        var picture = kit.Layers(_island.On(Middle, y: IslandY), _figure.On(Middle, y: FigureY));
        picture.SetSize(PictureSize);
        var screen = kit.SkyScreen(
            "HurryPowersTutorial",
            () => _show.TrySkip(),
            kit.SplitView(new ScaleToFitElement(picture), pictureY: 270, words)
                .LimitDetailsHeight(TextColumnHeight)
        );
        SetContent(screen);
    }

    protected override Element DefaultFocus => _play;

    static CharacterPowersConfig Feature => FeatureManager.Configuration.CharacterPowers.Config;

    /// <summary>Opens the screen if the player needs it now. If so, returns true, and later runs the callback.</summary>
    /// <param name="startMatch">Callback that starts the match when the player leaves the screen.</param>
    public static bool TryOpen(Action startMatch)
    {
        var ui = ServiceController.Get<UIController>();
        if (
            !ShouldAppear()
            || ui.GetScreenSync<CharacterPowersTutorialScreenView>() is not { } tutorial
        )
            return false;
        tutorial.SetupOnValidationCallback(startMatch);
        ui.OpenScreenSync<CharacterPowersTutorialScreenView>();
        return true;
    }

    public static bool ShouldAppear()
    {
        if (CharactersManager.SelectedHero is null || TolvaStorage.GetInt(AlreadySeenFlag) != 0)
            return false;
        if (Feature.FtueChestSequenceType != (int)FtueChestSequenceType.SkipAll)
            return true;
        SetSeenFlagTrue();
        return false;
    }

    public static void SetSeenFlagTrue() => TolvaStorage.SetInt(AlreadySeenFlag, 1);

    /// <summary>Sets the callback that starts the match when the player leaves the screen.</summary>
    public void SetupOnValidationCallback(Action callback) => _onValidation = callback;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        if (CharactersManager.SelectedHero is not { } character)
            return;
        _figure.Skin = character.Skin;
        _island.Show(character.Skin.Colour);
        _charging.Class = _releasing.Class = character.Config.Class;
        _firstPoint.TranslationKey =
            Feature.PowersChargerType == (int)PowersChargerType.Orbs
                ? "CharacterPowers/cp_tutorial_orbs_point_1"
                : "CharacterPowers/cp_tutorial_point_1";
        _show.Play(ShowExplanations);
    }

    /// <summary>Starts the match on Escape too, because the player has already asked for it.</summary>
    public override void GoBack() => Validate();

    /// <summary>Makes a card that explains one step with a gauge and a text.</summary>
    static Element MakePoint(PowerGaugeDemo gauge, Label text)
    {
        var card = new Element("Point");
        card.SetSize(PointSize);
        card.AddBackground(ControlPictures.Panel(Colour.White, 40));
        card.Add(gauge.On(Middle, x: -310));
        card.Add(text.On(Middle, x: 115));
        return card.FollowTextDirection();
    }

    async Task ShowExplanations()
    {
        foreach (var part in _parts)
            part.Object.IsActive = false;
        foreach (var part in _parts)
        {
            _ = part.PopIn();
            await _show.Pause(StepPause);
        }
    }

    void Validate()
    {
        SetSeenFlagTrue();
        var next = _onValidation;
        _onValidation = null;
        next?.Invoke();
    }
}
