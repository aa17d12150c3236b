/*
 * Connects the parts of a pipe stage around two shared objects: the board with its pipes and the
 * LockState, which the game, sea, flood, gate and boat all receive. PipeVisit.Begin supplies the
 * stage, or null, which leads back to the menu. Some parts refer to each other, so the game and
 * the sea are created first and get their remaining links afterwards.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Pipes;

namespace CoachHop.Game.Scenes;

/// <summary>The scene in which a stage of the pipe game is played: a canal lock at the harbour.</summary>
static class PipeLock
{
    public static void Build()
    {
        if (PipeVisit.Begin() is not { } visit)
        {
            // The event isn't running, all its stages are solved, or there is no level for this stage.
            World.Current.Scenes.Load("Main");
            return;
        }
        var board = visit.Board;
        var layout = visit.Board.Layout;
        // Bolts and tower show the stages already solved towards the next chest. If a chest took 4
        // stages, stage 6 would give 2 here and the chest with index 1 below.
        var stagesIntoChest = visit.Stage % PipeEvent.StagesPerChest;
        var state = new LockState { OpenBolts = stagesIntoChest, TowerFill = stagesIntoChest };
        // Null after the last chest; the boat then gets chest kind 0.
        var boat = PipeEvent.Chests.ElementAtOrDefault(visit.Stage / PipeEvent.StagesPerChest);

        var window = Ui.Edges(Ui.Canvas("Harbour", Layer.Street), "Window");
        var place = Ui.Element(window, "Lock", 0, 0).At(0, 0, 0.5f, 1);
        Ui.Element(place, "Ground", 0, 0).Add<LockGround>(it => it.Board = board);
        var sea = Ui.Element(place, "Sea", 0, 0).Add<LockSea>(it => it.Lock = state);
        var tray = Ui.Element(place, "Board", layout.Columns * Pipework.CellSize, layout.Rows * Pipework.CellSize);
        var game = tray.Add<ConnectPipes>(it => (it.Visit, it.Lock) = (visit, state));
        game.Look = Ui.Element(tray, "Pieces", 0, 0).Add<PipeLook>(it => it.Board = board);
        Ui.Element(tray, "Water", 0, 0).Add<PipeWater>(it => it.Board = board);
        Ui.Element(place, "Flood", 0, 0).Add<LockFlood>(it => (it.Lock, it.Board) = (state, board));
        Ui.Element(place, "Gate", 0, 0).Add<LockGate>(it => (it.Lock, it.Board) = (state, board));
        sea.Boat = Ui.Element(place, "Boat", 0, 0).Add<LockBoat>(it => (it.Lock, it.ChestKind) = (state, boat?.Kind ?? 0));

        // The display needs the finished game, and the game needs the display, so this link can
        // only be set now.
        game.Display = Ui.Canvas("Display").Add<PipeDisplay>(it => (it.Visit, it.Game) = (visit, game));
        var doors = LockDoors.Build();
        game.End = tray.Add<StageEnd>(it => (it.Game, it.Doors) = (game, doors));
    }
}
