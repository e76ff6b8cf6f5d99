using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>Notification in a match: shows the player's keys for a few seconds when they find a new one.</summary>
public sealed class GameplayChestroomView : GameplayNotificationView
{
    const float KeySize = 64;
    const float PanelWidth = 268;
    const float ShownSeconds = 3;

    static readonly Colour MissingKeyColour = Palette.Ink.WithAlpha(0.2f);

    readonly Image[] _keys = new Image[ChestroomController.KeysNeededToOpen];
    readonly StackPanel _panel;

    public GameplayChestroomView(UiKit kit)
        : base("Keys")
    {
        for (var i = 0; i < _keys.Length; i++)
            _keys[i] = kit.Icon(Icons.Key, KeySize);
        _panel = kit.HorizontalPanel(PanelWidth, [.. _keys]);
        SetSize(new(PanelWidth, KeySize + 56));
        Add(_panel);
    }

    static ChestroomController Chestroom => ServiceController.Get<ChestroomController>();

    public override void Activate() => Chestroom.OnKeyCollected += RequestPlay;

    public override void Deactivate()
    {
        Chestroom.OnKeyCollected -= RequestPlay;
        base.Deactivate();
    }

    public override void Play()
    {
        base.Play();
        var count = Math.Clamp(Chestroom.KeysCount, 1, _keys.Length);
        for (var i = 0; i < _keys.Length; i++)
            _keys[i].Tint = i < count - 1 ? Colour.White : MissingKeyColour;
        ShowPanelFor(ShownSeconds, _panel);
        var key = _keys[count - 1];
        FlyPictureFromPlayer(Icons.Key, key, () => Light(key));
    }

    /// <summary>Colours the key that was just found. The last key that the chest room needs also throws confetti.</summary>
    void Light(Image key)
    {
        key.Tint = Colour.White;
        if (key == _keys[^1])
            key.ThrowConfetti();
    }

    void RequestPlay() => Object.GetInParents<GameplayNotificationController>()?.Enqueue(this);
}
