using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The player's character on the country, with the crown of its owner; it cheers when it is first seen in a new skin.</summary>
public sealed class SkinDisplayView : CountryOverlay
{
    const float FigureSize = 250;
    const float CheerHeight = 60;
    const float CheerSeconds = 0.8f;
    const float RimLightness = 0.7f;

    /// <summary>Its cube covers at most this share of the land.</summary>
    const float MaxLandShare = 0.1f;

    /// <summary>On the narrowest land it keeps this share of its usual size.</summary>
    const float MinScale = 0.5f;

    /// <summary>In which the player was seen last, on any of these.</summary>
    static SkinOutfitData? _lastOutfit;

    Element _figure = null!;
    CharacterFigure _body = null!;
    SkinModel? _skin;

    /// <summary>How far the figure reaches up, with its crown and all else that it wears.</summary>
    public float HeightAboveCentre =>
        PictureScale
        * (
            SkinPictures.CubeWidth / 2
            + Math.Max(_skin?.Pictures.Height ?? 0, _skin?.Pictures.Crown.Height ?? 0)
        );

    /// <summary>One of the pictures of a skin.</summary>
    float PictureScale => Width / SkinPictures.Size;

    public static SkinDisplayView Make()
    {
        var view = New<SkinDisplayView>("Character");
        view.Add(view._figure = New<Element>("Figure"));
        view._figure.FillParent();
        view._figure.Add(view._body = CharacterFigure.Make(FigureSize));
        view._body.FillParent();
        view._body.HasCrown = true;
        view.ApplyScale(1);
        view.Object.IsActive = false;
        return view;
    }

    public override void ApplyScale(float scale) => SetSize(new(FigureSize * scale));

    /// <summary>Is smaller on narrow land, or nobody would see how much of that is painted.</summary>
    /// <param name="landArea">Its area.</param>
    public void ShrinkOnSmallLand(float landArea)
    {
        var widest = MathF.Sqrt(landArea * MaxLandShare);
        var cube = PictureScale * SkinPictures.CubeWidth;
        SetSize(Size * Math.Clamp(widest / cube, MinScale, 1));
    }

    public void SetSkin(SkinModel? skin)
    {
        _skin = skin;
        (_body.Skin, _body.OutlineColour) = (skin, skin?.ZoneColor.Lighter(RimLightness));
        Object.IsActive = skin is not null;
        CheerIfOutfitIsNew();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CheerIfOutfitIsNew();
    }

    /// <summary>A skin that is put on while nobody looks is new when somebody does.</summary>
    void CheerIfOutfitIsNew()
    {
        if (_skin is null || _skin.WornOutfit == _lastOutfit || !Object.IsActiveInHierarchy)
            return;
        _lastOutfit = _skin.WornOutfit;
        Tweens.Kill(_figure, complete: true);
        _figure
            .PunchPosition(new(0, CheerHeight, 0), CheerSeconds, swingsPerSecond: 4, elasticity: 0)
            .On(TimeSource.Unscaled);
    }
}
