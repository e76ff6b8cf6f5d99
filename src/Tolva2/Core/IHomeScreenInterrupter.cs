namespace Tolva2.Core;

/// <summary>A service that sometimes shows something on the home screen, such as a reward or an offer.</summary>
public interface IHomeScreenInterrupter : IService
{
    /// <summary>Shows something if there is a reason for it. Returns false if nothing was shown.</summary>
    bool CheckAndShow();
}
