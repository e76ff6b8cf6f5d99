using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Newer look of the revive popup, in which the heart itself empties from top to bottom as a countdown.</summary>
public sealed class RevivePopupViewV2() : RevivePopupView(MakeCountdown(new()))
{
    const float HeartSize = 200;

    /// <summary>Height of the heart's lower tip within its picture, as a fraction of the picture's height.</summary>
    const float Tip = 0.08f;

    /// <summary>Height of the heart's upper edge within its picture, as a fraction of the picture's height.</summary>
    const float Top = 0.95f;

    const float EdgeHeight = 8;

    static readonly Colour Empty = Palette.Ink.WithAlpha(0.25f);

    static (ProgressRing Gauge, Image Heart, Image Pulse) MakeCountdown(UiKit kit)
    {
        var pulse = kit.Icon(Icons.Heart, HeartSize);
        var heart = kit.Icon(Icons.Heart, HeartSize);
        heart.Tint = Empty;
        var fill = kit.Icon(Icons.Heart, HeartSize);
        fill.Fill = Image.FillDirection.FromBottom;
        var gauge = new ProgressRing(fill, "Heart") { FillAmountRange = (Tip, Top) };
        gauge.SetSize(new(HeartSize));
        gauge.Add(pulse);
        gauge.Add(heart);
        heart.Add(fill);
        var inside = kit.Icon(Icons.Heart, HeartSize);
        inside.MasksChildren = true;
        var edge = inside.Add(kit.Icon(ControlPictures.RoundedBox(Colour.White, 0), HeartSize));
        edge.SetSize(new(HeartSize, EdgeHeight));
        edge.Object.Add(new FillEdge(edge, fill));
        heart.Add(inside);
        return (gauge, heart, pulse);
    }

    /// <summary>Moves a line with the upper edge of the part that is still filled.</summary>
    sealed class FillEdge(Image line, Image fill) : Component
    {
        protected override void OnUpdate() =>
            line.On(ElementLayout.Bottom, y: fill.FillAmount * HeartSize);
    }
}
