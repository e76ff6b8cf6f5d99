using System.Globalization;
using NCalc;
using NCalc.Exceptions;
using Tolva2.Sdk;

namespace Tolva2.Economy;

/// <summary>Quantities that depend on the state of the game, such as "250 + 25 * commonSkinsUnlocked".</summary>
public static class EconomyFormulaHelper
{
    const int LongestFormula = 300;

    // The evaluator takes twice as long for each bracket that is never closed.
    const int DeepestBracket = 10;

    static readonly string[] Functions = ["if", "Pow"];

    /// <summary>What only the rest of the game knows, by the name that formulas give it.</summary>
    public static Func<string, double?> Ask { get; set; } = static _ => null;

    /// <summary>Set by the map before it asks for an amount, like the next two.</summary>
    public static int CountryCount { get; set; }

    public static int CountryLevel { get; set; }

    public static int CountryCapturedIndex { get; set; }

    /// <summary>The number of the second chance that is on offer, set by who asks for its price.</summary>
    public static int ReviveCount { get; set; } = 1;

    /// <summary>0, and a word in the log, where the formula makes no sense.</summary>
    public static float EvaluateFormula(string formula)
    {
        try
        {
            if (formula.Length > LongestFormula || DepthOf(formula) > DeepestBracket)
                throw new NCalcException("The formula is too long or too deep");
            var expression = new Expression(formula, CultureInfo.InvariantCulture);
            if (expression.GetFunctionNames().Except(Functions).FirstOrDefault() is { } unknown)
                throw new NCalcException($"Formulas cannot call {unknown}");
            foreach (var name in expression.GetParameterNames())
                expression.Parameters[name] = GetVariableValue(name);
            return Convert.ToSingle(expression.Evaluate(), CultureInfo.InvariantCulture);
        }
        catch (Exception e)
        {
            Log.Error($"The formula '{formula}' cannot be evaluated", e);
            return 0;
        }
    }

    /// <summary>1 for a name that nobody knows.</summary>
    public static double GetVariableValue(string variableName) =>
        variableName switch
        {
            "countryCount" => CountryCount,
            "countryLevel" => CountryLevel,
            "countryCapturedIndex" => CountryCapturedIndex,
            "matchCount" => AnalyticsHelper.GetGameCount(),
            "reviveCount" => ReviveCount,
            _ => Ask(variableName) ?? 1,
        };

    static int DepthOf(string formula)
    {
        var (depth, deepest) = (0, 0);
        foreach (var letter in formula)
            if (letter == '(')
                deepest = Math.Max(deepest, ++depth);
            else if (letter == ')')
                depth--;
        return deepest;
    }
}
