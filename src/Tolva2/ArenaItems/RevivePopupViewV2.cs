using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Newer look of the revive popup, in which the heart itself empties from top to bottom as a countdown.</summary>
public sealed class RevivePopupViewV2 : RevivePopupView
{
    const float HeartSize = 400;

    /// <summary>Height of the heart's lower tip within its picture, as a fraction of the picture's height.</summary>
    const float Tip = 0.08f;

    /// <summary>Height of the heart's upper edge within its picture, as a fraction of the picture's height.</summary>
    const float Top = 0.95f;

    const float EdgeHeight = 12;

    static readonly Colour Empty = Palette.Ink.WithAlpha(0.25f);

    ProgressRing _time = null!;
    Image _edge = null!;

    protected override ProgressRing MakeCountdownRing(UiKit kit, Image heartPulse, Image heart)
    {
        heartPulse.SetSize(new(HeartSize));
        heart.SetSize(new(HeartSize));
        heart.Tint = Empty;
        var fill = kit.Icon(Icons.Heart, HeartSize);
        fill.Fill = Image.FillDirection.FromBottom;
        _time = new ProgressRing(fill, "Heart") { FillAmountRange = (Tip, Top) };
        _time.SetSize(new(HeartSize));
        _time.Add(heartPulse);
        _time.Add(heart);
        heart.Add(fill);
        var inside = kit.Icon(Icons.Heart, HeartSize);
        inside.MasksChildren = true;
        inside.Add(_edge = kit.Icon(ControlPictures.RoundedBox(Colour.White, 0), HeartSize));
        _edge.SetSize(new(HeartSize, EdgeHeight));
        heart.Add(inside);
        return _time;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _edge.On(ElementLayout.Bottom, y: _time.Fill.FillAmount * HeartSize);
    }
}
