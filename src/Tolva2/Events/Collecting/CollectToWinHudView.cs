using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>How much was collected, for a moment after each thing, which flies there.</summary>
public sealed class CollectToWinHudView : GameplayNotificationView
{
    const float ThingSize = 76;
    const float PanelWidth = 310;
    const float ShownSeconds = 2.2f;

    Element _panel = null!;
    Image _thing = null!;
    Label _count = null!;

    public static CollectToWinHudView Make(Kit kit)
    {
        var view = New<CollectToWinHudView>("Collected");
        view._panel = kit.HorizontalPanel(
            PanelWidth,
            view._thing = kit.Icon(Icons.Gift, ThingSize),
            view._count = kit.PlainText("", TextStyles.Strong with { Size = 52 }, 150)
        );
        view.SetSize(new(PanelWidth, ThingSize + 56));
        view.Add(view._panel);
        return view;
    }

    /// <param name="goal">Where the next reward waits.</param>
    public void Tell(Picture thing, int count, int goal)
    {
        _thing.Picture = thing;
        if (!IsPlaying)
            _count.Text = $"{count - 1}/{goal}";
        Object.GetInParents<GameplayNotificationController>()!.Enqueue(this);
        FlyPictureFromPlayer(thing, _thing, () => _count.Text = $"{count}/{goal}");
    }

    public override void Play()
    {
        base.Play();
        ShowPanelFor(ShownSeconds, _panel);
    }
}
