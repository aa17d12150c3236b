using CoachHop.Game.Foundation.Saved;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>
/// The part of the player's progress that is copied to another computer. Nearly all properties directly read and write the preferences in
/// which the features store their progress. So setting the properties restores the progress.
/// </summary>
public sealed class PlayerSaveData : IHadrixStorage
{
    public Player Stats { get; set; } = new();
    public PlayerHeart Heart { get; set; } = new();
    public BattlePassData BattlePass { get; set; } = new();
    public DynamicQuestData DynamicQuest { get; set; } = new();
    public LadderQuestData LadderQuestData { get; set; } = new();
    public IAPData IAPData { get; set; } = new();
    public WinStreakData WinStreakData { get; set; } = new();
    public EndGame EndGame { get; set; } = new();
    public CruiseEvent CruiseEvent { get; set; } = new();
    public PromoData PromoData { get; set; } = new();
    public Tutorials Tutorials { get; set; } = new();
    public CaptainsMission CaptainsMission { get; set; } = new();
    public ContestData Contests { get; set; } = new();
    public DriversCup DriversCup { get; set; } = new();
    public FlowControl FlowControl { get; set; } = new();
    public Turbulence Turbulence { get; set; } = new();
    public Race Race { get; set; } = new();
    public CanoeClash CanoeClash { get; set; } = new();
    public SpinWheel SpinWheel { get; set; } = new();
}
