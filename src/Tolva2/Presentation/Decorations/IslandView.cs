using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Presentation;

/// <summary>
/// An island in the sea, on which an offer, an event or a prize stands. It is seen from above at an angle, so that its ground looks
/// like an ellipse around the centre of this element.
/// </summary>
public sealed class IslandView : Element
{
    /// <summary>Makes an element that is empty until <see cref="Show"/> is called.</summary>
    public IslandView()
        : base("Island") => SetSize(IslandGround.PictureSize);

    public IslandView(Island island)
        : this() => Show(island);

    public void Show(Island island)
    {
        Object.DestroyChildren();
        SetSize(island.Ground.Size);
        var ground = new Image("Ground") { Picture = island.Ground };
        Add(ground);
        ground.FillParent();
        foreach (var (picture, foot, scale) in island.Props)
        {
            var image = new Image(picture.Name) { Picture = picture };
            image.SetSize(picture.Size * scale);
            Add(image.On(Middle, foot.X, foot.Y + image.Height / 2));
        }
    }
}
