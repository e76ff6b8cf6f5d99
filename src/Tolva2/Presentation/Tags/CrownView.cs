using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

public sealed class CrownViewsPool : ComponentPool<CrownView>
{
    protected internal override void OnReturn(SceneObject item) =>
        Tweens.Kill(item.Get<CrownView>()!);
}

/// <summary>The crown of the character with the most land. It drops onto the head and disappears in a burst of stars.</summary>
public sealed class CrownView(PlayerVfxInstanceView shine) : Visual
{
    const float DropHeight = 1.2f;
    const float ShowSeconds = 0.35f;
    const float HideSeconds = 0.18f;

    public static readonly Template Template = new(() =>
    {
        var crown = new SceneObject("Crown");
        var shine = MatchParticleEffects.CrownShine.Instantiate<PlayerVfxInstanceView>(crown);
        shine.Object.Name = "Shine";
        crown.Add(new CrownView(shine) { RenderQueue = ArenaRenderQueues.Crown });
        return crown;
    });

    static readonly Picture Crown = Icons.Crown;

    CharacterView? _wearer;

    /// <summary>Matrix that places the crown on the wearer's head.</summary>
    Matrix4x4 _pose = Matrix4x4.Identity;

    /// <summary>Progress of the animation that shows the crown, from 0 (hidden) to 1 (on the head).</summary>
    float _presence;

    public bool IsShown { get; private set; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), 2 * DropHeight);

    /// <summary>Makes the crown follow the head of the given character.</summary>
    public void AttachTo(CharacterView wearer)
    {
        _wearer = wearer;
        RenderQueue = wearer.RenderQueue + ArenaRenderQueues.Crown - ArenaRenderQueues.Body;
        UpdatePose();
    }

    public void SetShown(bool isShown, bool instant)
    {
        if (IsShown == isShown)
            return;
        IsShown = isShown;
        instant |= !FeatureManager.Configuration.GameplayVfx.Config.IsPlayerVFXEnabled;
        Tweens.Kill(this);
        if (instant)
        {
            _presence = isShown ? 1 : 0;
            return;
        }
        shine.SetColor(Palette.Gold);
        shine.Play();
        Tweens
            .To(
                () => _presence,
                value => _presence = value,
                isShown ? 1 : 0,
                isShown ? ShowSeconds : HideSeconds
            )
            .Ease(isShown ? Ease.OutBack : Ease.InBack)
            .WithTarget(this);
    }

    protected override void OnLateUpdate() => UpdatePose();

    protected override void Draw(DrawList list)
    {
        if (_presence <= 0)
            return;
        list.AddPicture(
            Crown,
            new(_presence),
            _pose * Matrix4x4.CreateTranslation(0, (1 - _presence) * DropHeight, 0),
            Colour.White
        );
    }

    void UpdatePose()
    {
        if (_wearer.AliveOrNull() is not { } wearer)
            return;
        _pose = wearer.CrownPose;
        Position = _pose.Translation.WithZ(wearer.Position.Z);
    }
}
