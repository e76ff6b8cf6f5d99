namespace Tolva2.Powers;

/// <summary>Decides when charged powers are activated.</summary>
public interface IPowersTrigger : IDisposable
{
    PowersTriggerType TriggerType { get; }

    /// <summary>Called in every frame while the powers are charged. Return true to activate them.</summary>
    bool IsActivated();
}
