using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>
/// Panel behind the prizes after a match. The player's character looks over its upper edge, unless the flag of a conquered
/// country is there.
/// </summary>
public sealed class JourneyLevelEndRewardView : Element
{
    const float MascotSize = 190;
    const float FadeSeconds = 0.3f;
    const float PeekDelay = 0.2f;
    const float PeekSeconds = 0.35f;

    /// <summary>How much of the character is hidden behind the panel, in canvas units.</summary>
    const float HiddenHeight = 55;

    static readonly Vector2 PanelSize = new(1010, 280);

    readonly Image _mascot;

    public JourneyLevelEndRewardView(UiKit kit)
        : base("Reward")
    {
        SetSize(PanelSize);
        Add(_mascot = kit.Icon(Icons.Crown, MascotSize));
        this.AddBackground(ControlPictures.Panel(Palette.PlayerBlue.Lighter(0.25f), 60));
        Object.IsActive = false;
    }

    public void Show(SkinModel skin, bool hasMascot)
    {
        Object.IsActive = true;
        Alpha = 0;
        this.FadeTo(1, FadeSeconds);
        _mascot.Object.IsActive = hasMascot;
        _mascot.Picture = skin.Icon;
        _mascot.On(Top, y: -MascotSize);
        _mascot
            .GlideTo(new(0, MascotSize / 2 - HiddenHeight), PeekSeconds)
            .Ease(Ease.OutBack)
            .Delay(PeekDelay);
    }
}
