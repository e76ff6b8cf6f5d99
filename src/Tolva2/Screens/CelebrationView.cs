using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>
/// Base class for full-screen celebrations. The player's character jumps in front of a picture of the land that the player has
/// won, above a message.
/// </summary>
public abstract class CelebrationView : UIPopupView
{
    /// <summary>Size of the character in front of a picture. It hides only the lower edge of the picture.</summary>
    const float MascotSize = 210;
    const float MascotY = -85;

    /// <summary>Size of the character if there is no picture of won land.</summary>
    const float MascotSizeAlone = 420;
    const float MessageYAlone = -170;

    const float SecondsToConfetti = 0.3f;

    /// <summary>Height of the source of the light rays above the middle of the screen, in canvas units.</summary>
    const float LightY = 192;

    const int MaxFlags = 12;

    static readonly TextStyle MessageStyle = TextStyles.Headline with
    {
        Size = 88,
        Colour = Palette.Gold,
        Wraps = true,
    };

    readonly Show _show;
    readonly CharacterFigure _figure;
    readonly Element _mascot;
    readonly LightRaysBackground _rays;
    readonly Image _glow;
    readonly Image _wonLandImage;
    readonly Label _message;
    Action? _onDone;

    protected CelebrationView()
    {
        var kit = new UiKit();
        _show = new(this, onFailure: () => _onDone?.Invoke());
        _mascot = kit.Layers(_figure = new CharacterFigure(MascotSize));
        _figure.HasCrown = true;
        _message = kit.PlainText("", MessageStyle, 980).On(Middle);
        _message.Height = 220;
        Stage = kit.ScalingLayers(
            1.6f,
            LightRaysBackground.Origin,
            _glow = kit.Icon(LightRaysBackground.Glow, Camera.CanvasSize.X).On(Middle, y: LightY),
            _wonLandImage = new Image("Won").On(Middle, y: LightY),
            _mascot.On(Middle),
            _message
        );
        var screen = kit.LightRaysScreen("Anywhere", GoBack, Stage);
        _rays = screen.Rays;
        SetContent(screen);
    }

    /// <summary>Contains the picture, the character and the message. In a wide window, all of them are enlarged.</summary>
    protected Element Stage { get; }

    protected virtual float MessageY => -300;

    /// <summary>Skips to the end of the entrance animation. If that is over, closes the celebration.</summary>
    public override void GoBack()
    {
        if (!_show.TrySkip())
            _onDone?.Invoke();
    }

    /// <summary>Fills the popup with the message and the picture, and starts the entrance animation.</summary>
    /// <param name="wonLandPicture">Picture of the land that the player has won, or null if there is none.</param>
    public virtual void Show(string message, Action onDone, Picture? wonLandPicture = null)
    {
        _onDone = onDone;
        _message.Text = message;
        _wonLandImage.Picture = wonLandPicture;
        _wonLandImage.SetSize(wonLandPicture?.Size ?? default);
        _figure.SetSize(new(wonLandPicture is null ? MascotSizeAlone : MascotSize));
        _mascot.AnchoredPosition = new(0, wonLandPicture is null ? LightY : MascotY);
        _message.AnchoredPosition = new(0, wonLandPicture is null ? MessageYAlone : MessageY);
        _figure.Skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        _figure.OutlineColour = Colour.White;
        ColourBackground(_rays, _figure.Skin.ZoneColor);
        _show.Play(PlayEntranceAnimation);
    }

    /// <summary>Lets flags fall behind the picture. Of many countries, only some have a flag there.</summary>
    public void SetFallingFlags(IReadOnlyList<WorldV3CountryModel> countries)
    {
        var flags = countries.Take(MaxFlags).Select(country => Flags.GetBorderedFlag(country.Code));
        _rays.Decoration = countries.Count > 0 ? DriftingPictures.MakeFlags(flags.ToArray()) : null;
    }

    /// <summary>Chooses the colours behind the picture, which must differ from the colour of the player's land.</summary>
    protected virtual void ColourBackground(LightRaysBackground rays, Colour playerColour) =>
        rays.ContrastWith(playerColour);

    async Task PlayEntranceAnimation()
    {
        _ = _wonLandImage.PopIn(0.4f);
        var mascot = _mascot.PopIn(0.35f).Delay(0.15f);
        var glow = _glow.PopIn(0.5f).Delay(SecondsToConfetti);
        var message = _message.PopIn().Delay(0.55f);
        await _show.Pause(SecondsToConfetti);
        ServiceController.Get<PersistentConfettiView>().Play();
        await _show.WaitFor(mascot);
        PlayMascotHop();
        await _show.WaitFor(glow);
        await _show.WaitFor(message);
    }

    void PlayMascotHop()
    {
        _figure.FacingDegrees = 0;
        _ = _mascot
            .PunchPosition(new(0, 70, 0), 1.4f, swingsPerSecond: 4, elasticity: 0)
            .On(TimeSource.Unscaled);
    }
}

/// <summary>Celebrates that the player owns the whole arena at the end of a match.</summary>
public sealed class CountryInstantWinView : CelebrationView
{
    static readonly TextStyle PercentStyle = TextStyles.Headline with { Size = 150 };

    readonly Label _percent;

    public CountryInstantWinView() =>
        Stage.Add(_percent = new UiKit().PlainText("100%", PercentStyle).On(Middle, y: -270));

    /// <summary>Lower than in other celebrations, because "100%" stands above the message.</summary>
    protected override float MessageY => -430;

    public override void Show(string message, Action onDone, Picture? wonLandPicture = null)
    {
        base.Show(message, onDone, wonLandPicture);
        _ = _percent.PopIn().Delay(0.45f);
    }
}

/// <summary>Celebrates that the player has unlocked another continent.</summary>
public sealed class ContinentUnlockedView : CelebrationView
{
    /// <summary>Shows the sea. The continent is not yet in the player's colour, so it stands out for every skin.</summary>
    protected override void ColourBackground(LightRaysBackground rays, Colour playerColour) =>
        (rays.CentreColour, rays.BottomColour) = (
            Palette.WaterTop,
            Palette.WaterBottom.Darker(0.2f)
        );
}

/// <summary>Celebrates that the player owns all countries of the world.</summary>
public sealed class WorldCompletedView : CelebrationView;
