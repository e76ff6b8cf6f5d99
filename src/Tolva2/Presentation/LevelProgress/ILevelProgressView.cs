namespace Tolva2.Presentation;

public enum LevelProgressViewType
{
    Gameplay = 0,
    LevelEnd = 1,
}

/// <summary>The bar that shows how much of the arena is painted. Shares run from 0 to 1, the best score from 0 to 100.</summary>
public interface ILevelProgressView
{
    /// <summary>A best score has its mark only between these two.</summary>
    (int Min, int Max) BestMinMaxVisibleRange { get; }

    /// <summary>The end of the filled part, in the world of the interface.</summary>
    Vector3 PostFillPosition { get; }

    /// <summary>Where things fly that aim at the number.</summary>
    Vector3 PostTextPosition { get; }

    void Show(bool instantly);

    void Hide(bool instantly);

    void SetValue(float share);

    void SetValue(float share, float duration, Ease ease = Ease.OutQuad);

    /// <summary>Ends when the value is reached.</summary>
    Task SetValueAsync(
        float share,
        float duration,
        bool isOverfill = false,
        Ease ease = Ease.OutQuad
    );

    /// <summary>Trembles once, since the player lost something.</summary>
    void Shake();

    void SetBest(float percent, float duration);

    void SetFillColour(Colour colour);

    /// <summary>Takes its place on the screen of the match, or moves on to that after it.</summary>
    /// <param name="place">Its middle on that screen.</param>
    void SetRect(LevelProgressViewType type, Element? place = null);

    void SetSortingOrder(int? order);
}
