using Tolva2.Events;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>The prize of the event on a golden pedestal.</summary>
sealed class TeamPrizeView : Element
{
    const float PrizeSize = 165;
    const float PedestalScale = 0.72f;
    const float PedestalY = -72;

    readonly VictoryPrizeView[] _prizes;

    public TeamPrizeView(UiKit kit)
        : base("Prize")
    {
        var picture = PodiumPictures.PrizePedestal;
        var pedestal = Add(new Image("Pedestal") { Picture = picture }.On(Middle, y: PedestalY));
        pedestal.SetSize(picture.Size * PedestalScale);
        var row = kit.Row();
        row.Spacing = 0;
        _prizes = [.. TeamBattlePrizes.Get().Select(_ => new VictoryPrizeView(kit, PrizeSize))];
        foreach (var prize in _prizes)
            row.Add(prize);
        Add(row.On(Middle));
    }

    /// <param name="isEarned">Whether a check mark shows that the player will get the prize.</param>
    public void Show(bool isEarned = false)
    {
        foreach (var (view, prize) in _prizes.Zip(TeamBattlePrizes.Get()))
        {
            view.Show(prize);
            view.HasCheckMark = isEarned;
        }
    }
}
