using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A small moving picture in which a character wins land with a loop. It belongs to the first hints of new players.</summary>
public sealed class LoopLessonView : Element
{
    const int PictureWidth = 400;
    const int PictureHeight = 200;
    const float CornerRadius = 30;

    /// <summary>Height of the visible area in world units. The loop and the head of the character just fit in.</summary>
    const float VisibleHeight = 5.9f;

    /// <summary>The picture is drawn larger than it is shown, because hints are enlarged in a wide window.</summary>
    readonly RenderTarget _film = new(PictureWidth * 3 / 2, PictureHeight * 3 / 2);
    ArenaDemo? _demo;

    public LoopLessonView()
        : base("Loop lesson")
    {
        SetSize(new(PictureWidth, PictureHeight));
        this.AddBackground(
            ControlPictures.RoundedBox(Climates.LakeLand.Top.Lighter(0.15f), CornerRadius)
        );
        var image = new Image("Film") { Target = _film };
        Add(image);
        image.FillParent();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _demo = ArenaDemo.Show([DemoCharacterSettings.LoopRunner], _film, VisibleHeight);
    }

    protected override void OnDisabled()
    {
        _demo?.Object.Destroy();
        _demo = null;
        base.OnDisabled();
    }
}
