using CoachHop.Engine;
using CoachHop.Game.Scenes;

namespace CoachHop.Desktop;

/// <summary>Says when the player sees something and when it can be touched, and ends the program then.</summary>
sealed class StartWatch(World world)
{
    bool isSeen;

    public void Look()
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
