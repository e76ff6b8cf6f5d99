namespace Tolva2.Ui;

/// <summary>Colours of a popup's title plate, which hint at what the popup is for.</summary>
public static class PopupColours
{
    /// <summary>For settings, questions and messages.</summary>
    public static readonly Colour Message = Palette.PlayerBlue;

    public static readonly Colour Danger = "#F5495F";

    /// <summary>For popups in which the player buys something.</summary>
    public static readonly Colour Purchase = "#A65BFF";

    static readonly Colour Orange = "#FF8F2B";

    /// <summary>For gifts, prizes and free offers. Violet instead of orange if the feature ReskinnedPopups is enabled.</summary>
    public static Colour Gift =>
        FeatureManager.Configuration.ReskinnedPopups.IsEnabled ? Purchase : Orange;
}
