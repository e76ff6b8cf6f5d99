namespace Tolva2.Ui;

/// <summary>A row of a <see cref="CardGrid"/>. Each card is in a holder element, which plays the pop-in animation.</summary>
sealed class CardRow : Element
{
    const float PopSeconds = 0.2f;
    const float FirstScale = 0.5f;

    /// <summary>Seconds between two cards when they pop in.</summary>
    const float PopInterval = 0.035f;

    readonly List<(Element Place, Element Card)> _cards = [];
    int _first = -1;

    public CardRow(int columns, Vector2 size, Func<Element> makeCard)
        : base("Cards")
    {
        for (var i = 0; i < columns; i++)
        {
            var place = new Element("Place");
            place.SetSize(size);
            Add(place);
            var card = makeCard();
            place.Add(card);
            _cards.Add((place, card));
            place.Anchors = (Vector2.UnitY, Vector2.UnitY);
        }
    }

    public Element CardAt(int column) => _cards[column].Card;

    public void Show(int first, int count, Action<Element, int> fill)
    {
        // A refresh of the same cards does not interrupt their pop-in animation.
        if (first != _first)
            FinishPopIn();
        _first = first;
        for (var i = 0; i < _cards.Count; i++)
        {
            _cards[i].Place.Object.IsActive = i < count;
            if (i < count)
                fill(_cards[i].Card, first + i);
        }
    }

    /// <summary>Places the cards side by side.</summary>
    /// <param name="left">Distance between the left edges of the row and of the first card.</param>
    public void PlaceCards(float left)
    {
        foreach (var (place, _) in _cards)
        {
            place.AnchoredPosition = new(left + place.Width / 2, -place.Height / 2);
            left += place.Width + CardGrid.Gap;
        }
    }

    public void PopInCards()
    {
        for (var i = 0; i < _cards.Count; i++)
        {
            var place = _cards[i].Place;
            Tweens.Kill(place);
            place.Alpha = 0;
            place.Object.LocalScale = new(FirstScale);
            place.FadeTo(1, PopSeconds).Delay(i * PopInterval);
            place.GrowTo(1, PopSeconds, Ease.OutBack).Delay(i * PopInterval);
        }
    }

    void FinishPopIn()
    {
        foreach (var (place, _) in _cards)
        {
            Tweens.Kill(place);
            place.Alpha = 1;
            place.Object.LocalScale = Vector3.One;
        }
    }
}
