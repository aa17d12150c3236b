using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>A passenger in the scene.</summary>
public sealed class Customer : Component;
