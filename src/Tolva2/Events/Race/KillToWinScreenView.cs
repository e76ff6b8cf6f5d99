using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>Screen that shows the ranking in the race for the most kills, the prizes and, at the end, the result.</summary>
public sealed class KillToWinScreenView : EventScreenView
{
    const float PrizeSize = 150;
    const float PodiumSpacing = 236;

    /// <summary>Height of the podium's lower edge above the message.</summary>
    const float StepY = 66;

    const float MaxMessageWidth = 960;

    /// <summary>How long the player's bar would take to grow from 0 to the goal. A smaller change takes less time.</summary>
    const float FullBarSeconds = 3;
    const float StartDelay = 0.4f;
    const float PrizeDelay = 0.8f;

    /// <summary>Places of the first, second and third prize on the podium: 0 is the middle, -1 the left, 1 the right.</summary>
    static readonly int[] PodiumSides = [0, -1, 1];

    readonly RewardView[] _prizes = new RewardView[3];

    readonly KillToWinPlayerView[] _rows;
    bool _isResultFinal;
    readonly PillLabel _message;

    public KillToWinScreenView()
    {
        var kit = new UiKit();
        var podium = kit.Layers(_message = kit.PillLabel("", Palette.Ink, 88).At(Bottom, y: -30));
        _message.Label.Style = _message.Label.Style with { Size = 40 };
        _message.Padding = new(40, 8, 40, 8);
        podium.SetSize(new(900, 350));
        for (var place = 0; place < _prizes.Length; place++)
        {
            var step = kit.PodiumStep(place).At(Bottom, PodiumSides[place] * PodiumSpacing, StepY);
            podium.Add(step);
            step.Object.SiblingIndex = 0;
            podium.Add(_prizes[place] = new RewardView(kit, PrizeSize));
            _prizes[place]
                .At(
                    Bottom,
                    PodiumSides[place] * PodiumSpacing,
                    StepY + step.Height - PodiumPictures.StepDepth / 2
                );
        }
        MainContent = kit.Layers();
        MainContent.SetSize(
            new(
                KillToWinPlayerView.RowWidth,
                KillToWinPlayerModel.Count * KillToWinPlayerView.RowHeight
            )
        );
        _rows = Array.ConvertAll(KillRace.Racers, racer => new KillToWinPlayerView(kit, racer));
        foreach (var row in _rows)
            MainContent.Add(row);
        SetContent(BuildSplitLayout(kit, podium));
    }

    protected override Element MainContent { get; }

    /// <summary>Shows the race, and animates the kills that the player has not seen yet.</summary>
    /// <param name="seenKills">The player's kills when they last opened this screen.</param>
    /// <param name="prize">
    /// Prize that the player has already received, or null if there is none or it was shown elsewhere.
    /// </param>
    internal void Show(DateTime end, int seenKills, bool isResultFinal, GrantedPrizes? prize)
    {
        _isResultFinal = isResultFinal;
        SetEventDetails("Race/Title", isResultFinal ? null : end);
        LocalizationParametersController.SetParameter(
            "KILLS_PARAMETER",
            $"{FeatureManager.Configuration.KillToWin.Config.Kills}"
        );
        LocalizationParametersController.SetParameter(
            "RACE_PLACE",
            $"{KillRace.GetRank(KillRace.Player) + 1}"
        );
        _message.Label.Text = LocalizationManager.GetTranslation(
            isResultFinal ? "Race/Over" : "Race/Goal"
        );
        _message.WrapText(MaxMessageWidth);
        foreach (var row in _rows)
            row.Fill();
        for (var place = 0; place < _prizes.Length; place++)
            _prizes[place].SetReward(KillToWinController.GetPrize(place));
        // Show the skin that the player has won. GetPrize would return the next one, which they do not own yet.
        if (
            KillRace.Player.FinalRank is { } won
            && won < _prizes.Length
            && KillToWinController.WonSkin is { } skin
        )
            _prizes[won].SetPicture(skin.Pictures.FullBody, "");
        ShowRanking(seenKills);
        Play(() => AnimateRace(seenKills, prize));
    }

    /// <summary>Animates how the player's new kills change the ranking. If the result is final, hands over the prize.</summary>
    async Task AnimateRace(int previouslySeenKills, GrantedPrizes? prize)
    {
        var player = KillRace.Player;
        var goal = FeatureManager.Configuration.KillToWin.Config.Kills;
        await Pause(StartDelay);
        await WaitFor(
            Tweens
                .FromTo(
                    previouslySeenKills,
                    player.KillCount,
                    (player.KillCount - previouslySeenKills) * FullBarSeconds / goal,
                    ShowRanking
                )
                .Ease(_isResultFinal ? Ease.Linear : Ease.InOutSine)
                .WithTarget(_message)
                .On(TimeSource.Unscaled)
        );
        if (!_isResultFinal)
            return;
        await Pause(PrizeDelay);
        if (player.FinalRank is not { } place || place >= _prizes.Length)
            return;
        if (prize is not null)
            await AnimatePrizeClaim(prize, [_prizes[place]]);
        else
            _prizes[place].SetState(RewardState.Claimed, animate: true);
    }

    void ShowRanking(float playerKills)
    {
        _rows[0].SetKillCount(playerKills);
        var ranking = KillRace.GetRanking(Maths.Round(playerKills));
        for (var rank = 0; rank < ranking.Length; rank++)
        {
            _rows[ranking[rank].PlayerId].SetRank(rank);
            if (rank < _prizes.Length)
                RefreshPrizeState(_prizes[rank], ranking[rank]);
        }
    }

    /// <summary>Makes a prize golden if the player has its rank now, and faint if an opponent has won it.</summary>
    void RefreshPrizeState(RewardView prize, KillToWinPlayerModel racer)
    {
        var isGone = !racer.IsPlayer && (_isResultFinal || racer.FinalRank is not null);
        prize.Alpha = isGone ? 0.4f : 1;
        prize.SetState(
            RewardState.Closed,
            closedColour: racer.IsPlayer ? Palette.Gold : default(Colour?)
        );
    }
}
