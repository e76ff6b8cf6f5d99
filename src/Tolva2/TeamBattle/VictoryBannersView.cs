using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Two banners in the colour of the winning team, which rise on both sides of its island.</summary>
sealed class VictoryBannersView : Element
{
    const float Scale = 2.2f;
    const float LeanDegrees = 12;
    const float RiseSeconds = 0.4f;
    const float SecondsBetweenBanners = 0.12f;

    /// <summary>Foot of the right banner, relative to the middle of the island, which hides it.</summary>
    static readonly Vector2 Foot = new(316, -8);

    readonly List<(Element Banner, Image Cloth)> _banners = [];

    public VictoryBannersView()
        : base("Banners")
    {
        foreach (var side in (int[])[-1, 1])
        {
            var cloth = new Image("Cloth");
            cloth.FillParent();
            // Both banners fly outwards.
            cloth.Object.LocalScale = new(side, 1, 1);
            var banner = new Element("Banner") { Pivot = Bottom };
            banner.SetSize(FestivePictures.Banner(Palette.Gold).Size * Scale);
            banner.Add(cloth);
            banner.Object.LocalRotation = Maths.RotationAboutZ(-side * LeanDegrees);
            _banners.Add((banner, cloth));
            Add(banner.On(Middle, side * Foot.X, Foot.Y));
        }
    }

    public void Raise(Colour colour)
    {
        foreach (var (i, (banner, cloth)) in _banners.Index())
        {
            cloth.Picture = FestivePictures.Banner(colour);
            _ = banner.PopIn(RiseSeconds).Delay(i * SecondsBetweenBanners);
        }
    }
}
