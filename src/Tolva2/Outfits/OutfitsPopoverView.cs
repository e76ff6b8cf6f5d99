using Tolva2.Audio;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Outfits;

/// <summary>Panel with all outfits of one character, in which the player can put them on or buy them.</summary>
public sealed class OutfitsPopoverView : Element
{
    public const float PanelHeight = 530;

    const float PanelWidth = 1040;
    const int Columns = 4;
    const float Spacing = 12;
    const float SlideInSeconds = 0.25f;
    const float SlideOutSeconds = 0.12f;

    /// <summary>How far the pointer may move during a click outside the panel. A longer movement turns the character.</summary>
    const float MaxClickMovement = 14;

    readonly CachedService<CharacterOutfitsController> _outfits = new();
    readonly List<OutfitsCardView> _cards = [];

    readonly Label _title;
    readonly Label _count;
    readonly Grid _grid;
    SkinModel _skin = null!;

    /// <summary>Where the pointer was pressed outside the panel, or null. Releasing it there closes the panel.</summary>
    Vector2? _outsidePressPosition;

    public OutfitsPopoverView(UiKit kit)
        : base("OutfitsPopover")
    {
        SetSize(new(PanelWidth, PanelHeight));
        var panel = kit.HorizontalPanel(
            PanelWidth,
            kit.Row(
                _count = kit.PlainText("", TextStyles.Strong with { Size = 44 }, 120),
                _title = kit.PlainText("", TextStyles.Strong with { Size = 50 }, 620),
                kit.IconButton("CloseOutfits", Icons.Cross, Palette.Danger, Close, 84)
            ),
            _grid = kit.Grid(Columns, OutfitsCardView.CardSize)
        );
        panel.IsHorizontal = false;
        panel.IsPointerTarget = true;
        _grid.Spacing = new(Spacing, Spacing);
        Add(panel.At(Top));
        Object.IsActive = false;
    }

    /// <summary>Raised when the character has put on another outfit.</summary>
    public event Action? Selected;

    public event Action? Closed;

    public bool IsOpen { get; private set; }

    public void Open(SkinModel skin)
    {
        _skin = skin;
        IsOpen = true;
        Object.IsActive = true;
        LocalizationParametersController.SetParameter("CO_SKIN_PARAMETER", skin.Title);
        _title.Text = LocalizationManager.GetTranslation("CharacterOutfits/co_skin_title");
        while (_cards.Count < skin.SkinOutfits.Count)
        {
            _cards.Add(new OutfitsCardView(new UiKit(), OnClick));
            _grid.Add(_cards[^1]);
        }
        Refresh();
        Feedback.Play("PopoverOpen");
        Tweens.Kill(this);
        AnchoredPosition = new(0, -PanelHeight);
        this.GlideTo(Vector2.Zero, SlideInSeconds).Ease(Ease.OutBack);
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        (IsOpen, _outsidePressPosition) = (false, null);
        Tweens.Kill(this);
        this.GlideTo(new(0, -PanelHeight), SlideOutSeconds)
            .OnComplete(() => Object.IsActive = false);
        Safely.Raise(Closed);
    }

    /// <summary>Closes the panel when the player clicks outside it.</summary>
    protected override void OnUpdate()
    {
        if (Input.WasPointerPressed)
            _outsidePressPosition = IsOutsideClick(Input.PointerPosition)
                ? Input.PointerPosition
                : null;
        if (_outsidePressPosition is not { } start)
            return;
        if (Vector2.Distance(start, Input.PointerPosition) > MaxClickMovement)
            _outsidePressPosition = null;
        else if (Input.WasPointerReleased)
        {
            Feedback.Play("Tap");
            Feedback.Play(HapticGroups.UiDefaultClick);
            Close();
        }
    }

    bool IsOutsideClick(Vector2 position) =>
        IsOpen
        && !Contains(position)
        && PointerRouter.HitTest(position) is not Button
        && ServiceController.Get<UIController>() is { CurrentPopup: null };

    /// <summary>Updates all cards: which outfits the player has, which one is worn, and what the others cost.</summary>
    public void Refresh()
    {
        var outfits = _skin.SkinOutfits;
        var offer = _outfits.Get().GetOutfitToOffer();
        _count.Text = $"{outfits.Count(outfit => outfit.IsUnlocked)}/{outfits.Count}";
        for (var i = 0; i < _cards.Count; i++)
        {
            _cards[i].Object.IsActive = i < outfits.Count;
            if (i < outfits.Count)
                _cards[i]
                    .Show(
                        outfits[i],
                        isWorn: outfits[i] == _skin.WornOutfit,
                        offer?.SkinOutfitData == outfits[i] ? offer : null
                    );
        }
    }

    void OnClick(OutfitsCardView card)
    {
        if (!card.Outfit.IsUnlocked)
            ServiceController
                .Get<UIController>()
                .OpenPopup<OutfitsPopupView>()
                ?.Show(new(_skin, card.Outfit), card.Offer, "selection_screen", Select);
        else if (card.Outfit == _skin.WornOutfit)
        {
            Feedback.Play("Tap_Locked");
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast("CharacterOutfits/co_toast_worn", "");
        }
        else
        {
            _skin.WearOutfit(card.Outfit);
            Select();
        }
    }

    void Select()
    {
        Refresh();
        Safely.Raise(Selected);
    }
}
