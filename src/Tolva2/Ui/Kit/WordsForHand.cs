using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>Words about clicks are others for who plays with keys or a pad. They change with the hand.</summary>
public sealed class WordsForHand : Component
{
    const string Releasing = "CharacterPowers/cp_tutorial_point_2";

    static readonly Dictionary<string, (string Keys, string Pad)> Terms = new()
    {
        ["TapToContinue"] = ("PressToContinue", "PressToContinue"),
        ["TapToOpen"] = ("PressToOpen", "PressToOpen"),
        ["CharacterPowers/cp_tap_to_upgrade"] = ("PressForMore", "PressForMore"),
        [Releasing] = (Releasing, "ReleaseWithPad"),
        ["HowToSteer"] = ("HowToSteer", "SteerWithPad"),
    };

    /// <summary>As it would be for the mouse.</summary>
    string _term = "";
    string _shown = "";
    Hand _hand;

    public static bool AreFor(string term) => Terms.ContainsKey(term);

    public static string Find(string term) =>
        !Terms.TryGetValue(term, out var terms) || Input.Hand == Hand.Pointer ? term
        : Input.Hand == Hand.Pad ? terms.Pad
        : terms.Keys;

    protected override void OnUpdate()
    {
        var label = Get<Label>()!;
        if (label.TranslationKey == _shown && Input.Hand == _hand)
            return;
        if (label.TranslationKey != _shown)
            _term = label.TranslationKey;
        _hand = Input.Hand;
        LocalizationParametersController.SetParameter("KEY", _hand == Hand.Pad ? "A" : "Enter");
        // The same words may name another key.
        label.TranslationKey = "";
        label.TranslationKey = _shown = Find(_term);
    }
}
