using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Skins;

/// <summary>Popup in which a box opens and reveals a new skin. More new skins follow one by one.</summary>
public sealed class SkinUnlockedPopupView : UIPopupView
{
    const float RattleSeconds = 0.8f;
    const float FigureSize = 620;
    const float RequirementWidth = 820;

    /// <summary>Largest height of the texts beside the skin in a wide window.</summary>
    const float MaxDetailsHeight = 880;

    static readonly Vector2 PictureSize = new(1080, 880);

    static readonly TextStyle SmallStyle = TextStyles.Subtitle(48);

    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<AchievementManager> _achievements = new();
    readonly CachedService<SkinNotificationController> _notifications = new();
    readonly Show _show;

    Queue<SkinModel> _remainingSkins = new();
    readonly ThemedBackground _sky;

    /// <summary>Light rays behind the new skin, which appear when the box is open.</summary>
    readonly Image _rays;
    readonly IslandView _island = new();
    readonly ChestView _box;
    readonly CharacterFigure _figure;
    readonly Label _title;
    readonly Element _xpTextAnchor;
    readonly Label _name;
    readonly Label _collected;

    /// <summary>Number of skins that are still to come.</summary>
    readonly Label _count;
    readonly Element _requirement;
    readonly Label _requirementText;

    public SkinUnlockedPopupView()
    {
        _show = new(this, onFailure: Close);
        var kit = new UiKit();
        var picture = kit.Layers(
            _rays = kit.TurningLightRays(1900, secondsPerTurn: 40).On(Middle, y: 45),
            _island.On(Middle, y: -190),
            _box = new ChestView(kit).On(Middle, y: 20),
            _figure = new CharacterFigure(FigureSize, emitsParticlesContinuously: true).On(
                Middle,
                y: 45
            ),
            _xpTextAnchor = new Element("Gain").On(Middle, 400, 45)
        );
        picture.SetSize(PictureSize);
        var screen = kit.SkyScreen(
            "NextSkin",
            OnNext,
            kit.SplitView(
                    new ScaleToFitElement(picture),
                    pictureY: 20,
                    _title = kit.Text("CommonSkinUnlocked", TextStyles.GoldHeadline, 940)
                        .On(Top, y: -110),
                    _name = kit.PlainText("", TextStyles.Headline with { Size = 160 }, 940)
                        .On(Top, y: -245),
                    _collected = kit.PlainText("", TextStyles.OnPicture(48), 600).On(Top, y: -365),
                    _requirement = kit.HorizontalPanel(
                            RequirementWidth,
                            kit.Icon(Icons.CheckMark, 70),
                            _requirementText = kit.PlainText(
                                "",
                                TextStyles.Strong,
                                RequirementWidth - 160
                            )
                        )
                        .On(Bottom, y: 340),
                    kit.Text("TapToContinue", SmallStyle, 900).On(Bottom, y: 200),
                    _count = kit.PlainText("", SmallStyle, 300).On(Bottom, y: 100)
                )
                .LimitDetailsHeight(MaxDetailsHeight)
        );
        _sky = screen.Sky;
        SetContent(screen);
    }

    /// <summary>Starts to reveal a skin, and then the remaining ones.</summary>
    /// <param name="remainingSkins">Skins to reveal after this one. More can be added while the popup is open.</param>
    public void Show(SkinModel skin, Queue<SkinModel> remainingSkins)
    {
        _remainingSkins = remainingSkins;
        StartReveal(skin);
    }

    public override void GoBack() => OnNext();

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        // The callbacks may open another popup, so they run after this one has closed.
        DelayedCall.NextFrame(_notifications.Get().RunClosedCallbacks);
    }

    /// <summary>
    /// Called when the player taps. Skips the animation, reveals the next skin, or closes the popup after the last one.
    /// </summary>
    void OnNext()
    {
        if (_show.TrySkip())
            return;
        if (_remainingSkins.TryDequeue(out var skin))
            StartReveal(skin);
        else
            Close();
    }

    void StartReveal(SkinModel skin) =>
        _show.Play(() => AutoEquipSkin(skin), () => PlayReveal(skin));

    void AutoEquipSkin(SkinModel skin)
    {
        if (!SkinController.NewSkinsRequireManualEquip)
            _skins.Get().SetCurrentSkin(skin);
    }

    async Task PlayReveal(SkinModel skin)
    {
        foreach (var part in (Element[])[_figure, _name, _collected, _requirement])
            part.Object.IsActive = false;
        // The title and the reason come before the skin, so that the player knows why there is a box.
        _title.TranslationKey = $"{skin.Category}SkinUnlocked";
        _ = _title.PopIn();
        ShowFulfilledRequirement(skin);
        _name.Text = skin.Title;
        _collected.Text = GetCollectionProgressText(skin);
        _count.Text = _remainingSkins.Count > 0 ? $"+{_remainingSkins.Count}" : "";
        _figure.Skin = skin;
        var rarity = (CharacterRarityType)skin.Category;
        _sky.Theme = rarity.Theme;
        _island.Show(rarity.Colour);
        Tweens.Kill(_rays);
        _rays.Alpha = 0;
        _box.Init(rarity.Chest);
        _ = _box.PopIn();
        Feedback.Play("Skin_Open");
        await _show.WaitFor(_box.Rattle(RattleSeconds));
        _ = _box.ShrinkAndHide();
        _ = _rays.FadeTo(1, 0.5f);
        Feedback.Play("Skin_Pickup");
        Feedback.Play(HapticGroups.Unlock);
        ServiceController.Get<PersistentConfettiView>().Play();
        _ = _figure.PopIn(0.4f);
        _figure.FacingDegrees = 0;
        _figure.SpinsAutomatically = true;
        _ = _figure.Cheer();
        _notifications.Get().RaiseSkinRevealed(skin, _xpTextAnchor);
        _ = _name.PopIn();
        _ = _collected.PopIn();
    }

    /// <summary>Shows the achievement or mission that unlocked the skin. Shows nothing if the skin came from elsewhere.</summary>
    void ShowFulfilledRequirement(SkinModel skin)
    {
        if (_achievements.Get().GetUnlockRequirement(skin) is not { IsMet: true } requirement)
            return;
        _requirementText.Text = requirement.Description;
        _ = _requirement.PopIn(0.4f);
    }

    /// <summary>
    /// Returns how many skins of the category the player has, such as "Skins 3/21". Skins that are still to be revealed do not count.
    /// </summary>
    string GetCollectionProgressText(SkinModel skin)
    {
        var category = _skins.Get().GetShopSkinsByCategory(skin.WardrobeCategory);
        if (!category.Contains(skin))
            return "";
        var ownedCount = category.Count(known =>
            !known.IsLocked && !_remainingSkins.Contains(known)
        );
        return $"{LocalizationManager.GetTranslation("Skins")} {ownedCount}/{category.Count}";
    }
}
