using Tolva2.Audio;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>
/// Base class for full-screen celebrations. The player's character drops from the sky, a message slams in below, and a crown falls
/// onto the character's head.
/// </summary>
public abstract class CelebrationView : UIPopupView
{
    const float CharacterSize = 520;
    const float CharacterY = 150;
    const float FallHeight = 1100;
    const float FallSeconds = 0.3f;

    /// <summary>Seconds from the character's impact to the headline.</summary>
    const float SecondsToHeadline = 0.15f;

    /// <summary>Seconds from the headline to the message. They pass even if there is no headline.</summary>
    const float SecondsToMessage = 0.1f;
    const float MessageSeconds = 0.35f;

    /// <summary>Height from which the crown falls, in widths of the character's cube.</summary>
    const float CrownFallHeight = 3;
    const float CrownFallSeconds = 0.35f;

    static readonly TextStyle MessageStyle = TextStyles.GoldHeadline with
    {
        Size = 96,
        Wraps = true,
    };

    readonly Show _show;
    readonly CharacterPedestal _pedestal = new();
    readonly Label _message;
    Action? _onDone;

    protected CelebrationView()
    {
        var kit = new UiKit();
        _show = new(this, onFailure: () => _onDone?.Invoke());
        // A click on the character must skip or close the celebration, not turn the character.
        _pedestal.IgnoresPointer = true;
        _pedestal.SetSize(new(CharacterSize));
        _message = kit.PlainText("", MessageStyle, 1000);
        _message.Height = 230;
        Scene = kit.ScalingLayers(
            1.6f,
            Middle,
            _pedestal.On(Middle, y: CharacterY),
            _message.On(Middle, y: MessageY)
        );
        SetContent(kit.SkyScreen("Anywhere", GoBack, Scene));
    }

    /// <summary>Contains the character and the message. In a wide window, both are enlarged.</summary>
    protected Element Scene { get; }

    protected virtual float MessageY => -330;

    /// <summary>Text that slams in above the message, shortly before it, or null if there is none.</summary>
    protected virtual Label? Headline => null;

    /// <summary>Skips to the end of the entrance animation. If that is over, closes the celebration.</summary>
    public override void GoBack()
    {
        if (!_show.TrySkip())
            _onDone?.Invoke();
    }

    /// <summary>Fills the popup with the message, and starts the entrance animation.</summary>
    internal void Show(string message, Action onDone)
    {
        _onDone = onDone;
        _message.Text = message;
        _pedestal.StopAnimations();
        var figure = _pedestal.Figure;
        figure.Skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        figure.HasCrown = false;
        figure.FacingDegrees = 0;
        figure.AnchoredPosition = new(0, FallHeight);
        _show.Play(PlayEntranceAnimation);
    }

    async Task PlayEntranceAnimation()
    {
        _message.Object.IsActive = false;
        Headline?.Object.IsActive = false;
        // The light comes on together with the confetti.
        _pedestal.DimLights(fadeOutSeconds: 0, darkSeconds: FallSeconds, fadeInSeconds: 0.2f);
        await _show.WaitFor(_pedestal.Figure.GlideTo(Vector2.Zero, FallSeconds).Ease(Ease.InQuad));
        _pedestal.Open();
        Feedback.Play("FlagPlant");
        ServiceController.Get<PersistentConfettiView>().Play();
        await _show.Pause(SecondsToHeadline);
        _ = Headline?.SlamIn();
        await _show.Pause(SecondsToMessage);
        _ = _message.SlamIn();
        await _show.Pause(MessageSeconds);
        await _show.WaitFor(_pedestal.Figure.DropCrown(CrownFallHeight, CrownFallSeconds));
        _ = _pedestal.Figure.Cheer();
    }
}

/// <summary>Celebrates that the player owns the whole arena at the end of a match.</summary>
public sealed class CountryInstantWinView : CelebrationView
{
    static readonly TextStyle PercentStyle = TextStyles.Headline with { Size = 160 };

    public CountryInstantWinView() =>
        Scene.Add(Headline = new UiKit().PlainText("100%", PercentStyle).On(Middle, y: -260));

    /// <summary>Lower than in other celebrations, because "100%" stands above the message.</summary>
    protected override float MessageY => -420;

    protected override Label Headline { get; }
}

/// <summary>Celebrates that the player has unlocked another continent.</summary>
public sealed class ContinentUnlockedView : CelebrationView;

/// <summary>Celebrates that the player owns all countries of the world.</summary>
public sealed class WorldCompletedView : CelebrationView;
