using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Tests.Economy;

public sealed class ProductTests : IDisposable
{
    readonly TestWorld test = new();

    public ProductTests() => BuildStore();

    internal static void BuildStore()
    {
        var store = new SceneObject("Store");
        var hearts = store.Add<HeartControl>();
        store.Add<IAPController>();
        store.Add<NoADSControl>(control => control.heartControl = hearts);
    }

    public void Dispose() => test.Dispose();

    (float Coins, int Area, int Jump, int Freeze, int Brush, bool NoAds, string Lives) Owned
    {
        get
        {
            var store = NoADSControl.instance!;
            return (IAPController.Instance!.Money, store.BoosterCount(0), store.BoosterCount(1), store.BoosterCount(3),
                store.BoosterCount(4), test.World.Preferences.GetInt("PlayerNoAds") == 1, store.heartControl.TimeText);
        }
    }

    [Theory]
    [InlineData("tramloop_1kgold", 1000, 0, 0, 0, 0, false, "MAX")]
    [InlineData("tramloop_starterpackbru", 1000, 0, 1, 1, 1, false, "MAX")]
    [InlineData("tramloop_motherday", 5000, 0, 3, 0, 0, false, "3h:00m")]
    [InlineData("tramloop_superbundle", 15000, 9, 9, 9, 9, true, "MAX")]
    [InlineData("tramloop_noads", 0, 0, 0, 0, 0, true, "MAX")]
    public void A_product_gives_all_it_names(string id, float coins, int area, int jump, int freeze, int brush, bool noAds, string lives)
    {
        Assert.True(Product.Grant(id));
        Assert.Equal((coins, area, jump, freeze, brush, noAds, lives), Owned);
    }

    [Fact]
    public void What_is_paid_again_comes_again_and_what_is_only_restored_does_not()
    {
        Product.Grant("tramloop_superbundle", isRestored: true);
        Product.Grant("tramloop_superbundle", isRestored: true);
        Assert.Equal(15000, Owned.Coins);
        Product.Grant("tramloop_nsuperbundlebru");
        Assert.Equal(35000, Owned.Coins);
        Assert.False(Product.Grant("tramloop_nothing"));
    }
}
