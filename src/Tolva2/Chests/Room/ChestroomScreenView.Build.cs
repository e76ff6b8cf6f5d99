using Tolva2.Breaks;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>Creates the elements of the chest room.</summary>
public sealed partial class ChestroomScreenView
{
    const int ColumnCount = 3;
    const float ShelfHeight = 44;
    const float BestPrizeSize = 320;
    const float KeysHeight = 170;

    /// <summary>Largest height of the keys and buttons in a wide window, where they stand beside the chests.</summary>
    const float MaxDetailsHeight = 1060;
    const float DetailsWidth = 700;

    static readonly Colour ShelfColour = "#D98B45";

    public ChestroomScreenView()
    {
        _show = new(this, onFailure: LeaveRoom);
        var kit = new UiKit();
        var skipButton = new Button("Anywhere");
        skipButton.Click += () => _show.TrySkip();
        skipButton.FillParent();
        _bestPrizeView = new RewardView(kit, BestPrizeSize);
        kit.AddTopEdgeLabel(_bestPrizeView, "BestPrize", Palette.Danger);
        var splitView = kit.SplitView(
            new ScaleToFitElement(BuildChestGrid(kit)),
            pictureY: -30,
            _bestPrizeView.At(Top, y: -200),
            _keyRow = BuildKeyRow(kit).On(Bottom, y: 235),
            _moreKeysButton = BuildMoreKeysButton(kit).On(Bottom, y: 290),
            _noThanks = kit.NoThanks(LeaveRoom, Colour.White).On(Bottom, y: 150)
        );
        splitView.DetailsWidth = DetailsWidth;
        SetContent(
            kit.Layers(
                new ThemedBackground(),
                skipButton,
                splitView.LimitDetailsHeight(MaxDetailsHeight)
            )
        );
    }

    /// <summary>Returns three shelves with three chests each.</summary>
    Element BuildChestGrid(UiKit kit)
    {
        var grid = new Element("Room");
        var cell = ChestroomChestView.CellSize;
        grid.SetSize(cell * ColumnCount);
        for (var i = 0; i < ChestCount; i++)
        {
            var (column, row) = (i % ColumnCount, i / ColumnCount);
            if (column == 0)
                grid.Add(BuildShelf(kit, grid.Width).On(Top, y: -cell.Y * (row + 1) + 22));
            var chest = _chests[i] = new ChestroomChestView(kit, i + 1);
            chest.Click += () => OnChestClick(chest);
            grid.Add(chest.On(TopLeft, cell.X * (column + 0.5f), -cell.Y * (row + 0.5f)));
        }
        return grid;
    }

    static Image BuildShelf(UiKit kit, float width)
    {
        var shelf = kit.Icon(ControlPictures.ThickPanel(ShelfColour, ShelfHeight / 3), ShelfHeight);
        shelf.SetSize(new(width + 40, ShelfHeight));
        return shelf;
    }

    Element BuildKeyRow(UiKit kit)
    {
        for (var i = 0; i < _keys.Length; i++)
            _keys[i] = new ChestroomKeyView(kit);
        var row = kit.Row([.. _keys]);
        row.Padding = new(50, 20, 50, 20);
        var plate = kit.Icon(
            ControlPictures.Pill(Palette.Ink.WithAlpha(0.35f), KeysHeight),
            KeysHeight
        );
        plate.SetSize(new(560, KeysHeight));
        plate.Add(row);
        return kit.Column(plate, kit.Text("KeyOpensChest", TextStyles.Caption, 900));
    }

    /// <summary>Returns the button that gives the player three more keys in return for waiting a few seconds.</summary>
    RaisedButton BuildMoreKeysButton(UiKit kit)
    {
        var offer = new RaisedButton("MoreKeys", new(560, 170), Palette.Amber, AcceptMoreKeysOffer);
        offer.With(RvOrSkipitIconView.MakeIcon(kit, 92));
        offer.With(kit.PlainText($"+{_keys.Length}", TextStyles.On(Palette.Amber, 84)));
        offer.With(kit.Icon(Icons.Key, 110));
        offer.Object.Add(new ShineComponent());
        return offer;
    }
}
