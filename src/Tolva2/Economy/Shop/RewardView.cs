using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.Economy;

/// <summary>A tile with a reward, which can be ticked off.</summary>
public sealed class RewardView : Element
{
    const float TickSeconds = 0.3f;
    const float TickSoundDelay = 0.1f;

    static readonly TextStyle QuantityStyle = new()
    {
        Size = 44,
        SmallestSize = 22,
        Outline = Palette.Ink,
        OutlineWidth = 11,
        Drop = 4,
    };

    AmountPile _pile = null!;
    Image _skin = null!;
    Label _quantity = null!;
    Image _checkMark = null!;

    public CurrencyAmount CurrencyAmount { get; private set; }

    public static RewardView Make(Kit kit, float size)
    {
        var view = New<RewardView>("Reward");
        view.SetSize(new(size));
        view.Add(view._pile = AmountPile.Make(size * 0.7f).At(Top));
        view.Add(view._skin = kit.Icon(Icons.Cube(Palette.You), size * 0.7f).At(Top));
        view.Add(view._quantity = kit.Plain("", QuantityStyle, size).At(Bottom));
        view.Add(view._checkMark = kit.Icon(Icons.Check, size * 0.45f).On(new(1, 0)));
        view._checkMark.Object.IsActive = false;
        return view;
    }

    public void SetReward(CurrencyAmount amount)
    {
        CurrencyAmount = amount;
        _checkMark.Object.IsActive = false;
        _skin.Object.IsActive = amount.IsSkin();
        if (amount.IsSkin())
            _skin.Picture = SkinOf(amount.Currency);
        _pile.Object.IsActive = !amount.IsSkin();
        _pile.Amount = amount;
        _quantity.Object.IsActive = !amount.IsSkin() && !amount.IsChest();
        _quantity.Text = $"{amount.Quantity}";
        _quantity.Style = QuantityStyle with
        {
            Colour = CurrencySpriteHelper.GetTextColorForCurrency(amount.Currency),
        };
    }

    public void EnableCheckMark(bool animate)
    {
        _checkMark.Object.IsActive = true;
        if (!animate)
            return;
        _checkMark.PopIn(TickSeconds);
        Call.After(TickSoundDelay, () => Feedback.Play("Checkmark"), Pace.Unscaled, owner: this);
    }

    public void DisableCheckMark() => _checkMark.Object.IsActive = false;

    /// <summary>One that the token may bring; a plain cube where the player has them all.</summary>
    static Picture SkinOf(Currency token) =>
        ServiceController.Get<SkinController>()?.GetRandomSkinByToken(token)?.Pictures.Whole
        ?? Icons.Cube(Palette.You);
}
