namespace Tolva2.Presentation;

public enum LevelProgressViewType
{
    Gameplay = 0,
    LevelEnd = 1,
}

/// <summary>Progress bar for the player's share of the arena. Shares are from 0 to 1, the best score is from 0 to 100.</summary>
public interface ILevelProgressView
{
    /// <summary>Range of best scores that are marked on the bar, in percent. Scores outside have no mark.</summary>
    (int Min, int Max) BestMinMaxVisibleRange { get; }

    /// <summary>World position of the end of the bar's filled part.</summary>
    Vector3 PostFillPosition { get; }

    /// <summary>World position of the percentage on the bar.</summary>
    Vector3 PostTextPosition { get; }

    void Show(bool instantly);

    void Hide(bool instantly);

    void SetValue(float share);

    void SetValue(float share, float duration, Ease ease = Ease.OutQuad);

    /// <summary>Fills the bar to the given share in the given number of seconds. The task ends when the bar is there.</summary>
    Task SetValueAsync(
        float share,
        float duration,
        bool isOverfill = false,
        Ease ease = Ease.OutQuad
    );

    void SetBest(float percent, float duration);

    void SetFillColour(Colour colour);

    /// <summary>Moves the bar to its place on the match screen, or to another screen after the match.</summary>
    /// <param name="place">Element on the other screen in whose centre the bar is placed. Null for the match screen.</param>
    void SetRect(LevelProgressViewType type, Element? place = null);

    void SetSortingOrder(int? order);
}
