using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>The keys that the player has, for a moment after each new one, which flies there from where it lay.</summary>
public sealed class GameplayChestroomView : GameplayNotificationView
{
    const float KeySize = 64;
    const float PanelWidth = 268;
    const float ShownSeconds = 2.8f;
    const float LeaveSeconds = 0.2f;

    static readonly Colour Missing = Palette.Ink.WithAlpha(0.2f);

    readonly Image[] _keys = new Image[ChestroomController.KeysNeededToOpen];
    Element _panel = null!;
    Routine? _showing;

    static ChestroomController? Room => ServiceController.TryGet<ChestroomController>();

    public static GameplayChestroomView Make(Kit kit)
    {
        var view = New<GameplayChestroomView>("Keys");
        for (var i = 0; i < view._keys.Length; i++)
            view._keys[i] = kit.Icon(Icons.Key, KeySize);
        view._panel = kit.Panel(PanelWidth, [.. view._keys]);
        view.SetSize(new(PanelWidth, KeySize + 56));
        view.Add(view._panel);
        return view;
    }

    public override void Activate() => Room?.OnKeyCollected += RequestPlay;

    public override void Deactivate()
    {
        Room?.OnKeyCollected -= RequestPlay;
        _showing?.Stop();
        OnComplete();
    }

    public override void Play()
    {
        base.Play();
        var count = Math.Clamp(Room?.KeysCount ?? 0, 1, _keys.Length);
        for (var i = 0; i < _keys.Length; i++)
            _keys[i].Tint = i < count - 1 ? Colour.White : Missing;
        _panel.PopIn();
        FlyTo(_keys[count - 1]);
        _showing?.Stop();
        _showing = StartRoutine(LeaveLater());
    }

    void RequestPlay() => Object.GetAbove<GameplayNotificationController>()?.Enqueue(this);

    /// <summary>With the last one, the room is ready.</summary>
    void FlyTo(Image key)
    {
        var player = ServiceController.Get<GameplayController>()!.MainPlayer!;
        var camera = ServiceController.Get<MainCameraController>()!.Camera;
        var from = Interface.ToWorld(camera.ToScreen(player.Position));
        Flights.Burst(Icons.Key, 1, from, key, _ =>
        {
            key.Tint = Colour.White;
            key.Punch(0.3f, 0.35f).On(Pace.Unscaled);
            if (key == _keys[^1])
                key.ThrowConfetti();
        });
    }

    IEnumerator<Wait> LeaveLater()
    {
        yield return Wait.Seconds(ShownSeconds);
        _panel.PopOut(LeaveSeconds);
        yield return Wait.Seconds(LeaveSeconds);
        OnComplete();
    }
}
