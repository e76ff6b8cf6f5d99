using System.Globalization;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.SeasonPass;

/// <summary>The face of the season with its name, the time that is left, the way to the next milestone, and the best prize.</summary>
public sealed class SeasonPassScreenHeader : Element
{
    const float TextWidth = 430;
    const float BarWidth = 500;
    const float MilestoneSize = 104;
    const float PrizeSize = 124;
    const float FillSeconds = 0.6f;
    const int MostShells = 50;

    /// <summary>Grows with the header.</summary>
    Element _scene = null!;
    Image _background = null!;
    Label _name = null!;
    Counter _time = null!;
    Element _explain = null!;
    Element _gauge = null!;
    Image _shell = null!;
    Bar _bar = null!;
    Image _milestone = null!;
    Label _number = null!;
    Image _prize = null!;
    Label _lastMilestone = null!;
    Label _end = null!;

    /// <summary>The milestone that the gauge leads to, as it is seen.</summary>
    int _shownMilestone;

    /// <param name="explain">Opens the page that tells how all this works.</param>
    public static SeasonPassScreenHeader Make(Kit kit, Action explain)
    {
        var header = New<SeasonPassScreenHeader>("Season");
        var size = SeasonViewConfig.SceneSize;
        header.Add(header._scene = kit.Layers());
        header._scene.SetSize(size);
        var scene = header._scene;
        scene.Add(header._background = New<Image>("Scene"));
        header._background.Stretch();
        var small = Lettering.Headline with
        {
            Size = 48,
            OutlineWidth = 14,
            Align = TextAlign.Left,
        };
        var large = Lettering.Headline with { Size = 92, Align = TextAlign.Left };
        scene.Add(kit.Text("SeasonPass/season", small, TextWidth, 70).At(TopLeft, 48, -40));
        scene.Add(header._name = kit.Text("", large, TextWidth, 120).At(TopLeft, 44, -100));
        scene.Add(header._time = kit.Counter("Time", Icons.Watch, 280).At(TopLeft, 48, -236));
        header._time.Label.Object.Add(new TimerView());
        scene.Add(
            header._explain = PressButton
                .Make<PressButton>("Explain", new(84), Palette.You, explain)
                .With(kit.Plain("?", Lettering.Strong with { Size = 54 }))
                .At(TopRight, -26, -26)
        );
        scene.Add(header._gauge = header.MakeGauge(kit).On(Bottom, y: 86));
        scene.Add(
            header._end = kit.Text("", Lettering.Headline with { Size = 64 }, size.X - 100, 100)
                .On(Bottom, y: 86)
        );
        header.SetSize(size);
        return header;
    }

    /// <summary>What is true now, at once.</summary>
    public void Show(SeasonPassManager pass)
    {
        var look = SeasonViewConfig.ViewConfigForSeason(pass.Season);
        _background.Picture = look.Background;
        _shell.Picture = look.CurrencyIcon;
        _milestone.Picture = Surface.Frame(look.Shell, MilestoneSize / 2 - 8);
        _name.Text = NameOf(pass.Season);
        _prize.Picture = Kit.IconOf(pass.Road.GetMainReward(pass.Season).CurrencyReward);
        _lastMilestone.Text = $"{pass.Road.LastMilestone}";
        foreach (var part in (ReadOnlySpan<Element>)[_gauge, _time, _explain])
            part.Object.IsActive = !pass.PendingSeasonEnding;
        _end.Object.IsActive = pass.PendingSeasonEnding;
        LocalizationParametersController.SetParameter("STEP", $"{pass.NextMilestone - 1}");
        _end.Text = LocalizationManager.GetTranslation("SeasonPass/step_reached");
        _time.Label.Object.Get<TimerView>()!.Initialize(pass.CurrentSeasonEnd, pulse: false);
        Tweens.Kill(_bar);
        ShowGoal(pass);
        _bar.SetShare(pass.CurrentShare);
    }

    /// <summary>What a mission has brought flies in, and then fills the gauge.</summary>
    public void Receive(int count, Element from, SeasonPassManager pass, float delay = 0) =>
        Flights.Burst(
            _shell.Picture!,
            Math.Min(count, MostShells),
            from.Position,
            _shell,
            arrival =>
            {
                Feedback.Play("Coin_Counter");
                Tweens.Kill(_shell, complete: true);
                _ = _shell.Punch(0.25f, seconds: 0.2f).On(Pace.Unscaled);
                if (arrival.IsFirst)
                    Follow(pass);
            },
            delay
        );

    /// <summary>Fills to where the player is; for milestones that were passed it fills up first, and begins anew.</summary>
    public void Follow(SeasonPassManager pass)
    {
        if (pass.NextMilestone == _shownMilestone)
        {
            ShowGoal(pass);
            _bar.FillTo(pass.CurrentShare, FillSeconds);
            return;
        }
        _bar.FillTo(1, FillSeconds)
            .OnComplete(() =>
            {
                _bar.SetShare(0);
                ShowGoal(pass);
                _milestone.PopIn();
                Feedback.Play("Checkmark");
                _bar.FillTo(pass.CurrentShare, FillSeconds);
            });
    }

    internal static string NameOf(Season season) =>
        LocalizationManager.GetTranslation(
            string.Create(CultureInfo.InvariantCulture, $"SeasonPass/season_{season.Index:00}")
        );

    protected override void OnResized()
    {
        if (_scene is not null)
            _scene.Object.LocalScale = new(Width / SeasonViewConfig.SceneSize.X);
    }

    Element MakeGauge(Kit kit)
    {
        _milestone = New<Image>("Next Milestone");
        _milestone.SetSize(new(MilestoneSize));
        _milestone.Add(_number = kit.Plain("", Lettering.Figures with { Size = 48 }, 90));
        _number.AnchoredPosition = new(0, Surface.ButtonSide / 2);
        var gauge = kit.Row(
            _shell = kit.Icon(Icons.Star, 112),
            _bar = kit.Bar("Shells", Palette.Gold, BarWidth, 72),
            _milestone,
            _prize = kit.Icon(Icons.Gift, PrizeSize)
        );
        _prize.Add(
            _lastMilestone = kit.Plain("", Lettering.On(Palette.Ink, 44), PrizeSize)
                .On(Bottom, y: 24)
        );
        gauge.Spacing = 16;
        return gauge;
    }

    void ShowGoal(SeasonPassManager pass)
    {
        _shownMilestone = pass.NextMilestone;
        _prize.Object.IsActive = !pass.IsRoadComplete;
        _number.Text = $"{pass.NextMilestone}";
        _bar.Label.Text = $"{pass.CurrencyCount}/{pass.CurrentGoal}";
    }
}
