using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.EconomyUi;

/// <summary>Whether the player cannot claim a reward yet, can claim it now, has claimed it, or can no longer win it.</summary>
public enum RewardState
{
    Closed = 0,
    Claimable = 1,
    Claimed = 2,
    Missed = 3,
}

/// <summary>Shows a reward and its quantity. <see cref="SetState"/> puts it on a tile that shows if it can be claimed.</summary>
public sealed class RewardView : Button
{
    const float PulseScale = 1.05f;
    const float PulseSeconds = 0.6f;
    const float ClaimedAlpha = 0.7f;
    const float CornerRadiusFraction = 0.16f;

    /// <summary>Scale of the reward on a tile, which leaves a margin around it.</summary>
    const float ContentScale = 0.92f;

    /// <summary>How far the reward is above the middle of its tile, whose lower edge is its side, as a fraction of the size.</summary>
    const float ContentY = 0.035f;

    /// <summary>Scale of a reward without a quantity, which has the tile for itself.</summary>
    const float ContentScaleWithoutQuantity = 1.05f;

    /// <summary>Scale of a reward without a quantity if its tile is hidden.</summary>
    const float ScaleWithoutTile = 1.28f;

    /// <summary>Places of the reward and its quantity on a wide tile, from its middle, as fractions of its width.</summary>
    const float WidePictureX = -0.21f;
    const float WideQuantityX = 0.22f;

    /// <summary>How much larger both are there than on a square tile.</summary>
    const float WidePictureScale = 1.3f;
    const float WideQuantityScale = 1.2f;

    static readonly Colour ClaimedColour = "#E3E9F6";

    const float MissedAlpha = 0.45f;
    static readonly Colour MissedColour = "#A9B4D0";

    const float CheckMarkSeconds = 0.3f;
    const float CheckMarkSoundDelay = 0.1f;

    const float MinQuantityFontSize = 44;

    readonly Image _background;
    readonly Element _content;
    readonly CurrencyPile _pile;
    readonly Image _skin;
    readonly Label _quantity;
    readonly Image _checkMark;

    /// <summary>Creates a view with this width and height, in canvas units.</summary>
    /// <param name="onClick">Called when the player clicks the reward. If null, the reward cannot be clicked.</param>
    public RewardView(UiKit kit, float size, Action? onClick = null)
        : base("Reward")
    {
        SetSize(new(size));
        IsPointerTarget = onClick is not null;
        Click += onClick;
        Add(_background = new Image("Body"));
        _background.FillParent();
        Add(_content = new Element("Content"));
        _content.FillParent();
        _content.Add(_pile = new CurrencyPile(size * 0.7f).At(Top));
        _content.Add(_skin = kit.Icon(Icons.Cube(Palette.PlayerBlue), size * 0.7f).At(Top));
        _content.Add(_quantity = kit.PlainText("", GetQuantityTextStyle(size), size).At(Bottom));
        Add(
            _checkMark = kit.Icon(Icons.CheckBadge, size * 0.4f)
                .On(TopRight, size * -0.1f, size * -0.12f)
        );
        _checkMark.Object.IsActive = false;
    }

    /// <summary>Returns the text style for the quantity. Large rewards have a larger text.</summary>
    TextStyle GetQuantityTextStyle(float rewardSize) =>
        TextStyles.Amount(
            CurrencyAmount.Currency,
            Math.Max(MinQuantityFontSize, rewardSize * 0.24f)
        );

    public CurrencyAmount CurrencyAmount { get; private set; }

    /// <summary>Whether the quantity is beside the reward, instead of below it.</summary>
    bool IsWide => Width > Height;

    public RewardState State { get; private set; }

    /// <summary>Whether the tile is visible. Without it, the reward is larger.</summary>
    public bool ShowsTile
    {
        get => _background.Object.IsActive;
        set
        {
            _background.Object.IsActive = value;
            PulseIfClaimable();
        }
    }

    protected override bool IsFocusable => IsPointerTarget;

    public void SetReward(CurrencyAmount amount) => Show(new(amount));

    public void Show(Reward reward)
    {
        var amount = reward.Amount;
        CurrencyAmount = amount;
        _checkMark.Object.IsActive = false;
        _skin.Object.IsActive = amount.IsSkin();
        if (amount.IsSkin())
            _skin.Picture = reward.Skin?.Pictures.FullBody ?? GetNextSkinPicture(amount.Currency);
        _pile.Object.IsActive = !amount.IsSkin();
        if (reward.PileSize is { } pileSize)
            _pile.Show(amount, pileSize);
        else
            _pile.Amount = amount;
        _quantity.Object.IsActive = !amount.IsSkin() && !amount.IsChest();
        PlacePicture();
        _quantity.Text = $"{amount.Quantity}";
        RestyleQuantity();
    }

    /// <summary>Shows a picture that is not an amount, such as the back of a card.</summary>
    public void SetPicture(Picture picture, string text)
    {
        CurrencyAmount = default;
        _pile.Object.IsActive = false;
        _skin.Object.IsActive = _quantity.Object.IsActive = true;
        _skin.Picture = picture;
        PlacePicture();
        _quantity.Text = text;
        RestyleQuantity();
    }

    /// <summary>
    /// Puts the reward on a tile, which is green if the reward is claimable. A claimed reward is faint and has a check mark, and a
    /// missed one is fainter on a grey tile.
    /// </summary>
    /// <param name="closedColour">Colour of the tile in the closed state, or null for that of the reward.</param>
    public void SetState(RewardState state, bool animate = false, Colour? closedColour = null)
    {
        State = state;
        var colour = state switch
        {
            RewardState.Claimable => Palette.Green,
            RewardState.Claimed => ClaimedColour,
            RewardState.Missed => MissedColour,
            _ => closedColour ?? UiKit.GetCurrencyColour(CurrencyAmount.Currency),
        };
        _background.Picture = ControlPictures.ThickPanel(colour, Height * CornerRadiusFraction);
        _content.Alpha = state switch
        {
            RewardState.Claimed => ClaimedAlpha,
            RewardState.Missed => MissedAlpha,
            _ => 1,
        };
        RestyleQuantity();
        if (state == RewardState.Claimed)
            EnableCheckMark(animate);
        else
            DisableCheckMark();
        PulseIfClaimable();
    }

    public void EnableCheckMark(bool animate)
    {
        _checkMark.Object.IsActive = true;
        if (!animate)
            return;
        _checkMark.PopIn(CheckMarkSeconds);
        DelayedCall.After(
            CheckMarkSoundDelay,
            PlayCheckMarkFeedback,
            TimeSource.Unscaled,
            owner: this
        );
    }

    public void DisableCheckMark() => _checkMark.Object.IsActive = false;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        PulseIfClaimable();
    }

    /// <summary>Makes the tile wider than high, with the quantity beside the reward.</summary>
    public RewardView Widen(float width)
    {
        Width = width;
        _quantity.At(Middle, width * WideQuantityX);
        return this;
    }

    /// <summary>Puts the reward above or beside its quantity or, if it has none, in the middle.</summary>
    void PlacePicture()
    {
        var hasQuantity = _quantity.Object.IsActive;
        var isBesideQuantity = hasQuantity && IsWide;
        var scale = isBesideQuantity ? WidePictureScale : 1;
        _pile.Object.LocalScale = _skin.Object.LocalScale = new(scale);
        _pile.AnchoredPosition = _skin.AnchoredPosition = new(
            isBesideQuantity ? Width * WidePictureX : 0,
            hasQuantity && !IsWide ? 0 : (_pile.Height * scale - Height) / 2
        );
    }

    /// <summary>Shows the quantity in the colour of its currency or, on the pale tile of a claimed reward, in a dark one.</summary>
    void RestyleQuantity()
    {
        var style = GetQuantityTextStyle(IsWide ? Height * WideQuantityScale : Height);
        _quantity.Style = State is RewardState.Claimed or RewardState.Missed
            ? TextStyles.PlainOn(ClaimedColour, style.Size)
            : style;
    }

    static void PlayCheckMarkFeedback()
    {
        Feedback.Play("Checkmark");
        Feedback.Play(HapticGroups.UiSmallImpact);
    }

    void PulseIfClaimable()
    {
        if (_background.Picture is null)
            return;
        Tweens.Kill(_content);
        var scale = (ShowsTile, _quantity.Object.IsActive) switch
        {
            (true, true) => ContentScale,
            (true, false) => ContentScaleWithoutQuantity,
            (false, true) => 1,
            (false, false) => ScaleWithoutTile,
        };
        _content.Object.LocalScale = new(scale);
        _content.AnchoredPosition = new(0, ShowsTile ? Height * ContentY : 0);
        if (State != RewardState.Claimable)
            return;
        _content
            .GrowTo(scale * PulseScale, PulseSeconds, Ease.InOutSine)
            .Loops(-1, LoopKind.BackAndForth);
    }

    /// <summary>Returns the skin that the player would get next, or a plain cube if they own all skins of this kind.</summary>
    static Picture GetNextSkinPicture(Currency skinToken) =>
        ServiceController.Get<SkinController>().GetFirstLockedSkinByToken(skinToken)?.Icon
        ?? Icons.Cube(Palette.PlayerBlue);
}
