using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;

namespace CoachHop.Game.Flow;

/// <summary>The picture behind the menu: the vehicle of the next level waits at its stop, with the first passengers in line.</summary>
public sealed class MenuStreet : Component
{
    const int InLine = 5;

    public static void Build(SceneObject canvas)
    {
        var soil = Ui.Element(canvas, "Soil", 0, 0);
        soil.Box!.Fill(-3000);
        soil.Add<Image>(image => image.Tint = Town.Soil);
        Ui.Element(canvas, "Sky", 0, 0).At(0, 0).Add<StreetSky>();
        Strip(canvas, Town.Skyline, 130);
        Strip(canvas, Town.Shops, 30);
        Strip(canvas, Town.Ground, 30);
        foreach (var (i, x) in new[] { -980, -500, 520, 990 }.Index())
            Stand(canvas, Town.Tree(i), x, 8);
        canvas.Add<MenuStreet>();
    }

    protected override void OnCreate()
    {
        Stand(Owner, Town.Bush(0), -500, -860);
        Stand(Owner, Town.Bush(1), 500, -840);
    }

    // The level is chosen in the menu's start step, which comes first.
    protected override void OnStart()
    {
        Light(MainControl.instance?.Difficulty ?? LevelDifficulty.Normal);
        var design = MainControl.instance?.NextDesign;
        var vehicle = LevelManager.instance is { } levels && design != null ? levels.Vehicles[design.seatPanelNumber] : null;
        var coach = vehicle == null ? Coaches.Plain : Coaches.Of(vehicle);
        if (coach.Way != null)
            Strip(Owner, coach.Way, 30);
        Place("Coach", 0, -190).Add<WaitingCoach>(waiting => waiting.Coach = coach);
        foreach (var (i, passenger) in (design?.customerSiralistesi ?? []).Take(InLine).Index())
            Place("Passenger", 300 - i * 166, -364 + i % 2 * 16).Add<WaitingPassenger>(waiting =>
                (waiting.Number, waiting.Clothes) = (i, Tone.Of((SeatColorEnum)passenger.customerSiralistesi)));
        Stand(Owner, Town.Stop, 456, -510);
    }

    /// <summary>The harder the level, the later in the day.</summary>
    void Light(LevelDifficulty difficulty)
    {
        foreach (var part in Owner.Children)
            if (part.Get<StreetSky>() is { } sky)
                sky.Sky = Town.Sky(difficulty switch { LevelDifficulty.Hard => 1, LevelDifficulty.VeryHard => 2, _ => 0 });
            else if (part.Get<Drawn>() is { } thing)
                thing.Tint = thing.Tint.In(GroundSkinManager.LightOf(difficulty));
    }

    SceneObject Place(string name, float x, float y) => Ui.Element(Owner, name, 0, 0).At(x, y);

    /// <summary>Puts a thing there with its foot.</summary>
    static void Stand(SceneObject canvas, Picture picture, float x, float y) =>
        Ui.Picture(canvas, picture).At(x + picture.Solid.MidX, y - picture.Solid.MidY);

    static void Strip(SceneObject canvas, Picture picture, float y) =>
        Ui.Element(canvas, picture.Name, 0, 0).At(0, y).Add<StreetStrip>(strip => strip.Picture = picture);
}
