using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>Draws the ground around a level's vehicle, as far as the window shows it.</summary>
public sealed class Street : Drawable
{
    readonly LaidGround ground = new();
    SeatPanel? panel;
    SKRect laidArea;

    /// <summary>
    /// Whether the word painted on the road is left out. Otherwise it would compete with the banner that announces a level.
    /// </summary>
    public bool IsBlank { get; set; }

    /// <summary>Lays out the ground for a vehicle, and the waiting areas along its doors.</summary>
    public void Fit(SeatPanel vehicle)
    {
        if (panel != null)
            ground.Renew(World.Clock.Time);
        panel = vehicle;
        laidArea = default;
        Get<WaitingArea>()!.Fit(vehicle);
        Get<Surroundings>()!.Fit(vehicle);
        Light(Tint);
    }

    /// <summary>Shows the ground and the waiting areas in another light. White is plain daylight.</summary>
    public void Light(SKColor light)
    {
        Tint = Get<WaitingArea>()!.Tint = light;
        if (panel != null)
            World.Screen.Background = Scenery.GroundColor(panel.Vehicle).LitBy(light);
    }

    public override void Draw(Painter painter)
    {
        if (panel == null || World.Find<Camera>() is not { } camera)
            return;
        if (ExtendToView(ref laidArea, camera))
            ground.Pieces = Scenery.Ground(panel.Vehicle, laidArea, SeasonWeather.CurrentSeason);
        ground.Draw(painter, World.Clock.Time, isBlank: IsBlank);
    }

    protected override void OnCreate()
    {
        DrawLayer = -9;
        Owner.Add<WaitingArea>();
        Owner.Add<Surroundings>();
    }

    /// <summary>
    /// Whether the window shows more than the area that was laid out. If so, the area is set to what the window shows, with some room for a
    /// moving camera.
    /// </summary>
    internal static bool ExtendToView(ref SKRect area, Camera camera)
    {
        const float room = 200;
        var visibleArea = camera.VisibleArea;
        if (area.Contains(visibleArea))
            return false;
        area = SKRect.Inflate(visibleArea, room, room);
        return true;
    }
}
