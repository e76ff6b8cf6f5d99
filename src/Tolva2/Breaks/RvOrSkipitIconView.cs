using Tolva2.Economy;
using Tolva2.Ui;

namespace Tolva2.Breaks;

/// <summary>
/// Icon on buttons that give a reward in return for waiting a few seconds. It shows a stopwatch, or a ticket if the player has
/// one and therefore need not wait.
/// </summary>
public sealed class RvOrSkipitIconView : Component, IPriceDisplay
{
    const string Free = "Free";

    /// <summary>
    /// The label "Free" beside the icon, or null if there is none. While the player has a ticket, it shows the price "1" instead.
    /// </summary>
    Label? _freeLabel;

    public bool IsShowingPrice => true;

    /// <summary>Whether the player can pay with a ticket instead of waiting. False if the reward itself is tickets.</summary>
    public bool AcceptsTickets
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = true;

    public static Image MakeIcon(UiKit kit, float size)
    {
        var icon = kit.Icon(Icons.FiveSeconds, size);
        icon.Object.Add(new RvOrSkipitIconView());
        return icon;
    }

    protected override void OnEnabled()
    {
        CurrenciesController.OnCurrencyChanged += OnCurrencyChanged;
        Show();
    }

    /// <summary>Finds the label "Free". In OnEnabled, the icon was not yet on its button.</summary>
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
        Get<Image>()?.Picture = hasTicket ? Icons.OutlinedTicket : Icons.FiveSeconds;
        if (hasTicket)
            _freeLabel?.Text = "1";
        else
            _freeLabel?.TranslationKey = Free;
    }
}
