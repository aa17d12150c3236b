namespace CoachHop.Pipes;

/// <summary>The content of a pipe: water of one of four colours, or none. Levels call the colours by these names.</summary>
public enum PipeColor : byte
{
    None,
    Blue,
    Red,
    Green,
    Yellow,
}
