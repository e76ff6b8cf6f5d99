using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>Banner in the match that appears when the player collects an object, and shows how many they have.</summary>
public sealed class CollectToWinHudView : GameplayNotificationView
{
    const float IconSize = 76;
    const float PanelWidth = 310;
    const float ShownSeconds = 2.2f;

    readonly Element _panel;
    readonly Image _icon;
    readonly Label _count;

    public CollectToWinHudView(UiKit kit)
        : base("Collected")
    {
        _panel = kit.HorizontalPanel(
            PanelWidth,
            _icon = kit.Icon(Icons.Gift, IconSize),
            _count = kit.PlainText("", TextStyles.Strong with { Size = 52 }, 150)
        );
        SetSize(new(PanelWidth, IconSize + 56));
        Add(_panel);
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
