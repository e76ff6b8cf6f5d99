using Tolva2.Characters;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;
using static Tolva2.Ui.Placing;

namespace Tolva2.SeasonPass;

/// <summary>A mission of the season. One that was claimed stays, ticked off, until new ones come.</summary>
public sealed class SeasonPassMissionView : MissionCardView
{
    const float ClaimedAlpha = 0.6f;

    readonly CachedService<CharactersManager> _characters = new();

    SeasonPassMissionsSectionView _section = null!;
    Image _tick = null!;

    /// <summary>Puts on the character whom the mission names.</summary>
    PressButton _equip = null!;

    public SeasonMissionModel Mission { get; private set; } = null!;

    public static SeasonPassMissionView Make(
        Kit kit,
        SeasonPassMissionsSectionView section,
        float width
    )
    {
        var card = Make<SeasonPassMissionView>(kit, width);
        card._section = section;
        card.Add(card._tick = kit.Icon(Icons.Check, 110).On(new(1, 0.5f), SideX, 6));
        card.Add(
            card._equip = kit.Button(
                    "CharacterPowers/cp_ui_button_equip",
                    Palette.You,
                    card.Equip,
                    164,
                    62
                )
                .On(new(0, 0), 96, 46)
        );
        return card.InReadingOrder();
    }

    public void SetData(SeasonMissionModel mission)
    {
        Mission = mission;
        var look = SeasonViewConfig.ViewConfigForSeason(
            ServiceController.Get<SeasonPassManager>().Season
        );
        var icon = mission.CharacterFilter?.Skin.Pictures.Whole
            ?? MissionIcons.Of(mission.Mission.Metric);
        Show(icon, mission.GetDescription(), mission, prize =>
        {
            prize.Icon.Picture = look.CurrencyIcon;
            prize.Label.Text = mission.Claimed ? "" : $"{mission.Reward}";
        });
        _tick.Object.IsActive = mission.Claimed;
        Alpha = mission.Claimed ? ClaimedAlpha : 1;
        if (mission.Claimed)
            ClaimButton.Object.IsActive = false;
        ShowEquip();
    }

    /// <summary>Another mission comes on the other side of the card.</summary>
    public void TurnTo(SeasonMissionModel mission) => TurnOver(() => SetData(mission));

    /// <summary>It was claimed.</summary>
    public void Tick()
    {
        SetData(Mission);
        _ = _tick.PopIn();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        EventBus.CharacterSelected += OnCharacterSelected;
    }

    protected override void OnDisabled()
    {
        EventBus.CharacterSelected -= OnCharacterSelected;
        base.OnDisabled();
    }

    protected override void Claim() => _section.Claim(this);

    protected override void Replace() =>
        ServiceController
            .Get<SeasonMissionsController>()
            .Replace(Mission, this, other =>
            {
                if (other is null)
                    CancelReplace();
                else
                    TurnTo(other);
            });

    void OnCharacterSelected(CharacterModel character) => ShowEquip();

    void ShowEquip()
    {
        if (_equip is not null)
            _equip.Object.IsActive =
                Mission is { CharacterFilter: { } named, IsCompleted: false }
                && named != CharactersManager.Selected;
    }

    void Equip()
    {
        TrackingHelper.TrackClick("season_mission_equip_char");
        _characters.Get().SelectCharacter(Mission.CharacterFilter!);
    }
}
