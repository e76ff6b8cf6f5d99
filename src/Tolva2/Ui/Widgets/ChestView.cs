namespace Tolva2.Ui;

/// <summary>An element that shows a chest with a lid that opens and closes.</summary>
public sealed class ChestView : Element
{
    const float BodyHeight = ChestPictures.BodyHeight;
    const float LidRise = 150;
    const float LidTilt = 14;

    /// <summary>Number of jolts in one call of <see cref="Rattle"/>.</summary>
    const int JoltCount = 4;

    /// <summary>How much taller the strongest jolt makes the chest, as a fraction of its height.</summary>
    const float JoltSquash = 0.13f;

    /// <summary>How far the strongest jolt throws the lid up.</summary>
    const float JoltRise = 80;

    /// <summary>Force of the weakest jolts, so that they are still easy to see. 1 is the strongest.</summary>
    const float MinJoltForce = 0.65f;

    static readonly Vector2 ClosedLidPosition = new(
        0,
        (BodyHeight + ChestPictures.LidHeight) / 2 - ChestPictures.LidOverlap
    );

    /// <summary>Body and lid. The pivot is at the bottom, so that jolts squash the chest towards the ground.</summary>
    readonly Element _box;
    readonly Image _body;
    readonly Image _lid;
    readonly Image _inside;
    readonly Image _light;
    readonly UIBumpAnimation _hops;

    public ChestView(UiKit kit)
        : base("Chest")
    {
        SetSize(new(ChestPictures.BodyWidth, BodyHeight + ChestPictures.LidHeight));
        Add(_light = kit.Icon(ChestPictures.Light, 820).On(ElementLayout.Middle, y: 90));
        Add(_box = new Element("Box"));
        _box.SetSize(new(ChestPictures.BodyWidth, BodyHeight));
        _box.Pivot = ElementLayout.Bottom;
        _box.On(ElementLayout.Middle, y: -BodyHeight / 2);
        _box.Add(_body = new Image("Body"));
        _body.FillParent();
        _box.Add(_inside = kit.Icon(ChestPictures.Inside, 0).On(ElementLayout.Top, y: -32));
        _inside.SetSize(ChestPictures.Inside.Size);
        _box.Add(_lid = new Image("Lid"));
        _lid.SetSize(new(ChestPictures.LidWidth, ChestPictures.LidHeight));
        _hops = Object.Add(new UIBumpAnimation { Height = 34, Duration = 0.3f });
    }

    /// <summary>Starts or stops the occasional hops that invite the player to open the chest.</summary>
    public void SetIdleHopping(bool isHopping) => _hops.Enabled = isHopping;

    public void Init(ChestType type) => Init(ChestPictures.GetColour(type));

    /// <summary>Sets the colour of the chest and closes it, whatever it did before.</summary>
    public void Init(Colour colour)
    {
        _body.Picture = ChestPictures.GetBody(colour);
        _lid.Picture = ChestPictures.GetLid(colour);
        foreach (var element in (Element[])[_box, _lid, _inside, _light])
            Tweens.Kill(element);
        _box.Object.LocalScale = Vector3.One;
        SetLidHeight(0);
        _light.Alpha = 0;
        _inside.Alpha = 0;
    }

    /// <summary>Shakes the chest several times. The lid jumps, and light shines out.</summary>
    /// <param name="intensity">Strength of the shaking, from 0 to 1.</param>
    public Tween Rattle(float seconds, float intensity = 1)
    {
        // The chest may still be closing.
        foreach (var element in (Element[])[_box, _lid, _inside, _light])
            Tweens.Kill(element, complete: true);
        var force = float.Lerp(MinJoltForce, 1, intensity);
        return Tweens
            .FromTo(0, 1, seconds, share => Jolt(share * JoltCount, force))
            .Ease(Ease.Linear)
            .WithTarget(_box)
            .On(TimeSource.Unscaled);
    }

    /// <summary>
    /// Shows one moment of the jolts: 2.5 is the middle of the third one. In each jolt, the chest ducks, then stretches and throws
    /// up its lid.
    /// </summary>
    void Jolt(float joltProgress, float force)
    {
        var swing = -MathF.Sin(joltProgress * MathF.Tau) * force;
        _box.Object.LocalScale = new(1 - swing * JoltSquash / 2, 1 + swing * JoltSquash, 1);
        SetLidHeight(Math.Max(0, swing) * JoltRise);
        _inside.Alpha = 1;
        _light.Alpha = force * 0.6f;
    }

    public void Open() => MoveLid(LidRise, lightAlpha: 1);

    public void Close() => MoveLid(0, lightAlpha: 0);

    void MoveLid(float height, float lightAlpha)
    {
        foreach (var element in (Element[])[_lid, _inside, _light])
            Tweens.Kill(element);
        Tweens
            .FromTo(_lid.AnchoredPosition.Y - ClosedLidPosition.Y, height, 0.25f, SetLidHeight)
            .Ease(Ease.OutBack)
            .WithTarget(_lid)
            .On(TimeSource.Unscaled);
        _ = _light.FadeTo(lightAlpha, 0.2f);
        _ = _inside.FadeTo(lightAlpha, 0.2f);
    }

    /// <summary>Lifts the lid this far above the body. The higher it is, the more it tilts.</summary>
    void SetLidHeight(float height)
    {
        _lid.AnchoredPosition = ClosedLidPosition + new Vector2(0, height);
        _lid.Object.LocalDegreesAboutZ = height / LidRise * LidTilt;
    }
}
