using Tolva2.Audio;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Skins;

/// <summary>A box opens, and out comes a new skin; then the next one, until all were seen.</summary>
public sealed class SkinUnlockedPopupView : UIPopupView
{
    const float RattleSeconds = 0.8f;
    const float FigureSize = 520;
    const float DeedWidth = 820;

    /// <summary>An open box makes room for what was in it.</summary>
    const float OpenBoxSize = 0.7f;
    const float StepBackSeconds = 0.35f;
    static readonly Vector2 BoxPlace = new(0, -60);
    static readonly Vector2 OpenBoxPlace = new(0, -430);

    static readonly TextStyle WaitingStyle = TextStyles.BodyText with { Colour = Colour.White };

    static readonly TextStyle NameStyle = TextStyles.Strong with
    {
        Size = 76,
        Colour = Colour.White,
        Outline = Palette.Ink,
        OutlineWidth = 14,
    };

    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<AchievementManager> _achievements = new();
    readonly CachedService<SkinNotificationController> _notifications = new();
    readonly Show _show;

    Queue<SkinModel> _waiting = new();
    ChestView _box = null!;
    Figure _figure = null!;
    Label _title = null!;
    Element _besideFigure = null!;
    Label _name = null!;
    Label _collected = null!;
    Label _count = null!;
    Element _deed = null!;
    Label _deedText = null!;

    public SkinUnlockedPopupView() => _show = new(this, onFailure: Close);

    protected internal override Element Build(Kit kit) =>
        kit.RaysScreen(
            "NextSkin",
            OnNext,
            _title = kit.Headline("CommonSkinUnlocked").On(Middle, y: 790),
            _box = ChestView.Make(kit).On(Middle),
            _figure = Figure.Make(FigureSize, isOnShow: true).On(Middle, y: 260),
            _besideFigure = New<Element>("Gain").On(Middle, 400, 260),
            _name = kit.PlainText("", NameStyle, 900).On(Middle, y: -35),
            _deed = kit.HorizontalPanel(
                    DeedWidth,
                    kit.Icon(Icons.CheckMark, 70),
                    _deedText = kit.PlainText("", TextStyles.Strong, DeedWidth - 160)
                )
                .On(Middle, y: -605),
            _collected = kit.PlainText("", WaitingStyle, 300).On(Middle, y: 880),
            _count = kit.PlainText("", WaitingStyle, 300).On(Middle, y: -700),
            kit.Text("TapToContinue", WaitingStyle, 900).On(Middle, y: -760)
        );

    /// <param name="waiting">Those that follow.</param>
    public void Show(SkinModel skin, Queue<SkinModel> waiting)
    {
        _waiting = waiting;
        Unbox(skin);
    }

    /// <summary>More have come.</summary>
    public void ShowWaiting() => _count.Text = _waiting.Count > 0 ? $"+{_waiting.Count}" : "";

    public override void GoBack() => OnNext();

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        // Whoever waits for it may open something else, so the closing comes to its end first.
        if (_notifications.TryGet() is { } notifications)
            Call.NextFrame(notifications.Finish);
    }

    /// <summary>Opens the box at once; from then on, the next skin or the way out.</summary>
    void OnNext()
    {
        if (_show.TrySkip())
            return;
        if (_waiting.TryDequeue(out var skin))
            Unbox(skin);
        else
            Close();
    }

    void Unbox(SkinModel skin) => _show.Play(() => PutOn(skin), () => OpenBox(skin));

    void PutOn(SkinModel skin)
    {
        if (!SkinController.IsChoiceLeftToPlayer)
            _skins.Get().SetCurrentSkin(skin);
    }

    async Task OpenBox(SkinModel skin)
    {
        ShowWaiting();
        foreach (var part in (Element[])[_title, _figure, _name, _collected, _deed])
            part.Object.IsActive = false;
        _title.TranslationKey = $"{skin.Category}SkinUnlocked";
        _name.Text = skin.Title;
        _collected.Text = CountCollected(skin);
        _figure.Skin = skin;
        _box.Init(ChestType.Skin);
        _box.SetIdleHopping(false);
        _box.AnchoredPosition = BoxPlace;
        _ = _box.PopIn();
        Feedback.Play("Skin_Open");
        await _show.WaitFor(_box.Rattle(RattleSeconds));
        _box.Open();
        Tweens.Kill(_box);
        _ = _box.GlideTo(OpenBoxPlace, StepBackSeconds);
        _ = _box.GrowTo(OpenBoxSize, StepBackSeconds);
        Feedback.Play("Skin_Pickup");
        Feedback.Play(HapticGroups.Unlock);
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        _ = _title.PopIn();
        _ = _figure.PopIn(0.4f);
        (_figure.Facing, _figure.TurnsByItself) = (0, true);
        _ = _figure.Cheer();
        _ = _name.PopIn(0.4f);
        _ = _collected.PopIn(0.4f);
        _notifications.Get().TellUnboxed(skin, _besideFigure);
        ShowDeed(skin);
    }

    /// <summary>What the player has done for it; some skins are found before that.</summary>
    void ShowDeed(SkinModel skin)
    {
        if (_achievements.TryGet()?.GetDeed(skin) is not { IsDone: true } deed)
            return;
        _deedText.Text = deed.Description;
        _ = _deed.PopIn(0.4f);
    }

    /// <summary>How many of its kind the player has; those that are still in their boxes do not count yet.</summary>
    string CountCollected(SkinModel skin)
    {
        var kind = _skins.Get().GetShopSkinsByCategory(skin.Shelf);
        return kind.Contains(skin)
            ? $"{kind.Count(known => !known.IsLocked && !_waiting.Contains(known))}/{kind.Count}"
            : "";
    }
}
