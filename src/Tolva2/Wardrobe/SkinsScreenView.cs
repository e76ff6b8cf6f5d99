using System.Diagnostics.CodeAnalysis;
using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.Chests;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Wardrobe;

/// <summary>
/// The wardrobe: a screen with all classic skins in four tabs, and a preview of the skin that the player wears.
/// </summary>
public sealed class SkinsScreenView : UIScreenView
{
    /// <summary>Height reserved for the preview of the worn skin. Hats and shadows can reach beyond it.</summary>
    const float PreviewHeight = 460;
    const float NameHeight = 100;
    const float ButtonHeight = 118;
    const int MaxColumns = 4;
    const float ScrollSeconds = 0.2f;

    /// <summary>How long the player still sees their hero after a purchase, before the new skin replaces it.</summary>
    const float SecondsUntilNewSkinIsShown = 0.5f;

    static readonly string[] CategoryNames = Enum.GetNames<SkinShopCategories>();

    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<SkinShopController> _shop = new();
    readonly CachedService<AchievementManager> _achievements = new();

    SkinShopDemoView _preview;
    BackToHeroButton _backToHero;
    Label _name;
    RaisedButton _buyButton;
    CurrencyLabel _price;
    readonly TabBar _tabs;
    readonly CardGrid _grid;
    SkinShopCategories _category;
    SkinModel[] _shownSkins = [];

    public SkinsScreenView()
    {
        var kit = new UiKit();
        _grid = kit.CardGrid(
            // The margins leave room for tall hats, and for the selected tab of the nav bar.
            new(30, 44, 30, 56),
            SkinCard.CardSize,
            () => new SkinCard(kit, OnSkinClicked),
            Fill
        );
        _grid.MaxColumns = MaxColumns;
        _tabs = kit.Tabs(CategoryNames, activated: index => Open((SkinShopCategories)index));
        var layout = new CollectionLayout(
            BuildPreview(kit),
            _tabs,
            _grid,
            isPictureAboveTabs: true
        );
        SetContent(kit.Layers(new ThemedBackground(), layout));
    }

    protected override bool BlocksInputDuringTransition => false;

    SkinModel WornSkin => _skins.Get().GetCurrentSkin();

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        _shop.Get().OnWardrobeOpened();
        // Both the cards and the preview take a while to create, so the preview waits for the next frame.
        DelayedCall.NextFrame(() => _preview.SetSkin(WornSkin), owner: this);
        // Skins of heroes are in no tab, so if the player wears one, the tab that was open last opens again.
        var category = WornSkin.IsCharacterPowerSkin ? _category : WornSkin.WardrobeCategory;
        _tabs.Show((int)category);
        Open(category);
    }

    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.Get<HeaderView>().Show();
        Refresh();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        EventBus.CharacterSelected += OnCharacterSelected;
    }

    protected override void OnDestroyed()
    {
        EventBus.CharacterSelected -= OnCharacterSelected;
        base.OnDestroyed();
    }

    /// <summary>Builds the preview, with the name of the worn skin and buttons below it.</summary>
    [MemberNotNull(
        nameof(_preview),
        nameof(_backToHero),
        nameof(_name),
        nameof(_buyButton),
        nameof(_price)
    )]
    Element BuildPreview(UiKit kit)
    {
        _buyButton = new RaisedButton("BuySkin", new(490, ButtonHeight), Palette.Green, Buy)
            .With(kit.Text("RandomSkin", TextStyles.On(Palette.Green, 44)))
            .With(_price = kit.CurrencyLabel(50));
        _buyButton.IsCostlyToPress = true;
        var section = kit.Layers(
            // The side of the island is visible below it, so the island is a bit above the middle.
            (_preview = new SkinShopDemoView()).On(Top, y: 25 - PreviewHeight / 2),
            _name = kit.PlainText("", TextStyles.Headline with { Size = 70 }, 900)
                .On(Bottom, y: ButtonHeight + NameHeight / 2),
            kit.Row(_backToHero = new BackToHeroButton(kit, PlaySkinChange), _buyButton)
                .On(Bottom, y: ButtonHeight / 2)
        );
        section.SetSize(
            new(SkinShopDemoView.DemoSize.X, PreviewHeight + NameHeight + ButtonHeight)
        );
        return section;
    }

    void Open(SkinShopCategories category)
    {
        _category = category;
        SkinShopController.MarkSkinsSeen(category);
        ServiceController
            .Get<NavBarController>()
            .SetGlowColor(WardrobeCategoryColours.GetColour(category).Darker(), instant: false);
        Refresh();
        _grid.ScrollTo(Math.Max(0, Array.IndexOf(_shownSkins, WornSkin)));
        _grid.PopInCards();
    }

    /// <summary>Updates everything on the screen, for example after a purchase.</summary>
    void Refresh()
    {
        _shownSkins = _shop.Get().GetSkinModels(_category);
        _grid.Show(_shownSkins.Length);
        ShowWornSkin();
        foreach (var category in Enum.GetValues<SkinShopCategories>())
        {
            var skins = _skins.Get().GetShopSkinsByCategory(category);
            _tabs.GetTab((int)category)!.Caption =
                $"{skins.Count(skin => !skin.IsLocked)}/{skins.Count}";
            _tabs.SetNotificationActive((int)category, SkinShopController.HasUnseenSkins(category));
        }
        var price = _shop.Get().GetPrice(_category);
        _buyButton.Object.IsActive = price is not null;
        if (price is { } amount)
            _price.ShowPrice(amount);
    }

    void Fill(SkinCard card, int index) =>
        card.Show(
            _shownSkins[index],
            _shownSkins[index] == WornSkin,
            GetUnlockRequirement(_shownSkins[index])
        );

    /// <summary>Returns how to unlock a skin, or null if the skin is unlocked or for sale.</summary>
    SkinUnlockRequirement? GetUnlockRequirement(SkinModel skin) =>
        skin switch
        {
            { IsLocked: false } => null,
            { WardrobeCategory: SkinShopCategories.Special } => new(
                Translate(SpecialSkinHintTranslationKey)
            ),
            { WardrobeCategory: SkinShopCategories.Rare } => _achievements
                .Get()
                .GetUnlockRequirement(skin)
                ?? new(Translate("ComingSoon")),
            _ => null,
        };

    void OnSkinClicked(SkinCard card)
    {
        if (card.Skin == WornSkin)
            return;
        if (!card.Skin.IsLocked)
        {
            WearSkin(card.Skin);
            return;
        }
        Feedback.Play("Tap_Locked");
        Feedback.Play(HapticGroups.UiFail);
        card.ShakePicture();
        if (_category == SkinShopCategories.Special)
            ServiceController.Get<ToastController>().Show(Translate(SpecialSkinHintTranslationKey));
        else if (_buyButton.Object.IsActive)
            Shake(_buyButton);
    }

    void WearSkin(SkinModel skin)
    {
        _skins.Get().SetCurrentSkin(skin);
        PlaySkinChange();
    }

    void PlaySkinChange()
    {
        Feedback.Play("Skin_Change");
        _preview.SetSkin(WornSkin);
        ShowWornSkin();
        _grid.RefreshCards();
    }

    /// <summary>Lets the button that leads back to the hero remember a hero that was selected on another screen.</summary>
    void OnCharacterSelected(CharacterModel character)
    {
        if (!character.IsLegacy)
            _backToHero.Follow();
    }

    void ShowWornSkin()
    {
        _name.Text = WornSkin.Title;
        _backToHero.Follow();
    }

    /// <summary>
    /// Buys a random skin and opens a popup that reveals it. The player has the skin even if they quit before that.
    /// </summary>
    void Buy()
    {
        if (_shop.Get().Buy(_category) is { } skin)
            ServiceController
                .Get<SkinNotificationController>()
                .ShowSkinUnlockedPopup(skin, () => ShowAndWearNewSkin(skin));
        else
            OpenNotEnoughCurrencyPopup();
    }

    void ShowAndWearNewSkin(SkinModel skin)
    {
        if (!this.IsAlive())
            return;
        Refresh();
        _grid.ScrollTo(Array.IndexOf(_shownSkins, skin), seconds: ScrollSeconds);
        // Without a hero, the player wears the skin already.
        var delay = WornSkin == skin ? 0 : SecondsUntilNewSkinIsShown;
        _skins.Get().SetCurrentSkin(skin);
        DelayedCall.After(delay, ShowNewSkin, TimeSource.Unscaled, owner: this);

        void ShowNewSkin()
        {
            if (IsOpen)
                PlaySkinChange();
        }
    }

    void OpenNotEnoughCurrencyPopup()
    {
        if (_shop.Get().GetPrice(_category) is { } price)
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(
                    price,
                    _category == SkinShopCategories.Common
                        ? Placement.skin_shop_common
                        : Placement.skin_shop_epic,
                    Refresh
                );
    }

    /// <summary>
    /// Translation key of the hint for locked special skins: get them from chests or, if chests contain cards, from events.
    /// </summary>
    static string SpecialSkinHintTranslationKey =>
        FeatureManager.Configuration.Chests.IsEnabled
        && !ServiceController.Get<PowersChestController>().ChestsHoldCards
            ? "OpenChestsToUnlock"
            : "WinEventsToUnlockToast";

    static string Translate(string translationKey) =>
        LocalizationManager.GetTranslation(translationKey);

    static void Shake(Element element)
    {
        Tweens.Kill(element, complete: true);
        element.PunchScale(0.1f, 0.4f).On(TimeSource.Unscaled);
    }
}
