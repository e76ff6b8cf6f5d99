using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.SeasonPass;

/// <summary>The way from the home screen into the season: its snail, how far the player is, and how long it lasts.</summary>
public sealed class SeasonPassMainMenuButton : PressButton
{
    const float ButtonWidth = 176;
    const float BodyHeight = 150;
    const float FaceSize = 140;
    const float BarHeight = 50;
    const float TimeHeight = 44;

    Image _snail = null!;
    Bar _bar = null!;
    Label _time = null!;
    NavBarNotificationView _badge = null!;

    protected override Picture Look => Surface.Button(Colour, BodyHeight, IsPressed);

    public static SeasonPassMainMenuButton Make(Kit kit, Action click)
    {
        var size = new Vector2(ButtonWidth, BodyHeight + BarHeight / 2 + TimeHeight);
        var button = Make<SeasonPassMainMenuButton>("SeasonPass", size, Palette.You, click);
        button.Body.Stretch(new(0, 0, 0, BarHeight / 2 + TimeHeight));
        button.Face.Padding = new(0, 0, 0, BarHeight + TimeHeight);
        button.With(button._snail = kit.Icon(Icons.Star, FaceSize));
        var time = kit.Icon(Surface.Pill(Palette.Ink, TimeHeight + 10), TimeHeight + 10);
        time.SetSize(new(ButtonWidth - 20, TimeHeight + 10));
        time.Add(
            button._time = kit.Plain("", Lettering.Figures with { Size = 28 }, ButtonWidth - 40)
        );
        button._time.AnchoredPosition = new(0, -5);
        button._time.Object.Add(new TimerView());
        button.Add(time.At(Bottom));
        button.Add(button._bar = kit.Bar("Shells", Palette.Gold, ButtonWidth + 8, BarHeight));
        button._bar.At(Bottom, y: TimeHeight);
        button.Add(button._badge = NavBarNotificationView.Make(kit));
        return button;
    }

    /// <param name="claimable">How many things wait to be taken.</param>
    public void Show(SeasonPassManager pass, int claimable)
    {
        var look = SeasonViewConfig.ViewConfigForSeason(pass.Season);
        _snail.Picture = look.Face;
        Colour = claimable > 0 ? Palette.Gain : look.Hills[0];
        _bar.SetShare(pass.CurrentShare);
        _bar.Label.Text = $"{pass.NextMilestone}";
        _time.Object.Get<TimerView>()!.Initialize(pass.CurrentSeasonEnd, pulse: false);
        _badge.SetCount(claimable, max: 100);
        _badge.Set(claimable > 0, NotificationIconType.Default);
    }

    /// <summary>The picture has its size already.</summary>
    protected override void Arrange() { }
}
