namespace Tolva2.Engine;

/// <summary>
/// Implemented by components that want to know what touches their object, or the shapes of their body. Handlers may
/// destroy, create and rebuild anything.
/// </summary>
public interface IHearsContacts
{
    void OnContactBegan(Collider own, Collider other) { }

    /// <summary>Once a physics step, while the contact lasts.</summary>
    void OnContactStayed(Collider own, Collider other) { }

    /// <summary>Also when the other one was destroyed; its data can still be read.</summary>
    void OnContactEnded(Collider own, Collider other) { }
}
