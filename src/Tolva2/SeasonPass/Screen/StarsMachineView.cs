using Tolva2.Audio;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>The machine at the end of the season road. It exchanges shells for experience after the last milestone.</summary>
public sealed class StarsMachineView : Element
{
    public const float RowHeight = 320;

    const float TextWidth = 460;
    const int MaxFlyingStars = 50;

    readonly CachedService<SeasonPassManager> _pass = new();

    readonly Image _road;
    readonly Image _shell;
    readonly Label _explanation;
    readonly ProgressBar _bar;
    readonly RaisedButton _claimButton;
    readonly CurrencyLabel _gain;

    /// <summary>Makes the machine. Call <see cref="SetData"/> to show the player's progress on it.</summary>
    /// <param name="onClick">Called on each click on the button, even if there is nothing to claim yet.</param>
    public StarsMachineView(UiKit kit, float width, Action onClick)
        : base("Machine")
    {
        Add(_road = SeasonPassMilestoneView.MakeRoad(SeasonPassMilestoneView.UnreachedRoadColour));
        _claimButton = kit.Button("Collect", Palette.Green, onClick, 270, 140);
        _claimButton.Object.Name = "ExchangeShells";
        _claimButton.LockedClick += onClick;
        _claimButton.ContentPanel.IsHorizontal = false;
        _claimButton.ContentPanel.Spacing = 0;
        _claimButton.With(_gain = kit.CurrencyLabel(36));
        var title = TextStyles.Strong with { Size = 46 };
        Add(
            kit.HorizontalPanel(
                    width,
                    _shell = kit.Icon(Icons.Star, 150),
                    kit.Column(
                        kit.Text("SeasonPass/stars_machine", title, TextWidth, 60),
                        _explanation = kit.Text("", TextStyles.BodyText, TextWidth, 110),
                        _bar = kit.ProgressBar("Shells", Palette.Gold, TextWidth, 62)
                    ),
                    _claimButton
                )
                .On(Middle, y: 14)
        );
    }

    /// <summary>Element at which the animation of the experience starts.</summary>
    public Element Source => _claimButton;

    public void SetData()
    {
        var pass = _pass.Get();
        _road.Picture = ControlPictures.RoundedBox(
            pass.IsRoadComplete ? Palette.Gold : SeasonPassMilestoneView.UnreachedRoadColour,
            0
        );
        _shell.Picture = SeasonViewConfig.ViewConfigForSeason(pass.Season).CurrencyIcon;
        LocalizationParametersController.SetParameter(
            "LAST_MILESTONE",
            $"{pass.Road.LastMilestone}"
        );
        _explanation.Text = LocalizationManager.GetTranslation(
            "SeasonPass/stars_machine_explanation"
        );
        _explanation.Object.IsActive = !pass.IsRoadComplete;
        _bar.Object.IsActive = pass.IsRoadComplete;
        _bar.SetFillFraction(pass.NextMilestoneFraction);
        _bar.Label.Text = $"{pass.CurrencyCount}/{pass.NextMilestoneGoal}";
        var gain = pass.GetStarsRoadCumulatedGain();
        _claimButton.IsLocked = gain == 0;
        _gain.Show(
            gain > 0
                ? new(Currency.XP, gain)
                : pass.GetReward(pass.Road.LastMilestone + 1, premium: true).CurrencyReward
        );
    }

    /// <summary>Makes stars, which stand for the experience, fly from the shell to the button.</summary>
    public void AnimateExperienceGain(int experience)
    {
        Feedback.Play("XP_Fillbar");
        Feedback.Play(HapticGroups.Currency);
        SetData();
        FlyingPictures.SendBurst(
            Icons.Experience,
            Math.Min(experience, MaxFlyingStars),
            _shell.Position,
            _claimButton,
            arrival =>
            {
                Feedback.Play("SkipIts_Counter");
                Feedback.Play(HapticGroups.Currency);
                if (arrival.IsFirst)
                    FlyingTextController.ShowExperienceGain(experience, _claimButton);
            }
        );
    }
}
