using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Counts the frames of each second over everything else. The hand can put it elsewhere.</summary>
public sealed class TolvaFPSCounter : Component
{
    const int AboveAll = 100;
    const int KeptAverages = 3;

    static readonly Vector2 Size = new(410, 220);

    static TolvaFPSCounter? _instance;

    readonly float[] _lastThreeAvgFPS = new float[KeptAverages];

    Label _text = null!;
    int _frames;
    double _elapsed;
    int _windows;

    public static bool Exists => _instance.IsAlive();

    /// <summary>Of the last whole second.</summary>
    public float CurrentFPS { get; private set; }

    /// <summary>Since the last reset.</summary>
    public float AverageFPS { get; private set; }

    /// <summary>Of the times before the last resets, the newest first.</summary>
    public IReadOnlyList<float> LastThreeAvgFPS => _lastThreeAvgFPS;

    public static void Create()
    {
        if (Exists)
            return;
        var kit = new Kit();
        var canvas = Interface.AddCanvas("FPSCounterCanvas", order: AboveAll);
        _instance = canvas.Object.Add(new TolvaFPSCounter());
        var panel = Element.New<DraggableUI>("FPSBackground");
        panel.SetSize(Size);
        panel.Add(
            _instance._text = kit.Plain(
                "",
                Lettering.Figures with
                {
                    Size = 30,
                    Wraps = true,
                },
                Size.X
            )
        );
        _instance._text.Stretch(10);
        panel.Add(
            kit.Button("Reset", Palette.You, _instance.ResetAverageFPS, 200, 80)
                .On(Placing.Bottom, y: -60)
        );
        canvas.Add(panel.At(Placing.TopRight, -20, -20));
        Scenes.Keep(canvas.Object);
        _instance.ShowText();
    }

    public static void Remove()
    {
        _instance.OrNull()?.Object.Destroy();
        _instance = null;
    }

    /// <summary>Puts the present average aside, and begins a new one.</summary>
    public void ResetAverageFPS()
    {
        _lastThreeAvgFPS.AsSpan(..^1).CopyTo(_lastThreeAvgFPS.AsSpan(1));
        _lastThreeAvgFPS[0] = AverageFPS;
        (AverageFPS, _windows, _frames, _elapsed) = (0, 0, 0, 0);
        ShowText();
    }

    protected override void OnUpdate()
    {
        _frames++;
        _elapsed += Clock.RealDelta;
        if (_elapsed < 1)
            return;
        CurrentFPS = (float)(_frames / _elapsed);
        AverageFPS = (CurrentFPS + AverageFPS * _windows) / (_windows + 1);
        _windows++;
        (_frames, _elapsed) = (0, 0);
        ShowText();
    }

    void ShowText() =>
        _text.Text =
            $"Current FPS: {CurrentFPS:F1}\nAvg FPS: {AverageFPS:F1}\n"
            + $"Last 3 Avg: {string.Join(", ", _lastThreeAvgFPS.Select(fps => $"{fps:F1}"))}";
}
