namespace Tolva2.Ui;

/// <summary>An element that shows a chest with a lid that opens and closes.</summary>
public sealed class ChestView : Element
{
    const float ChestWidth = ChestPictures.BodyWidth;
    const float BodyHeight = ChestPictures.BodyHeight;
    const float LidHeight = ChestPictures.LidHeight;
    const float LidOverlap = ChestPictures.LidOverlap;

    /// <summary>Angle of the lid of an open chest, in degrees. It leans back a little.</summary>
    const float OpenDegrees = 100;

    /// <summary>Angle at which the player looks down on the chest, in degrees.</summary>
    const float ViewDegrees = 26.3f;

    /// <summary>Depth of the opening, as the player sees it from slightly above.</summary>
    const float OpeningDepth = LidOverlap + ChestPictures.HingeHeight;

    /// <summary>Height of the middle of the opening, relative to the top of the body.</summary>
    const float OpeningY = -10;

    /// <summary>Distance from the front of the closed lid to the crown, as the player sees it.</summary>
    const float CrownDepth = 32;

    /// <summary>How much narrower the front of the lid would look if it were as far away as the hinges.</summary>
    const float LidShrinkage = 0.1f;

    // Values for the chest that is about to burst:
    const float TremblesPerSecond = 9;
    const float TrembleDegrees = 2.6f;
    const float TrembleStretch = 0.25f;

    /// <summary>How far the lid of a chest that is about to burst is ajar, compared to <see cref="AjarDegrees"/>.</summary>
    const float StrainedGap = 2.6f;

    /// <summary>When the chest ducks before it bursts, as a fraction of the time until then.</summary>
    const float DuckAt = 0.86f;
    const float BurstSeconds = 0.5f;

    /// <summary>How much taller the strongest jolt makes the chest, as a fraction of its height.</summary>
    const float JoltSquash = 0.13f;

    /// <summary>How far the strongest jolt opens the lid, in degrees.</summary>
    const float JoltLidDegrees = 60;

    /// <summary>How far the strongest jolt tilts the whole chest, in degrees.</summary>
    const float JoltTilt = 4;

    /// <summary>Factor for the force of the weakest jolts, so that they are still easy to see.</summary>
    const float MinJoltForce = 0.55f;

    /// <summary>Angle of the lid of a chest that is fully ajar, in degrees.</summary>
    const float AjarDegrees = 6;

    /// <summary>Opacity of the light behind a chest that is fully ajar.</summary>
    const float AjarLight = 0.9f;

    /// <summary>Height of the light under the lid of a chest that is fully ajar, as a fraction of its picture.</summary>
    const float GapLightHeight = 0.5f;

    /// <summary>The middle of the crown's lower edge, as a fraction of its picture.</summary>
    static readonly Vector2 CrownFoot = new(0.5f, 0.16f);

    /// <summary>Body and lid. The pivot is at the bottom, so that jolts squash the chest towards the ground.</summary>
    readonly Element _box;
    readonly Image _body;
    readonly Image _lidTop;
    readonly Image _lidFront;
    readonly Image _crown;
    readonly Image _lidInside;

    /// <summary>The glow in the opening, which is visible while the lid is up.</summary>
    readonly Image _inside;

    /// <summary>Rays that rise from the open chest.</summary>
    readonly Image _beams;
    readonly Image _light;

    /// <summary>Light that shines through the gap under the lid.</summary>
    readonly Image _gapLight;

    /// <summary>Everything that turns or fades when the chest opens or closes.</summary>
    readonly Element[] _lidAndLights;

    /// <summary>How far the lid is ajar while the chest stands still, from 0 to 1.</summary>
    float _gap;

    /// <summary>Angle between the lid and the body, in degrees. A closed chest has 0.</summary>
    float _lidDegrees;
    readonly UIBumpAnimation _hops;

    public ChestView(UiKit kit)
        : base("Chest")
    {
        SetSize(new(ChestWidth, BodyHeight + LidHeight));
        Add(_light = kit.Icon(ChestPictures.Light, 820).On(ElementLayout.Middle, y: 90));
        Add(_box = new Element("Box"));
        _box.SetSize(new(ChestWidth, BodyHeight));
        _box.Pivot = ElementLayout.Bottom;
        _box.On(ElementLayout.Middle, y: -BodyHeight / 2);
        _box.Add(_body = new Image("Body"));
        _body.SetSize(new(ChestWidth, BodyHeight));
        _box.Add(_lidTop = new Image("LidTop"));
        _lidTop.SetSize(new(ChestPictures.LidWidth, ChestPictures.LidTopHeight));
        _box.Add(_crown = kit.Icon(ChestPictures.Crown, ChestPictures.CrownSize));
        _box.Add(_lidInside = new Image("LidInside"));
        _lidInside.SetSize(ChestPictures.LidInsideSize);
        _box.Add(_inside = kit.Icon(ChestPictures.InteriorGlow, 0));
        _inside.SetSize(ChestPictures.InteriorGlow.Size);
        _box.Add(_lidFront = new Image("LidFront"));
        _lidFront.SetSize(new(ChestPictures.LidWidth, ChestPictures.LidFrontHeight));
        foreach (var side in (Element[])[_lidTop, _crown, _lidInside, _lidFront])
        {
            side.Pivot = ElementLayout.Bottom;
            side.On(ElementLayout.Top, y: ChestPictures.HingeHeight);
        }
        _crown.Pivot = CrownFoot;
        _box.Add(_beams = kit.Icon(ChestPictures.Beams, 0));
        _beams.SetSize(ChestPictures.Beams.Size);
        _beams.Pivot = ElementLayout.Bottom;
        _beams.On(ElementLayout.Top, y: -44);
        _box.Add(_gapLight = kit.Icon(ChestPictures.GapLight, 0).On(ElementLayout.Top));
        _gapLight.SetSize(ChestPictures.GapLight.Size);
        _box.Add(Opening.On(ElementLayout.Top, y: OpeningY));
        _lidAndLights = [_lidFront, _light, _inside, _beams, _gapLight];
        _hops = Object.Add(new UIBumpAnimation { Height = 34, Duration = 0.3f });
    }

    /// <summary>Element in the middle of the opening, to which things can fly that fall into the chest.</summary>
    public Element Opening { get; } = new("Opening");

    /// <summary>Starts or stops the occasional hops that invite the player to open the chest.</summary>
    public void SetIdleHopping(bool isHopping) => _hops.Enabled = isHopping;

    public void Init(ChestType type) => Init(ChestStyle.GetFor(type));

    /// <summary>Sets the look of the chest and closes it, whatever it did before.</summary>
    public void Init(ChestStyle style)
    {
        _body.Picture = ChestPictures.GetBody(style);
        _lidTop.Picture = ChestPictures.GetLidTop(style);
        _lidFront.Picture = ChestPictures.GetLidFront(style);
        _lidInside.Picture = ChestPictures.GetLidInside(style);
        _crown.Object.IsActive = style.HasCrown;
        foreach (var element in (Element[])[_box, .. _lidAndLights])
            Tweens.Kill(element);
        (_box.Object.LocalScale, _box.Object.LocalDegreesAboutZ) = (Vector3.One, 0);
        SetAjar(0);
    }

    /// <summary>Lifts the lid a little, so that light shines through the gap.</summary>
    /// <param name="gap">Size of the gap, from 0 (closed) to 1.</param>
    public void SetAjar(float gap)
    {
        _gap = gap;
        ShowGap(gap);
    }

    void ShowGap(float gap)
    {
        SetLidAngle(gap * AjarDegrees);
        (_inside.Alpha, _beams.Alpha) = (gap > 0 ? 1 : 0, 0);
        _light.Alpha = Math.Min(1, gap * AjarLight);
        _gapLight.Alpha = Math.Min(1, MathF.Sqrt(gap));
        _gapLight.AnchoredPosition = new(0, (_lidFront.AnchoredPosition.Y - LidOverlap) / 2);
        _gapLight.Object.LocalScale = new(1, gap * GapLightHeight, 1);
    }

    /// <summary>Turns the lid about the hinges at the back. Its top gets out of sight, and then its inner side appears.</summary>
    void SetLidAngle(float degrees)
    {
        _lidDegrees = degrees;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(ViewDegrees - degrees));
        var (closedSin, closedCos) = MathF.SinCos(float.DegreesToRadians(ViewDegrees));
        // Heights on the screen, compared to those of a closed lid. The top's is negative if the player sees the inner side.
        var (topScale, frontScale) = (sin / closedSin, cos / closedCos);
        var width = 1 - (1 - frontScale) * LidShrinkage;
        var frontBottom = ChestPictures.HingeHeight - OpeningDepth * topScale;
        var frontTop = frontBottom + ChestPictures.LidFrontHeight * frontScale;
        _lidFront.AnchoredPosition = new(0, frontBottom);
        _lidFront.Object.LocalScale = new(width, frontScale, 1);
        _lidTop.AnchoredPosition = new(0, frontTop);
        _lidTop.Object.LocalScale = new(width, Math.Max(0, topScale), 1);
        // The crown leans back with the lid, and sinks behind its front.
        _crown.AnchoredPosition = new(0, frontTop + CrownDepth * topScale);
        _crown.Object.LocalScale = new(width, frontScale, 1);
        var insideHeight = Math.Max(0, frontBottom - ChestPictures.HingeHeight);
        _lidInside.Object.LocalScale = new(1, insideHeight / _lidInside.Height, 1);
    }

    /// <summary>
    /// Lets the chest tremble more and more before it opens, while light from inside lifts the lid. Then the chest ducks, ready to
    /// burst.
    /// </summary>
    /// <param name="intensity">Strength of the trembling, from 0 to 1.</param>
    public Tween Rattle(float seconds, float intensity = 1)
    {
        Tweens.Kill(_box);
        // The chest may still be closing.
        foreach (var element in _lidAndLights)
            Tweens.Kill(element, complete: true);
        var force = float.Lerp(MinJoltForce, 1, intensity);
        return Tweens
            .FromTo(0, 1, seconds, share => Strain(share, share * seconds, force))
            .Ease(Ease.Linear)
            .WithTarget(_box)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Shows one moment of the time before the chest bursts.</summary>
    void Strain(float share, float seconds, float force)
    {
        var duck = Math.Max(0, (share - DuckAt) / (1 - DuckAt));
        // The trembling gets faster and faster.
        var tremble = MathF.Sin(seconds * (0.5f + share / 2) * TremblesPerSecond * MathF.Tau);
        var strength = share * force * (1 - duck);
        Stretch(Math.Abs(tremble) * strength * TrembleStretch - duck * force);
        _box.Object.LocalDegreesAboutZ = tremble * strength * TrembleDegrees;
        ShowGap(float.Lerp(_gap, StrainedGap, strength * (1 - TrembleStretch * Math.Abs(tremble))));
    }

    /// <summary>Makes the chest jump once. Its lid flies up, and stays ajar after it has fallen back.</summary>
    /// <param name="intensity">Strength of the jump, and size of the gap under the lid, from 0 to 1.</param>
    /// <param name="lidSeconds">How long the lid is up, for example while something flies into the chest.</param>
    public void Hop(float seconds, float intensity, float lidSeconds)
    {
        Tweens.Kill(_box);
        Tweens.Kill(_lidFront);
        var force = float.Lerp(MinJoltForce, 1, intensity);
        Tweens
            .FromTo(0, 1, seconds, share => Jolt(share, force))
            .Ease(Ease.Linear)
            .WithTarget(_box)
            .On(TimeSource.Unscaled);
        // The lid may still be up after the last hop. It then continues from the moment at which this hop has the same height.
        var lift = Math.Clamp((_lidDegrees - _gap * AjarDegrees) / JoltLidDegrees / force, 0, 1);
        Tweens
            .FromTo(MathF.Asin(lift * lift) / MathF.PI, 1, lidSeconds, share =>
                LiftLid(force * MathF.Sqrt(Math.Max(0, MathF.Sin(share * MathF.PI))))
            )
            .Ease(Ease.Linear)
            .WithTarget(_lidFront)
            .On(TimeSource.Unscaled)
            .OnComplete(() => SetAjar(intensity));
    }

    /// <summary>
    /// Shows one moment of the jolts: 2.5 is the middle of the third one. In each jolt, the chest ducks and then stretches.
    /// </summary>
    /// <returns>How far the chest is stretched, from -1 to 1.</returns>
    float Jolt(float joltProgress, float force)
    {
        var swing = -MathF.Sin(joltProgress * MathF.Tau) * force;
        Stretch(swing);
        var tilt = Math.Max(0, swing) * JoltTilt;
        _box.Object.LocalDegreesAboutZ = (int)joltProgress % 2 == 0 ? tilt : -tilt;
        return swing;
    }

    /// <summary>Makes the chest taller and narrower, or flatter and wider if the amount is negative. 1 is the strongest jolt.</summary>
    void Stretch(float amount) =>
        _box.Object.LocalScale = new(1 - amount * JoltSquash / 2, 1 + amount * JoltSquash, 1);

    /// <summary>Opens the lid farther than it is ajar, so that more light shines out.</summary>
    /// <param name="lift">0 leaves the lid ajar, 1 is as far as the strongest jolt throws it up.</param>
    void LiftLid(float lift)
    {
        SetAjar(_gap);
        SetLidAngle(_lidDegrees + lift * JoltLidDegrees);
        _inside.Alpha = 1;
        _gapLight.Alpha *= 1 - lift;
        _light.Alpha = Math.Max(_light.Alpha, lift * 0.6f);
    }

    /// <summary>Throws the lid open. The chest, which has ducked before, stretches and comes to rest.</summary>
    public void Open()
    {
        Tweens.Kill(_box);
        Tweens
            .FromTo(0, 1, BurstSeconds, share =>
                Stretch(-MathF.Cos(share * 1.5f * MathF.Tau) * (1 - share) * (1 - share))
            )
            .Ease(Ease.Linear)
            .WithTarget(_box)
            .On(TimeSource.Unscaled);
        TurnLid(OpenDegrees, 0.3f, Ease.OutBack);
        _ = _beams.FadeTo(1, 0.2f);
        _ = _light.FadeTo(1, 0.15f);
        _inside.Alpha = 1;
        _ = _gapLight.FadeTo(0, 0.15f);
    }

    public void Close()
    {
        _gap = 0;
        // The chest may still be opening.
        foreach (var element in _lidAndLights)
            Tweens.Kill(element);
        TurnLid(0, 0.2f, Ease.InQuad);
        _ = _beams.FadeTo(0, 0.1f);
        _ = _light.FadeTo(0, 0.2f);
        _ = _inside.FadeTo(0, 0.2f);
    }

    void TurnLid(float degrees, float seconds, Ease ease) =>
        Tweens
            .FromTo(_lidDegrees, degrees, seconds, SetLidAngle)
            .Ease(ease)
            .WithTarget(_lidFront)
            .On(TimeSource.Unscaled);
}
