using Newtonsoft.Json.Linq;
using Tolva2.Cloud;
using Tolva2.Journey;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>This machine's progress beside the account's. The player keeps one of them.</summary>
public sealed class DataSavingMergeAccountsView : StackPanel
{
    const float SideWidth = 385;
    const float CountSize = 120;
    const float PartSpacing = 36;

    Label _ownCountries = null!;
    Label _otherCountries = null!;
    Label _lastUsed = null!;
    Button _cancel = null!;
    TaskCompletionSource<AccountMergeOption>? _choice;

    /// <summary>The player has not answered yet.</summary>
    public bool IsOpen => _choice is not null;

    public static DataSavingMergeAccountsView Make(Kit kit)
    {
        var view = New<DataSavingMergeAccountsView>("ProgressChoice");
        view.Spacing = PartSpacing;
        view.Add(kit.Paragraph("ProgressChoiceHint"));
        view.Add(
            kit.Row(
                Side(
                    kit,
                    view._ownCountries = Count(kit),
                    kit.Button(
                        "ThisComputer",
                        Palette.PlayerBlue,
                        view.OnSelectCurrentAccount,
                        SideWidth
                    )
                ),
                Side(
                    kit,
                    view._otherCountries = Count(kit),
                    kit.Button(
                        "MyAccount",
                        Palette.PlayerBlue,
                        view.OnSelectOtherAccount,
                        SideWidth
                    )
                )
            )
        );
        view.Add(view._lastUsed = kit.Text("LastUsed", TextStyles.BodyText, SideWidth * 2));
        view.Add(
            view._cancel = kit.TextButton("NoThanks", view.OnCancelAccountMerge, Palette.PlayerBlue)
        );
        return view;
    }

    /// <summary>Waits for the player's answer. Nothing is chosen before.</summary>
    /// <param name="other">What the account holds.</param>
    public Task<AccountMergeOption> Ask(IReadOnlyList<StorageObject> other)
    {
        _ownCountries.Text = CountCountries(
            TolvaStorage.GetString(WorldV3StateModel.Key),
            TolvaStorage.GetString(JourneyDataModel.JourneyDataKey)
        );
        _otherCountries.Text = CountCountries(
            Find(other, "WorldServerData", "WorldState"),
            Find(other, "JourneyServerData", "JourneyState")
        );
        _lastUsed.ShowTranslation(
            "LastUsed",
            InWords(other.Max(one => one.UpdateTime).ToLocalTime())
        );
        MenuFocus.SetDefaultFocus(_cancel);
        _choice = new();
        return _choice.Task;
    }

    internal void OnSelectCurrentAccount() => Answer(AccountMergeOption.KeepCurrent);

    internal void OnSelectOtherAccount() => Answer(AccountMergeOption.KeepOther);

    internal void OnCancelAccountMerge() => Answer(AccountMergeOption.Cancel);

    /// <summary>Whoever closes the game has not chosen.</summary>
    protected override void OnDestroyed()
    {
        OnCancelAccountMerge();
        base.OnDestroyed();
    }

    void Answer(AccountMergeOption option)
    {
        var choice = _choice;
        _choice = null;
        choice?.SetResult(option);
    }

    static StackPanel Side(Kit kit, Label count, Element choose) =>
        kit.Column(count, kit.Text("Countries", TextStyles.BodyText, SideWidth), choose);

    static Label Count(Kit kit) =>
        kit.PlainText(
            "",
            TextStyles.Strong with
            {
                Size = CountSize,
                Colour = Palette.PlayerBlue,
            },
            SideWidth
        );

    static string InWords(DateTime day) =>
        Localization.Get("FullDate", Localization.Get($"Month_{day.Month}"), day.Day, day.Year);

    /// <summary>Those of the journey, or of the map where that is played. Nothing where nothing can be read.</summary>
    static string CountCountries(string world, string journey)
    {
        return $"{Count(journey, OfJourney) ?? Count(world, OfWorld)}";

        static int? OfJourney(string text) =>
            JourneyDataModel.Parse(text) is { IsInJourney: true } campaign
                ? campaign.PlayerCountries.Count
                : null;

        static int? OfWorld(string text) =>
            WorldV3StateModel.Parse(text).LocalPlayer.Countries.Count;
    }

    static int? Count(string text, Func<string, int?> read)
    {
        try
        {
            return text == "" ? null : read(text);
        }
        catch (Exception e)
        {
            Log.Error("The countries of an account cannot be counted", e);
            return null;
        }
    }

    /// <summary>A text that one of the objects holds; empty where none does.</summary>
    static string Find(IReadOnlyList<StorageObject> objects, string key, string member) =>
        objects.FirstOrDefault(one => one.Key == key) is { } found
        && Json.TryParse<JObject>(found.Value, out var document)
            ? (string?)document[member] ?? ""
            : "";
}
