using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Shows the missions of a day, a week or half a season, and the time until new ones come.</summary>
public sealed class SeasonPassMissionsSectionView : StackPanel
{
    const float CardGlideSeconds = 0.2f;

    /// <summary>Delay between the animations of two cards, if several missions are claimed or replaced at once.</summary>
    const float SecondsBetweenCards = 0.2f;

    /// <summary>Delay until new daily missions appear, so that the player first sees the shells of the old ones.</summary>
    const float SecondsBeforeNextRound = 1.2f;

    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();

    readonly SeasonPassScreenHeader _header;
    readonly SeasonMissionSection _section;
    readonly SeasonPassMissionView[] _cards;
    readonly Image _band;
    readonly PillLabel _time;
    readonly Label _roundLabel;
    readonly RaisedButton _multiplyButton;

    /// <summary>Buttons that claim all completed missions at once.</summary>
    readonly Element _claimRow;

    /// <summary>Makes the title and the empty cards. Call <see cref="Setup"/> to show the missions.</summary>
    /// <param name="header">The header, to which the shells of claimed missions fly.</param>
    public SeasonPassMissionsSectionView(
        UiKit kit,
        SeasonPassScreenHeader header,
        SeasonMissionSection section,
        float width
    )
        : base($"{section.Periodicity}")
    {
        (_header, _section) = (header, section);
        (Spacing, LayoutAnimationSeconds) = (12, CardGlideSeconds);
        var titleStyle = TextStyles.PlainOn(Palette.Ink, 44) with { Align = TextAlign.Start };
        var title = kit.Text($"SeasonPass/missions_{section.Name}", titleStyle, width / 2);
        title.FillsRemainingSpace = true;
        var titleRow = kit.Row(
                title,
                _roundLabel = kit.PlainText("", TextStyles.Caption),
                _time = kit.TimePill()
            )
            .FollowTextDirection();
        titleRow.ResizesToChildren = (false, true);
        titleRow.Width = width;
        titleRow.Padding = new(24, 0, 24, 0);
        _band = titleRow.AddBackground(ControlPictures.Pill(Palette.Ink, 76));
        _band.Object.SiblingIndex = 0;
        Add(titleRow);
        _multiplyButton = kit.Button("Multiply", Palette.PlayerBlue, Multiply, 400, 100)
            .With(kit.PlainText($"x{Multiplier}", TextStyles.Strong with { Size = 40 }))
            .With(RvOrSkipitIconView.MakeIcon(kit, 60));
        Add(
            _claimRow = kit.Row(
                kit.Button("CollectAll", Palette.Green, () => ClaimAllMissions(1), 500, 100),
                _multiplyButton
            )
        );
        _cards = new SeasonPassMissionView[section.MissionSlotCount];
        for (var i = 0; i < _cards.Length; i++)
            Add(_cards[i] = new SeasonPassMissionView(kit, this, width));
    }

    static int Multiplier => FeatureManager.Configuration.SeasonPass.Config.MultiplyMissionReward;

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
        var colour = SeasonViewConfig.ViewConfigForSeason(_pass.Get().Season).Shell;
        _band.Picture = ControlPictures.Pill(colour, 76);
        _time.StartCountdown(_section.NextRefreshTime);
        RefreshClaimButtons();
    }

    /// <summary>Updates the progress on the cards. Unlike <see cref="Setup"/>, this does not show new missions.</summary>
    public void RefreshMissions()
    {
        foreach (var card in _cards)
            if (card.Mission is { } mission)
                card.SetData(mission);
        RefreshClaimButtons();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _missions.Get().ClaimableMissionCountChanged += RefreshClaimButtons;
    }

    protected override void OnDisabled()
    {
        _missions.TryGet()?.ClaimableMissionCountChanged -= RefreshClaimButtons;
        base.OnDisabled();
    }

    internal void Claim(SeasonPassMissionView card) => Claim([card], multiplier: 1);

    void Multiply() =>
        ServiceController
            .Get<ZandorHalvexWrapper>()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                {
                    if (isEarned)
                        ClaimAllMissions(Multiplier);
                },
                Placement.season_pass_multiply_mission_reward,
                _multiplyButton
            );

    void ClaimAllMissions(int rewardMultiplier) =>
        Claim(
            Array.FindAll(_cards, card => card.Mission is { IsClaimable: true }),
            rewardMultiplier
        );

    /// <summary>Claims all given missions at once. Their animations follow one after the other.</summary>
    void Claim(SeasonPassMissionView[] cards, int multiplier)
    {
        var paid = new List<(SeasonPassMissionView Card, int Reward)>();
        foreach (var card in cards)
        {
            // Reads the reward first, because claiming the mission deletes it.
            var reward = card.Mission.Reward * multiplier;
            if (_missions.Get().ClaimCompletedMission(card.Mission, multiplier))
                paid.Add((card, reward));
        }
        RefreshClaimButtons();
        Show(paid, multiplier).Forget();
    }

    async Task Show(List<(SeasonPassMissionView Card, int Reward)> paid, int multiplier)
    {
        if (multiplier > 1)
            await Task.WhenAll(paid.Select(claim => claim.Card.Multiply(multiplier, claim.Reward)));
        for (var i = 0; i < paid.Count; i++)
        {
            var card = paid[i].Card;
            _header.Receive(paid[i].Reward, card.Prize, _pass.Get(), i * SecondsBetweenCards);
            DelayedCall.After(
                i * SecondsBetweenCards,
                card.AnimateClaim,
                TimeSource.Unscaled,
                owner: card
            );
        }
        if (_section.Periodicity == SeasonMissionPeriodicity.Daily)
            DelayedCall.After(
                SecondsBeforeNextRound,
                TryStartNextMissionRound,
                TimeSource.Unscaled,
                owner: this
            );
    }

    void TryStartNextMissionRound()
    {
        if (!_missions.Get().LookForDailyMissionsRoundUp())
            return;
        if (!IsActiveAndEnabled)
        {
            // The player has left the screen, so the new missions appear without animation and sound.
            Setup();
            return;
        }
        for (var i = 0; i < _section.Missions.Count; i++)
        {
            var (card, mission) = (_cards[i], _section.Missions[i]);
            DelayedCall.After(
                i * SecondsBetweenCards,
                () => card.FlipToMission(mission),
                TimeSource.Unscaled,
                owner: card
            );
        }
        DelayedCall.After(
            _section.Missions.Count * SecondsBetweenCards,
            PopInMissionRoundLabel,
            TimeSource.Unscaled,
            owner: this
        );
    }

    void PopInMissionRoundLabel()
    {
        RefreshMissionRoundLabel();
        _ = _roundLabel.PopIn();
        Feedback.Play("WorldLeaguePlayers");
        Feedback.Play(HapticGroups.UiSmallImpact);
    }

    void RefreshClaimButtons()
    {
        _claimRow.Object.IsActive = _section.ClaimableMissionCount > 0;
        RefreshMissionRoundLabel();
    }

    /// <summary>Shows a text such as "Round 2" if the player has claimed all daily missions and got new ones today.</summary>
    void RefreshMissionRoundLabel()
    {
        var round = _missions.Get().DailyMissionsRound;
        _roundLabel.Object.IsActive =
            _section.Periodicity == SeasonMissionPeriodicity.Daily && round > 1;
        LocalizationParametersController.SetParameter("ROUND", $"{round}");
        _roundLabel.Text = LocalizationManager.GetTranslation("SeasonPass/round_counter");
    }
}
