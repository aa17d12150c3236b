namespace CoachHop.Game.Foundation;

/// <summary>Hosts every <see cref="Run"/>.</summary>
public sealed class RunRoutineHelper : LazySingleton<RunRoutineHelper>;
