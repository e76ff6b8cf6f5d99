using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Says that a mission is done.</summary>
public sealed class MissionsNotificationView : GameplayNotificationView
{
    const float PanelWidth = 560;
    const float PanelHeight = 116;
    const float IconSize = 78;

    /// <summary>In a narrow window, the ranks of the match stand above it.</summary>
    const float Drop = 200;

    /// <summary>Until the next one may come.</summary>
    public const float Seconds = 2;

    Element _panel = null!;
    Image _icon = null!;
    Label _words = null!;

    public static MissionsNotificationView Make(Kit kit)
    {
        var view = New<MissionsNotificationView>("Mission Done");
        var words = Lettering.Strong with { Size = 32, Align = TextAlign.Start };
        view._panel = kit.Panel(
            PanelWidth,
            view._icon = kit.Icon(Icons.Check, IconSize),
            view._words = kit.Text("", words, PanelWidth - 2 * IconSize - 110, IconSize),
            kit.Icon(Icons.Check, IconSize)
        );
        view.SetSize(new(PanelWidth, Drop + PanelHeight));
        view.Add(view._panel.On(Placing.Bottom, y: PanelHeight / 2));
        return view;
    }

    public void Tell(Picture icon, string words) => (_icon.Picture, _words.Text) = (icon, words);

    public override void Play()
    {
        base.Play();
        ShowFor(Seconds, _panel);
    }
}
