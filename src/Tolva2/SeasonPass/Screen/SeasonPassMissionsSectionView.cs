using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.SeasonPass;

/// <summary>The missions of a day, a week or half a season, with the time that is left for them.</summary>
public sealed class SeasonPassMissionsSectionView : Stack
{
    const float HeadHeight = 84;
    const float TimeWidth = 270;
    const float GlideSecondsOfParts = 0.2f;

    /// <summary>Between two shells that set out, and two cards that are turned over.</summary>
    const float Beat = 0.2f;

    /// <summary>New missions come when the old ones were seen to be paid.</summary>
    const float SecondsToRoundUp = 1.2f;

    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();

    SeasonPassScreenHeader _header = null!;
    SeasonMissionSection _section = null!;
    SeasonPassMissionView[] _cards = [];
    Counter _time = null!;
    Label _round = null!;
    Element _claims = null!;
    PressButton _claimAll = null!;

    static int Multiplier => FeatureManager.Configuration.SeasonPass.Config.MultiplyMissionReward;

    /// <param name="header">Where the shells fly.</param>
    public static SeasonPassMissionsSectionView Make(
        Kit kit,
        SeasonPassScreenHeader header,
        SeasonMissionSection section,
        float width
    )
    {
        var view = New<SeasonPassMissionsSectionView>($"{section.Periodicity}");
        (view._header, view._section) = (header, section);
        (view.Spacing, view.GlideSeconds) = (16, GlideSecondsOfParts);
        view.Add(view.MakeHead(kit, width));
        view.Add(view._claims = view.MakeClaims(kit));
        view._cards = new SeasonPassMissionView[section.Slots];
        for (var i = 0; i < view._cards.Length; i++)
            view.Add(view._cards[i] = SeasonPassMissionView.Make(kit, view, width));
        return view;
    }

    public void Setup()
    {
        if (_section.Periodicity == SeasonMissionPeriodicity.Daily)
            _missions.Get().LookForDailyMissionsRoundUp();
        for (var i = 0; i < _cards.Length; i++)
        {
            _cards[i].Object.IsActive = i < _section.Missions.Count;
            if (i < _section.Missions.Count)
                _cards[i].SetData(_section.Missions[i]);
        }
        _time.Label.Object.Get<TimerView>()!.Initialize(_section.NextRefresh, pulse: false);
        ShowClaims();
        ShowRound();
    }

    /// <summary>The same missions, as far as they are now.</summary>
    public void ShowProgress()
    {
        foreach (var card in _cards)
            if (card.Mission is { } mission)
                card.SetData(mission);
        ShowClaims();
    }

    internal void Claim(SeasonPassMissionView card) => Claim([card], multiplier: 1);

    Element MakeHead(Kit kit, float width)
    {
        var head = New<Element>("Head");
        head.SetSize(new(width, HeadHeight));
        var term = $"SeasonPass/missions_{_section.Name}";
        var style = Lettering.On(Palette.You, 46) with { Align = TextAlign.Start };
        head.Add(kit.Text(term, style, width - TimeWidth - 200, HeadHeight).At(new(0, 0.5f), 14));
        head.Add(_round = kit.Plain("", Lettering.Caption, 170).On(new(1, 0.5f), -TimeWidth - 95));
        head.Add(_time = kit.Counter("Time", Icons.Watch, TimeWidth).At(new(1, 0.5f)));
        _time.Label.Object.Add(new TimerView());
        return head.InReadingOrder();
    }

    /// <summary>All that is done can be had at once, or twice for a break.</summary>
    Element MakeClaims(Kit kit) =>
        kit.Row(
            _claimAll = kit.Button("CollectAll", Palette.Gain, () => ClaimAll(1), 430, 124),
            kit.Button("Multiply", Palette.Go, Multiply, 520, 124)
                .With(kit.Plain($"×{Multiplier}", Lettering.Strong with { Size = 50 }))
                .With(RvOrSkipitIconView.Make(kit, 72))
        );

    void Multiply() =>
        ServiceController
            .Get<ZandorHalvexWrapper>()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                {
                    if (isEarned)
                        ClaimAll(Multiplier);
                },
                Placement.season_pass_multiply_mission_reward,
                _claims
            );

    void ClaimAll(int multiplier) =>
        Claim(Array.FindAll(_cards, card => card.Mission is { IsClaimable: true }), multiplier);

    /// <summary>All are paid now, and seen one after another.</summary>
    void Claim(SeasonPassMissionView[] cards, int multiplier)
    {
        for (var i = 0; i < cards.Length; i++)
        {
            var reward = cards[i].Mission.Reward * multiplier;
            if (!_missions.Get().ClaimCompletedMission(cards[i].Mission, multiplier))
                continue;
            _header.Receive(reward, cards[i].Prize, _pass.Get(), i * Beat);
            cards[i].Tick();
        }
        ShowClaims();
        if (_section.Periodicity == SeasonMissionPeriodicity.Daily)
            Call.After(SecondsToRoundUp, LookForRoundUp, Pace.Unscaled, owner: this);
    }

    void LookForRoundUp()
    {
        if (!_missions.Get().LookForDailyMissionsRoundUp())
            return;
        for (var i = 0; i < _section.Missions.Count; i++)
        {
            var (card, mission) = (_cards[i], _section.Missions[i]);
            Call.After(i * Beat, () => card.TurnTo(mission), Pace.Unscaled, owner: card);
        }
        ShowRound();
        _ = _round.PopIn();
    }

    /// <summary>A single one is claimed on its card.</summary>
    void ShowClaims()
    {
        _claims.Object.IsActive = _section.ClaimableCount > 0;
        _claimAll.Object.IsActive = _section.ClaimableCount > 1;
    }

    /// <summary>From the second one on.</summary>
    void ShowRound()
    {
        var round = _missions.Get().DailyMissionsRound;
        _round.Object.IsActive =
            _section.Periodicity == SeasonMissionPeriodicity.Daily && round > 1;
        LocalizationParametersController.SetParameter("ROUND", $"{round}");
        _round.Text = LocalizationManager.GetTranslation("SeasonPass/round_counter");
    }
}
