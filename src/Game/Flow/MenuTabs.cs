using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>
/// The bar at the lower edge of the menu, with a tab for each of its pages. A feature brings its own; with the street alone there is no bar.
/// </summary>
/// <example>
/// <code>
/// MenuTabs.Add(MenuTab.Shop, Icon.Shop, "Shop", page => Ui.Label(page, "Everything for coins"));
/// </code>
/// </example>
public sealed class MenuTabs : Component
{
    public const float Height = 200;

    const float Widest = 300, Rise = 46, Glide = 0.3f;

    /// <summary>The bar's width on the street, and under a page, which goes on behind it across the whole of any window.</summary>
    const float Narrow = View.Width + 80, Wide = 12_000;

    /// <summary>What the bar covers below a page. Whatever scrolls can go on behind it.</summary>
    public const float CoveredHeight = Height + Rise + 16;

    /// <summary>What the counters cover.</summary>
    const float Above = 180;

    readonly SortedList<MenuTab, Tab> tabs = [];
    SceneObject dock = null!, marker = null!;
    SceneObject? page;

    public static MenuTabs? instance => World.Current.Instance<MenuTabs>();

    public MenuTab Current { get; private set; } = MenuTab.Play;

    public bool Has(MenuTab tab) => tabs.ContainsKey(tab);

    /// <summary>The sign that leads back to the street.</summary>
    public SceneObject WayBack => tabs[MenuTab.Play].Icon;

    /// <summary>As long as this is so, the player stays where he is.</summary>
    public Func<bool>? IsLocked { get; set; }

    /// <summary>As long as this is so, no rewards fly in: they would cross the open tab, and lock what has to be tapped there.</summary>
    public Func<bool>? Delays { get; set; }

    /// <summary>The sign of a tab.</summary>
    public MenuSign this[MenuTab tab] => tabs[tab].Button.Get<MenuSign>()!;

    /// <summary>What belongs to the street, and rests while another page covers it.</summary>
    public SceneObject[] Street { get; set; } = null!;

    /// <summary>Lies below the counters and holds the open page.</summary>
    public SceneObject Pages { get; set; } = null!;

    /// <summary>Adds a tab. What it returns can show a number and be introduced like every other sign.</summary>
    /// <param name="fill">Puts everything into the page whenever it is opened. Once left, nothing of it stays.</param>
    public static MenuSign Add(MenuTab tab, Icon icon, string name, Action<SceneObject> fill) => Add(tab, icon, name, page => AtOnce(page, fill));

    /// <inheritdoc cref="Add(MenuTab, Icon, string, Action{SceneObject})"/>
    /// <param name="fill">The same for a full page, which takes several frames. It comes into sight when that is done.</param>
    public static MenuSign Add(MenuTab tab, Icon icon, string name, Func<SceneObject, IEnumerator<Wait>> fill) =>
        instance!.Put(tab, icon, name, fill);

    public void GoTo(MenuTab tab)
    {
        if (tab == Current)
            return;
        var (before, way, width) = (page, tab > Current ? 1 : -1, World.View.Size.X);
        Current = tab;
        // The street stays in sight for a moment, and the second half of a double tap there must not lead past the new page.
        foreach (var part in Street)
            part.Get<Group>()!.Interactable = tab == MenuTab.Play;
        MenuPage.instance?.HasCounters = true;
        if (before != null)
            World.Tweens.Kill(before);
        page = tab == MenuTab.Play ? null : Build();
        if (page == null)
        {
            // Made anew meanwhile, the street would keep a picture of the page on its way out.
            MainAnimation.instance?.Hold(Glide);
            foreach (var part in Street)
                part.On = true;
            before?.MoveLocalXTo(-way * width, Glide).Ease(Ease.OutCubic).RealTime().OnEnd(before.Destroy);
        }
        else
        {
            page.LocalPosition = new(way * width, 0, 0);
            Start(Enter(page, before, tabs[tab].Fill));
        }
        Show(Glide);
    }

    /// <summary>Takes a tab away. Whoever is on its page finds himself in the street.</summary>
    public void Remove(MenuTab tab)
    {
        if (tab == Current)
            GoTo(MenuTab.Play);
        if (tabs.Remove(tab, out var old))
            old.Button.Destroy();
        Arrange();
    }

    protected override void OnCreate()
    {
        foreach (var part in Street)
            part.Add<Group>();
        dock = Ui.Element(Owner, "Dock", Narrow, Height + 300).At(0, -150);
        dock.Add<Plate>(plate => plate.Make = WidgetPictures.Dock);
        dock.Add<Cover>();
        marker = Ui.Element(Owner, "Marker", 0, 0);
        marker.Add<Plate>(plate => plate.Make = WidgetPictures.DockTile);
        Put(MenuTab.Play, Icon.Bus, "Play", page => AtOnce(page, _ => { }));
    }

    static IEnumerator<Wait> AtOnce(SceneObject page, Action<SceneObject> fill)
    {
        fill(page);
        yield break;
    }

    MenuSign Put(MenuTab tab, Icon icon, string name, Func<SceneObject, IEnumerator<Wait>> fill)
    {
        var it = Ui.Element(Owner, $"{tab} tab", 0, 0);
        var way = it.Add<Button>(button => button.Tapped = () =>
        {
            if (IsLocked?.Invoke() != true)
                GoTo(tab);
        });
        if (tab == MenuTab.Play)
            way.Keys(Key.Escape);
        way.Follow = action =>
        {
            if (tab != Current)
                MainAnimation.FollowTap(action);
        };
        var picture = Ui.Icon(it, icon, 120).Owner;
        tabs.Add(tab, new(it, picture, Ui.Label(it, name, style: Letters.On(Tone.Blue, 42)).At(0, -64).Owner, fill));
        Arrange();
        return it.Add<MenuSign>(sign => sign.Picture = picture);
    }

    void Arrange()
    {
        Owner.On = tabs.Count > 1;
        var width = Math.Min(Widest, View.Width / tabs.Count);
        marker.Box!.Size = new(width - 8, Height + Rise);
        foreach (var (i, place) in tabs.Values.Index())
        {
            place.Button.Box!.Size = new(width, Height);
            place.Button.At((i - (tabs.Count - 1) / 2f) * width, 0);
        }
        Show(0);
    }

    /// <summary>Raises the open tab.</summary>
    void Show(float seconds)
    {
        var box = dock.Box!;
        // It may be on its way to where its tab has stood until now.
        World.Tweens.Kill(marker);
        Tween.Value(box.Size.X, Current == MenuTab.Play ? Narrow : Wide, seconds, width => box.Size = box.Size with { X = width }, dock)
            .Ease(Ease.InOutSine).RealTime();
        foreach (var (tab, (button, icon, name, _)) in tabs)
        {
            var isOpen = tab == Current;
            name.On = isOpen;
            icon.MoveLocalYTo(isOpen ? 36 : 0, seconds).Ease(Ease.OutBack).RealTime();
            icon.ScaleTo(isOpen ? 1.1f : 0.9f, seconds).Ease(Ease.OutBack).RealTime();
            if (isOpen)
                marker.MoveLocalXTo(button.LocalPosition.X, seconds).Ease(Ease.OutBack).RealTime();
        }
    }

    /// <summary>A page comes when it is full and all its pictures are there. Until it covers the one before, that one stays.</summary>
    IEnumerator<Wait> Enter(SceneObject next, SceneObject? before, Func<SceneObject, IEnumerator<Wait>> fill)
    {
        var body = next.Child("Body")!;
        // What can't be seen is drawn by other threads, and not by this one in a single frame.
        var unseen = next.Add<Group>(group => group.Alpha = 0);
        var filling = body.Box!.Start(fill(body));
        // Asked from the start, so that its pictures are begun while it still fills.
        yield return Wait.Until(() => !next.IsAlive || World.Screen.TryPrepare(next) && !filling.IsRunning);
        unseen.Alpha = 1;
        if (next.IsAlive && next == page)
            next.MoveLocalXTo(0, Glide).Ease(Ease.OutCubic).RealTime().OnEnd(Rest);
        yield return Wait.RealSeconds(Glide);
        before?.Destroy();
    }

    SceneObject Build()
    {
        var it = Ui.Element(Pages, "Page", 0, 0);
        it.Box!.Fill();
        var ground = Ui.Element(it, "Ground", 0, 0);
        ground.Box!.Fill(-200);
        ground.Add<MenuWall>();
        ground.Add<Cover>();
        var body = Ui.Element(it, "Body", 0, 0);
        body.Box!.Fill(Above, CoveredHeight);
        return it;
    }

    /// <summary>The page covers all of the street.</summary>
    void Rest()
    {
        foreach (var part in Street)
            part.On = Current == MenuTab.Play;
    }

    sealed record Tab(SceneObject Button, SceneObject Icon, SceneObject Name, Func<SceneObject, IEnumerator<Wait>> Fill);
}
