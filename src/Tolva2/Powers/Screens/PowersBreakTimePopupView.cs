using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Powers;

/// <summary>
/// Popup that offers to charge the player's powers at once, and faster for the rest of the match, in return for waiting a few
/// seconds. A player without powers can grow instead.
/// </summary>
public sealed class PowersBreakTimePopupView : BreakTimePopupView
{
    const float PictureSize = 360;

    /// <summary>How long the popup shows a check mark before it closes and the match continues.</summary>
    const float ClaimedSeconds = 0.8f;
    const float GrowthDelay = 1;

    /// <summary>Diameter of the disc with the factor. Its middle lies on the ring around the picture.</summary>
    const float FactorSize = 140;
    const float FactorOffset = PictureSize * 0.34f;

    static readonly TextStyle FactorStyle = TextStyles.Numbers with { Size = 62 };

    PopupType _type;
    readonly Label _title;
    readonly PowerGaugeDemo _gauge;
    readonly Image _factorDisc;
    readonly Label _factor;
    readonly Image _figure;
    readonly Image _check;

    public PowersBreakTimePopupView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Gift };
        var picture = kit.Layers(
            _gauge = new PowerGaugeDemo(kit, PictureSize, showsActivation: false).On(Middle),
            _figure = kit.Icon(Icons.Cube(Palette.PlayerBlue), PictureSize).On(Middle),
            _factorDisc = kit.Icon(ControlPictures.RimmedDisc(Palette.Ink), FactorSize)
                .On(Middle, FactorOffset, -FactorOffset),
            _check = kit.Icon(Icons.CheckMark, PictureSize * 0.6f).On(Middle)
        );
        picture.SetSize(new(PictureSize));
        _factorDisc.Add(_factor = kit.PlainText("", FactorStyle, FactorSize * 0.75f));
        _check.Object.IsActive = false;
        SetContent(
            BuildOfferPopup(
                kit,
                _title = kit.PopupTitle("CharacterPowers/cp_breaktime_charge"),
                kit.PopupPicture(picture)
            )
        );
    }

    public enum PopupType
    {
        SuperSize = 0,
        ChargeFaster = 1,
    }

    static float Multiplier =>
        FeatureManager.Configuration.CharacterPowers.Config.BreaktimeMultiplier;

    /// <summary>Chooses the offer of the popup. The class of the player's hero only matters for ChargeFaster.</summary>
    public void SetData(CharacterClassType classType, PopupType popupType)
    {
        _type = popupType;
        var isCharge = popupType == PopupType.ChargeFaster;
        _gauge.Object.IsActive = _factorDisc.Object.IsActive = isCharge;
        _figure.Object.IsActive = !isCharge;
        _title.TranslationKey = isCharge
            ? "CharacterPowers/cp_breaktime_charge"
            : "CharacterPowers/cp_breaktime_size";
        if (isCharge)
            _gauge.Class = classType;
        else if (IGameModeController.Current?.MainPlayer?.SkinModel is { } skin)
            _figure.Picture = skin.Pictures.FullBody;
        _factor.Text = string.Create(Localization.NumberFormat, $"x{Multiplier}");
        TrackingHelper.TrackShowRVButton(Placement.break_time);
        TrackingHelper.TrackCharacterBreaktimeOpen($"{popupType}".ToLowerInvariant());
    }

    protected override void RequestReward(Action<bool> onAnswer) =>
        ServiceController
            .Get<ZandorHalvexWrapper>()
            .ShowRVOrConsumeSkipIts(onAnswer, Placement.break_time);

    protected override void OnRewardEarned()
    {
        if (_type == PopupType.ChargeFaster)
            ServiceController
                .Get<PowerOwnersRegistry>()
                .MultiplyPowersCharge(Multiplier, fullCharge: true);
        else if (IGameModeController.Current?.MainPlayer is { } player)
            DelayedCall.After(
                GrowthDelay,
                player.IncreaseScale,
                TimeSource.Unscaled,
                owner: player
            );
        _check.Object.IsActive = true;
        _check.PopIn();
        DelayedCall.After(ClaimedSeconds, Close, TimeSource.Unscaled, owner: this);
    }
}
