/*
 * Shows the result of a won level on a panel that is built once and filled anew at each opening.
 * `Build` creates the widgets with empty texts, and `Open` then takes coins, level number and
 * vehicle progress from the `UIManager` and starts the timed animations. A tap on "Continue" sends
 * the coins to the money counter and hands over the change of scene as the follow-up action.
 * `Build` must run before anything else, because the fields hold null until then.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>Celebrates a won level: its coins, and how far it is to the next special vehicle.</summary>
public sealed class WinPanel : Component
{
    /// <summary>When the panel has popped up, its parts follow one after the other.</summary>
    const double Popped = 0.3;

    /// <summary>
    /// Sets the width of both the pictures and the elements that hold them, so logo and silhouette
    /// keep matching.
    /// </summary>
    const float LogoWidth = 300;

    Page panel = null!;
    Label text = null!, vehicleCount = null!, vehicleName = null!;
    Counter coins = null!;
    SceneObject vehicle = null!;
    Image vehicleLogo = null!, vehicleShade = null!;
    Bar vehicleBar = null!;
    Button next = null!;
    CoinReward reward = null!;

    public bool IsOpen => panel.IsOpen;

    /// <param name="canvas">Lies above the level's display.</param>
    /// <param name="money">The counter into which the coins fly.</param>
    public static WinPanel Build(SceneObject canvas, MoneyGauge money) => canvas.Add<WinPanel>(it => it.Build(money));

    public void Open(UIManager display)
    {
        text.Text = $"Level {display.currentLevel}: everyone has a seat";
        coins.Value = 0;
        ShowVehicle(display.NextVehicle);
        // Set at each opening, because `NextButton` clears it after the first tap.
        next.Tapped = () => NextButton(display);

        panel.Open();
        Confetti.Throw(behind: panel.Body);
        // `UIManager.Win` has already paid these coins, so the gauge is told to leave them out
        // until they arrive.
        display.money.Open(without: display.odulParasi);
        After(Popped, () => coins.CountTo(display.odulParasi, 0.7));
        coins.Owner.PopUp(Popped);
        next.Owner.PopUp(Popped + 0.5);
    }

    void NextButton(UIManager display)
    {
        // One tap is enough, and the button keeps its colour while the coins fly.
        next.Tapped = null;
        reward.Owner.Position = coins.Icon!.Position;
        // Clears itself when it first runs, so the gauge is updated once per tap on "Continue".
        reward.Arrived = () =>
        {
            reward.Arrived = null;
            display.money.Update();
        };
        reward.CountCoins(display.NextButtonChangeScene);
    }

    void ShowVehicle((int Number, int Done, int Needed) progress)
    {
        // Number is -1 if no vehicle is announced. The check of Needed also keeps the divisions
        // below from dividing by zero.
        vehicle.On = progress.Number >= 0 && progress.Needed > 0;
        if (!vehicle.On)
            return;
        // A number past the end of the list shows the last vehicle.
        var kind = LevelManager.instance!.Vehicles[Math.Min(progress.Number, LevelManager.instance.Vehicles.Count - 1)];
        (vehicleLogo.Picture, vehicleShade.Picture) = (Coaches.Logo(kind, LogoWidth), Coaches.Silhouette(kind, LogoWidth));
        var part = Math.Min(1, progress.Done / (float)progress.Needed);
        vehicleName.Text = part < 1 ? "Next special vehicle" : $"The {kind.Kind} is here!";
        vehicleCount.Text = $"{Math.Min(progress.Done, progress.Needed)}/{progress.Needed}";
        // Done already includes this win, so the bar starts one win earlier. With Done 3 and
        // Needed 5, it moves from 0.4 to 0.6 while the shade shrinks from 0.6 to 0.4.
        vehicleBar.Value = (progress.Done - 1) / (float)progress.Needed;
        vehicleShade.Fill = 1 - vehicleBar.Value;
        After(Popped + 0.4, () =>
        {
            vehicleBar.GoTo(part, 0.6);
            vehicleShade.FillTo(1 - part, 0.6);
        });
    }

    void Build(MoneyGauge money)
    {
        // Read only here, so title and colours stay the same at later openings.
        var difficulty = LevelManager.instance?.LevelDifficulty ?? LevelDifficulty.Normal;
        var (title, light) = difficulty switch
        {
            LevelDifficulty.Hard => ("Hard level complete!", Tone.Pink.Light),
            LevelDifficulty.VeryHard => ("Very hard level complete!", Tone.Yellow.Main),
            _ => ("Level complete!", SKColors.White)
        };
        panel = Ui.Panel(Owner, title, Tone.Of(difficulty, Tone.Red), closes: false).Shine(light);
        var card = Ui.Card(panel.Body);
        text = Ui.Label(card, "", 48).In(700, 70);
        var row = Ui.Row(card, 24);
        var coin = Ui.Icon(row, Icon.Coin, 168).Owner;
        var amount = Ui.Label(row, "", style: Letters.On(Tone.Orange, 140)).In(330, 170);
        coins = row.Add<Counter>(it => (it.Label, it.Icon, it.Write) = (amount, coin, value => $"+{value}"));
        BuildVehicle();
        // The empty action is replaced in `Open`, which knows the display.
        next = Ui.Button(panel.Body, "Continue", Tone.Green, () => { }, 620, 168);
        reward = CoinReward.Build(money.Owner, money.Counter.Icon!);
    }

    void BuildVehicle()
    {
        vehicle = Ui.Element(panel.Body, "Next vehicle", 780, 190);
        var height = LogoWidth * Coaches.Height / Coaches.Width;
        vehicleLogo = Ui.Element(vehicle, "Vehicle", LogoWidth, height).At(LogoWidth / 2, 0, 0).Add<Image>();
        // Has the logo's size and place, so the silhouette covers it exactly. Filling from the
        // right means that a shrinking shade uncovers the vehicle from the left.
        vehicleShade = Ui.Element(vehicle, "Shade", LogoWidth, height).At(LogoWidth / 2, 0, 0)
            .Add<Image>(it => it.FillFrom = FillFrom.Right);
        vehicleName = Ui.Label(vehicle, "", 42).In(430, 56).At(-225, 36, 1);
        vehicleBar = Ui.Bar(vehicle, 430, 0, Tone.Orange, 58).At(-225, -30, 1);
        vehicleCount = Ui.Label(vehicle, "", style: Letters.On(Tone.Navy, 44)).In(300, 56).At(-225, -28, 1);
    }
}
