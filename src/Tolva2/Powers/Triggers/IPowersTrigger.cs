namespace Tolva2.Powers;

/// <summary>Who decides when charged powers are released.</summary>
public interface IPowersTrigger : IDisposable
{
    PowersTriggerType TriggerType { get; }

    void Initialize(CharacterController character);

    /// <summary>Asked in each frame in which the character is charged.</summary>
    bool IsActivated();
}
