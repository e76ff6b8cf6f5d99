using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>
/// Adapts a label to the input device. "Click to continue", for example, becomes "Press Enter to continue" for a keyboard, and
/// "Press A to continue" for a gamepad.
/// </summary>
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

    /// <summary>Translation key of the text for the mouse, from which <see cref="Find"/> gets the one to show.</summary>
    string _mouseTranslationKey = "";
    string _shownTranslationKey = "";
    InputDevice _device;

    public static bool HasInputDeviceVariants(string translationKey) =>
        TextVariants.ContainsKey(translationKey);

    public static string Find(string translationKey) =>
        !TextVariants.TryGetValue(translationKey, out var variants)
        || Input.LastDevice == InputDevice.Pointer
            ? translationKey
        : Input.LastDevice == InputDevice.Pad ? variants.Pad
        : variants.Keys;

    protected override void OnUpdate()
    {
        var label = Get<Label>()!;
        if (label.TranslationKey == _shownTranslationKey && Input.LastDevice == _device)
            return;
        if (label.TranslationKey != _shownTranslationKey)
            _mouseTranslationKey = label.TranslationKey;
        _device = Input.LastDevice;
        SetKeyName();
        // Translates again even if the translation key is the same, because the text may name another button now.
        label.TranslationKey = "";
        label.TranslationKey = _shownTranslationKey = Find(_mouseTranslationKey);
    }

    /// <summary>Sets the name of the button that replaces "{[KEY]}" in translations.</summary>
    static void SetKeyName() =>
        LocalizationParametersController.SetParameter(
            "KEY",
            Input.LastDevice == InputDevice.Pad ? "A" : "Enter"
        );
}
