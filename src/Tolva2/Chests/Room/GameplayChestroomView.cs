using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>
/// Notification in a match: shows the player's keys for a few seconds when they find a new one, and says what keys are for.
/// </summary>
public sealed class GameplayChestroomView : GameplayNotificationView
{
    const float KeySize = 64;

    /// <summary>In a narrow window, the panel just fits between the leaderboard and the counters.</summary>
    const float PanelWidth = 300;
    const float TextWidth = 248;

    /// <summary>Height of the area for the text, which has two lines in many languages.</summary>
    const float TextHeight = 72;
    const float Spacing = 8;
    const float ShownSeconds = 3;

    static readonly Colour MissingKeyColour = Palette.Ink.WithAlpha(0.2f);
    static readonly TextStyle TextStyle = TextStyles.Strong with { Size = 30, MinFontSize = 22 };

    readonly Image[] _keys = new Image[ChestroomController.KeysNeededToOpen];
    readonly StackPanel _panel;

    public GameplayChestroomView(UiKit kit)
        : base("Keys")
    {
        for (var i = 0; i < _keys.Length; i++)
            _keys[i] = kit.Icon(Icons.Key, KeySize);
        var content = kit.Column(
            kit.Row([.. _keys]),
            kit.Text("KeysOpenChests", TextStyle, TextWidth, TextHeight)
        );
        content.Spacing = Spacing;
        _panel = kit.HorizontalPanel(PanelWidth, content);
        _panel.Padding = _panel.Padding with { Left = 0, Right = 0 };
        SetSize(new(PanelWidth, KeySize + Spacing + TextHeight + 56));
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
