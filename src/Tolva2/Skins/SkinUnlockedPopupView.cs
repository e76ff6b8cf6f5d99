using Tolva2.Chests;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.Skins;

/// <summary>A box opens, and out comes a new skin; then the next one, until all were seen.</summary>
public sealed class SkinUnlockedPopupView : UIPopupView
{
    const float RattleSeconds = 0.8f;
    const float FigureSize = 420;

    static readonly TextStyle WaitingStyle = Lettering.Reading with { Colour = Colour.White };

    static readonly TextStyle NameStyle = Lettering.Strong with
    {
        Size = 62,
        Colour = Colour.White,
        Outline = Palette.Ink,
        OutlineWidth = 14,
    };

    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<SkinNotificationController> _notifications = new();

    Queue<SkinModel> _waiting = new();
    ChestView _box = null!;
    Image _figure = null!;
    Label _title = null!;
    Label _name = null!;
    Label _collected = null!;
    Label _count = null!;

    /// <summary>Counts the unboxings, so that one that was skipped ends without a trace.</summary>
    int _turn;

    protected internal override Element Build(Kit kit)
    {
        var rays = Element.New<RaysBackground>("Rays");
        rays.SetSize(Camera.Canvas);
        var next = Element.New<Button>("NextSkin");
        next.SetSize(Camera.Canvas);
        next.Click += OnNext;
        return kit.Layers(
            rays,
            _title = kit.Headline("CommonSkinUnlocked").On(Middle, y: 760),
            _box = ChestView.Make(kit).On(Middle, y: -390),
            _figure = kit.Icon(Icons.Cube(Palette.You), FigureSize).On(Middle, y: 360),
            _name = kit.Plain("", NameStyle, 900).On(Middle, y: 85),
            _collected = kit.Plain("", WaitingStyle, 300).On(Middle, y: 670),
            _count = kit.Plain("", WaitingStyle, 300).On(Middle, y: -640),
            kit.Text("TapToContinue", WaitingStyle, 900).On(Middle, y: -760),
            next
        );
    }

    /// <param name="waiting">Those that follow.</param>
    public void Show(SkinModel skin, Queue<SkinModel> waiting)
    {
        _waiting = waiting;
        Unbox(skin).Forget("Unboxing a skin");
    }

    /// <summary>More have come.</summary>
    public void ShowWaiting() => _count.Text = _waiting.Count > 0 ? $"+{_waiting.Count}" : "";

    public override void GoBack() => OnNext();

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _turn++;
        base.Close(useTransition, transitionParams);
        // Whoever waits for it may open something else, so the closing comes to its end first.
        if (_notifications.TryGet() is { } notifications)
            Call.NextFrame(notifications.Finish);
    }

    /// <summary>The next skin, also while the last one is still in its box.</summary>
    void OnNext()
    {
        if (_waiting.TryDequeue(out var skin))
            Unbox(skin).Forget("Unboxing a skin");
        else
            Close();
    }

    async Task Unbox(SkinModel skin)
    {
        var turn = ++_turn;
        if (!SkinController.IsChoiceLeftToPlayer)
            _skins.Get().SetCurrentSkin(skin);
        ShowWaiting();
        foreach (var part in (Element[])[_title, _figure, _name, _collected])
            part.Object.IsActive = false;
        _title.Term = $"{skin.Category}SkinUnlocked";
        _name.Text = skin.Title;
        _collected.Text = CountCollected(skin);
        _figure.Picture = skin.Pictures.Whole;
        _box.Init(ChestType.Skin);
        Feedback.Play("Skin_Open");
        _ = _box.Rattle(RattleSeconds);
        await Wait.Seconds(RattleSeconds, Pace.Unscaled).WhileAlive(this);
        if (turn != _turn)
            return;
        _box.Open();
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        _ = _title.PopIn();
        _ = _figure.PopIn(0.4f);
        _ = _name.PopIn(0.4f);
        _ = _collected.PopIn(0.4f);
    }

    /// <summary>How many of its kind the player has; those that are still in their boxes do not count yet.</summary>
    string CountCollected(SkinModel skin)
    {
        var kind = _skins.Get().GetShopSkinsByCategory(skin.Category);
        return kind.Contains(skin)
            ? $"{kind.Count(known => !known.IsLocked && !_waiting.Contains(known))}/{kind.Count}"
            : "";
    }
}
