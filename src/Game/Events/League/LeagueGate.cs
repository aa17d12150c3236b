using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>
/// The gate to the Champions League in the menu. When the player has won every ordinary level, the gate replaces the vehicle on the street,
/// and the menu's signs and "Play" button. A tap opens the gate, and the league begins.
/// </summary>
public sealed class LeagueGate : Drawable
{
    /// <summary>
    /// Vertical positions in the menu's street scene. `FootY`: the gate's foot, where the carpet begins. `PlayerY`: the player's feet on
    /// the carpet.
    /// </summary>
    const float FootY = -59, PlayerY = -423;

    const float SinkingSeconds = 0.4f, SwingingSeconds = 0.9f, OpeningSeconds = 1.6f, BlindingSeconds = 0.5f;

    readonly Picture carpet = Gate.Carpet, towers = Gate.Towers, leftDoor = Gate.Door(isLeft: true), rightDoor = Gate.Door(isLeft: false);
    readonly Picture compass = Icons.Of(Icon.Compass, 210), halo = WidgetPictures.Halo(330, Tone.Yellow.Light);
    readonly (Picture Calm, Picture Cheering, float X, float Y, float Size)[] crowd = [.. Gather()];
    Picture viewThrough = null!, waitingPlayer = null!, cheeringPlayer = null!;
    SceneObject words = null!;
    double? openedAt;

    /// <summary>Whether the menu shows the gate, because the player can enter the league.</summary>
    public static bool IsShown => ChampionsManager.WinsLeft == 0 && !ChampionsManager.NeedsUpdate;

    float Time => openedAt is { } begun ? (float)(World.Clock.RealTime - begun) : 0;

    public static void Build(SceneObject street)
    {
        var it = Ui.Element(street, "Gate", 1000, 1500).At(0, 0);
        it.Add<LeagueGate>();
        MenuPage.instance!.HideStreetButtons();
        MainAnimation.instance!.PostponePopups();
    }

    public override void Draw(Painter painter)
    {
        var isOpen = openedAt != null;
        painter.Draw(carpet, 0, -FootY);
        if (isOpen)
            DrawOpening(painter);
        else
        {
            painter.Draw(leftDoor, 0, -FootY);
            painter.Draw(rightDoor, 0, -FootY);
        }
        painter.Draw(towers, 0, -FootY);
        DrawCompass(painter);
        foreach (var (i, (calm, joy, x, y, size)) in crowd.Index())
        {
            // Until the gate opens, only every second spectator cheers.
            var cheers = isOpen || i % 2 == 1;
            var hopHeight = isOpen ? 40 : cheers ? 16 : 0;
            var hop = MathF.Abs(MathF.Sin((float)World.Clock.RealTime * 5 + i * 1.7f)) * hopHeight;
            painter.Draw(People.Shadow, x, -y, size);
            painter.Draw(cheers ? joy : calm, x, -y - hop, size);
        }
        var ownHop = isOpen ? MathF.Abs(MathF.Sin(Time * 7)) * 30 : 0;
        painter.Draw(People.Shadow, 0, -PlayerY, 1.9f);
        painter.Draw(isOpen ? cheeringPlayer : waitingPlayer, 0, -PlayerY - ownHop, 1.9f);
    }

    protected override void OnCreate()
    {
        var you = UserProfileManager.Portrait;
        viewThrough = Gate.ViewThrough(ChampionsManager.City);
        waitingPlayer = People.Of(you.Look, you.Clothes, 0);
        cheeringPlayer = People.Of(you.Look, you.Clothes, 0, Pose.Cheer);
        Ui.Picture(Owner, WidgetPictures.Banner(900, 220, Tone.Purple)).At(0, 528);
        Ui.Label(Owner, "Champions League", style: TextStyles.Prize(86)).In(640, 110).At(0, 540);
        var top = Ui.Element(Owner, "Trophy", 0, 0).At(0, 696);
        Ui.Picture(top, WidgetPictures.Wreath(Tone.Yellow, 190)).At(0, -8);
        Ui.Icon(top, Icon.Trophy, 190).At(0, 0);
        words = Ui.Element(Owner, "Words", 0, 0).At(0, -546);
        ShowMessage("Every level won!");
        var hint = Ui.Element(words, "Hint", 440, 84).At(0, -122);
        hint.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        Ui.Label(hint, "Tap the gate", style: TextStyles.On(Tone.Navy, 50)).In(400, 70).At(0, 2);
        var hand = Ui.UnscaledPicture(Owner, Hints.Hand).At(48, 150);
        hand.MoveLocalYTo(120, 0.5).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
        var gate = Owner.Add<Button>(button => button.Tapped = () =>
        {
            button.Tapped = null;
            hand.Destroy();
            Open();
        });
        gate.WithKeys(Key.Enter, Key.Space);
        gate.TapRunner = MainAnimation.RunTapAction;
    }

    /// <summary>
    /// Opens the gate. The league begins immediately, so that it has also begun for players who close the game while the gate opens.
    /// </summary>
    void Open()
    {
        openedAt = World.Clock.RealTime;
        ChampionsManager.StartMasterLeague();
        MainAnimation.instance!.ResetMainAnim();
        World.Touch.IsEnabled = false;
        World.Sound.Haptics.Play(HapticPreset.Success);
        SoundManager.instance?.PlayWinSound();
        words.DestroyChildren();
        ShowMessage("Welcome!");
        var light = Ui.Element(MenuPage.instance!.Owner, "Light", 0, 0);
        light.Box!.Fill(-3000);
        light.Add<Image>(image => (image.Tint, image.Alpha) = (new(0xFFFFFBEA), 0));
        Confetti.Throw(behind: light);
        light.Get<Image>()!.FadeTo(1, BlindingSeconds).Delay(OpeningSeconds - BlindingSeconds)
            .Ease(Ease.InQuad).RealTime().OnEnd(World.Scenes.Reload);
    }

    void ShowMessage(string text)
    {
        var said = Ui.Label(words, text, style: TextStyles.Prize(112)).In(960, 150).At(0, 0).Owner;
        if (openedAt != null || !SceneWipe.IsSceneRebuilt)
            said.PopUp(0.1);
    }

    /// <summary>Draws the gate's wings, which swing towards the player, and the bright city behind them.</summary>
    void DrawOpening(Painter painter)
    {
        var open = Ease.InOutSine(Math.Clamp((Time - SinkingSeconds * 0.6f) / SwingingSeconds, 0, 1));
        painter.Draw(viewThrough, 0, -FootY);
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.Translate(0, -FootY);
        Gate.DrawDoor(canvas, isLeft: true, open);
        Gate.DrawDoor(canvas, isLeft: false, open);
        canvas.Restore();
    }

    /// <summary>Draws the compass that holds both wings of the gate together. After the tap, the compass turns once and sinks.</summary>
    void DrawCompass(Painter painter)
    {
        var turn = Math.Clamp(Time / SinkingSeconds, 0, 1);
        if (turn >= 1)
            return;
        const float y = -FootY - 233;
        painter.Draw(halo, 0, y, 1 + 0.06f * MathF.Sin((float)World.Clock.RealTime * 3), alpha: 1 - turn);
        painter.Draw(compass, 0, y + turn * turn * 260, 1 - turn * 0.4f, turn * 360, 1 - turn * turn);
    }

    static IEnumerable<(Picture, Picture, float, float, float)> Gather()
    {
        (float X, float Y)[] places =
            [(-470, -120), (-350, -165), (465, -125), (345, -175), (-450, -240), (-330, -300), (455, -250), (350, -310)];
        foreach (var (i, (x, y)) in places.Index())
        {
            var look = Look.Of(i * 3 + 1);
            var tone = Tone.Passengers[(i * 3 + 5) % 7];
            yield return (People.Of(look, tone, 2, mood: Mood.Joy), People.Of(look, tone, 2, Pose.Cheer, mood: Mood.Joy), x, y, 1.45f);
        }
    }
}
