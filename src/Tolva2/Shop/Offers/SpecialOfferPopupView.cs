using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using Tolva2.Wardrobe;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>An offer: whoever comes with it on a pedestal, and below that all else that it holds.</summary>
public sealed class SpecialOfferPopupView : UIPopupView
{
    const float RewardSize = 230;
    const int MostInLine = 3;
    const float GiftSize = 460;
    const float BandWidth = 760;
    const float RarityWidth = 340;

    /// <summary>Above the middle of a tall window.</summary>
    const float StageHeight = 10;

    // Two lines of rewards leave less room
    const float SmallRewardSize = 140;
    const float SmallStageHeight = 55;
    const float SmallStageScale = 0.88f;

    // What was taken is handed out
    const float CheerSeconds = 0.8f;
    const float BetweenRewards = 0.6f;
    const float FarewellSeconds = 1.4f;

    /// <summary>In a tall window, the tallest stand below the line with their rarity.</summary>
    static readonly Vector2 StageSize = new(1080, 520);

    readonly Show _show;

    SplitView _sides = null!;
    AbstractSpecialOfferController _offers = null!;
    SpecialOfferData _data = null!;
    RaysBackground _rays = null!;
    CharacterPedestal _pedestal = null!;
    AmountPile _gift = null!;
    CharacterHeaderBackground _name = null!;
    Label _rarity = null!;
    PillLabel _time = null!;
    StackPanel _rewards = null!;
    RaisedButton _take = null!;
    NoThanksView _noThanks = null!;
    RaisedButton _close = null!;
    bool _isTaking;

    public SpecialOfferPopupView() => _show = new(this, onFailure: Leave);

    protected internal override Element Build(Kit kit)
    {
        _pedestal = CharacterPedestal.Make();
        _pedestal.SetSize(new(StageSize.Y));
        _gift = AmountPile.Make(GiftSize);
        var stage = kit.Layers(_pedestal.On(Middle), _gift.On(Middle));
        stage.SetSize(StageSize);
        _time = kit.PillLabel("", Palette.Ink.WithAlpha(0.82f), 70);
        _time.Label.Object.Add(new TimerView());
        var panel = kit.HorizontalPanel(0, _rewards = kit.Column());
        panel.ResizesToChildren = (true, true);
        _rewards.Spacing = 10;
        var popup = kit.RaysScreen(
            "SeeOffer",
            () => _show.TrySkip(),
            _sides = kit.SplitView(
                ScaleToFitElement.Make(stage),
                StageHeight,
                kit.Headline("SpecialOffer").At(Top, y: -160),
                (
                    _name = kit.TitleBand<CharacterHeaderBackground>(
                        "",
                        Palette.PlayerBlue,
                        Palette.PlayerBlue,
                        BandWidth
                    )
                ).At(Top, y: -290),
                kit.Row(_rarity = kit.Rarity(RarityWidth), _time).On(Top, y: -440),
                panel.At(Bottom, y: 400),
                (
                    _take = kit.Button("Free", Palette.Amber, Take, 520, 160)
                        .With(RvOrSkipitIconView.Make(kit, 90))
                ).At(Bottom, y: 210),
                (_noThanks = kit.NoThanks(GoBack)).At(Bottom, y: 90)
            )
        );
        var frame = New<FullWidthElement>("Frame");
        _close = kit.IconButton("Close", Icons.Cross, Palette.Danger, GoBack, 100);
        frame.Add(_close.At(TopRight, -40, -60));
        popup.Add(frame);
        _rays = popup.Object.GetInChildren<RaysBackground>(includeInactive: true)!;
        _rays.SourceElement = stage;
        return popup;
    }

    /// <param name="isOpenedByUser">Who came by himself can leave at once.</param>
    public void Begin(
        AbstractSpecialOfferController offers,
        SpecialOfferData data,
        bool isOpenedByUser
    )
    {
        (_offers, _data) = (offers, data);
        ServiceController.TryGet<HeaderView>()?.Hide();
        ShowTreasure();
        _time
            .Label.Get<TimerView>()!
            .Initialize(data.End, () => _time.ShrinkAndHide(), pulse: false);
        ShowRewards(data.Content);
        _noThanks.Object.IsActive = !isOpenedByUser;
        _close.Object.IsActive = isOpenedByUser;
        MenuFocus.SetDefaultFocus(isOpenedByUser ? _close : _noThanks);
    }

    public override void GoBack()
    {
        if (!_isTaking)
            Leave();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        var header = ServiceController.TryGet<HeaderView>();
        header?.BringBack();
        header?.Release();
    }

    void ShowTreasure()
    {
        _pedestal.Object.IsActive = _name.Object.IsActive = _data.Skin is not null;
        _gift.Object.IsActive = _data.Skin is null;
        _rarity.Object.IsActive = _data.Character is not null;
        _gift.Amount = _data.Best;
        if (_data.Skin is not { } skin)
            return;
        _pedestal.StopAnimations();
        (_pedestal.Figure.Skin, _pedestal.Figure.FacingDegrees) = (skin, 0);
        if (_data.Character is { } character)
        {
            (_rays.CentreColour, _rays.BottomColour) = character.Rarity.Light;
            _name.ShowTitle(character.Name, character.Rarity);
            _rarity.SetRarityTextAndColour(character.Rarity);
            return;
        }
        var colour = WardrobeCategoryColours.GetColour(skin.WardrobeCategory);
        (_rays.CentreColour, _rays.BottomColour) = (colour.Darker(0.15f), colour.Darker(0.6f));
        _name.SetColours(colour, colour.Darker());
        _name.Label.Text = skin.Title;
    }

    void ShowRewards(IReadOnlyList<CurrencyAmount> content)
    {
        _rewards.Object.DestroyChildren();
        if (content.Count <= MostInLine)
        {
            AddRewards(content, RewardSize);
            _sides.MovePicture(StageHeight);
            return;
        }
        AddRewards(content.Take(content.Count / 2), SmallRewardSize);
        AddRewards(content.Skip(content.Count / 2), SmallRewardSize);
        _sides.MovePicture(SmallStageHeight, SmallStageScale);
    }

    void AddRewards(IEnumerable<CurrencyAmount> amounts, float size)
    {
        var kit = new Kit();
        var line = kit.Row();
        _rewards.Add(line);
        foreach (var amount in amounts)
        {
            var reward = RewardView.Make(kit, size);
            reward.SetReward(amount);
            line.Add(reward);
        }
    }

    void Take()
    {
        _isTaking = true;
        _take.IsInteractive = false;
        _offers.Buy(_take, isBought =>
        {
            if (isBought)
                _show.Play(HandOut);
            else
                (_isTaking, _take.IsInteractive) = (false, true);
        });
    }

    /// <summary>All of it is the player's already.</summary>
    async Task HandOut()
    {
        _ = _take.ShrinkAndHide();
        _ = _time.ShrinkAndHide();
        _noThanks.Object.IsActive = _close.Object.IsActive = false;
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        _ = _pedestal.Figure.Cheer();
        var header = ServiceController.TryGet<HeaderView>();
        header?.Hold([.. _data.Content]);
        header?.Show(showPlus: false);
        header?.BringToTop();
        await _show.Pause(CheerSeconds);
        foreach (var reward in _rewards.Object.GetAll<RewardView>())
        {
            if (reward.CurrencyAmount.IsNormalCurrency())
                header?.ShowGain(reward.CurrencyAmount, reward.Object.Position);
            reward.EnableCheckMark(animate: true);
            await _show.Pause(BetweenRewards);
        }
        await _show.Pause(FarewellSeconds);
        Leave();
    }

    /// <summary>Somebody new is not seen before his card was turned over.</summary>
    void Leave()
    {
        if (_isTaking && _data.Character is { } character)
            UIController.OpenPopup<PowersChestPopupView>()?.Reveal(character);
        else
            Close();
    }
}
