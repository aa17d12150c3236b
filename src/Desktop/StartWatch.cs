using CoachHop.Engine;
using CoachHop.Game.Scenes;

namespace CoachHop.Desktop;

/// <summary>Prints a line when the player sees the first picture, and another when the game can be used. Then ends the program.</summary>
sealed class StartWatch(World world)
{
    bool isSeen;

    public void Check()
    {
        if (!isSeen)
            Console.WriteLine("There is something to see.");
        isSeen = true;
        using var _ = world.Enter();
        if (world.WantsToQuit || !AllScenes.CanBeTouched)
            return;
        Console.WriteLine("It can be touched.");
        world.WantsToQuit = true;
    }
}
