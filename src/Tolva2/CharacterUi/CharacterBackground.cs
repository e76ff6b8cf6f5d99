using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Background for the screen of a hero. It can be darkened, so that the hero stands out.</summary>
public sealed class CharacterBackground : Element
{
    readonly ThemedBackground _background = new();
    readonly Element _flare;
    readonly DarkOverlay _darkOverlay;

    public CharacterBackground(UiKit kit)
        : base("Backdrop")
    {
        Add(_background);
        var band = kit.Icon(ControlPictures.Light, 900);
        band.Tint = Colour.White.WithAlpha(0.16f);
        band.Height = Camera.CanvasSize.Y;
        band.Object.Add(new PrismFlare { FlareDuration = 1.6f, PauseDuration = 2.4f });
        Add(_flare = kit.FullWidthLayers(band));
        Add(_darkOverlay = new DarkOverlay());
    }

    /// <param name="hasFlare">Whether a band of light moves across the background every few seconds.</param>
    public void Show(ScreenTheme theme, bool hasFlare, float fadeSeconds)
    {
        _background.Theme = theme;
        Tweens.Kill(_flare);
        _flare.FadeTo(hasFlare ? 1 : 0, fadeSeconds);
    }

    /// <summary>Fades the dark overlay to the given opacity. 0 removes the overlay.</summary>
    public void Darken(float alpha, float fadeSeconds)
    {
        Tweens.Kill(_darkOverlay);
        _darkOverlay.FadeTo(alpha, fadeSeconds);
    }

    /// <summary>Hides the dark overlay at once, even if it is still fading.</summary>
    public void HideDarkOverlay()
    {
        Tweens.Kill(_darkOverlay);
        _darkOverlay.Alpha = 0;
    }
}
