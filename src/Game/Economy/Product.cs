using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>Something that a store can sell, and what the player gets for it.</summary>
public sealed class Product
{
    public string id = "", name = "", attributionTokenID = "";

    /// <summary>In US dollars.</summary>
    public float price;

    /// <summary>The rewards in it. A few products have theirs in the table of a feature.</summary>
    public AnimationElement contents = new();

    /// <summary>Ends advertising for good. A store sells it only once, and gives it back after a new installation.</summary>
    public bool noAds;

    /// <summary>Ends it for a day.</summary>
    public bool noAdsDay;

    /// <summary>
    /// The stored key that says the contents were given. A purchase that a store reports again after a new installation gives them only
    /// once; whoever pays again gets them again.
    /// </summary>
    public string once = "";

    /// <summary>Analytics hear of the purchase, but not of what was in it.</summary>
    public bool isSilent;

    /// <summary>The stored key that counts how often it was bought.</summary>
    public string counter = "";

    /// <summary>What the player knows it by.</summary>
    public string Title => Extra?.Name?.Invoke() ?? name;

    /// <summary>What the player gets for it now: whoever shows or gives a product asks this.</summary>
    public ProductContents Gives => noAds || noAdsDay
        ? new(Rewards.Sum([contents]), parent => Ui.Cell(parent, Icon.VideoOff, noAdsDay ? "1 day" : "No ads", plate: Tone.Red), 1)
        : Extra?.Contents?.Invoke() ?? new(Rewards.Sum([contents]));

    ProductExtra? Extra => ProductExtras.All.GetValueOrDefault(id);

    public static Product? Find(string id) => Assets.Products.products.Find(one => one.id == id);

    /// <summary>Whether it gives anything.</summary>
    public bool HasContents => noAds || noAdsDay || Rewards.Any(contents) || Extra != null;

    /// <summary>Gives and stores everything that belongs to it, in this frame.</summary>
    /// <param name="isRestored">The player paid for it earlier.</param>
    /// <param name="source">Where it was asked for.</param>
    public void Grant(bool isRestored = false, string source = "SHOP")
    {
        var stored = World.Current.Preferences;
        if (noAds)
            NoAds.GrantForever();
        if (noAdsDay)
            NoAds.GrantDay();
        if (once != "" && !stored.IsFirst(once) && isRestored)
            return;
        // It comes first: should it fail, nothing has been given, and the store reports the purchase once more.
        Extra?.Give(source);
        if (counter != "")
            stored.Count(counter);
        var rewards = Gives.Rewards;
        if (Manager.instance != null)
            NewBoosters.Note(rewards);
        Rewards.Grant(rewards, isSilent ? null : id);
    }

    /// <summary>Gives what belongs to a product, and false for one that nobody knows.</summary>
    public static bool Grant(string id, bool isRestored = false)
    {
        var product = Find(id);
        product?.Grant(isRestored);
        return product != null;
    }
}

/// <summary>What is in a product, as it is given and shown.</summary>
/// <param name="ShowOther">Puts cells for what is no reward into a row, if there is anything.</param>
/// <param name="Others">How many cells that takes.</param>
public sealed record ProductContents(AnimationElement Rewards, Action<SceneObject>? ShowOther = null, int Others = 0)
{
    /// <summary>Cells for everything.</summary>
    public int Kinds => RewardRow.All.Count(row => row.In(Rewards) > 0) + Others;

    /// <summary>Shows everything to whoever may buy it, each in a cell.</summary>
    public void Show(SceneObject parent)
    {
        ShowOther?.Invoke(parent);
        Economy.Rewards.Show(parent, Rewards, isForSale: true);
    }
}
