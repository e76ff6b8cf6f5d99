using System.Globalization;
using NCalc;
using NCalc.Exceptions;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Economy;

/// <summary>Calculates amounts that depend on the player's progress, such as "250 + 25 * commonSkinsUnlocked".</summary>
public static class EconomyFormulaHelper
{
    const int MaxFormulaLength = 300;

    // Limit for nested brackets. Each bracket that is never closed doubles the time to read a formula.
    const int MaxBracketDepth = 10;

    static readonly string[] AllowedFunctions = ["if", "Pow"];

    /// <summary>Unknown variables that were already logged, so that each is logged only once.</summary>
    static readonly HashSet<string> LoggedUnknownNames = [];

    /// <summary>
    /// Value of countryCount in formulas: how many countries an amount is for. Set it before getting the amount.
    /// </summary>
    public static int CountryCount { get; set; }

    /// <summary>Value of countryLevel in formulas: all upgrades of the countries. Set it before getting the amount.</summary>
    public static int CountryLevel { get; set; }

    /// <summary>
    /// Value of countryCapturedIndex in formulas for the price of a country's upgrade: how many others the player owned when they
    /// got the country.
    /// </summary>
    public static int CountryCapturedIndex { get; set; }

    /// <summary>Value of reviveCount in formulas for the price of a revive: 1 for the first revive in a match.</summary>
    public static int ReviveCount { get; set; } = 1;

    /// <summary>Returns the result of the formula. If the formula is invalid, logs an error and returns 0.</summary>
    public static float EvaluateFormula(string formula)
    {
        try
        {
            if (
                formula.Length > MaxFormulaLength
                || GetBracketNestingDepth(formula) > MaxBracketDepth
            )
                throw new NCalcException("The formula is too long or has too many nested brackets");
            var expression = new Expression(formula, CultureInfo.InvariantCulture);
            if (
                expression.GetFunctionNames().Except(AllowedFunctions).FirstOrDefault() is
                { } unknown
            )
                throw new NCalcException($"Formulas cannot call {unknown}");
            foreach (var name in expression.GetParameterNames())
                expression.Parameters[name] = GetVariableValue(name);
            return Convert.ToSingle(expression.Evaluate(), CultureInfo.InvariantCulture);
        }
        catch (Exception e)
        {
            Log.Error($"The formula '{formula}' cannot be evaluated, so its result is 0", e);
            return 0;
        }
    }

    /// <summary>Returns the value of a variable, or 1 if there is no variable with this name.</summary>
    public static double GetVariableValue(string variableName) =>
        variableName switch
        {
            "countryCount" => CountryCount,
            "countryLevel" => CountryLevel,
            "countryCapturedIndex" => CountryCapturedIndex,
            "matchCount" => AnalyticsHelper.GetGameCount(),
            "countryOwned" => World.OwnedCountryCount,
            "killCount" => Match?.MainPlayer?.KillCount ?? 0,
            "serialKillCount" => Match?.MainPlayer?.SerialKillCount ?? 0,
            "reviveCount" => ReviveCount,
            "commonSkinsUnlocked" => CountUnlockedSkins(SkinShopCategories.Common),
            "rareSkinsUnlocked" => CountUnlockedSkins(SkinShopCategories.Rare),
            "epicSkinsUnlocked" => CountUnlockedSkins(SkinShopCategories.Epic),
            "specialSkinsUnlocked" => CountUnlockedSkins(SkinShopCategories.Special),
            "totalUpgradesDone" => Countries.TotalUpgradesDone,
            "hourly" => Countries.GetTotalYieldPerHour().Quantity,
            _ => WarnAndReturnOne(variableName),
        };

    static double WarnAndReturnOne(string unknownVariable)
    {
        if (LoggedUnknownNames.Add(unknownVariable))
            Log.Warning($"Formulas have no variable '{unknownVariable}', so its value is 1");
        return 1;
    }

    static int GetBracketNestingDepth(string formula)
    {
        var (depth, deepest) = (0, 0);
        foreach (var letter in formula)
            if (letter == '(')
                deepest = Math.Max(deepest, ++depth);
            else if (letter == ')')
                depth--;
        return deepest;
    }

    static IGameModeController? Match => IGameModeController.Current;

    static WorldJourneyAdapter World => ServiceController.Get<WorldJourneyAdapter>();

    static WorldEconomyController Countries => ServiceController.Get<WorldEconomyController>();

    static int CountUnlockedSkins(SkinShopCategories category) =>
        ServiceController.Get<SkinController>().UnlockedSkinCount(category);
}
