using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>
/// The bar at the lower edge of the menu, with a tab for each page of the menu. Features add their own tabs. While the street is the only
/// page, the bar is hidden.
/// </summary>
/// <example>
/// <code>
/// MenuTabs.Add(MenuTab.Shop, Icon.Shop, "Shop", page => Ui.Label(page, "Everything for coins"));
/// </code>
/// </example>
public sealed class MenuTabs : Component
{
    public const float Height = 200;

    const float MaxWidth = 300, Rise = 46, SlideSeconds = 0.3f;

    /// <summary>Width of the tab bar while the street is open.</summary>
    const float Narrow = View.Width + 80;

    /// <summary>Width of the tab bar while any other page is open, which is enough even for very wide windows.</summary>
    const float Wide = 12_000;

    /// <summary>Height that the bar covers at the lower edge of a page. Lists can scroll on behind it.</summary>
    public const float CoveredHeight = Height + Rise + 16;

    /// <summary>Height that lives and coins cover at the upper edge of a page.</summary>
    const float HeaderHeight = 180;

    readonly SortedList<MenuTab, Tab> tabs = [];
    SceneObject dock = null!, marker = null!;
    SceneObject? page;

    public static MenuTabs? instance => World.Current.Instance<MenuTabs>();

    public MenuTab Current { get; private set; } = MenuTab.Play;

    public bool Has(MenuTab tab) => tabs.ContainsKey(tab);

    /// <summary>The icon of the tab that leads back to the street.</summary>
    public SceneObject StreetIcon => tabs[MenuTab.Play].Icon;

    /// <summary>Whether the player has to stay in the open tab.</summary>
    public Func<bool>? IsLocked { get; set; }

    /// <summary>
    /// Whether rewards have to wait before they fly in. Otherwise they would fly across the open tab, and lock buttons that the player has
    /// to tap there.
    /// </summary>
    public Func<bool>? HoldsBackRewards { get; set; }

    /// <summary>The sign of a tab.</summary>
    public MenuSign this[MenuTab tab] => tabs[tab].Button.Get<MenuSign>()!;

    /// <summary>The objects that belong to the street. They are switched off while another page covers it.</summary>
    public SceneObject[] StreetParts { get; set; } = null!;

    /// <summary>Holds the open page, behind lives and coins.</summary>
    public SceneObject PageParent { get; set; } = null!;

    /// <summary>Adds a tab and returns its sign, which can show a number or have a lesson like every other sign.</summary>
    /// <param name="fill">Fills the page each time it is opened. The page is destroyed when the player leaves it.</param>
    public static MenuSign Add(MenuTab tab, Icon icon, string name, Action<SceneObject> fill) =>
        Add(tab, icon, name, page => AtOnce(page, fill));

    /// <inheritdoc cref="Add(MenuTab, Icon, string, Action{SceneObject})"/>
    /// <param name="fill">Fills a page with so much content that it takes several frames. The page appears when it is full.</param>
    public static MenuSign Add(MenuTab tab, Icon icon, string name, Func<SceneObject, IEnumerator<Wait>> fill) =>
        instance!.Put(tab, icon, name, fill);

    public void GoTo(MenuTab tab)
    {
        if (tab == Current)
            return;
        var before = page;
        var way = tab > Current ? 1 : -1;
        var width = World.View.Size.X;
        Current = tab;
        // The street can be seen for a moment longer. Its buttons are locked, so that the second half of a double tap can't open anything
        // there.
        foreach (var part in StreetParts)
            part.Get<Group>()!.IsInteractable = tab == MenuTab.Play;
        MenuPage.instance?.ShowsCounters = true;
        if (before != null)
            World.Tweens.Kill(before);
        page = tab == MenuTab.Play ? null : BuildPage();
        if (page == null)
        {
            // The menu must not be rebuilt while the page slides out. Otherwise a picture of that page would remain in front of the street
            // for a moment.
            MainAnimation.instance?.DelayPopups(SlideSeconds);
            foreach (var part in StreetParts)
                part.IsActive = true;
            before?.MoveLocalXTo(-way * width, SlideSeconds).Ease(Ease.OutCubic).RealTime().OnEnd(before.Destroy);
        }
        else
        {
            page.LocalPosition = new(way * width, 0, 0);
            StartRoutine(Enter(page, before, tabs[tab].Fill));
        }
        Show(SlideSeconds);
    }

    /// <summary>Removes a tab. A player who has it open gets back to the street.</summary>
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
        foreach (var part in StreetParts)
            part.Add<Group>();
        dock = Ui.Element(Owner, "Dock", Narrow, Height + 300).At(0, -150);
        dock.Add<Plate>(plate => plate.Make = WidgetPictures.Dock);
        dock.Add<TouchBlocker>();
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
            way.WithKeys(Key.Escape);
        way.TapRunner = action =>
        {
            if (tab != Current)
                MainAnimation.RunTapAction(action);
        };
        var picture = Ui.Icon(it, icon, 120).Owner;
        var label = Ui.Label(it, name, style: TextStyles.On(Tone.Blue, 42)).At(0, -64).Owner;
        tabs.Add(tab, new(it, picture, label, fill));
        Arrange();
        return it.Add<MenuSign>(sign => sign.IconElement = picture);
    }

    void Arrange()
    {
        Owner.IsActive = tabs.Count > 1;
        var width = Math.Min(MaxWidth, View.Width / tabs.Count);
        marker.Box!.Size = new(width - 8, Height + Rise);
        foreach (var (i, place) in tabs.Values.Index())
        {
            place.Button.Box!.Size = new(width, Height);
            place.Button.At((i - (tabs.Count - 1) / 2f) * width, 0);
        }
        Show(0);
    }

    /// <summary>Highlights the open tab, and gives the bar its width.</summary>
    void Show(float seconds)
    {
        var box = dock.Box!;
        // The marker behind the open tab may still be moving to where that tab was before.
        World.Tweens.Kill(marker);
        Tween.Value(box.Size.X, Current == MenuTab.Play ? Narrow : Wide, seconds, width => box.Size = box.Size with { X = width }, dock)
            .Ease(Ease.InOutSine).RealTime();
        foreach (var (tab, (button, icon, name, _)) in tabs)
        {
            var isOpen = tab == Current;
            name.IsActive = isOpen;
            icon.MoveLocalYTo(isOpen ? 36 : 0, seconds).Ease(Ease.OutBack).RealTime();
            icon.ScaleTo(isOpen ? 1.1f : 0.9f, seconds).Ease(Ease.OutBack).RealTime();
            if (isOpen)
                marker.MoveLocalXTo(button.LocalPosition.X, seconds).Ease(Ease.OutBack).RealTime();
        }
    }

    /// <summary>
    /// Slides a page in when its content is complete and all its pictures have been drawn. The previous page stays until the new one covers
    /// it.
    /// </summary>
    IEnumerator<Wait> Enter(SceneObject next, SceneObject? before, Func<SceneObject, IEnumerator<Wait>> fill)
    {
        var body = next.Child("Body")!;
        // The page is invisible at first, so that other threads draw its pictures. Otherwise this thread would draw them all in a single
        // frame.
        var unseen = next.Add<Group>(group => group.Alpha = 0);
        var filling = body.Box!.StartRoutine(fill(body));
        // TryPrepare is called from the start, so that the first pictures are drawn while the page still fills.
        yield return Wait.Until(() => !next.IsAlive || (World.Screen.TryPrepare(next) && !filling.IsRunning));
        unseen.Alpha = 1;
        if (next.IsAlive && next == page)
            next.MoveLocalXTo(0, SlideSeconds).Ease(Ease.OutCubic).RealTime().OnEnd(HideStreet);
        yield return Wait.RealSeconds(SlideSeconds);
        before?.Destroy();
    }

    SceneObject BuildPage()
    {
        var it = Ui.Element(PageParent, "Page", 0, 0);
        it.Box!.Fill();
        var ground = Ui.Element(it, "Ground", 0, 0);
        ground.Box!.Fill(-200);
        ground.Add<MenuWall>();
        ground.Add<TouchBlocker>();
        var body = Ui.Element(it, "Body", 0, 0);
        body.Box!.Fill(HeaderHeight, CoveredHeight);
        return it;
    }

    /// <summary>Switches the street off, because a page now covers it, unless the player has gone back to the street meanwhile.</summary>
    void HideStreet()
    {
        foreach (var part in StreetParts)
            part.IsActive = Current == MenuTab.Play;
    }

    sealed record Tab(SceneObject Button, SceneObject Icon, SceneObject NameLabel, Func<SceneObject, IEnumerator<Wait>> Fill);
}
