using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>Banner in the match that appears when the player collects an object, and shows how many they have.</summary>
public sealed class CollectToWinHudView : GameplayNotificationView
{
    const float IconSize = 76;
    const float PanelWidth = 310;
    const float ShownSeconds = 2.2f;

    Element _panel = null!;
    Image _icon = null!;
    Label _count = null!;

    public static CollectToWinHudView Make(UiKit kit)
    {
        var view = New<CollectToWinHudView>("Collected");
        view._panel = kit.HorizontalPanel(
            PanelWidth,
            view._icon = kit.Icon(Icons.Gift, IconSize),
            view._count = kit.PlainText("", TextStyles.Strong with { Size = 52 }, 150)
        );
        view.SetSize(new(PanelWidth, IconSize + 56));
        view.Add(view._panel);
        return view;
    }

    /// <summary>Makes the collected object fly from the player to the banner, which then shows the new number.</summary>
    /// <param name="goal">Number of objects that brings the next reward.</param>
    public void ShowProgress(Picture collectibleIcon, int collectedCount, int goal)
    {
        _icon.Picture = collectibleIcon;
        if (!IsPlaying)
            _count.Text = $"{collectedCount - 1}/{goal}";
        Object.GetInParents<GameplayNotificationController>()!.Enqueue(this);
        FlyPictureFromPlayer(collectibleIcon, _icon, () =>
            _count.Text = $"{collectedCount}/{goal}"
        );
    }

    public override void Play()
    {
        base.Play();
        ShowPanelFor(ShownSeconds, _panel);
    }
}
