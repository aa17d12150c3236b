using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>The page that introduces a booster. The level waits until it is closed and the button has been found.</summary>
public sealed class BoosterPanel : Component
{
    /// <summary>Tells that freezing lasts longer now, and gives one to try.</summary>
    public const int NewFreezeTime = 103;

    /// <summary>Stored once the gift was collected, or will never come.</summary>
    public const string NewFreezeTimeKey = "Booster_Freeze_NewTime_Tuto";

    Page panel = null!;
    SceneObject stage = null!;
    Label text = null!, thanks = null!;

    public static BoosterPanel? instance => World.Current.Instance<BoosterPanel>();

    /// <summary>The page that is open, or was last.</summary>
    public int openedBoosterNumber { get; private set; }

    public bool IsOpen => panel.IsOpen;

    public static BoosterPanel Build(SceneObject canvas) => canvas.Add<BoosterPanel>(it => it.Build());

    public void OpenBooster(int boosterNumber)
    {
        Manager.instance?.Pause(PauseReason.BoosterPage);
        openedBoosterNumber = boosterNumber;
        var isGift = boosterNumber == NewFreezeTime;
        var sign = BoosterSign.Of(isGift ? Booster.Freeze : boosterNumber);
        panel.Title!.Text = isGift ? "Longer freeze" : sign.Name;
        text.Text = sign.Effect + (isGift ? " now. Here is one for you!" : "!");
        thanks.Text = isGift ? "Collect" : "Got it!";
        Put(sign);
        panel.Open();
    }

    /// <summary>Leads on to the booster's button, or back into the level.</summary>
    public void CloseBoosterPanel()
    {
        panel.Close();
        if (openedBoosterNumber == NewFreezeTime)
            Manager.instance?.Resume(PauseReason.BoosterPage);
        else
            BoosterButtonControl.instance?.OpenTutorial(openedBoosterNumber);
    }

    void Confirm()
    {
        if (openedBoosterNumber == NewFreezeTime)
            CollectFreeze();
        else
            CloseBoosterPanel();
    }

    /// <summary>The gift is the player's at once; the bar shows it when it has flown there.</summary>
    void CollectFreeze()
    {
        var from = stage.Position;
        World.Preferences.SetInt(NewFreezeTimeKey, 1);
        CloseBoosterPanel();
        BoosterButtonControl.instance?.Receive(Booster.Freeze, 1, from, "freeze_gift");
    }

    /// <summary>Puts a new scene on the stage.</summary>
    void Put(BoosterSign sign)
    {
        foreach (var old in stage.Children.ToList())
            old.Destroy();
        BoosterScene.Build(stage, sign.Slot);
        var token = Ui.Token(stage, sign.Icon, sign.Tone, 120).At(34, -34, 0, 1);
        token.LocalAngles = new(0, 0, 8);
    }

    void Build()
    {
        panel = Ui.Panel(Owner, " ", Tone.Purple, closes: false);
        stage = Ui.Element(panel.Body, "Stage", 780, 400);
        text = Ui.Label(panel.Body, "", 50).In(780, 140, wrap: true);
        thanks = Ui.Button(panel.Body, "Got it!", Tone.Green, Confirm, 560, 168).Get<ButtonLook>()!.Text!;
    }
}
