namespace CoachHop.Game.PublisherSdk;

/// <summary>Marks the object whose public properties are the player's progress.</summary>
public interface IHadrixStorage;
