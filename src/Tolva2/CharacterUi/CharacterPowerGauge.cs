using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Powers;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// Card of one power of a hero, with the level and the effect of the power, or the level of the hero that unlocks it. A click
/// shows a description.
/// </summary>
public sealed partial class CharacterPowerGauge : Button
{
    public enum GaugeState
    {
        Locked = 0,
        Unlockable = 1,
        Upgradable = 2,
        Maxed = 3,
    }

    public const float CardWidth = 494;
    public static readonly Vector2 CardSize = new(CardWidth, 220);

    const float IconSize = 112;
    const float TileSize = 138;
    const float LockSize = 70;
    const float IconStart = 18 + TileSize / 2;
    const float IconOffsetY = 8;
    const float TextStart = 172;
    const float BarStart = TextStart + 150;
    const float BarOffsetY = -66;
    const float GainOffsetY = -9;
    const float GainFontSize = 42;

    /// <summary>Height of the text that says what the power's value measures, above the middle of the card.</summary>
    const float StatOffsetY = 39;
    const int UnitFontSize = 28;

    /// <summary>Height of the power's name above the middle of the card if there is a level bar below the name.</summary>
    const float NameOffsetY = 77;

    /// <summary>Height of the power's name above the middle of the card if there is no level bar.</summary>
    const float LoneNameOffsetY = 26;

    const float DescriptionFadeSeconds = 0.25f;

    static readonly Colour UnlockableLabelTint = "#78FF2D";
    static readonly Colour LockedLabelTint = "#C5CCFF";
    static readonly Colour LockedTileColour = Colour.White.WithAlpha(0.14f);

    static readonly TextStyle NameStyle = TextStyles.Strong with
    {
        Size = 38,
        Wraps = false,
        Align = TextAlign.Start,
    };

    static readonly TextStyle StatStyle = NameStyle with
    {
        Size = 29,
        Weight = FontWeight.Bold,
        Colour = Palette.Ink.Lighter(0.3f),
    };

    CharacterPowerModel _power;
    int _evolutionLevel;
    bool _wasDescriptionShown;

    readonly Image _back;
    readonly Image _evolveGlow;
    readonly Element _icon;
    readonly Image _tile;
    readonly Image _picture;
    readonly Image _lock;
    readonly Image _upgradeArrow;
    readonly Label _name;
    readonly PillLabel _unlockLevel;
    readonly Label _stat;
    readonly GainLabel _gain;
    readonly Label _maxLabel;
    readonly PowerLevelBar _bar;
    readonly PillLabel _description;

    public CharacterPowerGauge(UiKit kit)
        : base("Power")
    {
        SetSize(CardSize);
        Add(_evolveGlow = new Image("Glow"));
        _evolveGlow.Picture = ControlPictures.RoundedBox(UnlockableLabelTint, 44);
        _evolveGlow.FillParent(-8);
        Add(_back = new Image("Back"));
        _back.FillParent();

        Add(_icon = new Element("Icon"));
        _icon.SetSize(new(TileSize));
        _icon.Add(_tile = kit.Icon(ControlPictures.RoundedBox(Colour.White, 32), TileSize));
        _icon.Add(_picture = kit.Icon(ControlPictures.RoundedBox(Colour.White, 32), IconSize));
        _icon.Add(_lock = kit.Icon(Icons.Lock, LockSize).On(BottomRight, -22, 24));
        _icon.Add(_upgradeArrow = kit.Icon(Icons.UpgradeArrow, 50).On(TopRight, -14, -14));
        Add(_unlockLevel = kit.PillLabel("", Palette.Ink, 48));
        _unlockLevel.Padding = new(16, 0, 16, 0);
        _unlockLevel.Label.Style = _unlockLevel.Label.Style with { Size = 32 };

        var width = CardSize.X - TextStart - 22;
        Add(_name = kit.PlainText("", NameStyle, width));
        Add(_stat = kit.PlainText("", StatStyle, width));
        Add(_gain = new GainLabel(kit, GainFontSize, width));
        Add(_bar = new PowerLevelBar());
        Add(
            _maxLabel = kit.Text(
                "CharacterPowers/cp_ui_power_maxed",
                TextStyles.On(Palette.PlayerBlue, 26),
                200
            )
        );

        Add(_description = MakeDescription(kit));

        Click += OnPowerPressed;
        Object.Add(new UIButtonView { HapticGroup = HapticGroups.None });
    }

    public GaugeState State { get; private set; }

    /// <summary>Shows a power without an animation.</summary>
    /// <param name="evolutionLevel">Level of the hero that unlocks the power, or 0 if the hero has it from the start.</param>
    /// <param name="canAffordUpgrade">Whether the player has enough cards for the hero's next level.</param>
    public void Setup(
        CharacterPowerModel power,
        int playerLevel,
        int evolutionLevel,
        bool canAffordUpgrade
    )
    {
        StopLevelUpAnimation();
        (_power, _evolutionLevel) = (power, evolutionLevel);
        PlaceFromLeadingEdge(_bar, BarStart, BarOffsetY);
        PlaceFromLeadingEdge(_maxLabel, BarStart, BarOffsetY);
        _picture.Picture = power.Icon;
        _name.Text = CharactersUtils.GetPowerName(power.Type);
        _description.Label.Text = CharactersUtils.GetPowerDescription(power.Type);
        _description.Object.IsActive = false;
        if (playerLevel >= evolutionLevel)
            ShowUnlockedState(canAffordUpgrade);
        else
            ShowLockedState(isUnlockedByNextLevel: playerLevel + 1 == evolutionLevel);
    }

    /// <summary>Call this when the pointer is pressed. Hides the description if the pointer is outside this card.</summary>
    public void OnScreenTouched()
    {
        if (_description.Object.IsActive && !Contains(Input.PointerPosition))
            HideDescription();
    }

    protected override void OnPointerDown(Vector2 canvasPosition)
    {
        _wasDescriptionShown = _description.Object.IsActive;
        base.OnPointerDown(canvasPosition);
    }

    void OnPowerPressed()
    {
        if (_wasDescriptionShown)
        {
            HideDescription();
            return;
        }
        Feedback.Play(HapticGroups.UiSmallImpact);
        Tweens.Kill(_description);
        _description.Object.IsActive = true;
        _description.Object.LocalScale = new(0.5f);
        _description.Alpha = 0;
        _description.GrowTo(1, DescriptionFadeSeconds, Ease.OutBack);
        _description.FadeTo(1, DescriptionFadeSeconds);
    }

    void HideDescription()
    {
        Tweens.Kill(_description);
        _description.GrowTo(0.5f, DescriptionFadeSeconds, Ease.InCubic);
        _description
            .FadeTo(0, DescriptionFadeSeconds)
            .OnComplete(() => _description.Object.IsActive = false);
    }

    void ShowLockedState(bool isUnlockedByNextLevel)
    {
        State = isUnlockedByNextLevel ? GaugeState.Unlockable : GaugeState.Locked;
        _back.Picture = ControlPictures.RoundedBox(Palette.Ink.Lighter(0.12f).WithAlpha(0.82f), 38);
        _tile.Tint = LockedTileColour;
        _picture.Alpha = isUnlockedByNextLevel ? 0.9f : 0.45f;
        SetShown(_bar, false);
        SetShown(_maxLabel, false);
        SetShown(_lock, !isUnlockedByNextLevel);
        SetShown(_upgradeArrow, isUnlockedByNextLevel);
        SetShown(_evolveGlow, isUnlockedByNextLevel);
        SetName(LoneNameOffsetY, isUnlockedByNextLevel ? UnlockableLabelTint : LockedLabelTint);
        SetShown(_gain, false);
        SetShown(_stat, false);
        SetShown(_unlockLevel, true);
        var label = _unlockLevel.Label;
        label.Text = LocalizationManager
            .GetTranslation("CharacterPowers/cp_ui_level_shortened")
            .Replace("{X}", $"{_evolutionLevel}");
        label.Style = label.Style with
        {
            Colour = isUnlockedByNextLevel ? Colour.White : LockedLabelTint,
        };
        UserInterface.UpdateLayout();
        PlaceFromLeadingEdge(_unlockLevel, TextStart + _unlockLevel.Width / 2, -32);
    }

    void ShowUnlockedState(bool canAffordUpgrade)
    {
        State = _power.IsMaxLevel ? GaugeState.Maxed : GaugeState.Upgradable;
        _back.Picture = ControlPictures.Panel(Colour.White, 38);
        _tile.Tint = "#B5D3FF";
        _picture.Alpha = 1;
        SetShown(_bar, true);
        SetShown(_maxLabel, _power.IsMaxLevel);
        SetShown(_lock, false);
        SetShown(_upgradeArrow, canAffordUpgrade && !_power.IsMaxLevel);
        SetShown(_evolveGlow, false);
        SetName(NameOffsetY, Palette.Ink);
        SetShown(_unlockLevel, false);
        SetShown(_gain, true);
        SetShown(_stat, true);
        ShowGain();
        _bar.Show(_power);
    }

    /// <summary>Shows what grows with the power's level: its value now, and at the next level if there is one.</summary>
    void ShowGain()
    {
        _stat.Text = _power.UpgradeStatName;
        PlaceFromLeadingEdge(_stat, TextStart + _stat.Width / 2, StatOffsetY);
        _gain.Pivot = new(Fonts.IsRightToLeft ? 1 : 0, 0.5f);
        PlaceFromLeadingEdge(_gain, TextStart, GainOffsetY);
        _gain.Show(
            FormatValue(_power.Level),
            _power.IsMaxLevel ? "" : FormatValue(_power.Level + 1)
        );
    }

    string FormatValue(int level) => _power.GetUpgradeStatValueFormatted(level, UnitFontSize);

    /// <summary>Places an element on this card, mirrored in right-to-left languages.</summary>
    /// <param name="distance">Distance of the element's centre from the edge at which reading starts.</param>
    static void PlaceFromLeadingEdge(Element element, float distance, float offsetY)
    {
        var fromRight = Fonts.IsRightToLeft;
        element.On(new(fromRight ? 1 : 0, 0.5f), fromRight ? -distance : distance, offsetY);
    }

    void SetName(float offsetY, Colour colour)
    {
        _name.Style = NameStyle with { Colour = colour };
        PlaceFromLeadingEdge(_name, TextStart + _name.Width / 2, offsetY);
    }

    static void SetShown(Element element, bool isShown) => element.Object.IsActive = isShown;

    /// <summary>Makes the speech bubble above the card for the description of the power.</summary>
    static PillLabel MakeDescription(UiKit kit)
    {
        var description = kit.PillLabel("", Palette.Ink.WithAlpha(0.94f), 72);
        description.ResizesToChildren = (true, true);
        description.Padding = new(30, 26, 30, 26);
        var label = description.Label;
        label.Style = TextStyles.Caption with { Size = 36 };
        label.ResizesToText = false;
        label.ResizesHeightToText = true;
        label.Width = CardSize.X - 60;
        description.Order = 1;
        description.Pivot = new(0.5f, 0);
        return description.On(Top, y: 8);
    }
}
