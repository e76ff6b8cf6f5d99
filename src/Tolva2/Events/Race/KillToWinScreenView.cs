using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>Who leads in the race for kills, what there is to win, and at the end who wins it.</summary>
public sealed class KillToWinScreenView : EventScreenView
{
    const float PrizeSize = 150;
    const float PodiumSpacing = 250;

    /// <summary>In which the player's bar would run from one end to the other.</summary>
    const float FullBarSeconds = 3;
    const float StartDelay = 0.4f;
    const float PrizeDelay = 0.8f;

    static readonly Colour Light = "#8D6BF2";
    static readonly Colour BottomColour = "#3B2A86";

    /// <summary>The winner stands in the middle.</summary>
    static readonly int[] PodiumSides = [0, -1, 1];

    readonly RewardView[] _prizes = new RewardView[3];

    KillToWinPlayerView[] _rows = [];
    bool _isResultFinal;
    Label _message = null!;

    protected internal override Element Build(UiKit kit)
    {
        var podium = kit.Layers(
            _message = kit.Text("", TextStyles.Caption with { Size = 40 }, 900, 60).At(Bottom)
        );
        podium.SetSize(new(900, 350));
        for (var place = 0; place < _prizes.Length; place++)
        {
            var block = kit.PodiumBlock(place).At(Bottom, PodiumSides[place] * PodiumSpacing, 76);
            podium.Add(block);
            podium.Add(_prizes[place] = RewardView.Make(kit, PrizeSize));
            _prizes[place].At(Bottom, PodiumSides[place] * PodiumSpacing, 82 + block.Height);
        }
        var list = kit.Layers();
        list.SetSize(
            new(
                KillToWinPlayerView.RowWidth,
                KillToWinPlayerModel.Count * KillToWinPlayerView.RowHeight
            )
        );
        _rows = Array.ConvertAll(KillRace.Racers, racer => KillToWinPlayerView.Make(kit, racer));
        foreach (var row in _rows)
            list.Add(row);
        return BuildLayout(kit, podium, list);
    }

    /// <param name="seenKills">The player's kills when the race was looked at last.</param>
    /// <param name="prize">Paid already; nothing where there is none, or where it was seen elsewhere.</param>
    internal void Show(DateTime end, int seenKills, bool isResultFinal, GrantedPrizes? prize)
    {
        _isResultFinal = isResultFinal;
        SetEventDetails("Race/Title", isResultFinal ? null : end, Light, BottomColour, Icons.Kill);
        LocalizationParametersController.SetParameter(
            "KILLS_PARAMETER",
            $"{FeatureManager.Configuration.KillToWin.Config.Kills}"
        );
        LocalizationParametersController.SetParameter(
            "RACE_PLACE",
            $"{KillRace.GetRank(KillRace.Player) + 1}"
        );
        _message.Text = LocalizationManager.GetTranslation(
            isResultFinal ? "Race/Over" : "WeeklyMissions/kills"
        );
        foreach (var row in _rows)
            row.Fill();
        for (var place = 0; place < _prizes.Length; place++)
            _prizes[place].SetReward(KillToWinController.GetPrize(place));
        // What was won is no longer to be won next time.
        if (prize is not null && KillRace.Player.FinalRank is { } won)
            _prizes[won].Show(new(prize.All[0], prize.Skin));
        ShowRanking(seenKills);
        Play(() => AnimateRace(seenKills, prize));
    }

    /// <summary>The player passes the others, as far as that was not seen yet.</summary>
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

    /// <summary>The player's own prize shines; those of others are gone with their place, or at the end.</summary>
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
