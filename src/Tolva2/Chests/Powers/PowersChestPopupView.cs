using Tolva2.Characters;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.Chests;

/// <summary>
/// A chest with cards of characters. Each tap brings what <see cref="PowersChestOpenModel.Upgrades"/> says, the next one opens it,
/// and the last one hands everything out.
/// </summary>
public sealed class PowersChestPopupView : UIPopupView
{
    readonly CachedService<ChestsController> _chests = new();

    PowersChestOpenModel _data = null!;
    Label _title = null!;
    int _taps;

    protected internal override Element Build(Kit kit) =>
        kit.Stage("OpenChest", Tap, _title = kit.Text("", Lettering.Reading, 900).On(Middle));

    public void Show(PowersChestOpenModel data)
    {
        _data = data;
        _taps = 0;
        ShowTitle();
    }

    public override void GoBack() => Tap();

    /// <summary>Closed from outside, the chest is kept for later.</summary>
    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        if (_chests.TryGet() is { IsOpen: true } chests)
            Call.NextFrame(chests.GiveUp);
    }

    void Tap()
    {
        _taps++;
        if (_taps <= _data.Upgrades.Count + 1)
        {
            ShowTitle();
            return;
        }
        _chests.Get().Claim();
        _chests.Get().Close();
    }

    void ShowTitle() =>
        _title.Text =
            _taps <= _data.Upgrades.Count
                ? $"{_data.GetRarity(_taps)} {_data.GetCards(_taps)}"
                : string.Join(
                    '\n',
                    _data.Characters.Select(entry =>
                        entry.IsCurrency
                            ? $"{entry.Currency}"
                            : $"{entry.Character.Name} {entry.NewCards}"
                    )
                );
}
