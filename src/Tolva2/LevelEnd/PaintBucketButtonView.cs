using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Button that offers a bucket of extra paint for the country. Once earned, the bucket flies there.</summary>
public sealed class PaintBucketButtonView : Element
{
    const float BucketSize = 120;
    const float FlightSeconds = 0.7f;
    const float FlightHeight = 320;
    const float PouringSeconds = 0.25f;

    readonly Label _percent;
    readonly Image _bucket;
    Colour _colour;

    public PaintBucketButtonView(UiKit kit, Vector2 size)
        : base("PaintBucket")
    {
        SetSize(size);
        var button = new RaisedButton("PourPaint", size, Palette.Green, OnClicked);
        Add(button);
        var face = button.ContentPanel;
        face.Add(
            _bucket = kit.Icon(GetBucketPicture(Palette.PlayerBlue), BucketSize)
                .On(ElementLayout.Middle, x: -130)
        );
        face.Add(
            _percent = kit.PlainText("", TextStyles.On(Palette.Green, 78), 300)
                .On(ElementLayout.Middle, x: 70)
        );
        face.Add(RvOrSkipitIconView.MakeIcon(kit, 90));
        kit.AddTopEdgeLabel(button, "LevelEnd_ExtraPaint", Palette.Ink);
        Object.IsActive = false;
    }

    public event Action? Click;

    public bool IsActive => Object.IsActive;

    public void SetColor(Colour colour)
    {
        _colour = colour;
        _bucket.Picture = GetBucketPicture(colour);
    }

    public void SetFillAmount(int percent) => _percent.Text = $"+{percent}%";

    public void Show()
    {
        _bucket.Alpha = 1;
        _ = this.PopIn();
        TrackingHelper.TrackShow("level_end_paint_bucket");
    }

    public void Hide() => _ = this.ShrinkAndHide();

    /// <summary>Makes the bucket fly to the target and pour out its paint.</summary>
    public async Task PlayApplyAnimation(Element parent, Element target)
    {
        Feedback.Play("PaintBucket");
        Feedback.Play(HapticGroups.PaintbucketAppear);
        var flyer = new UiKit().Icon(GetBucketPicture(_colour), BucketSize * 1.6f);
        parent.Add(flyer);
        flyer.Object.Position = _bucket.Object.Position;
        _bucket.Alpha = 0;
        Hide();
        var end = target.Object.Position + new Vector3(0, 0.6f, 0);
        await flyer
            .JumpTo(end, FlightHeight / Camera.CanvasSize.Y * 10, FlightSeconds)
            .Ease(Ease.InOutQuad)
            .On(TimeSource.Unscaled);
        await flyer.RotateTo(-125, PouringSeconds).On(TimeSource.Unscaled);
        Feedback.Play(HapticGroups.Impact);
        _ = flyer.FadeTo(0, PouringSeconds).OnComplete(flyer.Object.Destroy);
    }

    void OnClicked() => Safely.Raise(Click);

    static Picture GetBucketPicture(Colour paint) =>
        Picture.GetOrMake($"Paint bucket {paint.ToHex()}", 100, 100, drawing =>
        {
            drawing.Stroke(
                Shape.Parse("M 18 34 A 32 30 0 0 1 82 34"),
                Palette.Ink.Lighter(0.3f),
                6
            );
            drawing.Fill(Shape.Parse("M 14 32 L 86 32 L 77 92 Q 50 100 23 92 Z"), "#C3CCE2");
            drawing.Fill(Shape.Parse("M 14 32 L 50 32 L 50 97 Q 34 96 23 92 Z"), "#E6EBF6");
            drawing.Fill(Shape.Ellipse(50, 32, 36, 11), paint.Darker(0.15f));
            drawing.Fill(Shape.Ellipse(50, 34, 30, 8), paint);
            drawing.Fill(Shape.Parse("M 60 36 H 78 V 58 A 9 9 0 0 1 60 58 Z"), paint);
        });
}
