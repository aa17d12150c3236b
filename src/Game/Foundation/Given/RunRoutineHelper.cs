namespace CoachHop.Game.Foundation;

/// <summary>The component that runs the routine of every <see cref="Run"/>.</summary>
public sealed class RunRoutineHelper : LazySingleton<RunRoutineHelper>;
