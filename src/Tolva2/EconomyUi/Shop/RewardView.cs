using Tolva2.Audio;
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
    const float FaintAlpha = 0.6f;
    const float CornerRadiusFraction = 0.16f;
    const float PictureFraction = 0.66f;
    const float MinQuantityFontSize = 36;
    const float CheckMarkSeconds = 0.3f;
    const float CheckMarkSoundDelay = 0.1f;

    static readonly Colour FaintColour = "#E3E9F6";

    readonly Image _background;

    /// <summary>The picture of the reward with its quantity below it, or beside it on a wide tile.</summary>
    readonly StackPanel _content;
    readonly CurrencyPile _pile;
    readonly Image _picture;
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
        var fontSize = Math.Max(MinQuantityFontSize, size * 0.24f);
        Add(
            _content = kit.Column(
                _pile = new CurrencyPile(size * PictureFraction),
                _picture = kit.Icon(Icons.Gift, size * PictureFraction),
                _quantity = kit.PlainText("", TextStyles.OnPicture(fontSize))
            )
        );
        _content.Spacing = -0.1f * size;
        Add(
            _checkMark = kit.Icon(Icons.CheckBadge, size * 0.4f)
                .On(TopRight, size * -0.1f, size * -0.12f)
        );
        _checkMark.Object.IsActive = false;
    }

    public CurrencyAmount CurrencyAmount { get; private set; }

    public RewardState State { get; private set; }

    protected override bool IsFocusable => IsPointerTarget;

    public void SetReward(CurrencyAmount amount) => Show(new(amount));

    public void Show(Reward reward)
    {
        var amount = reward.Amount;
        if (amount.IsSkin())
            SetPicture(reward.Skin?.Pictures.FullBody ?? GetNextSkinPicture(amount.Currency), "");
        else
            SetPicture(null, amount.IsChest() ? "" : $"{amount.Quantity}");
        CurrencyAmount = amount;
        _quantity.Style = TextStyles.Amount(amount.Currency, _quantity.Style.Size);
        if (reward.PileSize is { } pileSize)
            _pile.Show(amount, pileSize);
        else
            _pile.Amount = amount;
    }

    /// <summary>Shows a picture that is not an amount, such as the back of a card. If it is null, shows the amount.</summary>
    /// <param name="textColour">Colour of the text, or null for white.</param>
    public void SetPicture(Picture? picture, string text, Colour? textColour = null)
    {
        CurrencyAmount = default;
        DisableCheckMark();
        _pile.Object.IsActive = picture is null;
        _picture.Object.IsActive = picture is not null;
        _picture.Picture = picture;
        _quantity.Object.IsActive = text != "";
        _quantity.Text = text;
        _quantity.Style = _quantity.Style with { Colour = textColour ?? Colour.White };
    }

    /// <summary>
    /// Puts the reward on a tile, which is green if the reward is claimable. A claimed reward is faint and has a check mark, and a
    /// missed one is only faint.
    /// </summary>
    /// <param name="closedColour">Colour of the tile in the closed state, or null for that of the reward.</param>
    public void SetState(RewardState state, bool animate = false, Colour? closedColour = null)
    {
        State = state;
        var isFaint = state is RewardState.Claimed or RewardState.Missed;
        var colour =
            isFaint ? FaintColour
            : state == RewardState.Claimable ? Palette.Green
            : closedColour ?? UiKit.GetCurrencyColour(CurrencyAmount.Currency);
        _background.Picture = ControlPictures.ThickPanel(colour, Height * CornerRadiusFraction);
        _content.Alpha = isFaint ? FaintAlpha : 1;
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

    /// <summary>Makes the tile wider than high, with the quantity beside the reward.</summary>
    public RewardView Widen(float width)
    {
        Width = width;
        _content.IsHorizontal = true;
        _content.Spacing = 0;
        return this;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        PulseIfClaimable();
    }

    static void PlayCheckMarkFeedback()
    {
        Feedback.Play("Checkmark");
        Feedback.Play(HapticGroups.UiSmallImpact);
    }

    void PulseIfClaimable()
    {
        Tweens.Kill(_content);
        _content.Object.LocalScale = Vector3.One;
        if (State == RewardState.Claimable)
            _content
                .GrowTo(PulseScale, PulseSeconds, Ease.InOutSine)
                .Loops(-1, LoopKind.BackAndForth);
    }

    /// <summary>Returns the skin that the player would get next, or a plain cube if they own all skins of this kind.</summary>
    static Picture GetNextSkinPicture(Currency skinToken) =>
        ServiceController.Get<SkinController>().GetFirstLockedSkinByToken(skinToken)?.Icon
        ?? Icons.Cube(Palette.PlayerBlue);
}
