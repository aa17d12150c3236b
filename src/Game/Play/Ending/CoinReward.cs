using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>A pile of coins that flies into the coin counter, one after the other. It pays nothing; that has been done.</summary>
public sealed class CoinReward : Component
{
    const int coinsAmount = 10;

    readonly List<SceneObject> pileOfCoins = [];
    Action? onComplete;

    /// <summary>Where the coins fly to.</summary>
    public SceneObject targetT { get; set; } = null!;

    /// <summary>Called for each coin that arrives.</summary>
    public Action? Arrived { get; set; }

    public bool animStarted { get; private set; }

    /// <summary>Makes a pile on a canvas that lies above everything it flies over.</summary>
    public static CoinReward Build(SceneObject canvas, SceneObject target)
    {
        var it = Ui.Element(canvas, "Pile of coins", 0, 0);
        return it.Add<CoinReward>(reward =>
        {
            reward.targetT = target;
            for (var i = 0; i < coinsAmount; i++)
                reward.pileOfCoins.Add(Ui.Icon(it, Icon.Coin, 100).At(0, 0).Owner);
            reward.ResetCoins();
        });
    }

    /// <summary>Lets the coins fly and then calls back. While they fly, another request is ignored.</summary>
    public void CountCoins(Action onComplete)
    {
        if (animStarted)
            return;
        animStarted = true;
        this.onComplete = onComplete;
        ResetCoins();
        Start(Count());
    }

    /// <summary>Puts every coin back onto the pile, out of sight.</summary>
    public void ResetCoins()
    {
        foreach (var (i, coin) in pileOfCoins.Index())
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            coin.LocalPosition = new Vector3(cos, sin * 0.8f, 0) * 26 * MathF.Sqrt(i);
            coin.LocalAngles = new(0, 0, i * 37 % 50 - 25);
            coin.LocalScale = default;
        }
    }

    IEnumerator<Wait> Count()
    {
        Tween? last = null;
        foreach (var (i, coin) in pileOfCoins.Index())
        {
            var after = 0.05 * i;
            coin.ScaleTo(1, 0.1).Ease(Ease.OutBack).Delay(after);
            last = coin.MoveTo(targetT.Position, 0.25).Ease(Ease.InBack).Delay(after + 0.12).OnEnd(Land);
            coin.TurnTo(default, 0.25).Delay(after + 0.12);
            coin.ScaleTo(0, 0.15).Ease(Ease.OutQuad).Delay(after + 0.4);
        }
        if (last != null)
            yield return Wait.Until(() => !last.IsRunning);
        yield return Wait.Frame;
        animStarted = false;
        onComplete?.Invoke();
    }

    void Land()
    {
        SoundManager.instance?.ButtonClick();
        Arrived?.Invoke();
    }
}
