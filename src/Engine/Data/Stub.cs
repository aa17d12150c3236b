namespace CoachHop.Engine;

/// <summary>Holds the places of the stored data until it lands; remove this file then.</summary>
public sealed class Preferences : IDisposable
{
    public void EndFrame() { }
    public void Save() { }
    public void Dispose() { }
}

public sealed class Content;
