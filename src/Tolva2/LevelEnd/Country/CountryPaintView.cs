using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The paint on a country, which spreads from left to right and can show what is new.</summary>
sealed class CountryPaintView : Element
{
    const float MinWaveSeconds = 1.2f;
    const float WaveLength = 100;

    /// <summary>How much higher the waves are while paint flows into the country.</summary>
    const float ExtraWaveStrength = 2.2f;

    /// <summary>How much wider the first percent is drawn, so that it is visible, as a fraction of the width.</summary>
    const float FirstPercentExtraWidth = 0.045f;

    /// <summary>Filled share from which on nothing is drawn wider than it is.</summary>
    const float ExtraWidthEnd = 0.25f;

    /// <summary>How much lighter new paint is than old paint while it is highlighted.</summary>
    const float NewPaintLightness = 0.15f;

    /// <summary>Width of the light edges of new paint, as a fraction of the country's width.</summary>
    const float FoamWidth = 0.02f;

    /// <summary>Painted fraction of the width from which on the paint has no light edge.</summary>
    const float FoamEnd = 0.98f;
    const float FoamLightness = 0.85f;
    const float FlashSeconds = 0.7f;

    /// <summary>How long the light line between old and new paint stays after the new paint has lit up.</summary>
    const float BorderSeconds = 3;
    const float BorderFadeSeconds = 1;

    readonly CountryWaveView _newPaint = new("New paint");
    readonly CountryWaveView _oldPaint = new("Old paint");
    readonly CountryWaveView _foam = new("Foam");

    /// <summary>Light line between old and new paint.</summary>
    readonly CountryWaveView _border = new("Border");

    /// <summary>Bright layer over all new paint, which fades out at once.</summary>
    readonly CountryWaveView _flash = new("Flash");
    CountryOutline? _outline;
    Colour _colour = Palette.PlayerBlue;
    LandPattern _pattern;
    Tween? _wave;

    public CountryPaintView()
        : base("Paint")
    {
        FillParent();
        foreach (var layer in (CountryWaveView[])[_newPaint, _oldPaint, _border, _foam, _flash])
        {
            Add(layer);
            layer.FillParent();
        }
    }

    /// <summary>Picture of the whole country in the player's colour.</summary>
    public Picture? Picture => _oldPaint.Picture;

    /// <summary>Painted fraction of the country's width.</summary>
    public float PaintedWidthFraction { get; private set; }

    /// <summary>Filled share of the country from which on the paint is highlighted as new. 1 if no paint is.</summary>
    public float NewPaintStart
    {
        get;
        set
        {
            field = value;
            ShowOldPaint();
        }
    } = 1;

    public void Show(CountryOutline outline)
    {
        _outline = outline;
        SetColour(_colour, _pattern);
    }

    /// <summary>Shows all paint in the same colour.</summary>
    public void SetColour(Colour colour, LandPattern pattern)
    {
        (_colour, _pattern) = (colour, pattern);
        _oldPaint.Picture = GetPicture(colour);
        NewPaintStart = 1;
    }

    /// <summary>Shows the paint beyond a filled share a little lighter than old paint, and with bright edges.</summary>
    public void HighlightNewPaintFrom(float startShare)
    {
        NewPaintStart = startShare;
        _newPaint.Picture = GetPicture(
            startShare > 0 ? _colour.Lighter(NewPaintLightness) : _colour
        );
        _foam.Picture = _border.Picture = GetPicture(_colour.Lighter(FoamLightness));
    }

    /// <summary>Makes the new paint light up for a moment. The line between old and new paint fades out some seconds later.</summary>
    public void FlashNewPaint()
    {
        _flash.Picture = _foam.Picture;
        _flash.StartFraction = GetPaintedWidthFraction(NewPaintStart);
        _flash.VisibleFraction = PaintedWidthFraction;
        _flash.WaveOffset = _newPaint.WaveOffset;
        Tweens.Kill(_flash);
        _flash.Alpha = 1;
        _ = _flash.FadeTo(0, FlashSeconds);
        ShowBorder();
        _ = _border.FadeTo(0, BorderFadeSeconds).Delay(BorderSeconds);
    }

    public void SetProgress(float share)
    {
        var end = PaintedWidthFraction = GetPaintedWidthFraction(share);
        _newPaint.VisibleFraction = share > NewPaintStart ? end : 0;
        _foam.VisibleFraction = share > NewPaintStart && end < FoamEnd ? end : 0;
        _foam.StartFraction = end - FoamWidth;
        ShowOldPaint();
    }

    /// <summary>Returns an animation in which the waves at the end of the paint rise and calm down again.</summary>
    public Tween AnimateWaves(float seconds, float speedMultiplier)
    {
        ShowBorder();
        var before = _oldPaint.WaveOffset;
        _wave?.Kill();
        return _wave = Tweens
            .FromTo(0, 1, Math.Max(seconds, MinWaveSeconds), progress =>
                SetWaves(
                    before + progress * speedMultiplier * WaveLength,
                    1 + ExtraWaveStrength * MathF.Sin(progress * MathF.PI)
                )
            )
            .Ease(Ease.InOutCubic);
    }

    public void SetWaves(float offset, float strength)
    {
        _newPaint.WaveOffset = _foam.WaveOffset = offset;
        _oldPaint.WaveOffset = _border.WaveOffset = offset;
        _newPaint.WaveStrength = _foam.WaveStrength = strength;
    }

    void ShowBorder()
    {
        Tweens.Kill(_border);
        _border.Alpha = 1;
    }

    void ShowOldPaint()
    {
        var end = GetPaintedWidthFraction(NewPaintStart);
        _oldPaint.VisibleFraction = Math.Min(PaintedWidthFraction, end);
        _border.StartFraction = end;
        _border.VisibleFraction =
            end > 0 && end < PaintedWidthFraction
                ? Math.Min(PaintedWidthFraction, end + FoamWidth)
                : 0;
    }

    Picture GetPicture(Colour colour) => _outline!.GetLandPicture(colour, _pattern);

    /// <summary>Returns the fraction of the width that is painted for a filled share. Small shares are drawn wider.</summary>
    static float GetPaintedWidthFraction(float filledShare) =>
        filledShare
        + FirstPercentExtraWidth
            * Math.Min(filledShare * 100, 1)
            * Math.Max(0, 1 - filledShare / ExtraWidthEnd);
}
