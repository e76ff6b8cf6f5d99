using Newtonsoft.Json.Linq;
using Tolva2.Cloud;
using Tolva2.Journey;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>This machine's progress beside the account's. The player keeps one of them.</summary>
public sealed class DataSavingMergeAccountsView : StackPanel
{
    const float ColumnWidth = 385;
    const float CountFontSize = 120;
    const float SectionSpacing = 36;

    Label _ownCountryCount = null!;
    Label _accountCountryCount = null!;
    Label _lastUsed = null!;
    Button _cancel = null!;
    TaskCompletionSource<AccountMergeOption>? _pendingAnswer;

    /// <summary>The player has not answered yet.</summary>
    public bool IsOpen => _pendingAnswer is not null;

    public static DataSavingMergeAccountsView Make(UiKit kit)
    {
        var view = New<DataSavingMergeAccountsView>("ProgressChoice");
        view.Spacing = SectionSpacing;
        view.Add(kit.Paragraph("ProgressChoiceHint"));
        view.Add(
            kit.Row(
                MakeColumn(
                    kit,
                    view._ownCountryCount = Count(kit),
                    kit.Button(
                        "ThisComputer",
                        Palette.PlayerBlue,
                        view.OnSelectCurrentAccount,
                        ColumnWidth
                    )
                ),
                MakeColumn(
                    kit,
                    view._accountCountryCount = Count(kit),
                    kit.Button(
                        "MyAccount",
                        Palette.PlayerBlue,
                        view.OnSelectOtherAccount,
                        ColumnWidth
                    )
                )
            )
        );
        view.Add(view._lastUsed = kit.Text("LastUsed", TextStyles.BodyText, ColumnWidth * 2));
        view.Add(
            view._cancel = kit.TextButton("NoThanks", view.OnCancelAccountMerge, Palette.PlayerBlue)
        );
        return view;
    }

    /// <summary>Waits for the player's answer. Nothing is chosen before.</summary>
    /// <param name="accountProgress">What the account holds.</param>
    public Task<AccountMergeOption> AskWhichToKeep(IReadOnlyList<StorageObject> accountProgress)
    {
        _ownCountryCount.Text = CountCountries(
            TolvaStorage.GetString(WorldV3StateModel.Key),
            TolvaStorage.GetString(JourneyDataModel.JourneyDataKey)
        );
        _accountCountryCount.Text = CountCountries(
            Find(accountProgress, "WorldServerData", "WorldState"),
            Find(accountProgress, "JourneyServerData", "JourneyState")
        );
        _lastUsed.ShowTranslation(
            "LastUsed",
            FormatDate(accountProgress.Max(one => one.UpdateTime).ToLocalTime())
        );
        MenuFocus.SetDefaultFocus(_cancel);
        _pendingAnswer = new();
        return _pendingAnswer.Task;
    }

    internal void OnSelectCurrentAccount() => CompleteAnswer(AccountMergeOption.KeepCurrent);

    internal void OnSelectOtherAccount() => CompleteAnswer(AccountMergeOption.KeepOther);

    internal void OnCancelAccountMerge() => CompleteAnswer(AccountMergeOption.Cancel);

    /// <summary>Whoever closes the game has not chosen.</summary>
    protected override void OnDestroyed()
    {
        OnCancelAccountMerge();
        base.OnDestroyed();
    }

    void CompleteAnswer(AccountMergeOption option)
    {
        var choice = _pendingAnswer;
        _pendingAnswer = null;
        choice?.SetResult(option);
    }

    static StackPanel MakeColumn(UiKit kit, Label count, Element button) =>
        kit.Column(count, kit.Text("Countries", TextStyles.BodyText, ColumnWidth), button);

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

    /// <summary>Those of the journey, or of the map where that is played. Nothing where nothing can be read.</summary>
    static string CountCountries(string worldJson, string journeyJson)
    {
        return $"{Count(journeyJson, CountJourneyCountries) ?? Count(worldJson, CountWorldCountries)}";

        static int? CountJourneyCountries(string text) =>
            JourneyDataModel.Parse(text) is { IsInJourney: true } campaign
                ? campaign.PlayerCountries.Count
                : null;

        static int? CountWorldCountries(string text) =>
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
