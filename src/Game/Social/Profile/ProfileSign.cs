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
        it.Add<ProfileSign>(sign =>
        {
            sign.face = OwnFace.Put(it, Size).At(0, 0).Owner;
            sign.button = it.Add<Button>(button => button.Tapped = sign.Open);
        });
    }

    protected override void OnStart()
    {
        if (!BadgeSettings.IsOn || MainAnimation.instance is not { } animation)
            return;
        animation.Flights[RewardKind.Badge] = new(Owner) { Landed = () => animation.AddFunction(ShowBadges, PopupOrder.Result) };
        // If the game was closed while badge points were flying to the portrait, they don't fly again. A badge that is due is then shown
        // after everything else in the menu.
        if (BadgePoints.IsGoalReached)
            animation.OnAnimationComplete += ShowBadges;
    }

    /// <summary>
    /// Called when the player taps the portrait, instead of opening the profile. Null unless a lesson points at the portrait.
    /// </summary>
    public Action? TapOverride { get; set; }

    void Open()
    {
        if (TapOverride is { } next)
            next();
        else
            ProfilePage.Open();
    }

    /// <summary>Makes the portrait smaller while it's pressed.</summary>
    protected override void OnLateFrame() => face.LocalScale = new(button.IsPressed ? 0.92f : 1);

    /// <summary>Opens the badges if the player has enough points for the next one.</summary>
    static void ShowBadges()
    {
        if (BadgePoints.IsGoalReached)
            ProfilePage.Open(ProfileTab.Badge);
    }
}
