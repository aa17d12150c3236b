using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Something that a store can sell, and what the player gets for it.</summary>
public sealed class Product
{
    public string id = "";
    public AnimationElement contents = new();

    /// <summary>Ends advertising for good.</summary>
    public bool noAds;

    /// <summary>
    /// The stored key that says the contents were given. A purchase that a store reports again after a new installation gives them only
    /// once; whoever pays again gets them again.
    /// </summary>
    public string once = "";

    /// <summary>The stored key that counts how often it was bought.</summary>
    public string counter = "";

    /// <param name="isRestored">The player paid for it earlier.</param>
    public void Grant(bool isRestored = false)
    {
        var stored = World.Current.Preferences;
        if (noAds)
            stored.SetFlag("PlayerNoAds", true);
        if (once != "" && !stored.IsFirst(once) && isRestored)
            return;
        if (counter != "")
            stored.Count(counter);
        Rewards.Grant(contents, id);
    }

    /// <summary>Gives what belongs to a product, and false for one that nobody knows.</summary>
    public static bool Grant(string id, bool isRestored = false)
    {
        var product = Assets.Products.products.Find(one => one.id == id);
        product?.Grant(isRestored);
        return product != null;
    }
}

public sealed class ProductList
{
    public List<Product> products = [];
}
