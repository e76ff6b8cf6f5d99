using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The player's character on the country; it cheers when it is first seen in a new skin.</summary>
public sealed class SkinDisplayView : CountryFigure
{
    const float FigureSize = 230;
    const float CheerHeight = 60;
    const float CheerSeconds = 0.8f;

    /// <summary>The skin that was seen last, by anybody.</summary>
    static string? _lastSkinId;

    Image _figure = null!;
    SkinModel? _skin;

    /// <summary>How far the figure reaches up, with all that it wears.</summary>
    public float HeightAboveMiddle =>
        (SkinPictures.CubeWidth / 2 + (_skin?.Pictures.Height ?? 0))
        * FigureSize
        / SkinPictures.Size;

    public static SkinDisplayView Make()
    {
        var view = New<SkinDisplayView>("Character");
        view.SetSize(new(FigureSize));
        view.Add(view._figure = New<Image>("Figure"));
        view._figure.Stretch();
        view.Object.IsActive = false;
        return view;
    }

    public void SetSkin(SkinModel? skin)
    {
        _skin = skin;
        _figure.Picture = skin?.Pictures.Whole;
        Object.IsActive = skin is not null;
        CheerWhenNew();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CheerWhenNew();
    }

    /// <summary>A skin that is put on while nobody looks is new when somebody does.</summary>
    void CheerWhenNew()
    {
        if (_skin is null || _skin.Id == _lastSkinId || !Object.IsActiveInHierarchy)
            return;
        _lastSkinId = _skin.Id;
        Tweens.Kill(_figure, complete: true);
        _figure
            .PunchPosition(new(0, CheerHeight, 0), CheerSeconds, vibrato: 4, elasticity: 0)
            .On(Pace.Unscaled);
    }
}
