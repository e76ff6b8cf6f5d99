using System.Diagnostics.CodeAnalysis;
using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>Shows the missions of a day, a week or half a season, and the time until new ones come.</summary>
public sealed class SeasonPassMissionsSectionView : StackPanel
{
    const float TitleRowHeight = 72;
    const float TitleMargin = 32;
    const float TimeWidth = 270;
    const float ClaimAllWidth = 560;
    const float ClaimWidth = 400;
    const float ClaimHeight = 86;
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
    readonly Element _titleRow;
    Image _band;
    Label _title;
    PillLabel _time;
    Label _roundLabel;
    RaisedButton _claimAllButton;
    RaisedButton _multiplyButton;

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
        Add(_titleRow = BuildTitleRow(kit, width));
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
        _time.StartCountdown(_section.NextRefreshTime);
        var colour = SeasonViewConfig.ViewConfigForSeason(_pass.Get().Season).Theme.Bottom;
        _band.Picture = ControlPictures.Panel(colour, TitleRowHeight / 3);
        _title.Style = TextStyles.On(colour, _title.Style.Size) with { Align = TextAlign.Start };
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

    /// <summary>
    /// Builds the row with the title and the time left. It also has buttons to claim all completed missions at once, or to
    /// multiply their rewards by waiting a few seconds.
    /// </summary>
    [MemberNotNull(
        nameof(_band),
        nameof(_title),
        nameof(_time),
        nameof(_roundLabel),
        nameof(_claimAllButton),
        nameof(_multiplyButton)
    )]
    Element BuildTitleRow(UiKit kit, float width)
    {
        var row = new Element("Head");
        row.SetSize(new(width, TitleRowHeight));
        _band = new Image("Band");
        row.Add(_band);
        _band.FillParent();
        var style = TextStyles.On(Palette.PlayerBlue, 44) with { Align = TextAlign.Start };
        var titleWidth = width - ClaimWidth - 2 * TitleMargin;
        _title = kit.Text(
            $"SeasonPass/missions_{_section.Name}",
            style,
            titleWidth,
            TitleRowHeight
        );
        row.Add(_title.At(new(0, 0.5f), TitleMargin));
        row.Add(
            _roundLabel = kit.PlainText("", TextStyles.Caption, 170)
                .On(new(1, 0.5f), -TimeWidth - 95)
        );
        row.Add(_time = kit.TimePill().At(new(1, 0.5f)));
        _claimAllButton = kit.Button(
            "CollectAll",
            Palette.Amber,
            () => ClaimAllMissions(1),
            ClaimAllWidth,
            ClaimHeight
        );
        row.Add(_claimAllButton.At(new(0, 0.5f)));
        _multiplyButton = kit.Button(
                "Multiply",
                Palette.PlayerBlue,
                Multiply,
                ClaimWidth,
                ClaimHeight
            )
            .With(kit.PlainText($"×{Multiplier}", TextStyles.Strong with { Size = 40 }))
            .With(RvOrSkipitIconView.MakeIcon(kit, 60));
        row.Add(_multiplyButton.At(new(1, 0.5f)));
        return row.FollowTextDirection();
    }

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

    /// <summary>Shows the buttons that are useful now. To claim a single mission, its card has a button.</summary>
    void RefreshClaimButtons()
    {
        var count = _section.ClaimableMissionCount;
        _titleRow.Height = count > 0 ? ClaimHeight : TitleRowHeight;
        _multiplyButton.Object.IsActive = count > 0;
        _claimAllButton.Object.IsActive = count > 1;
        // Only the first of these buttons on the page is the loud one.
        var first = _missions.Get().Sections.FirstOrDefault(s => s.ClaimableMissionCount > 1);
        _claimAllButton.Colour = first == _section ? Palette.Amber : Palette.Green;
        _title.Object.IsActive = _band.Object.IsActive = count <= 1;
        _time.Object.IsActive = count == 0;
        RefreshMissionRoundLabel();
    }

    /// <summary>Shows a text such as "Round 2" if the player has claimed all daily missions and got new ones today.</summary>
    void RefreshMissionRoundLabel()
    {
        var round = _missions.Get().DailyMissionsRound;
        _roundLabel.Object.IsActive =
            _section is { Periodicity: SeasonMissionPeriodicity.Daily, ClaimableMissionCount: 0 }
            && round > 1;
        LocalizationParametersController.SetParameter("ROUND", $"{round}");
        _roundLabel.Text = LocalizationManager.GetTranslation("SeasonPass/round_counter");
    }
}
