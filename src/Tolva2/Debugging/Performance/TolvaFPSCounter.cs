using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Shows the frame rate in a panel that can be dragged.</summary>
public sealed class TolvaFPSCounter(DraggableUI panel) : Component
{
    const int KeptAverages = 3;

    static TolvaFPSCounter? _instance;

    readonly float[] _lastThreeAvgFPS = new float[KeptAverages];
    readonly DraggableUI _panel = panel;

    int _frames;
    double _elapsed;
    int _averagedSeconds;

    public static bool Exists => _instance.IsAlive();

    /// <summary>Frame rate during the last full second.</summary>
    public float CurrentFPS { get; private set; }

    /// <summary>Average frame rate since the last reset.</summary>
    public float AverageFPS { get; private set; }

    /// <summary>The averages that the last three resets ended, the newest first.</summary>
    public IReadOnlyList<float> AverageFPSBeforeResets => _lastThreeAvgFPS;

    public static void Create()
    {
        if (Exists)
            return;
        var panel = DraggableUI.MakeWithCanvas("FPS", new(410, 220));
        _instance = panel.Object.Add(new TolvaFPSCounter(panel));
        panel.Add(
            new RaisedButton("Reset", new(200, 80), Palette.PlayerBlue, _instance.ResetAverageFPS)
                .With(new UiKit().PlainText("Reset", TextStyles.On(Palette.PlayerBlue, 36)))
                .On(ElementLayout.Bottom, y: -60)
        );
        _instance.ShowText();
    }

    public static void Remove()
    {
        _instance.AliveOrNull()?._panel.DestroyWithCanvas();
        _instance = null;
    }

    /// <summary>Stores the current average, and starts a new one.</summary>
    public void ResetAverageFPS()
    {
        _lastThreeAvgFPS.AsSpan(..^1).CopyTo(_lastThreeAvgFPS.AsSpan(1));
        _lastThreeAvgFPS[0] = AverageFPS;
        AverageFPS = 0;
        _averagedSeconds = 0;
        _frames = 0;
        _elapsed = 0;
        ShowText();
    }

    protected override void OnUpdate()
    {
        _frames++;
        _elapsed += Clock.RealDelta;
        if (_elapsed < 1)
            return;
        CurrentFPS = (float)(_frames / _elapsed);
        AverageFPS = (CurrentFPS + AverageFPS * _averagedSeconds) / (_averagedSeconds + 1);
        _averagedSeconds++;
        (_frames, _elapsed) = (0, 0);
        ShowText();
    }

    void ShowText() =>
        _panel.Text.Text =
            $"Current FPS: {CurrentFPS:F1}\nAvg FPS: {AverageFPS:F1}\n"
            + $"Last 3 Avg: {string.Join(", ", _lastThreeAvgFPS.Select(fps => $"{fps:F1}"))}";
}
