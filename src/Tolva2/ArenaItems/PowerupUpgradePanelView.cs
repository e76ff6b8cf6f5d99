using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Panel for one power-up. Shows how far it is upgraded, and the effect and price of the next upgrade.</summary>
public sealed class PowerupUpgradePanelView : Element
{
    const float PanelWidth = 1000;
    const float PanelHeight = 288;
    const float IconSize = 170;

    /// <summary>Sizes of a narrow and tall panel, on which the icon is above the texts and the button below them.</summary>
    static readonly Vector2 UprightSize = new(500, 850);
    const float UprightIconSize = 230;
    static readonly Vector2 UprightTileSize = new(456, 252);
    const float UprightButtonHeight = 166;
    const float UprightSpacing = 16;

    /// <summary>Height for three lines of text on a narrow panel.</summary>
    const float UprightTipHeight = 144;
    const float UprightTipFontSize = 41;
    const float UprightGainFontSize = 52;

    const float TextWidth = 420;
    const float ButtonWidth = 290;
    const float ButtonHeight = 166;
    const float TipHeight = 82;

    /// <summary>How much larger than the icon the tile behind it is on a wide panel, both sides together.</summary>
    const float TileMargin = 12;

    /// <summary>How much paler than the power-up's colour the tile behind its icon is.</summary>
    const float TilePaleness = 0.4f;
    const float TierBarHeight = 34;
    const float GainFontSize = 40;
    const float FillSeconds = 0.33f;

    const float SealSize = 146;
    const float SealFontSize = 42;
    const float SealDegrees = 12;

    /// <summary>Position of the seal relative to the upper right corner of the card, over which it hangs.</summary>
    static readonly Vector2 SealOffset = new(-44, -40);

    const float MaxValueFontSize = 92;
    const float UprightMaxValueFontSize = 160;

    /// <summary>Moves the value to the middle of the free space below the texts.</summary>
    const float UprightMaxValueY = 44;
    const float MaxedOutIconScale = 1.18f;
    const float UprightMaxedOutIconScale = 1.12f;
    const float GoldRimWidth = 12;
    const float CornerRadius = 40;

    /// <summary>Size of the light rays behind the icon of a fully upgraded power-up, compared with the icon.</summary>
    const float RaysScale = 1.2f;

    /// <summary>How much paler than the power-up's colour the card is when the power-up is fully upgraded.</summary>
    const float MaxedOutPaleness = 0.2f;

    static readonly TextStyle TitleStyle = TextStyles.Strong with
    {
        Size = 50,
        Align = TextAlign.Start,
    };

    static readonly TextStyle TipStyle = TextStyles.BodyText with
    {
        Size = 33,
        Align = TextAlign.Start,
    };

    readonly BonusBase _bonus;
    readonly Action<BonusBase> _upgraded;
    readonly Action _refreshAllPanels;
    readonly Image _icon;
    readonly ParticleEmitter _stars;

    readonly ProgressBar _tiers;
    readonly GainLabel _gain;
    readonly RaisedButton _pay;
    readonly CurrencyLabel _price;
    readonly RaisedButton _free;
    readonly Element _seal;
    readonly Label _maxValue;
    readonly Element _maxValuePlace = new("Value");
    readonly Image _maxedOutCard;
    readonly Element _iconPlace;
    readonly Image _tile;
    readonly float _iconSize;
    readonly float _maxedOutIconScale;
    readonly Image _rays;

    /// <param name="isUpright">Whether the panel is narrow and tall, for a row of panels in a wide window.</param>
    /// <param name="refreshAllPanels">Called when the player may have got coins, because they can pay other prices now.</param>
    public PowerupUpgradePanelView(
        UiKit kit,
        BonusBase bonus,
        Action<BonusBase> onUpgraded,
        Action refreshAllPanels,
        bool isUpright
    )
        : base($"{bonus.PowerUpType}")
    {
        (_bonus, _upgraded, _refreshAllPanels) = (bonus, onUpgraded, refreshAllPanels);
        _tiers = kit.ProgressBar("Tiers", bonus.Color, TextWidth, TierBarHeight)
            .DivideInto(bonus.Upgrades.Count - 1)
            .FollowTextDirection();
        _gain = new GainLabel(kit, isUpright ? UprightGainFontSize : GainFontSize, TextWidth);
        _price = kit.CurrencyLabel(56);
        _pay = MakePayButton(kit);
        _free = MakeFreeButton(kit);
        _maxValue = kit.PlainText(
            "",
            TextStyles.OnPicture(isUpright ? UprightMaxValueFontSize : MaxValueFontSize),
            ButtonWidth
        );
        _maxValuePlace.SetSize(new(ButtonWidth, ButtonHeight));
        _maxValuePlace.Add(_maxValue.On(ElementLayout.Middle, y: isUpright ? UprightMaxValueY : 0));
        var buttons = kit.Column(_pay, _free, _maxValuePlace);
        // As wide as a button even if there is only a short word, so that the texts on all panels begin at the same place.
        buttons.ResizesToChildren = (false, true);
        buttons.Width = ButtonWidth;
        var texts = isUpright
            ? ArrangeTexts(kit, TextAlign.Centre, UprightTipFontSize, UprightTipHeight)
            : ArrangeTexts(kit, TextAlign.Start, TipStyle.Size, TipHeight);
        (_iconSize, _maxedOutIconScale) = isUpright
            ? (UprightIconSize, UprightMaxedOutIconScale)
            : (IconSize, MaxedOutIconScale);
        _icon = kit.Icon(bonus.Icon, _iconSize);
        _rays = kit.Icon(ControlPictures.LightRays, _iconSize * _maxedOutIconScale * RaysScale);
        _tile = new Image("Tile");
        _tile.SetSize(isUpright ? UprightTileSize : _icon.Size + new Vector2(TileMargin));
        _iconPlace = MakeIconPlace();
        var panel = kit.HorizontalPanel(PanelWidth, _iconPlace, texts, buttons);
        _maxedOutCard = AddMaxedOutCard(panel);
        _stars = MakeStarParticles();
        SetSize(new(PanelWidth, PanelHeight));
        if (isUpright)
        {
            SetSize(UprightSize);
            (panel.IsHorizontal, panel.ResizesToChildren) = (false, (false, false));
            panel.Spacing = texts.Spacing = UprightSpacing;
            panel.SetSize(UprightSize);
            buttons.ResizesToChildren = (false, false);
            buttons.Height = UprightButtonHeight;
        }
        Add(panel);
        Add(_seal = MakeSeal(kit).On(ElementLayout.TopRight, SealOffset.X, SealOffset.Y));
    }

    float UpgradeProgress => _bonus.CurrentUpgradeTier / (_bonus.Upgrades.Count - 1f);

    string Effect => _bonus.DescribeEffectAfterUpgrades(furtherUpgrades: 0);

    /// <summary>The golden seal on the card of a fully upgraded power-up.</summary>
    static Picture Seal => Picture.GetOrMake("Seal", 100, 100, drawing =>
        {
            var edge = Shape.Star(50, 47, 47, 42, 18);
            drawing.Fill(edge.Transformed(0, 5), "#A86400");
            drawing.Fill(edge, "#FFE27A", "#FFC21F");
            drawing.Fill(Shape.Circle(50, 47, 36), "#E08A00");
            drawing.Fill(Shape.Circle(50, 49, 35), "#FFB21A", "#FFC93A");
        });

    static PowerupController Controller => ServiceController.Get<PowerupController>();

    public void Refresh()
    {
        var isMaxedOut = _bonus.IsMaxedOut;
        var price = isMaxedOut ? null : _bonus.NextUpgradePrice;
        var canPay = price is { } amount && CurrenciesController.CanSpendCurrency(amount);
        var isFree = !canPay && price is { } high && CanWaitInsteadOfPaying(high);
        foreach (var element in (Element[])[_seal, _maxValuePlace, _maxedOutCard, _rays])
            element.Object.IsActive = isMaxedOut;
        _tile.Object.IsActive = !isMaxedOut;
        // Invisible elements still take up space, which keeps the texts of all panels at the same height.
        _gain.Alpha = isMaxedOut ? 0 : 1;
        _icon.SetSize(new(_iconSize * (isMaxedOut ? _maxedOutIconScale : 1)));
        _maxValue.Text = Effect;
        _free.Object.IsActive = isFree;
        _pay.Object.IsActive = !isMaxedOut && !isFree;
        _price.ShowPrice(price ?? default);
        _tiers.SetFillFraction(UpgradeProgress);
        _gain.Show(
            Effect,
            isMaxedOut ? "" : _bonus.DescribeEffectAfterUpgrades(furtherUpgrades: 1)
        );
    }

    /// <summary>Puts the icon in front of its tile and the light rays.</summary>
    Element MakeIconPlace()
    {
        var place = new Element("Icon");
        place.SetSize(_icon.Size);
        _tile.Picture = ControlPictures.Cell(_bonus.Color.Lighter(TilePaleness), CornerRadius);
        place.Add(_tile);
        place.Add(_rays.On(ElementLayout.Middle));
        place.Add(_icon.On(ElementLayout.Middle));
        return place;
    }

    /// <summary>Adds the golden card of a fully upgraded power-up, which covers the white one.</summary>
    Image AddMaxedOutCard(StackPanel panel)
    {
        var card = panel.AddBackground(ControlPictures.ThickPanel(Palette.Gold, CornerRadius));
        card.Object.SiblingIndex = 1; // in front of the white card
        var ground = card.Add(new Image("Ground"));
        ground.Picture = ControlPictures.Cell(
            _bonus.Color.Lighter(MaxedOutPaleness),
            CornerRadius - GoldRimWidth
        );
        ground.FillParent(
            new(
                GoldRimWidth,
                GoldRimWidth,
                GoldRimWidth,
                GoldRimWidth + ControlPictures.ThickPanelDepth
            )
        );
        return card;
    }

    static Image MakeSeal(UiKit kit)
    {
        var seal = kit.Icon(Seal, SealSize);
        seal.Object.LocalDegreesAboutZ = SealDegrees;
        seal.Add(
            kit.Text(
                    "CharacterPowers/cp_ui_power_maxed",
                    TextStyles.On(Palette.Amber, SealFontSize) with
                    {
                        InCapitals = true,
                    },
                    SealSize * 0.72f,
                    SealSize * 0.5f
                )
                .On(ElementLayout.Middle)
        );
        return seal;
    }

    RaisedButton MakePayButton(UiKit kit)
    {
        var button = MakeUpgradeButton(kit, Pay, _price);
        button.Object.Name = $"Upgrade{_bonus.PowerUpType}";
        button.IsCostlyToPress = true;
        return button;
    }

    RaisedButton MakeFreeButton(UiKit kit)
    {
        var price = kit.Row(
            kit.Text("Free", TextStyles.On(Palette.Green, 46) with { InCapitals = true }),
            RvOrSkipitIconView.MakeIcon(kit, 62)
        );
        price.Spacing = 10;
        var button = MakeUpgradeButton(kit, () => Upgrade(forBreak: true), price);
        button.Object.Name = "Free";
        return button;
    }

    /// <summary>Makes a button that says "Upgrade", and shows below that what the upgrade costs.</summary>
    static RaisedButton MakeUpgradeButton(UiKit kit, Action onClick, Element price)
    {
        var button = kit.Button("Upgrade", Palette.Green, onClick, ButtonWidth, ButtonHeight);
        var label = button.ContentPanel.Object.GetInChildren<Label>(includeInactive: true)!;
        label.Style = label.Style with { Size = 42 };
        (button.ContentPanel.IsHorizontal, button.ContentPanel.Spacing) = (false, -2);
        return button.With(price);
    }

    StackPanel ArrangeTexts(UiKit kit, TextAlign align, float tipFontSize, float tipHeight)
    {
        var words = kit.Column(
            kit.Text(_bonus.TitleTranslationKey, TitleStyle with { Align = align }, TextWidth),
            kit.Text(
                _bonus.TipTranslationKey,
                TipStyle with
                {
                    Align = align,
                    Size = tipFontSize,
                },
                TextWidth,
                tipHeight
            ),
            _tiers,
            _gain
        );
        words.Spacing = 4;
        return words;
    }

    void Pay()
    {
        if (_bonus.NextUpgradePrice is { } price && !CurrenciesController.CanSpendCurrency(price))
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(price, Placement.powerup_upgrade, _refreshAllPanels);
        else
            Upgrade(forBreak: false);
    }

    void Upgrade(bool forBreak)
    {
        var (fractionBefore, effectBefore) = (_tiers.FillFraction, Effect);
        Controller.RequestUpgradePowerup(_bonus, forBreak, forBreak ? _free : _pay, isUpgraded =>
        {
            if (!isUpgraded)
                return;
            _upgraded(_bonus);
            AnimateUpgrade(fractionBefore, effectBefore);
        });
    }

    /// <summary>Returns the particle emitter for an upgrade. Its stars are drawn on top of the other panels.</summary>
    ParticleEmitter MakeStarParticles()
    {
        var sky = new Element("Stars");
        sky.Order = 1;
        _icon.Add(sky.On(ElementLayout.Middle));
        return sky.Object.Add(HudParticleEffects.Upgrade());
    }

    void AnimateUpgrade(float fractionBefore, string effectBefore)
    {
        Feedback.Play(HapticGroups.Unlock);
        Tweens.Kill(_icon, complete: true);
        _icon.PunchScale(0.4f, 0.5f).On(TimeSource.Unscaled);
        _stars.Play();
        _tiers.SetFillFraction(fractionBefore);
        _ = _tiers.FillTo(UpgradeProgress, FillSeconds);
        if (_bonus.IsMaxedOut)
            _maxValue.PopIn();
        else
            _gain.AnimateUpgradeFrom(effectBefore);
    }

    /// <summary>Whether the player can wait a few seconds instead of paying. This is possible only for low prices.</summary>
    static bool CanWaitInsteadOfPaying(CurrencyAmount price) =>
        price.Quantity < FeatureManager.Configuration.PowerUps.Config.CanSkipCostWithRvThreshold
        && ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable;
}
