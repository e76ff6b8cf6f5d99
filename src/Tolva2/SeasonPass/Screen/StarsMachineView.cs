using Tolva2.Audio;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>Stands at the end of the road, and turns what is left over into experience.</summary>
public sealed class StarsMachineView : Element
{
    public const float RowHeight = 320;

    const float TextWidth = 460;
    const int MostStars = 50;

    readonly CachedService<SeasonPassManager> _pass = new();

    Image _road = null!;
    Image _shell = null!;
    Label _words = null!;
    ProgressBar _bar = null!;
    RaisedButton _claim = null!;
    CurrencyLabel _gain = null!;

    /// <summary>Where the experience comes from.</summary>
    public Element Source => _claim;

    /// <param name="claim">Also says what is missing where there is nothing to claim.</param>
    public static StarsMachineView Make(Kit kit, float width, Action claim)
    {
        var view = New<StarsMachineView>("Machine");
        view._road = SeasonPassMilestoneView.MakeRoad(SeasonPassMilestoneView.Unbuilt, 0.4f);
        view.Add(view._road.At(Bottom));
        view._claim = kit.Button("Collect", Palette.Green, claim, 270, 140);
        view._claim.LockedClick += claim;
        (view._claim.ContentPanel.IsHorizontal, view._claim.ContentPanel.Spacing) = (false, 0);
        view._claim.With(view._gain = kit.CurrencyLabel(36));
        var title = TextStyles.Strong with { Size = 46 };
        view.Add(
            kit.HorizontalPanel(
                    width,
                    view._shell = kit.Icon(Icons.Star, 150),
                    kit.Column(
                        kit.Text("SeasonPass/stars_machine", title, TextWidth, 60),
                        view._words = kit.Text("", TextStyles.BodyText, TextWidth, 110),
                        view._bar = kit.ProgressBar("Shells", Palette.Gold, TextWidth, 62)
                    ),
                    view._claim
                )
                .On(Middle, y: 14)
        );
        return view;
    }

    public void SetData()
    {
        var pass = _pass.Get();
        _road.Picture = ControlPictures.Box(
            pass.IsRoadComplete ? Palette.Gold : SeasonPassMilestoneView.Unbuilt,
            0
        );
        _shell.Picture = SeasonViewConfig.ViewConfigForSeason(pass.Season).CurrencyIcon;
        LocalizationParametersController.SetParameter(
            "LAST_MILESTONE",
            $"{pass.Road.LastMilestone}"
        );
        _words.Text = LocalizationManager.GetTranslation("SeasonPass/stars_machine_explanation");
        _words.Object.IsActive = !pass.IsRoadComplete;
        _bar.Object.IsActive = pass.IsRoadComplete;
        _bar.SetFillFraction(pass.CurrentShare);
        _bar.Label.Text = $"{pass.CurrencyCount}/{pass.CurrentGoal}";
        var gain = pass.GetStarsRoadCumulatedGain();
        _claim.IsLocked = gain == 0;
        _gain.Show(
            gain > 0
                ? new(Currency.XP, gain)
                : pass.GetReward(pass.Road.LastMilestone + 1, premium: true).CurrencyReward
        );
    }

    /// <summary>The shells were turned into stars, which rise from the button.</summary>
    public void ShowGain(int gain)
    {
        Feedback.Play("XP_Fillbar");
        Feedback.Play(HapticGroups.Currency);
        SetData();
        FlyingPictures.SendBurst(
            Icons.Experience,
            Math.Min(gain, MostStars),
            _shell.Position,
            _claim,
            arrival =>
            {
                Feedback.Play("SkipIts_Counter");
                Feedback.Play(HapticGroups.Currency);
                if (arrival.IsFirst)
                    FlyingTextController.ShowExperienceGain(gain, _claim);
            }
        );
    }
}
