using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>Everything that can stand between a lost or abandoned level and what comes after it. One page is open at a time.</summary>
public sealed class FailPages : Component
{
    public FailPanel Offer { get; set; } = null!;
    public FailStakePanel Stakes { get; set; } = null!;
    public FailLifePanel Life { get; set; } = null!;
    public FailLeavePanel Leave { get; set; } = null!;

    /// <param name="canvas">Lies above the level's display.</param>
    public static FailPages Build(SceneObject canvas)
    {
        var ribbon = Tone.Of(LevelManager.instance?.LevelDifficulty ?? LevelDifficulty.Normal, Tone.Blue);
        return canvas.Add<FailPages>(it =>
        {
            it.Offer = FailPanel.Build(canvas, ribbon);
            it.Stakes = FailStakePanel.Build(canvas, ribbon);
            it.Life = FailLifePanel.Build(canvas, ribbon);
            it.Leave = FailLeavePanel.Build(canvas);
        });
    }

    /// <summary>The player can't pay for going on.</summary>
    public void Refuse() => (Stakes.Panel.IsOpen ? Stakes.KeepPlaying : Offer.KeepPlaying).Refuse();

    public void Close()
    {
        Offer.Panel.Close();
        Stakes.Panel.Close();
        Life.Panel.Close();
        Leave.Panel.Close();
    }
}
