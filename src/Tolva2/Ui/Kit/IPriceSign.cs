namespace Tolva2.Ui;

/// <summary>Says on a button what a press of it takes.</summary>
public interface IPriceSign
{
    /// <summary>Whether it stands for a price just now.</summary>
    bool IsPrice { get; }
}
