using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A small text that pops up, rises and shrinks away.</summary>
public sealed class GameplayFlyingTextView : Element
{
    const float Rise = 200;
    const float HighRise = 350;
    const float RiseSeconds = 1.5f;
    const float PopSeconds = 0.3f;
    const float ShrinkSeconds = 0.18f;
    const float Seconds = 1.5f;
    const float TimeSeconds = 1.8f;
    const float ReadingSeconds = 0.5f;
    const float SubtleScale = 0.75f;
    const float TimeScale = 1.3f;

    /// <summary>From the upper edge they rise farther and are gone sooner, to leave room for the headlines.</summary>
    const float RepositionedRise = 100;
    const float RepositionedSeconds = 0.7f;

    static readonly TextStyle Style = new()
    {
        Size = 50,
        OutlineColour = Palette.Ink,
        OutlineWidth = 13,
        OutlineExtrusion = 4,
        Wraps = false,
    };

    Label _text = null!;
    Sequence? _moveSequence;
    FlyingTextData? _data;
    float _startTime;

    public bool IsRunning => _text.Object.IsActive;

    /// <summary>What it tells, while nobody can have read that yet.</summary>
    public FlyingTextData? UnreadData =>
        IsRunning && Clock.Time - _startTime < ReadingSeconds ? _data : null;

    public static GameplayFlyingTextView Make(UiKit kit)
    {
        var view = New<GameplayFlyingTextView>("Flying Text");
        view._text = kit.Text("", Style);
        view.Add(view._text);
        view.Stop();
        return view;
    }

    /// <summary>Starts from a place on the canvas.</summary>
    public void StartFlying(FlyingTextData data, Vector2 startPosition, bool startsAtTop)
    {
        var isTime = data.Type == GameplayFlyingTextType.Time;
        var scale =
            data.IsSubtle ? SubtleScale
            : isTime ? TimeScale
            : 1;
        var rise = isTime ? HighRise : Rise;
        var seconds = isTime ? TimeSeconds : Seconds;
        if (startsAtTop)
            (rise, seconds) = (rise + RepositionedRise, RepositionedSeconds);

        (_data, _startTime) = (data, Clock.Time);
        _moveSequence?.Kill();
        Position = UserInterface.CanvasToWorld(startPosition);
        (_text.Text, _text.Style) = (data.Text, Style with { Colour = data.Color });
        _text.AnchoredPosition = Vector2.Zero;
        _text.Object.LocalScale = Vector3.Zero;
        _text.Object.IsActive = true;
        _moveSequence = Tweens
            .Sequence()
            .Append(
                Tweens
                    .FromTo(0, rise, RiseSeconds, y => _text.AnchoredPosition = new(0, y))
                    .Ease(Ease.Linear)
            )
            .Join(_text.ScaleTo(scale, PopSeconds, Ease.OutBack))
            .Insert(seconds - ShrinkSeconds, _text.ScaleTo(0, ShrinkSeconds, Ease.InBack))
            .WithTarget(this)
            .OnComplete(Stop);
    }

    public void Stop()
    {
        _moveSequence?.Kill();
        _text.Object.IsActive = false;
    }
}
