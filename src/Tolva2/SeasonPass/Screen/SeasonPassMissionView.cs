using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>Card with a mission of the season. A claimed mission stays, with a check mark, until new ones come.</summary>
public sealed class SeasonPassMissionView : MissionCardView
{
    const float ClaimedAlpha = 0.6f;

    /// <summary>Height of the card if the mission is about one character, with space for a button that selects it.</summary>
    const float HeightWithEquipButton = 204;

    /// <summary>Distance from the lower edge of the card to the middle of the button that selects a character.</summary>
    const float EquipButtonY = 56;
    const float CharacterBottomAboveButton = 98;
    const float CharacterBottom = 32;
    const float TopMargin = 12;

    /// <summary>Height of the character's cube in a skin picture. The cube is in the middle of the picture.</summary>
    const float CubeHeight = 72;

    const float MultiplierPopInSeconds = 0.25f;
    const float PrizePunchSeconds = 0.35f;

    /// <summary>Size of the text "Equipped". Longer translations get a smaller font.</summary>
    static readonly Vector2 EquippedLabelSize = new(108, 42);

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
        MissionContent.Add(_tick = kit.Icon(Icons.CheckMark, 110).On(new(1, 0.5f), ButtonX, 6));
        MissionContent.Add(
            _equipButton = kit.Button(
                    "CharacterPowers/cp_ui_button_equip",
                    Palette.PlayerBlue,
                    EquipCharacter,
                    144,
                    64
                )
                .On(new(0, 0), IconX, EquipButtonY)
        );
        _equippedLabel = kit.AddTopEdgeLabel(
                MissionContent,
                "CharacterPowers/cp_ui_button_equipped",
                Palette.PlayerBlue
            )
            .On(new(0, 0), IconX, EquipButtonY);
        _equippedLabel.Label.ResizesToText = false;
        _equippedLabel.Label.SetSize(EquippedLabelSize);
        MissionContent.FollowTextDirection();
    }

    public SeasonMissionModel Mission { get; private set; } = null!;

    public void SetData(SeasonMissionModel mission)
    {
        Mission = mission;
        var look = SeasonViewConfig.ViewConfigForSeason(
            ServiceController.Get<SeasonPassManager>().Season
        );
        var icon = mission.CharacterFilter?.Skin.Pictures.FullBody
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

    /// <summary>Shows a text such as "×2" beside the reward, and then the multiplied reward.</summary>
    public async Task Multiply(int multiplier, int reward)
    {
        var sign = new UiKit().PlainText($"×{multiplier}", TextStyles.Headline with { Size = 60 });
        sign.IgnoresLayout = true;
        Prize.Add(sign.On(new(1, 0.5f), 38));
        await sign.PopIn(MultiplierPopInSeconds);
        Prize.Label.Text = $"{reward}";
        Feedback.Play("Coin_Counter");
        await Prize.PunchScale(0.3f, PrizePunchSeconds).On(TimeSource.Unscaled);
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
        if (_equippedLabel.Object.IsActive)
            _equippedLabel.PunchScale(0.3f, MultiplierPopInSeconds).On(TimeSource.Unscaled);
    }

    void RefreshEquipButton()
    {
        var character = Mission is { IsCompleted: false } ? Mission.CharacterFilter : null;
        var canEquip = character is not null && character != CharactersManager.Selected;
        _equipButton.Object.IsActive = canEquip;
        _equippedLabel.Object.IsActive = character is not null && !canEquip;
        Height = character is null ? CardHeight : HeightWithEquipButton;
        if (Mission.CharacterFilter?.Skin.Pictures is { } pictures)
            FitCharacterPicture(
                pictures,
                bottomY: character is null ? CharacterBottom : CharacterBottomAboveButton
            );
    }

    /// <summary>Places the character's picture above bottomY, and shrinks it if a hat would not fit on the card.</summary>
    void FitCharacterPicture(SkinPictures pictures, float bottomY)
    {
        var unit = Icon.Height / SkinPictures.Size;
        var scale = Math.Min(
            1,
            (Height - TopMargin - bottomY) / ((CubeHeight + pictures.Height) * unit)
        );
        Icon.Object.LocalScale = new(scale);
        Icon.AnchoredPosition = Icon.AnchoredPosition with
        {
            Y = bottomY - Height / 2 + CubeHeight / 2 * unit * scale,
        };
    }

    void EquipCharacter()
    {
        TrackingHelper.TrackClick("season_mission_equip_char");
        _characters.Get().SelectCharacter(Mission.CharacterFilter!);
    }
}
