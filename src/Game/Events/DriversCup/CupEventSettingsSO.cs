namespace CoachHop.Game.Events;

public sealed class CupEventSettingsSO
{
    public bool isActive;
    public int startLevel = 25;

    /// <summary>The numbers by which the services know the two contests of the Drivers Cup. The contests alternate.</summary>
    public int tournament_first = 11, tournament_second = 13;
}
