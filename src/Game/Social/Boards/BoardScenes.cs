using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>Draws the scenes behind the leaderboards in the menu. The wall in the background belongs to the menu's page.</summary>
static class BoardScenes
{
    /// <summary>Adds the scene behind a podium, with bunting and confetti.</summary>
    public static void AddCelebration(SceneObject scene)
    {
        AddGround(scene);
        Stand(scene, Honours.Bunting);
        foreach (var end in Honours.BuntingEnds)
            Stand(scene, end).ShowWhile(() => BoardView.IsWide);
        Stand(scene, Honours.Confetti(0));
    }

    /// <summary>Adds the scene for the hall of fame, with a trophy and cheering people.</summary>
    public static void AddHallOfFame(SceneObject scene)
    {
        AddGround(scene);
        Stand(scene, Honours.Confetti(1));
        AddFan(-410, Look.All[2], Tone.Red);
        AddFan(410, Look.All[12], Tone.Green);
        Ui.Picture(scene, WidgetPictures.Wreath(Tone.Yellow, 318)).At(0, 352, 0.5f, 0);
        Stand(scene, Honours.Pillar(174, 240), 0, 226);
        Ui.Icon(scene, Icon.Trophy, 296).At(0, 348, 0.5f, 0);
        var title = Ui.Element(scene, "Title", 700, 76).At(0, 121, 0.5f, 0);
        title.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h, Tone.Purple));
        Ui.Label(title, "Most levels won in a month", style: TextStyles.On(Tone.Purple, 46)).At(0, 3);

        void AddFan(float x, Look who, Tone clothes)
        {
            Stand(scene, Honours.Pillar(84, 260), x, 242);
            Stand(scene, People.Of(who, clothes, 2, Pose.Cheer, mood: Mood.Joy), x, 240).LocalScale = new(1.5f);
        }
    }

    /// <summary>Adds rays of light and, in a wide window, a street as the ground.</summary>
    static void AddGround(SceneObject scene)
    {
        Stand(scene, Honours.Light);
        Ui.Element(scene, "Street", 0, 0).At(0, 150, 0.5f, 0).ShowWhile(() => BoardView.IsWide)
            .Add<StreetStrip>(strip => strip.Picture = Town.Ground(SeasonWeather.CurrentSeason));
    }

    static SceneObject Stand(SceneObject scene, Picture picture, float x = 0, float y = 0) =>
        Ui.UnscaledPicture(scene, picture).At(x, y, 0.5f, 0);
}
