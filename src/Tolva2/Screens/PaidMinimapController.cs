using Tolva2.Breaks;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>
/// Lock over the minimap, if the configuration makes the minimap a paid feature. The player can unlock it for some hours, and a
/// bar at its bottom shows the remaining time.
/// </summary>
public sealed class PaidMinimapController : Element
{
    const string UnlockedKey = "PaidMinimap.Unlocked";
    const string UnlockCountKey = "PaidMinimap.Count";

    readonly Element _lock;
    readonly CurrencyLabel _gemPrice;
    readonly Element _breakIcon;
    readonly ProgressBar _time;
    DateTime _unlockEndTime;

    public PaidMinimapController(UiKit kit)
        : base("Paid Minimap")
    {
        FillParent();
        Add(
            _time = kit.ProgressBar("Time", Palette.PlayerBlue, 140, 30)
                .On(ElementLayout.Bottom, y: 26)
        );
        Add(_lock = new Element("Lock"));
        _lock.FillParent();
        _lock.AddBackground(ControlPictures.HudPlate(GameplayMinimapView.CornerRadius));
        _lock.Add(kit.Icon(Icons.Lock, 80).On(ElementLayout.Middle, y: 36));
        _lock.Add(
            new RaisedButton("UnlockMinimap", new(170, 76), Palette.Green, Purchase)
                .With(_gemPrice = kit.CurrencyLabel(38))
                .With(_breakIcon = RvOrSkipitIconView.MakeIcon(kit, 56))
                .On(ElementLayout.Middle, y: -48)
        );
    }

    static Feature<PaidMinimapConfig> Feature => FeatureManager.Configuration.PaidMinimap;

    static Cooldown Unlocked => new(UnlockedKey, Feature.Config.UnlockTimeInHours * 60);

    /// <summary>Price for unlocking the minimap: at first, waiting a few seconds, and later gems.</summary>
    static CurrencyAmount Price =>
        TolvaStorage.GetInt(UnlockCountKey) < Feature.Config.RVUnlocks
            ? new(Currency.RV, 1)
            : new(Currency.GE, Feature.Config.GemsCost);

    public void Refresh()
    {
        Object.IsActive = Feature.IsEnabled;
        if (!Feature.IsEnabled)
            return;
        _unlockEndTime = Unlocked.LocalEndTime;
        _gemPrice.ShowPrice(Price);
        _breakIcon.Object.IsActive = Price.IsRV();
        _gemPrice.Object.IsActive = !Price.IsRV();
        _time.SetFillColour(ServiceController.Get<SkinController>().GetCurrentSkin().ZoneColor);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var left = _unlockEndTime - ServiceController.Get<ITimeController>().LocalNow;
        _lock.Object.IsActive = left <= TimeSpan.Zero;
        _time.SetFillFraction((float)(left.TotalHours / Feature.Config.UnlockTimeInHours));
    }

    void Purchase()
    {
        var price = Price;
        if (price.IsRV())
            ServiceController
                .Get<ZandorHalvexWrapper>()
                .ShowRVOrConsumeSkipIts(isPaid => Unlock(isPaid), Placement.paid_minimap);
        else if (CurrenciesController.SpendCurrency(price, Placement.paid_minimap))
            Unlock(isPaid: true);
        else
            NotEnoughPopUpController.ShowNotEnoughToast(price.Currency);
    }

    void Unlock(bool isPaid)
    {
        if (!isPaid)
            return;
        Unlocked.Begin();
        TolvaStorage.SetInt(UnlockCountKey, TolvaStorage.GetInt(UnlockCountKey) + 1);
        Refresh();
    }
}
