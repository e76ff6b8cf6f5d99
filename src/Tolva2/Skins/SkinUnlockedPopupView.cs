using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Skins;

/// <summary>Popup in which a box opens and reveals a new skin. More new skins follow one by one.</summary>
public sealed class SkinUnlockedPopupView : UIPopupView
{
    const float RattleSeconds = 0.8f;
    const float FigureSize = 620;
    const float FigureY = 45;
    const float RaysSize = 2000;
    const float RaysTurnSeconds = 40;
    const float RaysAlpha = 0.8f;
    const float RaysSeconds = 0.35f;
    const float FlashStrength = 0.4f;
    const float SecondsBetweenTexts = 0.04f;
    const float IslandY = -190;
    const float RequirementWidth = 820;

    /// <summary>The box shrinks to this scale after opening, to make room for the skin.</summary>
    const float OpenBoxScale = 0.42f;
    const float StepBackSeconds = 0.35f;
    static readonly Vector2 BoxPlace = new(0, 20);
    static readonly Vector2 OpenBoxPlace = new(330, -130);

    /// <summary>Height of the island above the middle of a tall window. A wide one has it at the left.</summary>
    const float PictureY = 20;
    const float MaxDetailsHeight = 880;

    /// <summary>Size of the area for the island with the skin and the open box.</summary>
    static readonly Vector2 PictureSize = new(1080, 880);

    static readonly TextStyle WaitingStyle = TextStyles.Subtitle(48);

    static readonly TextStyle TitleStyle = TextStyles.GoldHeadline with { Size = 80 };
    static readonly TextStyle NameStyle = TextStyles.Headline with { Size = 160 };

    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<AchievementManager> _achievements = new();
    readonly CachedService<SkinNotificationController> _notifications = new();
    readonly Show _show;

    Queue<SkinModel> _remainingSkins = new();
    readonly SkyBackground _sky;
    readonly ColourFlash _flash = new();

    /// <summary>Light rays behind the new skin, which appear when the box bursts open.</summary>
    readonly Image _rays;
    readonly IslandView _island = new();
    readonly ChestView _box;
    readonly CharacterFigure _figure;
    readonly Label _title;
    readonly Element _xpTextAnchor;
    readonly Label _name;
    readonly Label _collected;

    /// <summary>Reminds players who have selected a hero that they lose its powers if they wear the new skin.</summary>
    readonly Label _noPowersHint;
    readonly Label _count;
    readonly Element _requirement;
    readonly Label _requirementText;

    public SkinUnlockedPopupView()
    {
        _show = new(this, onFailure: Close);
        var kit = new UiKit();
        var picture = kit.Layers(
            _rays = kit.TurningLightRays(RaysSize, RaysTurnSeconds).On(Middle, y: FigureY),
            _island.On(Middle, y: IslandY),
            _box = new ChestView(kit).On(Middle),
            _figure = new CharacterFigure(FigureSize, emitsParticlesContinuously: true).On(
                Middle,
                y: FigureY
            ),
            _xpTextAnchor = new Element("Gain").On(Middle, 400, FigureY)
        );
        picture.SetSize(PictureSize);
        var splitView = kit.SplitView(
            new ScaleToFitElement(picture),
            PictureY,
            _title = kit.Text("CommonSkinUnlocked", TitleStyle, 940).On(Top, y: -110),
            _name = kit.PlainText("", NameStyle, 940).On(Top, y: -245),
            _collected = kit.PlainText("", WaitingStyle, 600).On(Top, y: -365),
            _noPowersHint = kit.Text("ClassicSkinsHaveNoPowers", WaitingStyle, 900)
                .On(Bottom, y: 355),
            _requirement = kit.HorizontalPanel(
                    RequirementWidth,
                    kit.Icon(Icons.CheckMark, 70),
                    _requirementText = kit.PlainText("", TextStyles.Strong, RequirementWidth - 160)
                )
                .On(Bottom, y: 355),
            _count = kit.PlainText("", WaitingStyle, 300).On(Bottom, y: 260),
            kit.Text("TapToContinue", WaitingStyle, 900).On(Bottom, y: 200)
        );
        var screen = kit.SkyScreen(
            "NextSkin",
            OnNext,
            _flash,
            splitView.LimitDetailsHeight(MaxDetailsHeight)
        );
        _sky = screen.Sky;
        _sky.LightSource = _figure;
        SetContent(screen);
    }

    /// <summary>Starts to reveal a skin, and then the remaining ones.</summary>
    /// <param name="remainingSkins">Skins to reveal after this one. More can be added while the popup is open.</param>
    public void Show(SkinModel skin, Queue<SkinModel> remainingSkins)
    {
        _remainingSkins = remainingSkins;
        StartReveal(skin);
    }

    /// <summary>Updates the number of skins that are still to come. Call this when another skin was added.</summary>
    public void ShowRemainingSkinCount() =>
        _count.Text = _remainingSkins.Count > 0 ? $"+{_remainingSkins.Count}" : "";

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
        ShowRemainingSkinCount();
        foreach (var part in (Element[])[_figure, _name, _collected, _noPowersHint, _requirement])
            part.Object.IsActive = false;
        // The title and the reason come before the skin, so that the player knows why there is a box.
        _title.TranslationKey = $"{skin.Category}SkinUnlocked";
        _ = _title.PopIn();
        ShowFulfilledRequirement(skin);
        _name.Text = skin.Title;
        _collected.Text = GetCollectionProgressText(skin);
        _figure.Skin = skin;
        var rarity = (CharacterRarityType)skin.Category;
        _sky.Colours = rarity.Sky;
        _island.Show(Island.MakeStage(rarity.Colour));
        Tweens.Kill(_rays);
        (_rays.Tint, _rays.Alpha) = (rarity.RayColour, 0);
        _box.Init(rarity.Chest);
        _box.SetIdleHopping(false);
        _box.AnchoredPosition = BoxPlace;
        _ = _box.PopIn();
        Feedback.Play("Skin_Open");
        await _show.WaitFor(_box.Rattle(RattleSeconds));
        _box.Open();
        _flash.Play(rarity.RayColour, FlashStrength);
        _rays.Object.LocalScale = Vector3.Zero;
        _ = _rays.GrowTo(1, RaysSeconds, Ease.OutBack);
        _ = _rays.FadeTo(RaysAlpha, RaysSeconds);
        Tweens.Kill(_box);
        _ = _box.GlideTo(OpenBoxPlace, StepBackSeconds);
        _ = _box.GrowTo(OpenBoxScale, StepBackSeconds);
        Feedback.Play("Skin_Pickup");
        Feedback.Play(HapticGroups.Unlock);
        ServiceController.Get<PersistentConfettiView>().Play();
        _ = _figure.PopIn(0.4f);
        (_figure.FacingDegrees, _figure.SpinsAutomatically) = (0, true);
        _ = _figure.Cheer();
        _notifications.Get().RaiseSkinRevealed(skin, _xpTextAnchor);
        _ = _name.RiseIn();
        await _show.Pause(SecondsBetweenTexts);
        _ = _collected.RiseIn();
        if (CharactersManager.SelectedHero is not null && !_requirement.Object.IsActive)
            _ = _noPowersHint.RiseIn();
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
