using Newtonsoft.Json.Linq;
using Tolva2.Cloud;
using Tolva2.Journey;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>Asks the player which progress to keep: the one on this computer or the one in their account.</summary>
public sealed class DataSavingMergeAccountsView : StackPanel
{
    const float ColumnWidth = 385;
    const float CountFontSize = 120;
    const float SectionSpacing = 36;

    readonly Label _ownCountryCount;
    readonly Label _accountCountryCount;
    readonly Label _lastUsed;
    readonly Button _cancel;
    TaskCompletionSource<AccountMergeOption>? _pendingAnswer;

    public DataSavingMergeAccountsView(UiKit kit)
        : base("ProgressChoice")
    {
        Spacing = SectionSpacing;
        Add(kit.Paragraph("ProgressChoiceHint"));
        Add(
            kit.Row(
                MakeProgressColumn(
                    kit,
                    _ownCountryCount = Count(kit),
                    kit.Button(
                        "ThisComputer",
                        Palette.PlayerBlue,
                        OnSelectCurrentAccount,
                        ColumnWidth
                    )
                ),
                MakeProgressColumn(
                    kit,
                    _accountCountryCount = Count(kit),
                    kit.Button("MyAccount", Palette.PlayerBlue, OnSelectOtherAccount, ColumnWidth)
                )
            )
        );
        Add(_lastUsed = kit.Text("LastUsed", TextStyles.BodyText, ColumnWidth * 2));
        Add(_cancel = kit.QuietButton("NoThanks", OnCancelAccountMerge));
    }

    /// <summary>Whether the view is waiting for the player's answer.</summary>
    public bool IsOpen => _pendingAnswer is not null;

    /// <summary>Shows how far each progress has come, and returns the player's choice once they have clicked a button.</summary>
    /// <param name="accountProgress">The progress that is stored in the account.</param>
    public Task<AccountMergeOption> AskWhichProgressToKeep(
        IReadOnlyList<StorageObject> accountProgress
    )
    {
        _ownCountryCount.Text = FormatOwnedCountryCount(
            TolvaStorage.GetString(WorldV3StateModel.Key),
            TolvaStorage.GetString(JourneyDataModel.JourneyDataKey)
        );
        _accountCountryCount.Text = FormatOwnedCountryCount(
            Find(accountProgress, "WorldServerData", "WorldState"),
            Find(accountProgress, "JourneyServerData", "JourneyState")
        );
        _lastUsed.ShowTranslation(
            "LastUsed",
            FormatDate(accountProgress.Max(storageObject => storageObject.UpdateTime).ToLocalTime())
        );
        MenuFocus.SetDefaultFocus(_cancel);
        _pendingAnswer = new();
        return _pendingAnswer.Task;
    }

    internal void OnSelectCurrentAccount() => SubmitAnswer(AccountMergeOption.KeepCurrent);

    internal void OnSelectOtherAccount() => SubmitAnswer(AccountMergeOption.KeepOther);

    internal void OnCancelAccountMerge() => SubmitAnswer(AccountMergeOption.Cancel);

    /// <summary>Cancels the choice if the game ends before the player has answered.</summary>
    protected override void OnDestroyed()
    {
        OnCancelAccountMerge();
        base.OnDestroyed();
    }

    void SubmitAnswer(AccountMergeOption option)
    {
        var pendingAnswer = _pendingAnswer;
        _pendingAnswer = null;
        pendingAnswer?.SetResult(option);
    }

    static StackPanel MakeProgressColumn(UiKit kit, Label countryCountLabel, Element button) =>
        kit.Column(
            countryCountLabel,
            kit.Text("Countries", TextStyles.BodyText, ColumnWidth),
            button
        );

    static Label Count(UiKit kit) =>
        kit.PlainText(
            "",
            TextStyles.Strong with
            {
                Size = CountFontSize,
                Colour = Palette.PlayerBlue,
            },
            ColumnWidth
        );

    static string FormatDate(DateTime date) =>
        Localization.Get("FullDate", Localization.Get($"Month_{date.Month}"), date.Day, date.Year);

    /// <summary>
    /// Returns how many countries a saved progress contains, or an empty text if it cannot be read. Counts those of the journey
    /// if the game was last played in that mode, otherwise those of the world map.
    /// </summary>
    static string FormatOwnedCountryCount(string worldJson, string journeyJson)
    {
        return $"{Count(journeyJson, CountCountriesOwnedInJourney) ?? Count(worldJson, CountCountriesOwnedOnMap)}";

        static int? CountCountriesOwnedInJourney(string json) =>
            JourneyDataModel.Parse(json) is { IsInJourney: true } journey
                ? journey.PlayerCountries.Count
                : null;

        static int? CountCountriesOwnedOnMap(string json) =>
            WorldV3StateModel.Parse(json).LocalPlayer.Countries.Count;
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

    /// <summary>Returns a text from the stored object with the given key, or an empty text if it is missing.</summary>
    static string Find(IReadOnlyList<StorageObject> objects, string key, string member) =>
        objects.FirstOrDefault(storageObject => storageObject.Key == key) is { } found
        && Json.TryParse<JObject>(found.Value, out var document)
            ? (string?)document[member] ?? ""
            : "";
}
