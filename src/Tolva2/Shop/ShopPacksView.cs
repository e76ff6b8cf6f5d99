using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>The packs of one currency.</summary>
public sealed class ShopPacksView : ShopSection
{
    const int Places = 4;

    /// <summary>Coins are there at once, and a double click wants them once.</summary>
    const float SecondsToNextCoins = 0.5f;

    static readonly TextStyle IntervalStyle = TextStyles.Strong with { Size = 32 };

    /// <summary>After how long each pack comes again, which is why larger ones can cost the same.</summary>
    readonly List<Label> _intervals = [];

    float _nextCoins;

    public Currency Currency { get; private set; }

    static ShopController Shop => ServiceController.Get<ShopController>();

    public static ShopPacksView Make(Kit kit, Currency currency)
    {
        var (term, look) = currency switch
        {
            Currency.GE => ("Gems", BackgroundType.PaintClass),
            Currency.SK => ("Skipits", BackgroundType.VisionClass),
            _ => ("Coins", BackgroundType.LegendaryGradient),
        };
        var section = Make<ShopPacksView>(
            kit,
            term,
            look,
            AnimationType.Waves,
            [.. Enumerable.Range(1, Places).Select(place => $"{term}{place}")]
        );
        section.Currency = currency;
        foreach (var slot in section.Slots)
        {
            var interval = kit.PlainText("", IntervalStyle, slot.Width - 50);
            interval.ParsesMarkup = true;
            slot.Window.Add(interval.At(Top));
            section._intervals.Add(interval);
        }
        return section;
    }

    public override void Fill()
    {
        var packs = Shop.GetProductIds(Currency);
        for (var i = 0; i < Slots.Count; i++)
        {
            Slots[i].Object.IsActive = i < packs.Count;
            if (i >= packs.Count)
                continue;
            Slots[i].ShowPack(Currency, packs[i], Purchase);
            _intervals[i].Text = SayInterval(Shop.GetRest(packs[i]).Minutes);
        }
    }

    static string SayInterval(int minutes) =>
        minutes == 0
            ? ""
            : $"<sprite name=AGAIN> {TextFormatHelper.TimeSpanToString(TimeSpan.FromMinutes(minutes), digits: 1)}";

    void Purchase(string productId, TolvaPurchaseArgs request)
    {
        if (Currency != Currency.CO)
            Shop.Purchase(productId, request with { OnPurchaseComplete = OnTaken });
        else if (Clock.UnscaledTime < _nextCoins)
            return;
        else if (CurrenciesController.CanSpendCurrency(Shop.GetPrice(productId)))
        {
            Shop.Convert(productId, request.Source);
            _nextCoins = Clock.UnscaledTime + SecondsToNextCoins;
        }
        else
            NotEnoughPopUpController.SayWhatIsMissing(Currency.GE);
    }

    void OnTaken(bool wasGiven, string productId)
    {
        Fill();
        if (wasGiven)
            ServiceController.TryGet<PersistentConfettiView>()?.Play();
    }
}
