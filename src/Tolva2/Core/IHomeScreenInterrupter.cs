namespace Tolva2.Core;

/// <summary>Has something to show to a player who comes home, now and then.</summary>
public interface IHomeScreenInterrupter : IService
{
    /// <summary>Shows it and answers true, or does neither.</summary>
    bool CheckAndShow();
}
