using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>The player's portrait in the menu, which leads to the profile.</summary>
public sealed class ProfileSign : Component
{
    const float Size = 112;

    Button button = null!;
    SceneObject face = null!;

    public static ProfileSign? instance => World.Current.Instance<ProfileSign>();

    public static void Build(SceneObject edges)
    {
        if (RemoteManager.instance?.UserProfileToggle() == false)
            return;
        var it = Ui.Element(edges, "Profile", Size, Size).At(-244, -92, 1, 1);
        it.Add<ProfileSign>(sign => (sign.face, sign.button) =
            (OwnFace.Put(it, Size).At(0, 0).Owner, it.Add<Button>(button => button.Tapped = sign.Open)));
    }

    protected override void OnStart()
    {
        if (!BadgeSettings.IsOn || MainAnimation.instance is not { } animation)
            return;
        animation.Flights[RewardKind.Badge] = new(Owner) { Landed = () => animation.AddFunction(ShowBadges, MenuTurn.Result) };
        // Points whose flight the player never saw, because he had closed the game, don't land any more.
        if (BadgePoints.IsReached)
            animation.OnAnimationComplete += ShowBadges;
    }

    /// <summary>What the next tap does instead of opening the portraits.</summary>
    public Action? Next { get; set; }

    void Open()
    {
        if (Next is { } next)
            next();
        else
            ProfilePage.Open();
    }

    /// <summary>It gives way under the finger.</summary>
    protected override void OnLateFrame() => face.LocalScale = new(button.IsPressed ? 0.92f : 1);

    /// <summary>New points are shown when they suffice for a badge.</summary>
    static void ShowBadges()
    {
        if (BadgePoints.IsReached)
            ProfilePage.Open(ProfileTab.Badge);
    }
}
