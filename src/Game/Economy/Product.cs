using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>Something that a store can sell, and what the player gets for it.</summary>
public sealed class Product
{
    public string id = "", name = "", attributionTokenID = "";

    /// <summary>The price in US dollars.</summary>
    public float price;

    /// <summary>The rewards that the product contains. A few products get theirs from <see cref="ProductExtras"/> instead.</summary>
    public AnimationElement contents = new();

    /// <summary>
    /// Whether the product removes ads forever. The store sells such a product only once, and can restore the purchase later.
    /// </summary>
    public bool noAds;

    /// <summary>Whether the product removes ads for a day.</summary>
    public bool noAdsDay;

    /// <summary>
    /// The stored key that remembers that the player has got the rewards. If it is set when the store restores the purchase, the player
    /// gets only the removal of ads again. A new purchase always gives the rewards, too. Empty for products without this rule.
    /// </summary>
    public string once = "";

    /// <summary>Whether the contents are left out of reports. The purchase itself is still reported.</summary>
    public bool isSilent;

    /// <summary>The stored key that counts how often the product was bought; empty if that isn't counted.</summary>
    public string counter = "";

    /// <summary>The name that the player sees. Some products have a name that changes, such as the battle pass.</summary>
    public string Title => Extra?.Name?.Invoke() ?? name;

    /// <summary>The contents that the player would get now. They are used both to show the product and to grant it.</summary>
    public ProductContents CurrentContents
    {
        get
        {
            if (noAds || noAdsDay)
                return new(Rewards.Sum([contents]), ShowNoAds, OtherCellCount: 1);
            return Extra?.Contents?.Invoke() ?? new(Rewards.Sum([contents]));
        }
    }

    void ShowNoAds(SceneObject parent) => Ui.PrizeCell(parent, Icon.VideoOff, noAdsDay ? "1 day" : "No ads", plate: Tone.Red);

    ProductExtra? Extra => ProductExtras.All.GetValueOrDefault(id);

    public static Product? Find(string id) => Assets.Products.products.Find(one => one.id == id);

    /// <summary>Whether the product gives the player anything.</summary>
    public bool HasContents => noAds || noAdsDay || Rewards.Any(contents) || Extra != null;

    /// <summary>Gives the player everything that the product contains. All of it is stored together in the current frame.</summary>
    /// <param name="isRestored">Whether the store restores an earlier purchase.</param>
    /// <param name="source">Where in the game the player bought the product, for reports.</param>
    public void Grant(bool isRestored = false, string source = "SHOP")
    {
        var stored = World.Current.Preferences;
        if (noAds)
            NoAds.GrantForever();
        if (noAdsDay)
            NoAds.GrantDay();
        // A new purchase is marked, too. Otherwise a later restore would give the rewards again.
        var isFirstTime = once == "" || stored.TryMarkFirstTime(once);
        if (isRestored && !isFirstTime)
            return;
        // `Extra`, which for example unlocks the battle pass, comes before the rewards. If it fails, no rewards have been given yet, and
        // the store reports the purchase again later.
        Extra?.Give(source);
        if (counter != "")
            stored.Increment(counter);
        var rewards = CurrentContents.Rewards;
        if (Manager.instance != null)
            NewBoosters.MarkNew(rewards);
        Rewards.Grant(rewards, isSilent ? null : id);
    }

    /// <summary>Gives the player everything that a product contains. Returns false if there is no such product.</summary>
    public static bool Grant(string id, bool isRestored = false)
    {
        var product = Find(id);
        product?.Grant(isRestored);
        return product != null;
    }
}

/// <summary>The contents of a product, both to show it and to give it to the player.</summary>
/// <param name="ShowOther">Adds cells for contents that aren't rewards, such as the removal of ads. Null if there are none.</param>
/// <param name="OtherCellCount">Number of cells that <paramref name="ShowOther"/> adds.</param>
public sealed record ProductContents(AnimationElement Rewards, Action<SceneObject>? ShowOther = null, int OtherCellCount = 0)
{
    public int CellCount => Economy.Rewards.CountKinds(Rewards) + OtherCellCount;

    /// <summary>Shows all contents in cells, for a player who may buy them.</summary>
    public void Show(SceneObject parent)
    {
        ShowOther?.Invoke(parent);
        Economy.Rewards.Show(parent, Rewards, isForSale: true);
    }
}
