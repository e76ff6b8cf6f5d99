namespace Tolva2.Sdk;

/// <summary>Languages of the game. Never change the numbers, because they are saved.</summary>
public enum SupportedLanguage
{
    English = 0,
    Chinese = 1,
    Indonesian = 2,
    Japanese = 3,
    Portuguese = 4,
    Russian = 5,
    Vietnamese = 6,
    Hindi = 7,
    Spanish = 8,
    Turkish = 9,
    Arabic = 10,
    German = 11,
    French = 12,
    Thai = 13,
    Italian = 14,
    Korean = 15,
    Dutch = 16,
    Polish = 17,
}
