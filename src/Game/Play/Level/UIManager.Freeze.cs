namespace CoachHop.Game.Play;

partial class UIManager
{
    public FreezeLook freezeLook { get; set; } = null!;

    /// <summary>Covers the clock and the edges of the window with frost, or removes the frost.</summary>
    public void FreezeOn(bool on)
    {
        freezeLook.Show(on);
        _inGameUpperPanel.Freeze(on);
    }
}
