using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.EconomyUi;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Popup with a special offer: a character or skin on a pedestal, and the other rewards below it.</summary>
public sealed class SpecialOfferPopupView : UIPopupView
{
    const int MaxRewardsPerRow = 3;
    const float RewardSize = 190;

    /// <summary>How long the popup waits after the purchase, before the rewards are ticked off.</summary>
    const float SecondsBeforeRewards = 0.8f;
    const float SecondsBetweenRewards = 0.6f;

    /// <summary>How long a reward flies to the header before it is ticked off.</summary>
    const float CheckMarkDelay = 0.5f;

    /// <summary>How long the popup stays open after the last reward, unless it reveals a new character.</summary>
    const float CloseDelay = 2;
    const float RevealDelay = 1;

    readonly Show _show;

    AbstractSpecialOfferController _offerController = null!;
    SpecialOfferData _data = null!;
    readonly Image _titlePlate;
    readonly Image _ground;
    readonly CharacterFigure _figure = new(370);

    /// <summary>The most valuable reward, which is visible if there is no character or skin.</summary>
    readonly Image _picture;
    readonly Label _name;
    readonly Label _rarity;
    readonly PillLabel _time;
    readonly Grid _rewards;
    readonly RaisedButton _buyButton;
    readonly NoThanksView _noThanks;
    readonly RaisedButton _closeButton;
    bool _isBuyingOrBought;

    public SpecialOfferPopupView()
    {
        _show = new(this, onFailure: CloseOrRevealCharacter);
        // White, because each offer tints the popup in its own colour.
        var kit = new UiKit { PopupColour = Colour.White };
        _ground = new Image("Ground") { Picture = ControlPictures.RoundedBox(Colour.White, 40) };
        _ground.SetSize(new(UiKit.PopupContentWidth, 492));
        _ground.Add(_figure.On(Middle, y: 20));
        _ground.Add(_picture = kit.Icon(Icons.Gift, 400).On(Middle));
        var card = kit.Popup(
            _titlePlate = kit.PopupTitlePlate(kit.PopupTitle("SpecialOffer")),
            close: null,
            _ground,
            _name = kit.Text("", TextStyles.Strong with { Size = 64 }, UiKit.PopupContentWidth),
            kit.Row(_rarity = kit.Rarity(width: 0), _time = kit.TimePill()),
            _rewards = kit.Grid(MaxRewardsPerRow, new(RewardSize)),
            _buyButton = kit.MainButton("Claim", BuyOffer)
                .With(RvOrSkipitIconView.MakeIcon(kit, 90)),
            _noThanks = kit.NoThanks(GoBack)
        );
        _buyButton.Object.Name = "BuyOffer";
        _closeButton = kit.IconButton("Close", Icons.Cross, Palette.Danger, GoBack, 90);
        _closeButton.IgnoresLayout = true;
        card.Add(_closeButton.On(TopRight, -14, -2));
        SetContent(card);
    }

    /// <summary>Fills the popup with an offer.</summary>
    /// <param name="isOpenedByUser">
    /// Whether the player has opened the offer with its button. They can then close it without a delay.
    /// </param>
    public void ShowOffer(
        AbstractSpecialOfferController offers,
        SpecialOfferData data,
        bool isOpenedByUser
    )
    {
        (_offerController, _data) = (offers, data);
        ServiceController.Get<HeaderView>().Hide();
        _titlePlate.Tint = data.Colour;
        _ground.Tint = data.Colour.Lighter(0.66f);
        _figure.PedestalColour = data.Colour;
        _name.Object.IsActive = _figure.Object.IsActive = data.Skin is not null;
        _picture.Object.IsActive = data.Skin is null;
        if (data.Skin is { } skin)
        {
            _figure.Skin = skin;
            _ = _figure.Cheer();
        }
        else
            _picture.Picture = UiKit.GetCurrencyIcon(data.ContentByValue[0]);
        _name.Text = data.Character?.Name ?? data.Skin?.Title ?? "";
        _rarity.Object.IsActive = data.Character is not null;
        if (data.Character is { } character)
            _rarity.SetRarityTextAndColour(character.Rarity);
        _time.StartCountdown(data.End, () => _time.ShrinkAndHide());
        ShowRewards(data.Content);
        _noThanks.Object.IsActive = !isOpenedByUser;
        _closeButton.Object.IsActive = isOpenedByUser;
        MenuFocus.SetDefaultFocus(isOpenedByUser ? _closeButton : _noThanks);
    }

    public override void GoBack()
    {
        if (!_isBuyingOrBought)
            CloseOrRevealCharacter();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        var header = ServiceController.Get<HeaderView>();
        header.BringBack();
        header.Release();
    }

    void ShowRewards(IReadOnlyList<CurrencyAmount> rewards)
    {
        _rewards.Object.DestroyChildren();
        var rowCount = rewards.Count > MaxRewardsPerRow ? 2 : 1;
        _rewards.Columns = Math.Max(1, (rewards.Count + rowCount - 1) / rowCount);
        foreach (var amount in rewards)
        {
            var reward = _rewards.Add(new RewardView(new UiKit(), RewardSize));
            reward.SetReward(amount);
            reward.SetState(RewardState.Closed);
        }
    }

    void BuyOffer()
    {
        _isBuyingOrBought = true;
        _buyButton.IsInteractive = false;
        _offerController.Buy(_buyButton, isBought =>
        {
            if (isBought)
                _show.Play(PlayPurchaseAnimation);
            else
            {
                _isBuyingOrBought = false;
                _buyButton.IsInteractive = true;
            }
        });
    }

    /// <summary>Shows how the player receives the rewards, which they already own, and then closes the popup.</summary>
    async Task PlayPurchaseAnimation()
    {
        _ = _buyButton.ShrinkAndHide();
        _ = _time.ShrinkAndHide();
        _noThanks.Object.IsActive = _closeButton.Object.IsActive = false;
        ServiceController.Get<PersistentConfettiView>().Play();
        var header = ServiceController.Get<HeaderView>();
        header.FreezeShownBalances([.. _data.Content]);
        header.Show(showPlus: false);
        header.BringToTop();
        await _show.Pause(SecondsBeforeRewards);
        foreach (var reward in _rewards.Object.GetAll<RewardView>())
        {
            if (reward.CurrencyAmount.IsNormalCurrency())
                header.AnimateGain(reward.CurrencyAmount, reward.Object.Position);
            await _show.Pause(CheckMarkDelay);
            reward.EnableCheckMark(animate: true);
            await _show.Pause(SecondsBetweenRewards - CheckMarkDelay);
        }
        await _show.Pause(_data.Character is null ? CloseDelay : RevealDelay);
        CloseOrRevealCharacter();
    }

    /// <summary>Closes the popup. If the player has just got a new character, opens the popup that reveals it instead.</summary>
    void CloseOrRevealCharacter()
    {
        if (_isBuyingOrBought && _data.Character is { } character)
            UIController.OpenPopup<PowersChestPopupView>()?.RevealNewCharacter(character);
        else
            Close();
    }
}
