using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.CountryUi;

/// <summary>The player's character on a country, with a crown. It hops when the player first sees it in a new outfit.</summary>
public sealed class SkinDisplayView : CountryOverlay
{
    const float FigureSize = 300;
    const float CheerHeight = 60;
    const float CheerSeconds = 0.8f;

    /// <summary>Largest share of the land that the body of the character may cover.</summary>
    const float MaxLandShare = 0.1f;

    /// <summary>Smallest scale of the character, however small the land is.</summary>
    const float MinScale = 0.4f;

    /// <summary>The outfit in which the player last saw the character, on any country.</summary>
    static SkinOutfitData? _lastOutfit;

    readonly Element _figure;
    readonly CharacterFigure _body;
    SkinModel? _skin;

    public SkinDisplayView()
        : base("Character")
    {
        Add(_figure = new Element("Figure"));
        _figure.FillParent();
        _figure.Add(_body = new CharacterFigure(FigureSize));
        _body.FillParent();
        _body.HasCrown = true;
        _body.OutlineColour = Colour.White;
        ApplyScale(1);
        Object.IsActive = false;
    }

    /// <summary>Distance from the centre of the character to the top of its crown or hat, in canvas units.</summary>
    public float HeightAboveCentre =>
        PictureScale
        * (
            SkinPictures.CubeWidth / 2
            + Math.Max(
                _skin?.Pictures.Height ?? 0,
                _skin?.Pictures.Crown.GetHeight(characterScale: 1) ?? 0
            )
        );

    /// <summary>Scale at which the pictures of the skin are shown.</summary>
    float PictureScale => Width / SkinPictures.Size;

    public override void ApplyScale(float scale) => SetSize(new(FigureSize * scale));

    /// <summary>Makes the character smaller on small land, so that it does not hide how much is painted.</summary>
    /// <param name="landArea">Area of the country, in square canvas units.</param>
    public void ShrinkOnSmallLand(float landArea)
    {
        var widest = MathF.Sqrt(landArea * MaxLandShare);
        var cube = PictureScale * SkinPictures.CubeWidth;
        SetSize(Size * Math.Clamp(widest / cube, MinScale, 1));
    }

    public void SetSkin(SkinModel? skin)
    {
        _body.Skin = _skin = skin;
        Object.IsActive = skin is not null;
        CheerIfOutfitIsNew();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CheerIfOutfitIsNew();
    }

    /// <summary>Makes the character hop if it is visible now and wears another outfit than when the player last saw it.</summary>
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
