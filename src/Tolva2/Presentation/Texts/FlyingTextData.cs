using Tolva2.Sdk;

namespace Tolva2.Presentation;

/// <summary>Types of gains and losses that small flying texts show in a match.</summary>
public enum GameplayFlyingTextType
{
    PercentageGain = 0,
    Kill = 1,
    Coins = 2,
    SubtleCoins = 3,
    Gems = 4,
    SubtleGems = 5,
    XP = 6,
    Time = 7,
    SubtleSkipIts = 8,
}

/// <summary>Content of a small text that flies up, such as "+2%".</summary>
/// <param name="Delay">Seconds until the text appears.</param>
/// <param name="CustomInterval">Seconds until the next text can appear, or 0 for the default.</param>
/// <param name="Origin">Element from which the text flies up, or null for the default position.</param>
public sealed record FlyingTextData(
    GameplayFlyingTextType Type,
    float Value,
    Colour Color,
    float Delay = 0,
    float CustomInterval = 0,
    Element? Origin = null
)
{
    public bool IsSubtle =>
        Type
            is GameplayFlyingTextType.SubtleCoins
                or GameplayFlyingTextType.SubtleGems
                or GameplayFlyingTextType.SubtleSkipIts;

    public string Text =>
        Type switch
        {
            GameplayFlyingTextType.PercentageGain =>
                $"<size=70%>{Sign}</size><size=90%>{FormatNumber(MathF.Abs(Value))}%</size>",
            GameplayFlyingTextType.Kill =>
                "<cspace=-0.2em><size=70%>+</size><size=110%><sprite name=KILL></size>",
            GameplayFlyingTextType.XP =>
                $"<size=70%>+</size>{FormatNumber(Value)}<size=90%><sprite name=XP></size>",
            GameplayFlyingTextType.Time =>
                $"<size=70%>+</size>{FormatNumber(Value)}<size=60%>{LocalizationManager.GetTranslation("Abbreviation_seconds")}</size>",
            GameplayFlyingTextType.Coins or GameplayFlyingTextType.SubtleCoins => FormatWithSprite(
                "CO"
            ),
            GameplayFlyingTextType.Gems or GameplayFlyingTextType.SubtleGems => FormatWithSprite(
                "GE"
            ),
            _ => FormatWithSprite("SK"),
        };

    char Sign => Value > 0 ? '+' : '-';

    string FormatWithSprite(string spriteName) =>
        $"{Sign}{FormatNumber(MathF.Abs(Value))}<size=110%><sprite name={spriteName}></size>";

    static string FormatNumber(float value) => value.ToString(Localization.NumberFormat);
}
