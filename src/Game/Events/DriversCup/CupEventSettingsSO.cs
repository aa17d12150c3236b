namespace CoachHop.Game.Events;

public sealed class CupEventSettingsSO
{
    public bool isActive;
    public int startLevel = 25;

    /// <summary>The numbers of two contests at the services, which take turns.</summary>
    public int tournament_first = 11, tournament_second = 13;
}
