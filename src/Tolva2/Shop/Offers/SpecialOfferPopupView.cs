using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Ui;
using Tolva2.Wardrobe;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Popup with a special offer: a character or skin on a pedestal, and the other rewards below it.</summary>
public sealed class SpecialOfferPopupView : UIPopupView
{
    const float RewardSize = 230;

    /// <summary>Height of the island's middle, relative to the middle of the picture.</summary>
    const float IslandY = -175;

    const int MaxRewardsPerRow = 3;
    const float BandWidth = 760;

    /// <summary>Width of the headline, which leaves room for the button that closes the popup.</summary>
    const float HeadlineWidth = 740;
    const float HeadingY = -24;
    const float HeadingSpacing = 2;

    /// <summary>How far the details are moved down in a wide window if there is no "No thanks" below them.</summary>
    const float DropWithoutNoThanks = 90;

    /// <summary>Height of the details in a wide window if the offer has a character or skin.</summary>
    const float DetailsHeight = 1180;

    /// <summary>Height of the details in a wide window if there is no name. They are enlarged until they need the free height.</summary>
    const float DetailsHeightWithoutName = 1070;

    /// <summary>Height of the picture's middle above the middle of a tall window.</summary>
    const float PictureY = 10;

    /// <summary>Size of each reward if there are so many that they need two rows.</summary>
    const float SmallRewardSize = 140;
    const float PictureYWithTwoRows = 55;
    const float PictureScaleWithTwoRows = 0.88f;

    /// <summary>How long the character cheers after the purchase, before the rewards are ticked off.</summary>
    const float CheerSeconds = 0.8f;
    const float SecondsBetweenRewards = 0.6f;

    /// <summary>How long a reward flies to the header before it is ticked off.</summary>
    const float CheckMarkDelay = 0.5f;

    /// <summary>How long the popup stays open after the last reward, unless it reveals a new character.</summary>
    const float CloseDelay = 2;

    /// <summary>How long a new character cheers again before its card appears.</summary>
    const float RevealDelay = 1;

    /// <summary>Size of the picture in canvas units. In a tall window, a taller one would cover the rarity above it.</summary>
    static readonly Vector2 PictureSize = new(1080, 520);

    /// <summary>
    /// Positions and sizes of the goods on the island, the most valuable first. Positions are relative to the picture's middle.
    /// </summary>
    static readonly (Vector2 Position, float Size)[] GoodsPlaces =
    [
        (new(0, 60), 500),
        (new(-195, -155), 400),
        (new(195, -155), 400),
    ];

    /// <summary>How far the shadow of goods is below their middle, as a fraction of their size.</summary>
    const float ShadowDrop = 0.28f;

    readonly Show _show;

    readonly SplitView _splitView;
    AbstractSpecialOfferController _offerController = null!;
    SpecialOfferData _data = null!;
    readonly CharacterPedestal _pedestal;

    /// <summary>The most valuable rewards on the island, which are visible if there is no character or skin.</summary>
    readonly CurrencyPile[] _goods;
    readonly CharacterHeaderBackground _name;

    readonly Label _rarity;
    readonly PillLabel _time;
    readonly StackPanel _rewards;
    readonly RaisedButton _buyButton;
    readonly NoThanksView _noThanks;
    readonly RaisedButton _closeButton;
    bool _isBuyingOrBought;

    public SpecialOfferPopupView()
    {
        _show = new(this, onFailure: CloseOrRevealCharacter);
        var kit = new UiKit();
        _pedestal = new CharacterPedestal();
        _pedestal.SetSize(new(PictureSize.Y));
        _goods = [.. GoodsPlaces.Select(place => new CurrencyPile(place.Size))];
        var stage = kit.Layers(
            new IslandView(Island.Market).On(Middle, y: IslandY),
            _pedestal.On(Middle)
        );
        foreach (var (pile, (position, size)) in _goods.Zip(GoodsPlaces))
        {
            var shadow = kit.Icon(GoodsShadow, size).On(Middle, y: -size * ShadowDrop);
            stage.Add(kit.Layers(shadow, pile).On(Middle, position.X, position.Y));
        }
        stage.SetSize(PictureSize);
        _time = kit.TimePill(92);
        var heading = kit.Column(
            kit.Headline("SpecialOffer", HeadlineWidth),
            _name = new CharacterHeaderBackground(kit, "", BandWidth),
            kit.Row(_rarity = kit.Rarity(width: 0), _time)
        );
        var panel = kit.HorizontalPanel(0, _rewards = kit.Column());
        panel.ResizesToChildren = (true, true);
        _rewards.Spacing = 10;
        heading.Spacing = HeadingSpacing;
        var anywhere = new Button("SeeOffer");
        anywhere.FillParent();
        anywhere.Click += () => _show.TrySkip();
        var popup = new UnclippedCanvasElement("Stage");
        popup.Add(new BoatSea());
        popup.Add(anywhere);
        popup.Add(
            _splitView = kit.SplitView(
                new ScaleToFitElement(stage),
                PictureY,
                heading.At(Top, y: HeadingY),
                panel.At(Bottom, y: 400),
                (
                    _buyButton = kit.Button("Claim", Palette.Amber, BuyOffer, 520, 160)
                        .With(RvOrSkipitIconView.MakeIcon(kit, 90))
                ).At(Bottom, y: 210),
                (_noThanks = kit.NoThanks(GoBack, Colour.White)).At(Bottom, y: 90)
            )
        );
        _buyButton.Object.Name = "BuyOffer";
        var frame = new FullWidthElement("Frame");
        _closeButton = kit.IconButton("Close", Icons.Cross, Palette.Danger, GoBack, 100);
        frame.Add(_closeButton.At(TopRight, -40, -60));
        popup.Add(frame);
        SetContent(popup);
    }

    static Picture GoodsShadow =>
        Picture.GetOrMake("Shadow of goods", 100, 100, drawing =>
            drawing.DrawShadow(Shape.Ellipse(50, 50, 42, 11), Palette.Ink.WithAlpha(0.4f), 6, 0)
        );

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
        ShowMainReward();
        _time.StartCountdown(data.End, () => _time.ShrinkAndHide());
        ShowRewards(data.Content);
        _noThanks.Object.IsActive = !isOpenedByUser;
        _closeButton.Object.IsActive = isOpenedByUser;
        _splitView.LowerDetails(isOpenedByUser ? DropWithoutNoThanks : 0);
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

    void ShowMainReward()
    {
        _pedestal.Object.IsActive = _name.Object.IsActive = _data.Skin is not null;
        ShowGoods();
        _rarity.Object.IsActive = _data.Character is not null;
        _splitView.LimitDetailsHeight(
            _data.Skin is null ? DetailsHeightWithoutName : DetailsHeight
        );
        if (_data.Skin is not { } skin)
            return;
        _pedestal.StopAnimations();
        (_pedestal.Figure.Skin, _pedestal.Figure.FacingDegrees) = (skin, 0);
        if (_data.Character is { } character)
        {
            _name.ShowHeroName(character.Name, character.Rarity);
            _rarity.SetRarityTextAndColour(character.Rarity);
            return;
        }
        var colour = WardrobeCategoryColours.GetColour(skin.WardrobeCategory);
        _name.SetColours(colour, colour.Darker());
        _name.Label.Text = skin.Title;
    }

    void ShowGoods()
    {
        for (var i = 0; i < _goods.Length; i++)
        {
            var isUsed = _data.Skin is null && i < _data.Content.Count;
            _goods[i].ParentElement!.Object.IsActive = isUsed;
            if (isUsed)
                _goods[i].Amount = _data.ContentByValue[i];
        }
    }

    void ShowRewards(IReadOnlyList<CurrencyAmount> rewards)
    {
        _rewards.Object.DestroyChildren();
        if (rewards.Count <= MaxRewardsPerRow)
        {
            AddRewardRow(rewards, RewardSize);
            _splitView.MovePicture(PictureY);
            return;
        }
        AddRewardRow(rewards.Take(rewards.Count / 2), SmallRewardSize);
        AddRewardRow(rewards.Skip(rewards.Count / 2), SmallRewardSize);
        _splitView.MovePicture(PictureYWithTwoRows, PictureScaleWithTwoRows);
    }

    void AddRewardRow(IEnumerable<CurrencyAmount> rewards, float rewardSize)
    {
        var kit = new UiKit();
        var line = kit.Row();
        _rewards.Add(line);
        foreach (var amount in rewards)
        {
            var reward = new RewardView(kit, rewardSize);
            reward.SetReward(amount);
            reward.SetState(RewardState.Closed);
            line.Add(reward);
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
                (_isBuyingOrBought, _buyButton.IsInteractive) = (false, true);
        });
    }

    /// <summary>Shows how the player receives the rewards, which they already own, and then closes the popup.</summary>
    async Task PlayPurchaseAnimation()
    {
        _ = _buyButton.ShrinkAndHide();
        _ = _time.ShrinkAndHide();
        _noThanks.Object.IsActive = _closeButton.Object.IsActive = false;
        ServiceController.Get<PersistentConfettiView>().Play();
        _ = _pedestal.Figure.Cheer();
        var header = ServiceController.Get<HeaderView>();
        header.FreezeShownBalances([.. _data.Content]);
        header.Show(showPlus: false);
        header.BringToTop();
        await _show.Pause(CheerSeconds);
        foreach (var reward in _rewards.Object.GetAll<RewardView>())
        {
            if (reward.CurrencyAmount.IsNormalCurrency())
                header?.AnimateGain(reward.CurrencyAmount, reward.Object.Position);
            await _show.Pause(CheckMarkDelay);
            reward.EnableCheckMark(animate: true);
            await _show.Pause(SecondsBetweenRewards - CheckMarkDelay);
        }
        _ = _pedestal.Figure.Cheer();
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
