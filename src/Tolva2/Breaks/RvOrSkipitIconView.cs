using Tolva2.Economy;
using Tolva2.Ui;

namespace Tolva2.Breaks;

/// <summary>Stands on a button that asks for a short break: a clock, or a ticket while the player has one to give instead.</summary>
public sealed class RvOrSkipitIconView : Component, IPriceDisplay
{
    const string Free = "Free";

    /// <summary>Says beside the icon that it costs nothing, which is not true of a ticket.</summary>
    Label? _freeLabel;

    public bool IsShowingPrice => true;

    /// <summary>Tickets themselves are not to be had for tickets.</summary>
    public bool AcceptsTickets
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = true;

    public static Image Make(UiKit kit, float size)
    {
        var icon = kit.Icon(Icons.Stopwatch, size);
        icon.Object.Add(new RvOrSkipitIconView());
        return icon;
    }

    /// <summary>The same in words, on the upper edge of a button.</summary>
    public static void AddTopLabel(UiKit kit, Element button) =>
        kit.AddTopEdgeLabel(button, "ShortBreak", Palette.Danger)
            .Label.Object.Add(new RvOrSkipitIconView());

    protected override void OnEnabled()
    {
        CurrenciesController.OnCurrencyChanged += OnCurrencyChanged;
        Show();
    }

    /// <summary>By now it stands on its button.</summary>
    protected override void OnStart()
    {
        _freeLabel = Object
            .Parent?.GetAll<Label>(includeInactive: true)
            .Find(label => label.TranslationKey == Free);
        Show();
    }

    protected override void OnDisabled() =>
        CurrenciesController.OnCurrencyChanged -= OnCurrencyChanged;

    void OnCurrencyChanged(CurrencyChange change) => Show();

    void Show()
    {
        var hasTicket = AcceptsTickets && ZandorHalvexWrapper.HasTicket;
        Get<Image>()?.Picture = hasTicket ? Icons.OutlinedTicket : Icons.Stopwatch;
        Get<Label>()?.TranslationKey = hasTicket ? "Skipits" : "ShortBreak";
        if (hasTicket)
            _freeLabel?.Text = "1";
        else
            _freeLabel?.TranslationKey = Free;
    }
}
