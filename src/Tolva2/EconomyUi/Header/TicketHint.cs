using Tolva2.Ui;

namespace Tolva2.EconomyUi;

/// <summary>Hint below the balance of tickets that explains what they are for. Disappears after a few seconds.</summary>
sealed class TicketHint : Element
{
    const string ReadKey = "Header.KnowsWhatTicketsDo";
    const float Seconds = 6;
    const float CornerRadius = 36;

    /// <summary>Size of the arrow that points from the hint to the tickets.</summary>
    const float ArrowSize = 40;

    static readonly Vector2 HintSize = new(460, 120);

    readonly CachedService<UIController> _ui = new();

    float _shownSeconds;

    public TicketHint(UiKit kit)
        : base("Ticket Hint")
    {
        SetSize(HintSize);
        var tip = kit.Icon(ControlPictures.RoundedBox(Palette.Ink, ArrowSize * 0.2f), ArrowSize);
        tip.Object.LocalDegreesAboutZ = 45;
        Add(tip.On(ElementLayout.Top));
        var body = new Image("Body");
        body.Picture = ControlPictures.RoundedBox(Palette.Ink, CornerRadius);
        Add(body);
        body.FillParent();
        var style = TextStyles.Numbers with { Size = 36, Wraps = true };
        Add(kit.Text("TicketGiftText", style, HintSize.X - CornerRadius, HintSize.Y - 20));
        this.On(ElementLayout.Bottom, y: -HintSize.Y / 2 - ArrowSize / 2);
    }

    /// <summary>Whether the player knows what tickets are for, from this hint or from the popup with the first tickets.</summary>
    public static bool AreTicketsExplained
    {
        get => TolvaStorage.GetInt(ReadKey) == 1;
        set => TolvaStorage.SetInt(ReadKey, value ? 1 : 0);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (AreTicketsExplained)
            Object.IsActive = false;
        else
            this.PopIn();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_shownSeconds >= Seconds)
            return;
        // Hide the hint while a popup is open, because it would cover the headline of the popup.
        Alpha = _ui.TryGet() is { CurrentPopup: null } ? 1 : 0;
        _shownSeconds = AreTicketsExplained ? Seconds : _shownSeconds + Alpha * Clock.UnscaledDelta;
        if (_shownSeconds < Seconds)
            return;
        AreTicketsExplained = true;
        this.ShrinkAndHide();
    }
}
