using Tolva2.Ui;

namespace Tolva2.Economy;

/// <summary>Packs of coins, gems and tickets.</summary>
[StandIn("the shop")]
public sealed class ShopScreenView : UIScreenView
{
    public void ScrollToCurrency(Currency currency) { }
}
