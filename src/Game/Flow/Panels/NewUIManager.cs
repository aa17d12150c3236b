using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Play;

namespace CoachHop.Game.Flow;

/// <summary>
/// Panels that interrupt a level. They lie on a stack: a new one covers the last, which comes back when the new one is closed. The level
/// stands still until all are gone.
/// </summary>
public sealed class NewUIManager : Component
{
    readonly Dictionary<PanelType, Page> panels = [];
    readonly Stack<Page> activePanels = [];

    public static NewUIManager? Instance => World.Current.Instance<NewUIManager>();

    /// <summary>Makes a panel known. The first of a type stays.</summary>
    public void RegisterPanel(PanelType type, Page panel) => panels.TryAdd(type, panel);

    public Page? GetPanel(PanelType type) => panels.GetValueOrDefault(type);

    /// <summary>Opens a panel in front of all others.</summary>
    public void ShowPanel(PanelType type)
    {
        if (GetPanel(type) is not { } panel)
        {
            Log.Warning($"Panel '{type}' not found!");
            return;
        }
        if (activePanels.TryPeek(out var covered))
            covered.Close();
        activePanels.Push(panel);
        Manager.instance?.Pause(PauseReason.Introduction);
        panel.Open();
    }

    /// <summary>Closes the panel in front.</summary>
    public void HideCurrentPanel()
    {
        if (!activePanels.TryPop(out var panel))
        {
            Log.Warning("No active panels to hide!");
            return;
        }
        panel.Close();
        if (activePanels.TryPeek(out var covered))
            covered.Open();
        else
            Manager.instance?.Resume(PauseReason.Introduction);
    }
}
