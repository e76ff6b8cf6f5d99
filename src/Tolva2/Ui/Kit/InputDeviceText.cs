using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>Words about clicks are others for who plays with keys or a pad. They change with the hand.</summary>
public sealed class InputDeviceText : Component
{
    const string ReleaseInstruction = "CharacterPowers/cp_tutorial_point_2";

    static readonly Dictionary<string, (string Keys, string Pad)> TextVariants = new()
    {
        ["TapToContinue"] = ("PressToContinue", "PressToContinue"),
        ["TapToOpen"] = ("PressToOpen", "PressToOpen"),
        ["CharacterPowers/cp_tap_to_upgrade"] = ("PressForMore", "PressForMore"),
        [ReleaseInstruction] = (ReleaseInstruction, "ReleaseWithPad"),
        ["HowToSteer"] = ("HowToSteer", "SteerWithPad"),
    };

    /// <summary>As it would be for the mouse.</summary>
    string _mouseTranslationKey = "";
    string _shownTranslationKey = "";
    InputDevice _hand;

    public static bool HasInputDeviceVariants(string translationKey) =>
        TextVariants.ContainsKey(translationKey);

    public static string Find(string translationKey) =>
        !TextVariants.TryGetValue(translationKey, out var terms)
        || Input.LastDevice == InputDevice.Pointer
            ? translationKey
        : Input.LastDevice == InputDevice.Pad ? terms.Pad
        : terms.Keys;

    protected override void OnUpdate()
    {
        var label = Get<Label>()!;
        if (label.TranslationKey == _shownTranslationKey && Input.LastDevice == _hand)
            return;
        if (label.TranslationKey != _shownTranslationKey)
            _mouseTranslationKey = label.TranslationKey;
        _hand = Input.LastDevice;
        LocalizationParametersController.SetParameter(
            "KEY",
            _hand == InputDevice.Pad ? "A" : "Enter"
        );
        // The same words may name another key.
        label.TranslationKey = "";
        label.TranslationKey = _shownTranslationKey = Find(_mouseTranslationKey);
    }
}
