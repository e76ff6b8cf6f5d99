using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;

namespace Tolva2.SeasonPass;

/// <summary>Card with a mission of the season. A claimed mission stays, with a check mark, until new ones come.</summary>
public sealed class SeasonPassMissionView : MissionCardView
{
    const float ClaimedAlpha = 0.6f;
    const float MultiplierSeconds = 0.35f;

    readonly CachedService<CharactersManager> _characters = new();

    readonly SeasonPassMissionsSectionView _section;
    readonly Image _tick;

    /// <summary>Button that selects the character of the mission, if the player uses another one.</summary>
    readonly RaisedButton _equipButton;

    /// <summary>Label "Equipped", which replaces the button while the player uses the character of the mission.</summary>
    readonly PillLabel _equippedLabel;

    public SeasonPassMissionView(UiKit kit, SeasonPassMissionsSectionView section, float width)
        : base(kit, width)
    {
        _section = section;
        Side.Add(_tick = kit.Icon(Icons.CheckMark, 110));
        IconColumn.Spacing = 8;
        IconColumn.Add(
            _equipButton = kit.Button(
                "CharacterPowers/cp_ui_button_equip",
                Palette.PlayerBlue,
                EquipCharacter,
                IconColumn.Width,
                64
            )
        );
        IconColumn.Add(
            _equippedLabel = kit.PillLabel(
                "CharacterPowers/cp_ui_button_equipped",
                Palette.PlayerBlue,
                54
            )
        );
    }

    public SeasonMissionModel Mission { get; private set; } = null!;

    public void SetData(SeasonMissionModel mission)
    {
        Mission = mission;
        var look = SeasonViewConfig.ViewConfigForSeason(
            ServiceController.Get<SeasonPassManager>().Season
        );
        var icon = mission.CharacterFilter?.Skin.Pictures.GetPictureForCard(maxOverhang: 12)
            ?? MissionIcons.GetIcon(mission.Mission.Metric);
        Show(icon, mission.GetDescription(), mission, prize =>
        {
            prize.Icon.Picture = look.CurrencyIcon;
            prize.Label.Text = mission.Claimed ? "" : $"{mission.Reward}";
        });
        _tick.Object.IsActive = mission.Claimed;
        Alpha = mission.Claimed ? ClaimedAlpha : 1;
        if (mission.Claimed)
            ClaimButton.Object.IsActive = false;
        RefreshEquipButton();
    }

    /// <summary>Turns the card over, with another mission on its other side.</summary>
    public void FlipToMission(SeasonMissionModel mission) => FlipCard(() => SetData(mission));

    /// <summary>Shows the check mark of a claimed mission. Does nothing more if the card has a new mission by now.</summary>
    public void AnimateClaim()
    {
        SetData(Mission);
        if (!Mission.Claimed)
            return;
        _ = _tick.PopIn();
        Feedback.Play("Checkmark");
        Feedback.Play(HapticGroups.UiSmallImpact);
    }

    /// <summary>Shows a text such as "x2" beside the reward, and then the multiplied reward.</summary>
    public async Task Multiply(int multiplier, int reward)
    {
        var sign = new UiKit().PlainText($"x{multiplier}", TextStyles.OnPicture(52));
        sign.IgnoresLayout = true;
        Prize.Add(sign.On(new(1, 0.5f), 44));
        await sign.PopIn();
        Prize.Label.Text = $"{reward}";
        Feedback.Play("Coin_Counter");
        await Prize.PunchScale(0.3f, MultiplierSeconds).On(TimeSource.Unscaled);
        sign.Destroy();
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
                    FlipToMission(other);
            });

    void OnCharacterSelected(CharacterModel character)
    {
        RefreshEquipButton();
        _equippedLabel.PunchScale(0.3f, 0.25f).On(TimeSource.Unscaled);
    }

    void RefreshEquipButton()
    {
        var character = Mission is { IsCompleted: false } ? Mission.CharacterFilter : null;
        var canEquip = character is not null && character != CharactersManager.Selected;
        _equipButton.Object.IsActive = canEquip;
        _equippedLabel.Object.IsActive = character is not null && !canEquip;
    }

    void EquipCharacter()
    {
        TrackingHelper.TrackClick("season_mission_equip_char");
        _characters.Get().SelectCharacter(Mission.CharacterFilter!);
    }
}
