namespace Tolva2.Ui;

/// <summary>Says on a button what a press of it takes.</summary>
public interface IPriceDisplay
{
    /// <summary>Whether it stands for a price just now.</summary>
    bool IsShowingPrice { get; }
}
