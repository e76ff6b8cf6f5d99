using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.EconomyUi;

/// <summary>How far a reward is from the player's hands.</summary>
public enum RewardState
{
    Closed = 0,
    Ready = 1,
    Taken = 2,
}

/// <summary>A reward, which can be ticked off. With a state it is a tile that says whether it can be taken.</summary>
public sealed class RewardView : Button
{
    const float ReadyScale = 1.05f;
    const float PulseSeconds = 0.6f;
    const float TakenAlpha = 0.45f;
    const float Corner = 0.16f;

    /// <summary>A tile leaves a margin around what it shows.</summary>
    const float ContentScale = 0.82f;

    static readonly Colour ClosedColour = "#A9B6D8";
    static readonly Colour TakenColour = "#D5DDF0";

    const float TickSeconds = 0.3f;
    const float TickSoundDelay = 0.1f;

    static readonly TextStyle QuantityStyle = new()
    {
        Size = 44,
        MinFontSize = 22,
        OutlineColour = Palette.Ink,
        OutlineWidth = 11,
        OutlineDrop = 4,
    };

    Image _body = null!;
    Element _content = null!;
    AmountPile _pile = null!;
    Image _skin = null!;
    Label _quantity = null!;
    Image _checkMark = null!;

    /// <summary>A large one is read from farther away.</summary>
    static TextStyle QuantityOf(float size) =>
        QuantityStyle with
        {
            Size = Math.Max(QuantityStyle.Size, size * 0.24f),
        };

    public CurrencyAmount CurrencyAmount { get; private set; }

    public RewardState State { get; private set; }

    protected override bool IsFocusable => IsPointerTarget;

    /// <param name="click">Without this it is only looked at.</param>
    public static RewardView Make(Kit kit, float size, Action? click = null)
    {
        var view = New<RewardView>("Reward");
        view.SetSize(new(size));
        view.IsPointerTarget = click is not null;
        view.Click += click;
        view.Add(view._body = New<Image>("Body"));
        view._body.FillParent();
        view.Add(view._content = New<Element>("Content"));
        view._content.FillParent();
        view._content.Add(view._pile = AmountPile.Make(size * 0.7f).At(Top));
        view._content.Add(
            view._skin = kit.Icon(Icons.Cube(Palette.PlayerBlue), size * 0.7f).At(Top)
        );
        view._content.Add(view._quantity = kit.PlainText("", QuantityOf(size), size).At(Bottom));
        view.Add(
            view._checkMark = kit.Icon(Icons.CheckMark, size * 0.45f)
                .On(new(1, 0), size * -0.16f, size * 0.5f)
        );
        view._checkMark.Object.IsActive = false;
        return view;
    }

    public void SetReward(CurrencyAmount amount) => Show(new(amount));

    public void Show(Reward reward)
    {
        var amount = reward.Amount;
        CurrencyAmount = amount;
        _checkMark.Object.IsActive = false;
        _skin.Object.IsActive = amount.IsSkin();
        if (amount.IsSkin())
            _skin.Picture = reward.Skin?.Pictures.FullBody ?? SkinOf(amount.Currency);
        _pile.Object.IsActive = !amount.IsSkin();
        if (reward.Heap is { } step)
            _pile.Show(amount, step);
        else
            _pile.Amount = amount;
        _quantity.Object.IsActive = !amount.IsSkin() && !amount.IsChest();
        var room = _quantity.Object.IsActive ? 0 : (Height - _pile.Height) / 2;
        _pile.AnchoredPosition = _skin.AnchoredPosition = new(0, -room);
        _quantity.Text = $"{amount.Quantity}";
        _quantity.Style = QuantityOf(Width) with
        {
            Colour = CurrencySpriteHelper.GetTextColorForCurrency(amount.Currency),
        };
    }

    /// <summary>Something that is no amount, such as the back of a card.</summary>
    public void SetPicture(Picture picture, string words)
    {
        CurrencyAmount = default;
        _pile.Object.IsActive = false;
        _skin.Object.IsActive = _quantity.Object.IsActive = true;
        _skin.AnchoredPosition = Vector2.Zero;
        _skin.Picture = picture;
        _quantity.Text = words;
        _quantity.Style = QuantityOf(Width);
    }

    /// <summary>Makes it a tile: quiet while closed, green and alive when ready, faint and ticked off when taken.</summary>
    /// <param name="closed">Another colour while closed, for one that stands out.</param>
    public void SetState(RewardState state, bool animate = false, Colour? closed = null)
    {
        State = state;
        var colour = state switch
        {
            RewardState.Ready => Palette.Green,
            RewardState.Taken => TakenColour,
            _ => closed ?? ClosedColour,
        };
        _body.Picture = ControlPictures.Frame(colour, Width * Corner);
        _content.Alpha = state == RewardState.Taken ? TakenAlpha : 1;
        _content.Object.LocalScale = new(ContentScale);
        if (state == RewardState.Taken)
            EnableCheckMark(animate);
        else
            DisableCheckMark();
        Pulse();
    }

    public void EnableCheckMark(bool animate)
    {
        _checkMark.Object.IsActive = true;
        if (!animate)
            return;
        _checkMark.PopIn(TickSeconds);
        DelayedCall.After(TickSoundDelay, TellOfTick, TimeSource.Unscaled, owner: this);
    }

    public void DisableCheckMark() => _checkMark.Object.IsActive = false;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Pulse();
    }

    static void TellOfTick()
    {
        Feedback.Play("Checkmark");
        Feedback.Play(HapticGroups.UiSmallImpact);
    }

    /// <summary>What can be taken asks for it.</summary>
    void Pulse()
    {
        if (_content is null)
            return;
        Tweens.Kill(_content);
        if (_body.Picture is null || State != RewardState.Ready)
            return;
        _content
            .GrowTo(ContentScale * ReadyScale, PulseSeconds, Ease.InOutSine)
            .Loops(-1, LoopKind.BackAndForth);
    }

    /// <summary>The one that the token will bring; a plain cube where the player has them all.</summary>
    static Picture SkinOf(Currency token) =>
        ServiceController.TryGet<SkinController>()?.GetFirstLockedSkinByToken(token)?.Icon
        ?? Icons.Cube(Palette.PlayerBlue);
}
