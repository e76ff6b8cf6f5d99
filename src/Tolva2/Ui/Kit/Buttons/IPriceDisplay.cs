namespace Tolva2.Ui;

/// <summary>Something on a button that can show what a click costs.</summary>
public interface IPriceDisplay
{
    /// <summary>Whether a price is shown at the moment.</summary>
    bool IsShowingPrice { get; }
}
